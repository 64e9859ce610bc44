import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { combineLatest, debounceTime, filter, firstValueFrom } from 'rxjs';
import { AppState } from '../../core/app-state/app.state';
import { isDefined } from '../../core/common/helpers';
import { once } from '../../core/common/once';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadContracts, StopLoadContracts } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import * as User from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { ResetSelectContractNumberDataForm } from '../../recording/contract-choice/select-contract-number.actions';
import { PartnerName } from '../customer/partner.model';
import { answerInTime } from '../frame/answer-in-time';
import { RequestTypeIds } from '../submission/service-request.model';
import { HealthContract, InsuredParty, PartnerAddress, ReducedPerson } from './contracts.model';
import { HealthContractAdapterPrivateService } from './health-contract-adapter.service';
import {
  InsuredPersons,
  addInsurance,
  findInsuredPerson,
  findPerson,
  isInsuredAs,
  isSameReducedPerson,
  replaceAtEnd,
} from './insured-persons';
import { PartnerHandlerService } from './partner-handler.service';
import { withFormerPremiums } from './premiums';

const QUIET_MILLIS_BEFORE_READING = 500;
const MILLIS_UNTIL_NEXT_TRY = 60_000;

const NOBODY: ReducedPerson = {
  name: '',
  contractName: '',
  dateOfBirth: '',
  sex: '',
  contracts: [{ contractNumber: '', personNumber: 0 }],
};

/**
 * Reads the contracts of the person who is signed in and answers what the app asks about contracts and insured
 * persons. One real person may stand in several contracts: `getAllInsuredPersons` holds each of them once.
 */
@Injectable({ providedIn: 'root' })
export class HealthContractHandlerService {
  static readonly COMPONENT_NAME = 'HealthContractHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly toaster = inject(ToasterService);
  private readonly contractAdapter = inject(HealthContractAdapterPrivateService);
  private readonly partnerHandler = inject(PartnerHandlerService);

  /** A signal, so that names on a page follow what the insurer has carried out. */
  private readonly cachedInsuredPersons = signal<InsuredPersons | undefined>(undefined);
  /** Counts what has changed the contracts at the insurer. */
  private changes = 0;
  /** The count when the held list, and the one behind the held persons, was asked for. */
  private changesInList?: number;
  private changesInPersons?: number;
  private runningRead?: Visit;
  private runningPremiumRead?: { visit: Visit; end: Promise<void> };

  readonly initialize = once(async () => {
    combineLatest([
      this.store.select(SessionState.userLoggedIn),
      this.store.select(UserState.authLevel2),
      this.store.select(SessionState.loadContracts),
    ])
      .pipe(
        filter(conditions => conditions.every(Boolean)),
        debounceTime(QUIET_MILLIS_BEFORE_READING),
      )
      .subscribe(() => {
        this.store.dispatch(new StopLoadContracts());
        void this.readHealthContracts();
      });
    // The store forgets the contracts when another person signs in, and in the browser at every logout.
    this.store
      .select(UserState.allHealthContractsData)
      .pipe(filter(contracts => !contracts))
      .subscribe(() => {
        this.changesInList = undefined;
        this.cachedInsuredPersons.set(undefined);
      });
  });

  // Reading

  /**
   * To be called when something that the user did has changed the contracts at the insurer. The next read asks for the
   * list again. Until it has come the held one stays in use.
   */
  markContractsAsOutdated(): void {
    this.changes++;
  }

  /** Reads what is missing or outdated. Completes at once while a read is running. */
  async readHealthContracts(): Promise<void> {
    if (this.runningRead?.isCurrent()) {
      return;
    }
    const visit = this.dataOwner.startVisit();
    this.runningRead = visit;
    try {
      await this.readWhatIsMissing(visit);
      this.toaster.withdrawToast(TEXTS.contract.notLoadedYet);
    } catch (error) {
      this.logger.log(HealthContractHandlerService.COMPONENT_NAME, 'Error while reading contract data', error);
      if (visit.isCurrent()) {
        setTimeout(() => this.store.dispatch(new LoadContracts()), MILLIS_UNTIL_NEXT_TRY);
      }
    }
    if (!visit.isCurrent()) {
      // Whoever signs in next still needs the contracts, and not every sign-in asks for them itself.
      this.store.dispatch(new LoadContracts());
    } else {
      this.runningRead = undefined;
    }
  }

