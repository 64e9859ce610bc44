import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular';
import { RoutingHandlerService } from '../../app/shell/navigation/routing-handler.service';
import { SelectionItemComponent } from '../../app/ui/buttons/selection-item.component';
import { TextHeaderComponent } from '../../app/ui/headers/text-header.component';

/** Stands in for the pages of a tab, with ways to its neighbours. */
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
      @for (neighbour of neighbours; track neighbour) {
        <app-selection-item [label]="neighbour" [isFirst]="$first" (onClickEvent)="goTo(neighbour)" />
      }
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabSample {
  protected readonly routingHandler = inject(RoutingHandlerService);
  private readonly router = inject(Router);

  protected readonly path = this.router.currentNavigation()?.finalUrl?.toString().replace('/tabs/', '') ?? '';
  protected readonly neighbours = ['contract/main-contract', 'contract/tariff-details', 'contract/overview-1x1', 'health/consultation'];

  protected goTo(path: string): void {
    void this.routingHandler.navigate([`/tabs/${path}`], { replaceUrl: true });
  }
}
