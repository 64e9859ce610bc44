/*
 * Shows a text area with its label and error message, and lets a page demand the message early.
 * Focus, input and blur each call handleError, which copies the state of the control into two
 * signals. The template shows an error if those signals or the page's demand call for it. An
 * effect covers the moment when the demand takes hold, as no event of the field need occur then.
 */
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
import { FormFieldComponent } from '../form-field/form-field.component';
import { TextItem } from './text-item';

/** A text area of fixed height. What its page places inside stands in the lower right corner: the characters left. */
@Component({
  selector: 'app-multi-line-input-item',
  imports: [FieldControlComponent, FormFieldComponent, ReactiveFormsModule],
  template: `
    <app-form-field positionWithTopDistance [fieldId]="fieldId()" [hasErrors]="isMessageShown()" [errorMsg]="errorMsg()">
      <label class="globalFontRegular_17" [for]="fieldId()" [innerHTML]="label()"></label>
      <div class="box" [class.active]="field()?.hasFocus()" [class.invalid]="isMessageShown()">
        <textarea
          appFieldControl
          [id]="fieldId()"
          [formControl]="boundControl()"
          [maxlength]="maxLength() ?? null"
          [attr.autocapitalize]="autocapitalize()"
          [attr.tabindex]="tabindex()"
          [attr.aria-invalid]="isMessageShown() || null"
          [attr.aria-describedby]="fieldId() + '-message'"
          (focus)="handleError()"
          (input)="handleError()"
          (blur)="handleError()"
        ></textarea>
        <div class="counter globalFontRegular_14"><ng-content /></div>
      </div>
    </app-form-field>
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
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiLineInputItemComponent extends TextItem {
  private readonly fieldErrorHelper = inject(FieldErrorHelper);

  /**
   * Left unset, it becomes null in the template, which means no limit.
   */
  readonly maxLength = input<number | string>();
  readonly errorOrder = input<readonly string[]>([]);
  /** Shows what is wrong even before the user has been in the field. */
  readonly forceErrorMessage = input(false, { transform: booleanAttribute });
  /** Pages may set this input, but nothing depends on it. */
  readonly classicLayout = input(false, { transform: booleanAttribute });

  /**
   * The answer of the last handleError call, not a live view of the control: a change made by code
   * leaves it as it was until the next call.
   */
  readonly hasErrors = signal(false);
  readonly errorMsg = signal('');

  protected readonly field = viewChild(FieldControlComponent);
  /**
   * A control's validity is not a signal, so it has to be followed for the computed values below
   * to notice a change.
   */
  private readonly isInvalid = followControl(this.control, ({ invalid }) => invalid);
  /**
   * The demand counts only while the control is invalid. With the demand on, "Danke" in a required
   * field gives false, and emptying the field gives true.
   */
  private readonly isForced = computed(() => this.forceErrorMessage() && !!this.isInvalid());
  protected readonly isMessageShown = computed(() => this.hasErrors() || this.isForced());

  constructor() {
    super();
    // Fills in the message once isForced turns true. Without untracked, the signals that
    // handleError reads, such as errorOrder, would also rerun the effect. Nothing is cleared when
    // isForced turns false, because isMessageShown then depends on hasErrors alone.
    effect(() => this.isForced() && untracked(() => this.handleError()));
  }

  handleError(): void {
    const control = this.control();
    this.hasErrors.set(this.fieldErrorHelper.hasErrors(control));
    // The text is fetched even when hasErrors is false: a forced message appears on a field that
    // was never left, and would otherwise be empty.
    this.errorMsg.set(control ? this.fieldErrorHelper.getErrorMessage(control, this.errorOrder()) : '');
  }
}