  private async readWhatIsMissing(visit: Visit): Promise<void> {
    // Goes round again for what has changed meanwhile
    while (visit.isCurrent()) {
      if (this.changesInList !== this.changes) {
        await this.readContractList(visit);
      } else if (!this.cachedInsuredPersons() || this.changesInPersons !== this.changesInList) {
        await this.renewInsuredPersons(visit);
      } else {
        return;
      }
    }
  }

  private async readContractList(visit: Visit): Promise<void> {
    if (!this.store.selectSnapshot(UserState.allHealthContractsData)) {
      this.store.dispatch(new User.SetHealthContractsLoadingStarted());
    }
    const { changes } = this;
    const contracts = await answerInTime(this.contractAdapter.getAllContracts());
    if (visit.isCurrent()) {
      this.takeOver(contracts);
      this.changesInList = changes;
    }
  }

  /** The first contract is selected, unless the user has selected another one that is still there. */
  private takeOver(contracts: HealthContract[]): void {
    const formerContracts = this.store.selectSnapshot(UserState.allHealthContractsData);
    const formerNumber = this.store.selectSnapshot(UserState.contractNumber);
    const formerParty = this.store.selectSnapshot(UserState.selectedInsuredParty);
    this.store.dispatch(new User.SetHealthContractsData(withFormerPremiums(contracts, formerContracts)));

    const selected = contracts.find(({ contractNumber }) => contractNumber === formerNumber);
    const { contractNumber } = selected ?? contracts[0] ?? {};
    const partyIndex = selected?.insuredParties?.findIndex(({ personNumber }) => personNumber === formerParty?.personNumber) ?? 0;
    if (contractNumber) {
      this.store.dispatch([
        new User.SetSelectedHealthContractNumber(contractNumber),
        new User.SetSelectedInsuredPartyIndex(Math.max(partyIndex, 0)),
      ]);
    }
  }

  /**
   * The monthly premium of each person. A contract whose premiums cannot be read goes without. Whoever asks for them while
   * they are read waits for the same end.
   */
  readAdditionalHealthContractData(contracts: HealthContract[] | undefined): Promise<void> {
    if (!this.runningPremiumRead?.visit.isCurrent()) {
      const read = { visit: this.dataOwner.startVisit(), end: Promise.resolve() };
      this.runningPremiumRead = read;
      read.end = this.readPremiums(contracts, read.visit).finally(() => {
        if (this.runningPremiumRead === read) {
          this.runningPremiumRead = undefined;
        }
      });
    }
    return this.runningPremiumRead!.end;
  }

  private async readPremiums(contracts: HealthContract[] | undefined, visit: Visit): Promise<void> {
    if (!contracts) {
      return;
    }
    for (const { contractNumber, insuredParties = [] } of contracts) {
      await this.readAdditionalHealthContractDataForContract(
        contractNumber,
        insuredParties.map(({ personNumber }) => personNumber),
      );
      if (!visit.isCurrent()) {
        return;
      }
    }
    this.store.dispatch(new User.SetAdditionalHealthContractDataLoaded(true));
  }

  async readAdditionalHealthContractDataForContract(contractNumber: string, personNumbers: number[]): Promise<void> {
    const visit = this.dataOwner.startVisit();
    try {
      const premiums = await answerInTime(this.contractAdapter.getAllContractDetails(contractNumber, personNumbers));
      if (visit.isCurrent()) {
        this.store.dispatch(new User.UpdateHealthContractsData(contractNumber, premiums));
      }
    } catch (error) {
      this.logger.log(HealthContractHandlerService.COMPONENT_NAME, 'Error while reading premiums', contractNumber, error);
    }
  }

  // Insured persons

  /** Nothing while they are not known yet. */
  getAllInsuredPersons(): InsuredPersons | undefined {
    return this.cachedInsuredPersons();
  }

  /** Reads the names anew. When that fails the caller learns it, and the former persons stay. */
  async cacheAllInsuredPersons(): Promise<void> {
    // Without contracts nobody knows yet whether there are persons.
    if (this.store.selectSnapshot(UserState.allHealthContractsData)) {
      await this.renewInsuredPersons(this.dataOwner.startVisit());
    }
  }

  /** The former persons stay in use until the new ones are there. */
  private async renewInsuredPersons(visit: Visit): Promise<void> {
    const { changesInList } = this;
    const persons = await this.readInsuredPersons(visit);
    if (visit.isCurrent()) {
      this.cachedInsuredPersons.set(persons);
      this.changesInPersons = changesInList;
    }
  }

