import { ChangeDetectionStrategy, Component, ElementRef, afterRenderEffect, inject, input } from '@angular/core';
import { focusedElement, returnFocus } from '../../core/common/focus';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { LoadingService } from '../../core/overlay/loading.service';

/**
 * The sign and a spinner over the whole screen while a step runs. It stands once in the frame of the app and
 * shuts off everything beside it, for keyboard and screen reader too. Only toasts stay within reach.
 */
@Component({
  selector: 'app-loading-overlay',
  host: { role: 'status' },
  templateUrl: './loading-overlay.component.html',
  styleUrl: './loading-overlay.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingOverlayComponent {
  readonly settings = input(inject(HELTRAVA_CONFIG).loadingSpinner);
  protected readonly isShown = inject(LoadingService).isShown;
  protected readonly dots = [0, 1, 2, 3, 4, 5, 6, 7];
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;

  constructor() {
    afterRenderEffect(onCleanup => {
      if (this.isShown()) {
        onCleanup(this.blockNeighbours());
      }
    });
  }

  private blockNeighbours(): () => void {
    const frame = this.host.parentElement;
    const focused = focusedElement();
    const pages = pagesInSight(frame);
    const blocked = new Set<Element>();
    const block = () =>
      Array.from(frame?.children ?? [])
        .filter(element => element !== this.host && element.localName !== 'app-toast-outlet' && !element.hasAttribute('inert'))
        .forEach(element => {
          element.toggleAttribute('inert', true);
          blocked.add(element);
        });
    block();
    // Modal pages that open meanwhile are new neighbours.
    const observer = new MutationObserver(block);
    if (frame) {
      observer.observe(frame, { childList: true });
    }
    return () => {
      observer.disconnect();
      blocked.forEach(element => element.removeAttribute('inert'));
      const presentPages = pagesInSight(frame);
      // Also when the former page was still moving out as the overlay appeared.
      const hasPageChanged = pages.length !== presentPages.length || presentPages.some(page => !pages.includes(page));
      if ((hasPageChanged || (focused && !returnFocus(focused))) && !focusedElement()) {
        focusTitle(presentPages.at(-1)); // The toolkit could not do it while the page was shut off.
      }
    };
  }
}

function focusTitle(page: HTMLElement | undefined): void {
  const title = page?.querySelector<HTMLElement>('h1, [role="heading"][aria-level="1"]');
  title?.setAttribute('tabindex', '-1');
  title?.focus({ preventScroll: true });
}

/** The innermost last, with the frames around it. */
function pagesInSight(frame: HTMLElement | null): HTMLElement[] {
  return Array.from(frame?.querySelectorAll<HTMLElement>('.ion-page:not(.ion-page-hidden)') ?? []);
}
