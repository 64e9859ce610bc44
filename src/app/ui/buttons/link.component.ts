/*
 * Sets an optional picture and an optional prefix before a button that looks like a link. Label,
 * id, picture flag and click event come from `TextButton`; what is added here concerns only the
 * prefix and the look.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TextButton } from './text-button';

/** An underlined link, as a rule at the end of a short sentence. Only the link itself can be clicked. */
@Component({
  selector: 'app-link',
  template: `
    <div class="globalFontRegular_14" [attr.data-position]="position()" [attr.data-background]="backgroundStyle()">
      @if (hasIcon()) {
        <ng-content />
      }
      <span>
        @if (prefix()) {
          <span [class.emphasized]="emphasizedPraefix()" [innerHTML]="prefix() + '&nbsp;'"></span>
        }
        <button
          type="button"
          class="globalFontRegular_14"
          [class.emphasized]="emphasized()"
          [id]="id()"
          [innerHTML]="label()"
          (click)="onClickEvent.emit()"
        ></button>
      </span>
    </div>
  `,
  styleUrls: ['./text-button.css', './link.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkComponent extends TextButton {
  /**
   * Mark-up, like the label. A no-break space follows it, so "Noch Fragen?" does not part from the
   * first word of the link at the space between them. When empty, the space is left out too.
   */
  readonly prefix = input('');
  readonly backgroundStyle = input<'Light' | 'Photo' | 'DarkPhoto'>('Light');
  readonly position = input<'left' | 'center' | 'right'>('left');
  readonly emphasized = input(false, { transform: booleanAttribute });
  /**
   * Has no effect without a prefix.
   */
  readonly emphasizedPraefix = input(false, { transform: booleanAttribute });
}
