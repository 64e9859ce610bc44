/*
 * Shows an arrow button that hands each tap to the routing handler and keeps no state of its own.
 * It is positioned absolutely, below the status bar, so the header around it has to leave room at
 * the left; on wide, low screens it moves up from 28px to 4px.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { IconComponent } from '../../ui/icon/icon.component';

/** The way back in a header with the logo. Does the same as the phone's back button. */
@Component({
  selector: 'app-back-arrow',
  imports: [IconComponent],
  template: `
    <button type="button" aria-label="zurück" (click)="routingHandler.navigateBack()">
      <app-icon name="arrow-left" [size]="26" />
    </button>
  `,
  styles: `
    button {
      position: absolute;
      top: calc(28px + var(--app-space-status-bar)); /* beside the logo */
      left: 1px;
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      border: 0;
      border-radius: var(--app-radius);
      background: none;
      color: var(--app-text-title);
      cursor: pointer;
    }
    @media (height < 500px) and (width >= 600px) {
      button {
        top: calc(4px + var(--app-space-status-bar));
      }
    }
    button:focus-visible {
      outline: 3px solid var(--app-focus);
      outline-offset: -3px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BackArrowComponent {
  /**
   * Protected and not private, as the template calls navigateBack on it directly.
   */
  protected readonly routingHandler = inject(RoutingHandlerService);
}
