import { ChangeDetectorRef, DestroyRef, Directive, ErrorHandler, Injectable, inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/** The page of each outlet. One below the tab bar comes after the one that frames it. */
@Injectable({ providedIn: 'root' })
export class PagesInSight {
  private readonly pages = new Map<IonRouterOutlet, ChangeDetectorRef>();

  enter(outlet: IonRouterOutlet, page: ChangeDetectorRef): void {
    this.pages.set(outlet, page);
  }

  leave(outlet: IonRouterOutlet): void {
    this.pages.delete(outlet);
  }

  /** A page that cannot be drawn keeps all that comes after it from being drawn. From now on it stays as it is. */
  stopDrawingWhatFails(): void {
    for (const page of [...this.pages.values()].reverse()) {
      try {
        page.detectChanges();
      } catch {
        page.detach();
        page.markForCheck();
      }
    }
  }
}

/**
 * The toolkit draws a new page before that moves in. A failure would leave it halfway, above the former page, and no way would
 * lead on. So the page moves in all the same.
 */
@Directive({ selector: 'ion-router-outlet' })
export class PageOutletDirective {
  constructor() {
    const outlet = inject(IonRouterOutlet);
    const pages = inject(PagesInSight);
    const errorHandler = inject(ErrorHandler);
    outlet.stackWillChange.subscribe(({ enteringView }) => {
      const page = enteringView.ref.changeDetectorRef;
      pages.enter(outlet, page);
      page.detectChanges = () => {
        Reflect.deleteProperty(page, 'detectChanges');
        try {
          page.detectChanges();
        } catch (error) {
          errorHandler.handleError(error);
        }
      };
    });
    inject(DestroyRef).onDestroy(() => pages.leave(outlet));
  }
}
