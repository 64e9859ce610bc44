/*
 * Lets the user pick one of the insured persons and carries that choice on to the page for a new
 * address or a new name. The navigation state handed over on opening decides between the two once,
 * and titles, tracking and target route follow from it. A tap does not navigate by itself: it
 * stores an id in a signal, and an effect leads on as soon as that person can be found and nothing
 * has to be waited for. The rows read their addresses themselves, and this page looks at their
 * state to know when that is over.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked, viewChildren } from '@angular/core';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { ReducedPerson } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { CHANGE_ADDRESS_ROUTE_URL, CHANGE_PARTNER_NAME_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { SetSelectedReducedPerson } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { InsuredPersonSelectorComponent } from './insured-person-selector.component';
import { followInsuredPersons, personId } from './insured-persons-list';
import { PartnerProcessNavigationState } from './partner-process.model';

/** Asks whose address or name is to be changed. Whoever is the only one insured does not see it. */
@Component({
  selector: 'app-change-partner-selection',
  imports: [InsuredPersonSelectorComponent, IonContent, NewHeadlineComponent, TextHeaderComponent],
  templateUrl: './change-partner-selection.page.html',
  styleUrls: ['./selection-page.css', './change-partner-selection.page.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangePartnerSelectionPage implements ViewWillEnter, ViewWillLeave {
  static readonly COMPONENT_NAME = 'ChangePartnerSelectionPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly contracts = inject(HealthContractHandlerService);

  /**
   * Read once while the page is built. Without a state, or with another process in it, the page
   * works as a change of name.
   */
  protected readonly isAddressChange =
    this.routingHandler.getRoutingExtrasState<PartnerProcessNavigationState>()?.selectedProcess === 'changeAddress';
  protected readonly pageTitle = this.isAddressChange
    ? TEXTS.contract.contractPersonSelectionAddressPageTitle
    : TEXTS.contract.contractPersonSelectionNamePageTitle;
  protected readonly pleaseWait = TEXTS.pleaseWait;
  protected readonly headline = this.isAddressChange ? TEXTS.contract.addressSelection : TEXTS.contract.partnerNameSelection;
  protected readonly personId = personId;

  /**
   * Has to be called in an initializer or constructor, because the function injects a service.
   */
  private readonly insuredPersons = followInsuredPersons();
  private readonly policyHolder = computed(() => this.contracts.reduceVNOrGetVP(this.store.selectSnapshot(UserState.contractNumber) ?? ''));
  /**
   * The policy holder is left out of the others by object identity, so both signals must yield the
   * same record for that person, or the person would be listed twice. With a holder and one other
   * person there are two sections, the second titled in the singular. With nobody else the second
   * one is empty and filtered out.
   */
  protected readonly sections = computed(() => {
    const others = this.insuredPersons().filter(person => person !== this.policyHolder());
    const { titleVN, titleVPE, titleVPEs } = TEXTS.contract;
    return [
      { title: titleVN, persons: [this.policyHolder()] },
      { title: others.length === 1 ? titleVPE : titleVPEs, persons: others },
    ].filter(({ persons }) => persons.length > 0);
  });

  private readonly rows = viewChildren(InsuredPersonSelectorComponent);
  /** By the id, as the record is renewed when the address arrives. */
  protected readonly chosen = signal<string | undefined>(undefined);

  constructor() {
    // Runs again when the sections, the chosen id or, for the policy holder, the reading state of
    // the rows changes. A choice made early is therefore carried out later without another tap. An
    // id that is undefined matches nobody, since personId always returns a string.
    effect(() => {
      const persons = this.sections().flatMap(section => section.persons);
      const person = persons.find(person => personId(person) === this.chosen());
      if (person && !this.isWaitingForOthers(person)) {
        // Untracked, so that signals read while dispatching and navigating do not become triggers
        // of this effect.
        untracked(() => this.leadOn(person));
      }
    });
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ChangePartnerSelectionPage.COMPONENT_NAME);
  }

  /**
   * Drops a pending choice, so that an address arriving after the user has left does not navigate
   * from here.
   */
  ionViewWillLeave(): void {
    this.chosen.set(undefined);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  protected onContractInsuredPersonSelection({ person }: { person: ReducedPerson }): void {
    this.chosen.set(personId(person));
  }

  /** Whoever lives with the policy holder moves along, so all addresses have to be there first, or have failed. */
  private isWaitingForOthers(person: ReducedPerson): boolean {
    // The rows are looked at for the policy holder alone; anybody else is led on at once. The
    // holder's own row counts as well. A failed read ends the waiting too, because the row then no
    // longer reports that it is reading.
    return person === this.policyHolder() && this.rows().some(row => row.isReadingAddress());
  }

  private leadOn(person: ReducedPerson): void {
    // Cleared first: the effect depends on this signal, and a record renewed later would otherwise
    // lead on a second time.
    this.chosen.set(undefined);
    // Dispatched ahead of the navigation, so that the selection is under way before the next page
    // is asked for.
    this.store.dispatch(new SetSelectedReducedPerson(person));
    this.webtrekk.trackAction(
      `${ChangePartnerSelectionPage.COMPONENT_NAME}.${this.isAddressChange ? 'ChangeAddressPage' : 'ChangeNamePage'}`,
    );
    const page = this.isAddressChange ? CHANGE_ADDRESS_ROUTE_URL : CHANGE_PARTNER_NAME_ROUTE_URL;
    void this.routingHandler.navigate([page], { replaceUrl: true });
  }
}
