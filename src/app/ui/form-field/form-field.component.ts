import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { FieldValidationMessageComponent } from '../messages/field-validation-message.component';

/** The frame of a form item: its label above, the field itself, what is wrong with it below. */
@Component({
  selector: 'app-form-field',
  imports: [FieldValidationMessageComponent],
  template: `
    @if (label()) {
      <label class="globalFontRegular_14" [id]="fieldId() + '-label'" [for]="fieldId()" [innerHTML]="label()"></label>
    }
    <ng-content />
    <app-field-validation-message
      [id]="fieldId() + '-message'"
      [hasError]="hasErrors()"
      [errorMsg]="errorMsg()"
      [validationStyle]="validationStyle()"
      [positionWithTopDistance]="positionWithTopDistance()"
    />
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
    }
    label {
      display: block;
      color: var(--field-label, var(--app-text));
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
export class FormFieldComponent {
  /** The id of the field. The label gets it with the ending "-label", the message with "-message". */
  readonly fieldId = input.required<string>();
  readonly label = input<string>();
  readonly hasErrors = input(false, { transform: booleanAttribute });
  readonly errorMsg = input<string>();
  readonly validationStyle = input('box');
  readonly positionWithTopDistance = input(false, { transform: booleanAttribute });
}
