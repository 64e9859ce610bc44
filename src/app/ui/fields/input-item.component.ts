import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, model, output, signal } from '@angular/core';
import { ToasterService } from '../../core/messages/toaster.service';
import { TEXTS } from '../../core/texts/text-table';
import { FieldButtonComponent } from '../form-field/field-button.component';
import { FieldErrorHelper } from '../form-field/field-error.helper';
import { FormFieldComponent } from '../form-field/form-field.component';
import { InfoPopupComponent } from '../info/info-popup.component';
import { OneLineItem } from './one-line-item';
import { PasswordHintComponent } from './password-hint.component';
import { TextLineComponent } from './text-line.component';

const LONGEST_INFO = 7;
const INFO_LINE_HEIGHT = 15;

/** The one-line text field of all forms. Its message changes only when the user enters or leaves it, or its page asks. */
@Component({
  selector: 'app-input-item',
  imports: [FieldButtonComponent, FormFieldComponent, InfoPopupComponent, PasswordHintComponent, TextLineComponent],
  templateUrl: './input-item.component.html',
  styleUrl: './input-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InputItemComponent extends OneLineItem {
  static readonly COMPONENT_NAME = 'InputItemComponent';

  private readonly toasterService = inject(ToasterService);
  private readonly fieldErrorHelper = inject(FieldErrorHelper);

  readonly placeholder = input<string>();
  readonly pattern = input<string>();
  readonly maxLength = input<number | string>(999);
  readonly disabled = input(false, { transform: booleanAttribute });
  /** While the text is being sent: it cannot be changed, but the focus stays. */
  readonly locked = input(false, { transform: booleanAttribute });
  readonly margin = input('bottomMargin');
  readonly errorOrder = input<readonly string[]>([]);
  readonly validationStyle = input('box');
  readonly passwordhint = input(false, { transform: booleanAttribute });
  readonly infoicon = input(false, { transform: booleanAttribute });
  /** "overlay" opens the info above the field, any other word as a toast. */
  readonly infoType = input('overlay');
  readonly infoTitle = input('hier ist der Titel');
  readonly infoText = input('hier ist der Infotext');
  readonly infoTrackingKey = input('');
  readonly infoLinecount = input<number | string>('3');
  readonly showHideInfo = model(false);
  /** Pages may set these inputs, but nothing depends on them. */
  readonly idPassword = input<string>();
  readonly i18nPath = input('');

  /** Tells whether the info is now open above the field. */
  readonly infoToggled = output<boolean>();

  protected readonly learnMore = TEXTS.iconNames.learnMore;
  readonly hasErrors = signal(false);
  readonly errorMsg = signal('');
  private refusedValue: unknown;

  protected readonly infoRoom = computed(() => {
    const lines = Number(this.infoLinecount());
    return lines >= 1 && lines <= LONGEST_INFO ? INFO_LINE_HEIGHT * (lines + 1) : 0;
  });
  protected readonly describedBy = computed(() =>
    ['message', this.passwordhint() && 'hint', this.showHideInfo() && 'info']
      .filter(part => part)
      .map(part => `${this.fieldId()}-${part}`)
      .join(' '),
  );

  handleError(): string {
    const control = this.control();
    const hasErrors = this.fieldErrorHelper.hasErrors(control);
    this.hasErrors.set(hasErrors);
    this.errorMsg.set(hasErrors ? this.fieldErrorHelper.getErrorMessage(control, this.errorOrder()) : '');
    return this.errorMsg();
  }

  /**
   * For what only the backend can know. It stays until the user enters the field again, or has changed the text in it:
   * whoever has sent the form with the return key is still there.
   */
  setError(text: string): string {
    this.refusedValue = this.control()?.value;
    this.control()?.markAsTouched();
    this.hasErrors.set(true);
    this.errorMsg.set(text);
    return text;
  }

  override onFocus(): void {
    if (this.infoicon()) {
      this.showHideInfo.set(false);
    }
    this.refusedValue = undefined;
    this.handleError();
    this.infoToggled.emit(this.showHideInfo());
    super.onFocus();
  }

  override onBlur(): void {
    if (this.refusedValue === undefined || this.refusedValue !== this.control()?.value) {
      this.handleError();
    }
    super.onBlur();
  }

  toggleInfo(): void {
    if (this.infoType() !== 'overlay') {
      this.toasterService.presentToastWithCloseButton(this.infoTitle(), this.infoText(), this.infoTrackingKey(), true);
      return;
    }
    this.showHideInfo.update(isOpen => !isOpen);
    this.infoToggled.emit(this.showHideInfo());
  }
}
