/*
 * Renders an error text below a field while a flag is set. The live region around it stays in the
 * DOM, so that screen readers notice the text when it is inserted.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

/** What is wrong with one field. It stands below the field for as long as its host says so. */
@Component({
  selector: 'app-field-validation-message',
  template: `
    <div aria-live="polite">
      @if (hasError()) {
        <div
          class="globalFontBold_12 text"
          [class.box]="validationStyle() === 'box' || validationStyle() === 'boxWithBorder'"
          [class.border]="validationStyle() === 'boxWithBorder'"
          [class.distance]="positionWithTopDistance()"
          [innerHTML]="errorMsg()"
        ></div>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
    }
    .text {
      color: var(--app-error);
      text-align: start;
      overflow-wrap: anywhere;
    }
    .box {
      padding: 11px var(--app-space-8) 12px;
      background: var(--app-error-tint);
    }
    .border {
      border-top: 1px solid var(--app-error);
    }
    .distance {
      margin-top: var(--app-space-8);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldValidationMessageComponent {
  /**
   * Alone decides on the display: a text without this flag stays hidden, and the flag without a
   * text shows an empty box.
   */
  readonly hasError = input(false, { transform: booleanAttribute });
  readonly errorMsg = input<string>();
  /**
   * "box" gives a tinted ground, "boxWithBorder" adds a line on top, and another word leaves the
   * plain text in the error colour.
   */
  readonly validationStyle = input<string>('box');
  readonly positionWithTopDistance = input(false, { transform: booleanAttribute });
}
