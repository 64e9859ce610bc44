/*
 * Draws one filter value as a chip with two faces: a toggle that reports whether it is pressed, or
 * a selected value with a cross that a tap removes. It keeps no selection itself; a tap is just
 * emitted, and the parent has to change the inputs.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { plainText } from '../../../core/texts/markup';
import { IconComponent } from '../../../ui/icon/icon.component';
import { Chip } from './chip';

/** A value: to be selected, or as a selected one that a tap removes. */
@Component({
  selector: 'app-filter-button',
  imports: [IconComponent],
  template: `
    <button
      type="button"
      class="globalFontRegular_14"
      [class.active]="active()"
      [class.removable]="isRemovable()"
      [attr.aria-pressed]="isRemovable() ? null : active()"
      [attr.aria-label]="isRemovable() ? plainText(label()) + ' entfernen' : null"
      (click)="onClickEvent.emit()"
    >
      <span [innerHTML]="label()"></span>
      @if (isRemovable()) {
        <app-icon name="x" [size]="16" />
      }
    </button>
  `,
  styleUrl: './chip.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterButtonComponent extends Chip {
  static readonly COMPONENT_NAME = 'FilterButtonComponent';

  readonly canBeSwitchedOff = input(false, { transform: booleanAttribute });
  /**
   * An active chip stays a toggle even if it can be switched off.
   */
  protected readonly isRemovable = computed(() => this.canBeSwitchedOff() && !this.active());
  /**
   * Templates reach members of the class alone, not imports. The label is mark-up, which a screen
   * reader would otherwise spell out.
   */
  protected readonly plainText = plainText;
}
