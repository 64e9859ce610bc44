/*
 * Draws a scrolling card with an optional heading and a close button around the content projected
 * into it. It keeps no open or closed state of its own: closing looks up the modal element around
 * the host and dismisses that, so the button and a page with its own role take the same path.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IconComponent } from '../icon/icon.component';

/** The frame of a small question or explanation in the middle of the page, opened by `CardModalService`. */
@Component({
  selector: 'app-card-modal',
  imports: [IconComponent, IonContent],
  template: `
    <ion-content>
      <div class="card" [id]="contentId()">
        <div class="head">
          @if (title()) {
            <h1 class="globalFontRegular_22" [innerHTML]="title()"></h1>
          }
          <button type="button" id="closeInformationId" aria-label="schließen" (click)="close()"><app-icon name="x" /></button>
        </div>
        <ng-content />
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 0; /* what is too high for the window scrolls */
    }
    .card {
      padding: 12px 20px 20px;
    }
    .head {
      display: flex;
      gap: 8px;
      align-items: start;
    }
    h1 {
      flex: 1;
      min-width: 0;
      margin: 8px 0;
      color: var(--app-text-title);
      overflow-wrap: anywhere;
    }
    button {
      display: grid;
      flex: none;
      place-items: center;
      width: 44px;
      height: 44px;
      margin-inline: auto -10px;
      background: none;
      color: var(--app-text-lighter);
    }
    button:focus-visible {
      border-radius: var(--app-radius-small);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardModalComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Mark-up. */
  readonly title = input('');
  /**
   * Lands on the inner card element, not on the host or the modal around it.
   */
  readonly contentId = input<string>();

  /** Pages end with a role of their own when the user has confirmed. */
  close(role = 'close'): void {
    // The search goes upwards from the host, so outside an ion-modal nothing happens. No data is
    // passed, which leaves the role as the only thing the opener can learn about how the card was
    // closed.
    void this.host.closest('ion-modal')?.dismiss(undefined, role);
  }
}