  private async readInsuredPersons(visit: Visit): Promise<InsuredPersons> {
    let persons: InsuredPersons = new Map();
    for (const contract of this.store.selectSnapshot(UserState.healthContractsData) ?? []) {
      for (const party of contract.insuredParties ?? []) {
        if (!visit.isCurrent()) {
          return persons;
        }
        persons = addInsurance(persons, await this.readPerson(contract, party), contract);
      }
    }
    return persons;
  }

  /** Of a company scheme the insurer holds no names but those in the contract. */
  private async readPerson({ bkvContract, contractNumber }: HealthContract, party: InsuredParty): Promise<ReducedPerson> {
    if (bkvContract) {
      return this.reduceInsuredPartyData(party, contractNumber);
    }
    const name = await this.partnerHandler.getName({
      contractId: contractNumber,
      role: 'VPE',
      personNumber: String(party.personNumber),
    });
    return this.reduceNameData(name, contractNumber, party.personNumber);
  }

  /** After a change of address: whoever shows one reads it again. */
  clearCachedAddresses(): void {
    this.cachedInsuredPersons.update(
      persons => persons && new Map([...persons].map(([person, contracts]) => [{ ...person, address: undefined }, contracts])),
    );
  }

  /** Gives the renewed record, which the caller shows and selects from now on. */
  setCachedAddress(person: ReducedPerson, address: PartnerAddress): ReducedPerson {
    const persons = this.getAllInsuredPersons();
    const known = findPerson(persons, person);
    if (!persons || !known) {
      return person;
    }
    const renewed = { ...known, address };
    this.cachedInsuredPersons.set(replaceAtEnd(persons, known, renewed));
    return renewed;
  }

  /** Whoever was selected stays so under a new name: the contract and the number in it do not change. */
  getSelectedInsuredPerson(): ReducedPerson | undefined {
    const selected = this.store.selectSnapshot(UserState.selectedReducedPerson);
    const persons = this.getAllInsuredPersons();
    return selected?.contracts
      .map(({ contractNumber, personNumber }) => findInsuredPerson(persons, contractNumber, personNumber))
      .find(isDefined);
  }

  getContractsOfSelectedInsuredPerson(): HealthContract[] | undefined {
    const person = this.getSelectedInsuredPerson();
    return person && this.getAllInsuredPersons()?.get(person);
  }

  /** The contract whose overview opens, with the selected person's part in it. */
  selectContract({ contractNumber, insuredParties = [] }: HealthContract): void {
    const person = this.getSelectedInsuredPerson();
    const index = insuredParties.findLastIndex(party => person && this.isSameParty(contractNumber, party, person));
    this.store.dispatch([new User.SetSelectedHealthContractNumber(contractNumber), new User.SetSelectedInsuredPartyIndex(index)]);
  }

  /** An address is read and changed through it: for a company scheme the insurer holds none. */
  findOrdinaryContract({ contracts }: ReducedPerson): ReducedPerson['contracts'][number] | undefined {
    const known = this.store.selectSnapshot(UserState.allHealthContractsData) ?? [];
    return contracts.find(({ contractNumber }) =>
      known.some(contract => contract.contractNumber === contractNumber && !contract.bkvContract),
    );
  }

  /** Whose name stands on a page. Until the names are known it is the one in the contract. */
  getPersonOfParty(contractNumber: string, party: InsuredParty): ReducedPerson {
    return this.getAllInsuredPersons()
      ? this.getReducedPerson(contractNumber, party.personNumber)
      : this.reduceInsuredPartyData(party, contractNumber);
  }

  /** Without known persons the policy holder, whatever the number. */
  getReducedPerson(contractNumber: string, personNumber: number): ReducedPerson {
    const persons = this.getAllInsuredPersons();
    if (!persons) {
      return this.reduceVN(contractNumber);
    }
    return findInsuredPerson(persons, contractNumber, personNumber) ?? NOBODY;
  }

  reduceNameData(name: PartnerName, contractNumber: string, personNumber: number): ReducedPerson {
    return {
      name: this.partnerHandler.createNameString(name),
      contractName: this.partnerHandler.createContractNameString(name),
      dateOfBirth: name.geburtsdatum ?? '',
      sex: sexCode(name.geschlecht),
      contracts: [{ contractNumber, personNumber }],
    };
  }

  reduceInsuredPartyData({ insuredPerson, personNumber }: InsuredParty, contractNumber: string): ReducedPerson {
    const { name, dateOfBirth, geschlecht } = insuredPerson;
    return { name, contractName: name, dateOfBirth, sex: geschlecht, contracts: [{ contractNumber, personNumber }] };
  }

