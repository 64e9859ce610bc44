/*
 * Draws one row whose text and tick box share a label, so a press on the text also reaches the
 * box. The box works on the control handed in, and the row then emits an event without a value;
 * whoever listens reads the control.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { TickBoxComponent } from '../../ui/choices/tick-box.component';
import { IconComponent } from '../../ui/icon/icon.component';

/** A row to tick: a contract with its name and number, or one line of text. Both texts are mark-up. */
@Component({
  selector: 'app-request-insurance-selector',
  imports: [IconComponent, TickBoxComponent],
  template: `
    <label>
      @if (hasIcon()) {
        <app-icon name="shield-check-duotone" [size]="32" />
        <span class="text">
          <span class="globalFontRegular_16" [innerHTML]="title()"></span>
          <span class="second globalFontRegular_14" [innerHTML]="text()"></span>
        </span>
      } @else {
        <span class="text globalFontRegular_16" [innerHTML]="text()"></span>
      }
      <app-tick-box [control]="control()" (toggled)="onChangeEvent.emit()" />
    </label>
  `,
  styleUrl: './request-insurance-selector.component.css',
  host: { '[class.last]': 'isLast()', '[class.with-icon]': 'hasIcon()', '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestInsuranceSelectorComponent {
  /**
   * Without the icon `title` is not shown at all, and `text` becomes the single line.
   */
  readonly hasIcon = input(true, { transform: booleanAttribute });
  /**
   * Shares its name with the HTML attribute; the host sets that to null, so the browser shows no
   * tooltip. Plain text has to be escaped by the caller.
   */
  readonly title = input('');
  readonly text = input('');
  readonly control = input.required<FormControl<boolean>>();
  /**
   * Does no more than set the class `last` on the host for the styles.
   */
  readonly isLast = input(false, { transform: booleanAttribute });
  /** The control has its new value by then. */
  readonly onChangeEvent = output<void>();
}
