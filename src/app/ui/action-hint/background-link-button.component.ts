/*
 * Draws an arrow and a label as one wide button and passes each click on at once. Its look depends
 * on the type, which may change at any time, and on the tenant, which is read once from the
 * configuration. The arrow comes first in the markup; a reversed row brings it to the far end.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { IconComponent } from '../icon/icon.component';

/** A button over the full width, for use on a coloured card. */
@Component({
  selector: 'app-background-link-button',
  imports: [IconComponent],
  template: `
    <button
      type="button"
      class="globalFontMedium_17"
      [class.alert-info]="type() === 'AlertInfo'"
      [class.arrow-at-end]="isOstrela && type() === 'Alert'"
      [id]="id()"
      (click)="onClickEvent.emit()"
    >
      <app-icon name="arrow-circle-right" />
      <span>{{ label() }}</span>
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      gap: 12px;
      align-items: center;
      width: 100%;
      min-height: 48px; /* grows with a long label */
      padding: var(--app-space-8) var(--app-space-16);
      background: var(--app-hint-button);
      color: var(--app-text-inverse);
      text-align: start;
    }
    .alert-info {
      width: calc(100% - 2px);
      margin-inline: 1px;
      background: var(--app-surface-info-strong);
      color: var(--app-info);
    }
    .arrow-at-end {
      flex-direction: row-reverse;
      justify-content: space-between;
    }
    span {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    button:focus-visible {
      outline: 3px solid currentcolor;
      outline-offset: -5px;
    }
  `,
  host: { '[attr.id]': 'null' }, // the id belongs to the button inside alone
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BackgroundLinkButtonComponent {
  /**
   * Shown as plain text, so mark-up in it would appear literally.
   */
  readonly label = input('');
  readonly id = input('');
  /**
   * "AlertInfo" is 2px narrower with a margin of 1px on either side, so it stays in the middle of
   * the card.
   */
  readonly type = input<'Alert' | 'AlertInfo'>('Alert');
  readonly onClickEvent = output<void>();

  /**
   * Not a signal, so it holds for the life of the button; the template combines it with `type()`,
   * which is followed.
   */
  protected readonly isOstrela = inject(HELTRAVA_CONFIG).tenant === 'OSTRELA';
}
