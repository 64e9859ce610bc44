import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { FormFieldComponent } from '../form-field/form-field.component';
import { OneLineItem } from './one-line-item';
import { TextLineComponent } from './text-line.component';

/** The one-line text field on a photograph. What is wrong with it is told by its page. */
@Component({
  selector: 'app-input-item-with-background',
  imports: [FormFieldComponent, TextLineComponent],
  template: `
    <app-form-field [fieldId]="fieldId()" [label]="label()" [class.bottom-margin]="bottomMargin()">
      <app-text-line [item]="this" />
    </app-form-field>
  `,
  styles: `
    :host {
      --field-label: var(--app-photo-text);
      --field-text: var(--app-photo-text);
      --field-line: var(--app-photo-line);
      --field-line-active: var(--app-photo-line-active);
      --field-focus: var(--app-focus-inverse);

      display: flow-root;
    }
    .bottom-margin {
      margin-bottom: var(--app-space-32);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InputItemWithBackgroundComponent extends OneLineItem {
  readonly bottomMargin = input(true, { transform: booleanAttribute });
  /** Pages may set these inputs, but nothing depends on them. */
  readonly idPassword = input<string>();
  readonly i18nPath = input('');
  readonly showPasswordText = input('');
  readonly hidePasswordText = input('');
}
