import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';

/** The speech bubble of an info button. It points down to the button and lies over what stands above, unless it is given room. */
@Component({
  selector: 'app-info-popup',
  template: `
    <div aria-live="polite" [class.with-margins]="type() === 'withMargins'" [class.inline]="type() === 'inline'">
      @if (showHideInfo()) {
        <div class="room" [class.in-page]="room()" [style.min-height.px]="room() || null">
          <div
            class="globalFontRegular_14 bubble"
            tabindex="-1"
            [innerHTML]="infoText()"
            (click)="onToggleEvent.emit()"
            (keydown.escape)="onToggleEvent.emit()"
          ></div>
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    .room {
      position: absolute;
      inset: auto 0 0;
      z-index: 1;
    }
    .in-page {
      position: static;
      display: grid;
      align-items: end;
    }
    .bubble {
      position: relative;
      margin-bottom: 10px;
      padding: 5px 10px;
      border: 2px solid var(--app-text-title);
      border-radius: var(--app-radius-small);
      background: var(--app-surface);
      color: var(--app-text-title);
      text-align: start;
      overflow-wrap: anywhere;
      cursor: pointer;
    }
    .with-margins .bubble {
      margin-inline: 16px;
    }
    .bubble::after {
      position: absolute;
      right: 5px; /* the turned square reaches 3 px further */
      bottom: -8px;
      width: 12px;
      height: 12px;
      border: solid var(--app-text-title);
      border-width: 0 2px 2px 0;
      background: var(--app-surface);
      content: '';
      rotate: 45deg;
    }
    @media (min-width: 768px) {
      :not(.inline) > .room:not(.in-page) .bubble::after {
        right: 24px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoPopupComponent {
  readonly infoText = input('');
  readonly showHideInfo = input(false, { transform: booleanAttribute });
  /**
   * "withMargins" keeps the bubble off the edges; with another word it is as wide as its container. With "inline" it points
   * to the smaller button at the end of a line.
   */
  readonly type = input('withMargins');
  /** Height in pixels that the page gives to the bubble. A longer text, or one in larger letters, takes more. */
  readonly room = input(0);
  readonly onToggleEvent = output<void>();
}
