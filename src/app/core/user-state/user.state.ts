/*
 * Keeps what the app knows about the signed-in user in one NGXS slice: person, consents,
 * contracts, selection and distribution. Actions patch single fields, and selectors derive the
 * rest when they are read. The selection is stored as contract number, party index and tariff name
 * and is looked up in the current contract list each time, so it may be set before the contracts
 * arrive. Premiums and additional contract data belong to a list that is already there and have to
 * follow it. Sales support data also reaches beyond the slice, as it can enable features for the
 * person.
 */
import { Injectable, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { HealthContract, InsuredParty } from '../../backend/contracts/contracts.model';
import { ForgetNameOfStranger } from '../app-state/app.actions';
import { parseDate } from '../common/dates';
import { FeatureToggleService } from '../config/feature-toggle.service';
import { levelConfig, HELTRAVA_CONFIG } from '../config/level-config';
import * as User from './user.actions';
import { UserStateModel } from './user.model';

type Context = StateContext<UserStateModel>;

const MILLIS_PER_DAY = 24 * 60 * 60 * 1000;

/**
 * Searches active and expired contracts alike. Without a number, or with one that the present list
 * lacks, the result is undefined, so callers have to expect that even after a selection.
 */
function selectedContract(state: UserStateModel): HealthContract | undefined {
  const { selectedHealthContractNumber: number } = state;
  return number ? state.healthContractsData?.find(contract => contract.contractNumber === number) : undefined;
}

/**
 * The index counts within the selected contract, so the same index means another person once
 * another contract is selected. Without an index, -1 is looked up, which no array has, and the
 * result is undefined.
 */
function selectedParty(state: UserStateModel): InsuredParty | undefined {
  return selectedContract(state)?.insuredParties?.[state.selectedInsuredPartyIndex ?? -1];
}

/** Summer time makes some days longer, so days are counted on the calendar. */
function calendarDay(date: Date): number {
  // Takes the local year, month and day as if they were UTC, where each day has 24 hours. The
  // division therefore gives whole numbers, and 29 March minus 27 March is 2 even if the clock
  // changes in between.
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / MILLIS_PER_DAY;
}

/**
 * Only the required fields have defaults. The optional ones start undefined, which several
 * selectors below read as "not known yet".
 */
@State<UserStateModel>({
  name: 'user',
  defaults: { dateOfBirth: '', sex: '', authLevel: '0', password: '', userIsVPE: false },
})
@Injectable()
export class UserState {
  static readonly COMPONENT_NAME = 'UserState';

  private readonly featureToggles = inject(FeatureToggleService);
  private readonly tenant = inject(HELTRAVA_CONFIG).tenant;

  // The person
  @Selector() static nameOfUser(state: UserStateModel) {
    return state.nameOfUser;
  }
  @Selector() static firstName(state: UserStateModel) {
    return state.firstName;
  }
  @Selector() static lastName(state: UserStateModel) {
    return state.lastName;
  }
  @Selector() static dateOfBirth(state: UserStateModel) {
    return state.dateOfBirth;
  }
  @Selector() static sex(state: UserStateModel) {
    return state.sex;
  }
  @Selector() static authLevel(state: UserStateModel) {
    return state.authLevel;
  }
  @Selector() static authLevel1(state: UserStateModel) {
    // Compares text, which works because the levels are single digits: "0" is below "1", while "1"
    // and "2" both pass. Level 2 thus includes level 1.
    return state.authLevel >= '1';
  }
  @Selector() static authLevel2(state: UserStateModel) {
    return state.authLevel === '2';
  }
  @Selector() static password(state: UserStateModel) {
    return state.password;
  }
  @Selector() static userIsVPE(state: UserStateModel) {
    return state.userIsVPE;
  }
  @Selector() static dateOfAccountDeletion(state: UserStateModel) {
    // A date never set and one withdrawn with null look the same to readers.
    return state.dateOfAccountDeletion ?? null;
  }
  /**
   * Gives 0 for today but also when no date is set or it cannot be read, so a caller has to look
   * at `dateOfAccountDeletion` to tell these apart. A day that has passed gives a negative number.
   */
  @Selector() static daysUntilAccountDeletion(state: UserStateModel) {
    const day = state.dateOfAccountDeletion ? parseDate(state.dateOfAccountDeletion, 'DD.MM.YYYY') : undefined;
    return day ? calendarDay(day) - calendarDay(new Date()) : 0;
  }

  // Consents
  @Selector() static postboxActivated(state: UserStateModel) {
    return state.postboxActivated;
  }
  /** Whether letters come into the app. Nothing as long as that is not known. */
  @Selector() static postboxConsented(state: UserStateModel) {
    // A known answer wins, even `false`. If there is none, a finished reading of the consents
    // means `false`, and before that the result stays undefined.
    return state.postboxActivated ?? (state.postboxConsentRead ? false : undefined);
  }
  @Selector() static npsConsented(state: UserStateModel) {
    return state.npsConsented;
  }
  @Selector() static evkConsented(state: UserStateModel) {
    return state.evkConsented;
  }
  @Selector() static dseConsentNeeded(state: UserStateModel) {
    return state.dseConsentNeeded;
  }
  @Selector() static dseConsentGiven(state: UserStateModel) {
    return state.dseConsentGiven ?? false;
  }
  /** For a while the insurer may still ask for a consent that it has just got. Nothing as long as it is not known. */
  @Selector() static dseConsented({ dseConsentGiven, dseConsentNeeded }: UserStateModel) {
    // The consent given in this run comes first: with needed `true` and given `true` the result is
    // `true`. Otherwise needed `false` gives `true`, needed `true` gives `false`, and an unknown
    // need stays undefined.
    return dseConsentGiven || (dseConsentNeeded === undefined ? undefined : !dseConsentNeeded);
  }
  @Selector() static advertisingConsented(state: UserStateModel) {
    return state.advertisingConsented;
  }

  // Contracts. One without `expired` is neither active nor expired.
  /** The list has been read, and it is empty. */
  @Selector() static allContractsExpired(state: UserStateModel) {
    // The loading mark is needed as well, because a new loading leaves the former list in place.
    // An empty list from before would otherwise count while the next one is on its way.
    return state.healthContractsData?.length === 0 && state.haelthContractsLoaded === true;
  }
  @Selector() static allHealthContractsData(state: UserStateModel) {
    return state.healthContractsData;
  }
  @Selector() static additionalHealthContractDataLoaded(state: UserStateModel) {
    // Undefined as long as there is no list, whatever the flag says. An empty list does count as a
    // list, and then the flag decides.
    return state.healthContractsData && state.additionalHealthContractDataLoaded;
  }
  // These build a new list only when the contracts have changed, not at every change of the user's data.
  @Selector([UserState.allHealthContractsData])
  static healthContractsData(contracts?: HealthContract[]) {
    // The strict comparison leaves out contracts whose mark is missing; `!expired` would take them
    // in. A list not yet loaded stays undefined and does not become empty.
    return contracts?.filter(({ expired }) => expired === false);
  }
  @Selector([UserState.allHealthContractsData])
  static expiredHealthContractsData(contracts?: HealthContract[]) {
    return contracts?.filter(({ expired }) => expired === true);
  }
  @Selector([UserState.healthContractsData])
  static numberOfHealthContractsData(active?: HealthContract[]) {
    // 0 stands both for a list not yet loaded and for one without active contracts.
    return active?.length ?? 0;
  }
  @Selector([UserState.expiredHealthContractsData])
  static numberOfExpiredHealthContractsData(expired?: HealthContract[]) {
    return expired?.length ?? 0;
  }
  @Selector([UserState.allHealthContractsData])
  static requestableCertificateTypes(contracts?: HealthContract[]) {
    // Goes through all contracts, expired ones included, in their order. A type permitted by two
    // contracts appears twice.
    return (contracts ?? []).flatMap(({ permissions }) => (permissions ?? []).map(({ id }) => id));
  }

  // What the user has selected
  @Selector() static selectedHealthContractData(state: UserStateModel) {
    return selectedContract(state);
  }
  @Selector() static contractNumber(state: UserStateModel) {
    // Read from the contract found, not from the stored number: it is undefined until a contract
    // with that number is in the list.
    return selectedContract(state)?.contractNumber;
  }
  @Selector() static selectedInsuredParty(state: UserStateModel) {
    return selectedParty(state);
  }
  @Selector() static selectedInsuredPerson(state: UserStateModel) {
    return selectedParty(state)?.insuredPerson;
  }
  @Selector() static selectedReducedPerson(state: UserStateModel) {
    return state.selectedReducedPerson;
  }
  @Selector() static selectedTariffName(state: UserStateModel) {
    return state.selectedTariffName;
  }
  @Selector() static selectedTariff(state: UserStateModel) {
    // Looks only among the selected party's tariffs. The stored name survives a change of party
    // and then finds that party's tariff of the same name, or nothing.
    return selectedParty(state)?.tariffList?.find(({ name }) => name === state.selectedTariffName);
  }

  // Distribution
  @Selector() static distributionChannel(state: UserStateModel) {
    return state.distributionChannel;
  }
  @Selector() static isDistributionChannelExclusive(state: UserStateModel) {
    return state.distributionChannel === 'E';
  }
  @Selector() static isContractDistributionChannelExclusive(state: UserStateModel) {
    const contract = selectedContract(state);
    const support = contract && state.salesSupportContracts?.find(({ contractNumber }) => contractNumber === contract.contractNumber);
    // A static selector has no access to the injected config, so the tenant comes from the
    // imported one. For OSTRELA the result is `false` whatever the entry says.
    return levelConfig.tenant !== 'OSTRELA' && support?.contractSalesSupport === 'E';
  }
  @Selector() static getDistributionPartner(state: UserStateModel) {
    // Independent of the selected contract: the first exclusive entry that has `betreuerDaten`
    // supplies the partner.
    return state.salesSupportContracts?.find(entry => entry.contractSalesSupport === 'E' && entry.betreuerDaten)?.betreuerDaten;
  }

  /** Actions whose payload fields bear the names of the state's fields. */
  @Action([
    User.SetDateOfBirth,
    User.SetSex,
    User.SetAuthLevel,
    User.SetPassword,
    User.SetUserIsVPE,
    User.SetDateOfAccountDeletion,
    User.SetDseConsentGiven,
    User.SetPostboxConsentRead,
  ])
  storePayload(context: Context, payload: Partial<UserStateModel>) {
    // Spreading turns the action object into a plain one with the same fields. Each field of the
    // action ends up in the state under its own name, so a renamed or added field changes what is
    // stored.
    context.patchState({ ...payload });
  }

  @Action(User.SetNameOfUser) setNameOfUser(context: Context, { firstName, lastName, fullName }: User.SetNameOfUser) {
    // Without a last name the first argument is taken as the complete shown name, and the stored
    // first and last name remain.
    context.patchState(lastName ? { firstName, lastName, nameOfUser: fullName } : { nameOfUser: firstName });
  }
  @Action(ForgetNameOfStranger) forgetNameOfStranger(context: Context) {
    // The keys are named with undefined on purpose: a patch leaves fields that it does not mention
    // as they were.
    context.patchState({ firstName: undefined, lastName: undefined, nameOfUser: undefined });
  }
  @Action(User.SetPostboxActivated) setPostboxActivated(context: Context, { activated }: User.SetPostboxActivated) {
    context.patchState({ postboxActivated: activated });
  }
  @Action(User.SetNpsConsented) setNpsConsented(context: Context, { consented }: User.SetNpsConsented) {
    context.patchState({ npsConsented: consented });
  }
  @Action(User.SetEvkConsented) setEvkConsented(context: Context, { consented }: User.SetEvkConsented) {
    context.patchState({ evkConsented: consented });
  }
  @Action(User.SetDseConsentNeeded) setDseConsentNeeded(context: Context, { consentNeeded }: User.SetDseConsentNeeded) {
    context.patchState({ dseConsentNeeded: consentNeeded });
  }
  @Action(User.SetAdvertisingConsented) setAdvertisingConsented(context: Context, { consented }: User.SetAdvertisingConsented) {
    context.patchState({ advertisingConsented: consented });
  }
  @Action(User.SetHealthContractsLoadingStarted) setContractsLoadingStarted(context: Context) {
    // Keeps the former list, so the contracts stay readable while the new ones load.
    // `setContracts` sets the mark again.
    context.patchState({ haelthContractsLoaded: false });
  }
  /**
   * A new list comes without the additional data, so that flag falls back to `false`. Whoever
   * loads the additional data has to report it after this action, or the report is lost. The
   * selection is not touched.
   */
  @Action(User.SetHealthContractsData) setContracts(context: Context, { healthContracts }: User.SetHealthContractsData) {
    context.patchState({
      healthContractsData: healthContracts,
      haelthContractsLoaded: true,
      additionalHealthContractDataLoaded: false,
    });
  }
  @Action(User.SetAdditionalHealthContractDataLoaded)
  setAdditionalDataLoaded(context: Context, { isLoaded }: User.SetAdditionalHealthContractDataLoaded) {
    context.patchState({ additionalHealthContractDataLoaded: isLoaded });
  }
  @Action(User.SetSelectedHealthContractNumber)
  selectContract(context: Context, { healthContractNumber }: User.SetSelectedHealthContractNumber) {
    context.patchState({ selectedHealthContractNumber: healthContractNumber });
  }
  @Action(User.SetSelectedInsuredPartyIndex)
  selectParty(context: Context, { insuredPartyIndex }: User.SetSelectedInsuredPartyIndex) {
    context.patchState({ selectedInsuredPartyIndex: insuredPartyIndex });
  }
  @Action(User.SetSelectedTariffName) selectTariff(context: Context, { tariffName }: User.SetSelectedTariffName) {
    context.patchState({ selectedTariffName: tariffName });
  }
  @Action(User.SetSelectedReducedPerson) selectPerson(context: Context, { reducedPerson }: User.SetSelectedReducedPerson) {
    context.patchState({ selectedReducedPerson: reducedPerson });
  }

  /** Fills in the monthly premiums of one contract; of several entries for a person the last one counts. */
  @Action(User.UpdateHealthContractsData)
  updateContracts(context: Context, { healthContractId, insuredPartys }: User.UpdateHealthContractsData) {
    // A map keeps the last value set for a key: entries of 100 and then 120 for the same person
    // leave 120.
    const premiums = new Map(insuredPartys.map(entry => [entry.personNumber, entry.beitragVpMonatlich]));
    // Copies the party, because the objects in the state may be shared. `has` tells a person
    // without an entry, who keeps the former premium, from one whose entry has no premium, which
    // overwrites it.
    const withPremium = (party: InsuredParty): InsuredParty => ({
      ...party,
      beitragVpMonatlich: premiums.has(party.personNumber) ? premiums.get(party.personNumber) : party.beitragVpMonatlich,
    });
    // Contracts with another number keep their identity. The list itself is new, which is what
    // makes the selectors built on it compute again.
    const healthContractsData = context
      .getState()
      .healthContractsData?.map(contract =>
        contract.contractNumber === healthContractId
          ? { ...contract, insuredParties: contract.insuredParties?.map(withPremium) }
          : contract,
      );
    // Without a loaded list there is nothing to fill in and the premiums are dropped, so the
    // contracts have to be stored first.
    if (healthContractsData) {
      context.patchState({ healthContractsData });
    }
  }

  @Action(User.SetDistributionChannel)
  setDistributionChannel(context: Context, { distributionChannel }: User.SetDistributionChannel) {
    // Only null and undefined are replaced, by "D" for OSTRELA and by undefined for other tenants.
    context.patchState({ distributionChannel: distributionChannel ?? (this.tenant === 'OSTRELA' ? 'D' : undefined) });
  }

  /** Customers without an exclusive partner may change address and name themselves. */
  @Action(User.SetSalesSupportContracts)
  setSalesSupportContracts(context: Context, { salesSupportContracts }: User.SetSalesSupportContracts) {
    context.patchState({ salesSupportContracts });
    // A missing list says nothing about partners, so nothing is enabled. An empty one does say
    // that there is no exclusive partner, and the code goes on. One "E" among several entries is
    // enough to stop.
    if (!salesSupportContracts || salesSupportContracts.some(({ contractSalesSupport }) => contractSalesSupport === 'E')) {
      return;
    }
    for (const feature of ['changeAddress', 'changeName'] as const) {
      // Each feature depends on a toggle of its own, `changeAddressNonExclusive` or
      // `changeNameNonExclusive`, so one can be enabled without the other.
      if (this.featureToggles.featureEnabled(`${feature}NonExclusive`)) {
        this.featureToggles.enableForPerson(feature);
      }
    }
  }
}
