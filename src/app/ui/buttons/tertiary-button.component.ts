import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TextButton } from './text-button';

/** A button that is only text, for what a page offers besides its main ways out. */
@Component({
  selector: 'app-tertiary-button',
  template: `
    <button
      type="button"
      [class]="type() === 'alertInComponent' ? 'globalFontRegular_12' : 'globalFontRegular_14'"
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
  readonly floatLeftOnLargeDevices = input(true, { transform: booleanAttribute });
}
