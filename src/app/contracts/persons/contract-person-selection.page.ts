/*
 * Lists the insured persons and leads on to the choice of a contract for the one that is tapped.
 * The list is a live signal that keeps its order while records are renewed, and the rows are
 * tracked by an id that outlasts such a renewal. The tapped record goes into the store first,
 * since the next page takes its person from there. Unlike the choice for a change of address or
 * name, a tap here navigates at once, because the rows are not asked to show addresses and so read
 * none.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { ReducedPerson } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { CONTRACT_CONTRACT_SELECTION_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { SetSelectedReducedPerson } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { InsuredPersonSelectorComponent } from './insured-person-selector.component';
import { followInsuredPersons, personId } from './insured-persons-list';

/** Asks whose contracts are to be shown. Whoever is the only one insured does not see it. */
@Component({
  selector: 'app-contract-person-selection',
  imports: [InsuredPersonSelectorComponent, IonContent, NewPagetitleComponent, TenantPictureComponent, TextHeaderComponent],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      pageId="titleContractPersonSelectionPageId"
      [pageTitle]="texts.contractPersonSelectionPageTitle"
      (manualBackButtonClickedEvent)="back()"
    />
    <ion-content>
      <div class="column">
        <app-new-pagetitle smallTitle indented hasIllustration [text]="texts.personSelection">
          <app-tenant-picture path="illustrations/family" />
        </app-new-pagetitle>
        @for (person of persons(); track personId(person)) {
          <app-insured-person-selector
            [reducedInsuredPerson]="person"
            [isLast]="$last"
            (onSelection)="onContractInsuredPersonSelection($event)"
          />
        }
      </div>
    </ion-content>
  `,
  styleUrl: './selection-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractPersonSelectionPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'ContractPersonSelectionPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly texts = TEXTS.contract;
  /**
   * Handed to the template for tracking. Records are replaced when they are renewed, so tracking
   * by the object would rebuild the row; first contract A with number 0 gives "A/0" before and
   * after.
   */
  protected readonly personId = personId;
  /**
   * Must stay in an initializer or the constructor, because the function injects a service.
   * Persons known before keep their places and new ones follow: after A/0 and A/1, a list of A/1,
   * A/2 and A/0 is still shown as A/0, A/1, A/2.
   */
  protected readonly persons = followInsuredPersons();

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ContractPersonSelectionPage.COMPONENT_NAME);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  /**
   * The row emits the whole record and not just an id, so it can be stored as it is.
   */
  protected onContractInsuredPersonSelection({ person }: { person: ReducedPerson }): void {
    this.store.dispatch(new SetSelectedReducedPerson(person));
    // With replaceUrl the next page takes the place of this one in the history instead of being
    // put on top of it.
    void this.routingHandler.navigate([CONTRACT_CONTRACT_SELECTION_ROUTE_URL], { replaceUrl: true });
  }
}
