import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { TextButton } from './text-button';

/** A button that is only text, for what a page offers besides its main ways out. */
@Component({
  selector: 'app-tertiary-button',
  template: `
    <button
      type="button"
      [class]="typeface()"
      [class.centred]="!floatLeftOnLargeDevices()"
      [attr.data-type]="type()"
      [id]="id()"
      [disabled]="disabled()"
      (click)="onClickEvent.emit()"
    >
      @if (hasIcon()) {
        <span class="icon"><ng-content /></span>
      }
      <span class="label" [innerHTML]="label()"></span>
    </button>
  `,
  styleUrls: ['./text-button.css', './tertiary-button.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TertiaryButtonComponent extends TextButton {
  readonly type = input<'normal' | 'underlined' | 'alertInComponent' | 'error'>('normal');
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Without it the button is the other way out below a large button: centred like that one, and in its size. */
  readonly floatLeftOnLargeDevices = input(true, { transform: booleanAttribute });

  protected readonly typeface = computed(() => {
    if (this.type() === 'alertInComponent') {
      return 'globalFontRegular_12';
    }
    return this.floatLeftOnLargeDevices() ? 'globalFontRegular_14' : 'globalFontRegular_17';
  });
}
