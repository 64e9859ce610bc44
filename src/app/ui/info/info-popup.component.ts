import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';

/** The speech bubble of an info button. It lies over what stands above it and points down to the button. */
@Component({
  selector: 'app-info-popup',
  template: `
    <div aria-live="polite" [class.with-margins]="type() === 'withMargins'">
      @if (showHideInfo()) {
        <div
          class="globalFontRegular_14 bubble"
          tabindex="-1"
          [innerHTML]="infoText()"
          (click)="onToggleEvent.emit()"
          (keydown.escape)="onToggleEvent.emit()"
        ></div>
      }
    </div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    .bubble {
      position: absolute;
      inset: auto 0 10px;
      z-index: 1;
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
      inset-inline: 16px;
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
      .bubble::after {
        right: 24px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoPopupComponent {
  readonly infoText = input('');
  readonly showHideInfo = input(false, { transform: booleanAttribute });
  /** "withMargins" keeps the bubble off the edges; with another word it is as wide as its container. */
  readonly type = input('withMargins');
  readonly onToggleEvent = output<void>();
}