  /** The policy holder, who is the person signed in. To compare with others the contract number may be empty. */
  reduceVN(contractNumber: string): ReducedPerson {
    const name = this.store.selectSnapshot(UserState.nameOfUser) ?? '';
    return {
      name,
      contractName: name,
      dateOfBirth: this.store.selectSnapshot(UserState.dateOfBirth),
      sex: sexCode(this.store.selectSnapshot(UserState.sex)),
      contracts: [{ contractNumber, personNumber: 0 }],
    };
  }

  /**
   * The insured person who is the policy holder, also while the user's own data bear another name; the policy holder alone
   * when not insured. It is the same one whatever order the records have.
   */
  reduceVNOrGetVP(contractNumber: string): ReducedPerson {
    const user = this.reduceVN(contractNumber);
    return findPerson(this.getAllInsuredPersons(), user) ?? this.findHolderOfContract() ?? user;
  }

  /** In a company scheme a relative may be the first person. */
  private findHolderOfContract(): ReducedPerson | undefined {
    const contracts = this.store.selectSnapshot(UserState.healthContractsData) ?? [];
    const ordinaryFirst = [...contracts].sort((a, b) => Number(!!a.bkvContract) - Number(!!b.bkvContract));
    return ordinaryFirst.map(contract => findInsuredPerson(this.getAllInsuredPersons(), contract.contractNumber, 0)).find(isDefined);
  }

  isSameReducedPerson(a: ReducedPerson, b: ReducedPerson): boolean {
    return isSameReducedPerson(a, b);
  }

  isSameParty(contractNumber: string, { personNumber }: InsuredParty, person: ReducedPerson): boolean {
    return isInsuredAs(person, contractNumber, personNumber);
  }

  // Contracts

  /** Only customers of a company scheme change their bank account here. */
  canChangeBankAccount(): boolean {
    return this.featureToggles.featureEnabled('changeBank') && this.store.selectSnapshot(AppState.isUserBKV);
  }

  hasBKVContracts(contracts: HealthContract[] | undefined): boolean {
    return !!contracts?.some(({ bkvContract }) => bkvContract);
  }

  hasContractsThatNeedDseAcceptance(contracts: HealthContract[]): boolean {
    return contracts.some(contract => contract.bkvContract && asksForDseConsent(contract));
  }

  /**
   * Whether the data-protection consent comes before a submission. With several contracts or persons it comes only
   * when every contract needs it; otherwise the choice of the contract asks for it. Whoever has just given it is not asked
   * again: the insurer takes its time, and its answers may still ask for it.
   *
   * The call also empties the form in which the user chooses contract and person. It comes when a run of questions begins,
   * and the choice of the run before must not count any more.
   */
  async mustAcceptBkvDse(multi: boolean): Promise<boolean> {
    if (this.store.selectSnapshot(UserState.dseConsentGiven)) {
      return false;
    }
    const consentNeeded = !!this.store.selectSnapshot(UserState.dseConsentNeeded);
    if (!this.store.selectSnapshot(UserState.authLevel2)) {
      return consentNeeded;
    }
    await firstValueFrom(this.store.dispatch(new ResetSelectContractNumberDataForm()));
    if (!multi) {
      return consentNeeded;
    }
    const contracts = this.store.selectSnapshot(UserState.allHealthContractsData) ?? [];
    // A company scheme's contract without any permissions decides nothing.
    const needsNoConsent = (contract: HealthContract) =>
      !contract.bkvContract || (contract.permissions !== undefined && !asksForDseConsent(contract));
    return this.hasContractsThatNeedDseAcceptance(contracts) && !contracts.some(needsNoConsent);
  }

  /** Whether the user has to choose; nothing while the contracts are not there yet. */
  hasMoreThanOneContractOrInsuredPerson(): boolean | undefined {
    if (!this.store.selectSnapshot(UserState.authLevel2)) {
      return false;
    }
    if (!this.store.selectSnapshot(UserState.selectedHealthContractData)) {
      return undefined;
    }
    const active = this.store.selectSnapshot(UserState.healthContractsData) ?? [];
    const numberOfContracts = active.length + this.store.selectSnapshot(UserState.numberOfExpiredHealthContractsData);
    return numberOfContracts > 1 || (active[0]?.insuredParties ?? []).length > 1;
  }
}

function sexCode(sex: string | undefined): string {
  return sex === 'M' ? '1' : '2';
}

function asksForDseConsent({ permissions }: HealthContract): boolean {
  return !!permissions?.some(({ id }) => id === RequestTypeIds.BKV_DSE);
}
