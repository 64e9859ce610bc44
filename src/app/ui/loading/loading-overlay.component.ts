import { ChangeDetectionStrategy, Component, ElementRef, afterRenderEffect, inject, input } from '@angular/core';
import { focusText, focusedElement, outermostHost, returnFocus } from '../../core/common/focus';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { LoadingService } from '../../core/overlay/loading.service';
import { TEXTS } from '../../core/texts/text-table';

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
  protected readonly pleaseWait = TEXTS.pleaseWait;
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
    const page = pageInSight(frame);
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
      const present = pageInSight(frame);
      const isSamePage = focused ? isOnPage(focused, present) && returnFocus(focused) : present === page;
      if (!isSamePage && !focusedElement()) {
        focusTitle(present); // The toolkit could not do it while the page was shut off.
      }
    };
  }
}

function focusTitle(page: HTMLElement | undefined): void {
  focusText(page?.querySelector<HTMLElement>('h1, [role="heading"][aria-level="1"]'));
}

/** While one page takes the place of another, both are there: then it is the one that moves in. */
function pageInSight(frame: HTMLElement | null): HTMLElement | undefined {
  return Array.from(frame?.querySelectorAll<HTMLElement>('.ion-page:not(.ion-page-hidden)') ?? []).at(-1);
}

/** True also for what stands on the frame around the pages, such as the tab bar. */
function isOnPage(element: HTMLElement, page: HTMLElement | undefined): boolean {
  const own = outermostHost(element).closest('.ion-page');
  return !own || !page || own.contains(page);
}
