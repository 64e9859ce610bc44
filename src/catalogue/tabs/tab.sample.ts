/*
 * Draws a simple page for whatever tab address is being opened, and derives everything from that
 * address at creation. The address without its `/tabs/` prefix is the title, decides on the back
 * button and is looked up for a following page, which gets an item to click if there is one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { RoutingHandlerService } from '../../app/shell/navigation/routing-handler.service';
import { SelectionItemComponent } from '../../app/ui/buttons/selection-item.component';
import { TextHeaderComponent } from '../../app/ui/headers/text-header.component';

/**
 * Keys and values are both written without `/tabs/`. A path that isn't listed yields undefined,
 * and then no item is drawn.
 */
const NEXT_PAGES: Record<string, string | undefined> = {
  health: 'health/consultation',
};

/** Stands in for the pages of a tab that are still to come, with the way from one to the next. */
@Component({
  selector: 'app-tab-sample',
  imports: [IonContent, SelectionItemComponent, TextHeaderComponent],
  template: `
    <app-text-header
      [pageTitle]="path"
      [backButtonType]="path.includes('/') ? 'MANUAL_BACK' : 'NONE'"
      (manualBackButtonClickedEvent)="routingHandler.navigateBack()"
    />
    <ion-content>
      @if (next) {
        <app-selection-item isFirst [label]="next" (onClickEvent)="goOn()" />
      }
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabSample {
  protected readonly routingHandler = inject(RoutingHandlerService);
  private readonly router = inject(Router);

  /**
   * Must be read while the component is being created, as the navigation is known only while it
   * runs. `/tabs/health` becomes `health`, which has no slash and so no back button;
   * `health/consultation` has one. Without a running navigation the path is empty.
   */
  protected readonly path = this.router.currentNavigation()?.finalUrl?.toString().replace('/tabs/', '') ?? '';
  protected readonly next = NEXT_PAGES[this.path];

  protected goOn(): void {
    // Reached only through the item, which is drawn only if `next` is set. `replaceUrl` asks for
    // the new address to take the place of the present one in the history.
    void this.routingHandler.navigate([`/tabs/${this.next}`], { replaceUrl: true });
  }
}
