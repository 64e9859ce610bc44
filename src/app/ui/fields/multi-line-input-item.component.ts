import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FieldControlComponent } from '../form-field/field-control.component';
import { FieldErrorHelper } from '../form-field/field-error.helper';
import { followControl } from '../form-field/follow-control';
import { FieldValidationMessageComponent } from '../messages/field-validation-message.component';
import { TextItem } from './text-item';

/** A text area of fixed height. What its page places inside stands in the lower right corner: the characters left. */
@Component({
  selector: 'app-multi-line-input-item',
  imports: [FieldControlComponent, FieldValidationMessageComponent, ReactiveFormsModule],
  template: `
    <label class="globalFontRegular_17" [for]="fieldId()" [innerHTML]="label()"></label>
    <div class="box" [class.active]="hasFocus()" [class.invalid]="isMessageShown()">
      <textarea
        appFieldControl
        [id]="fieldId()"
        [formControl]="boundControl()"
        [maxlength]="maxLength() ?? null"
        [attr.autocapitalize]="autocapitalize()"
        [attr.tabindex]="tabindex()"
        [attr.aria-invalid]="isMessageShown() || null"
        [attr.aria-describedby]="fieldId() + '-message'"
        (focus)="onFocus()"
        (input)="handleError()"
        (blur)="onBlur()"
      ></textarea>
      <div class="counter globalFontRegular_14"><ng-content /></div>
    </div>
    <app-field-validation-message
      positionWithTopDistance
      [id]="fieldId() + '-message'"
      [hasError]="isMessageShown()"
      [errorMsg]="errorMsg()"
    />
  `,
  styles: `
    :host {
      display: block;
    }
    label {
      display: block;
      padding-bottom: var(--app-space-8);
      color: var(--app-text-title);
    }
    .box {
      position: relative;
      border: 1px solid var(--app-input-line);
      border-radius: var(--app-radius);
      color: var(--app-text-title);
    }
    .active {
      border-color: var(--app-input-line-active);
      outline: 1px solid var(--app-input-line-active);
    }
    .invalid {
      border-color: var(--app-error);
      outline-color: var(--app-error);
    }
    textarea {
      display: block;
      height: 132px;
      padding: 12px var(--app-space-16) 0;
      /* The text scrolls above the counter, never through it */
      border-bottom: 32px solid transparent;
      resize: none;
    }
    .counter {
      position: absolute;
      right: 12px;
      bottom: var(--app-space-8);
      color: var(--app-text-lighter);
      font-variant-numeric: tabular-nums;
      pointer-events: none;
    }
    @media (min-width: 768px) {
      :host {
        max-width: var(--app-width-input);
        margin-inline: auto;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiLineInputItemComponent extends TextItem {
  private readonly fieldErrorHelper = inject(FieldErrorHelper);

  readonly maxLength = input<number | string>();
  readonly errorOrder = input<readonly string[]>([]);
  /** Shows what is wrong even before the user has been in the field. */
  readonly forceErrorMessage = input(false, { transform: booleanAttribute });
  /** Taken for the pages' sake; it changes nothing. */
  readonly classicLayout = input(false, { transform: booleanAttribute });

  readonly hasErrors = signal(false);
  readonly errorMsg = signal('');

  protected readonly field = viewChild(FieldControlComponent);
  private readonly isInvalid = followControl(this.control, ({ invalid }) => invalid);
  private readonly isForced = computed(() => this.forceErrorMessage() && !!this.isInvalid());
  protected readonly isMessageShown = computed(() => this.hasErrors() || this.isForced());

  constructor() {
    super();
    effect(() => this.isForced() && untracked(() => this.handleError()));
  }

  handleError(): void {
    const control = this.control();
    this.hasErrors.set(this.fieldErrorHelper.hasErrors(control));
    this.errorMsg.set(control ? this.fieldErrorHelper.getErrorMessage(control, this.errorOrder()) : '');
  }

  protected onFocus(): void {
    this.hasFocus.set(true);
    this.handleError();
  }

  protected onBlur(): void {
    this.hasFocus.set(false);
    this.handleError();
  }
}
