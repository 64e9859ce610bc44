/*
 * Messages that carry facts about the user, and what the user has selected, to the NGXS store.
 * NGXS finds the handlers of a message by its static `type`, so these strings must stay distinct.
 * The classes hold no logic: a value is stored as it is passed, without being checked or
 * converted, and the sender answers for its form.
 */
import { HealthContract, MonthlyPremium, ReducedPerson } from '../../backend/contracts/contracts.model';
import { UserContractSalesSupport } from '../../backend/customer/customer.model';

/**
 * The full name is not put together from the other two. Whoever sends this passes each part that
 * is known; the rest stay undefined.
 */
export class SetNameOfUser {
  static readonly type = '[USER]: SetNameOfUser';
  constructor(
    readonly firstName?: string,
    readonly lastName?: string,
    readonly fullName?: string,
  ) {}
}
export class SetDateOfBirth {
  static readonly type = '[USER]: SetDateOfBirth';
  constructor(readonly dateOfBirth: string) {}
}
export class SetSex {
  static readonly type = '[USER]: SetSex';
  constructor(readonly sex: string) {}
}
export class SetAuthLevel {
  static readonly type = '[USER]: SetAuthLevel';
  constructor(readonly authLevel: string) {}
}
export class SetPostboxActivated {
  static readonly type = '[USER]: SetPostboxActivated';
  constructor(readonly activated: boolean) {}
}
export class SetPostboxConsentRead {
  static readonly type = '[USER]: SetPostboxConsentRead';
  constructor(readonly postboxConsentRead: boolean) {}
}
export class SetNpsConsented {
  static readonly type = '[USER]: SetNpsConsented';
  constructor(readonly consented: boolean) {}
}
export class SetEvkConsented {
  static readonly type = '[USER]: SetEvkConsented';
  constructor(readonly consented: boolean) {}
}
/**
 * Tells whether consent has to be asked for, not whether it was given; `SetDseConsentGiven`
 * carries that separately.
 */
export class SetDseConsentNeeded {
  static readonly type = '[USER]: SetDseConsentNeeded';
  constructor(readonly consentNeeded: boolean) {}
}
/** A consent that is withdrawn counts as not given. */
export class SetDseConsentGiven {
  static readonly type = '[USER]: SetDseConsentGiven';
  constructor(readonly dseConsentGiven: boolean) {}
}
export class SetAdvertisingConsented {
  static readonly type = '[USER]: SetAdvertisingConsented';
  constructor(readonly consented: boolean) {}
}
/**
 * Carries no data; its arrival is the whole message. The contracts themselves travel in
 * `SetHealthContractsData`.
 */
export class SetHealthContractsLoadingStarted {
  static readonly type = '[USER]: SetHealthContractsLoadingStarted';
}
/**
 * Holds the very array it is given. `readonly` protects the field, not the entries, so the sender
 * shouldn't change the list afterwards.
 */
export class SetHealthContractsData {
  static readonly type = '[USER]: SetHealthContractsData';
  constructor(readonly healthContracts: HealthContract[]) {}
}
/**
 * Concerns a single contract, named by its id, and brings that contract's `insuredPartys` alone,
 * while `SetHealthContractsData` brings a whole list of contracts.
 */
export class UpdateHealthContractsData {
  static readonly type = '[USER]: UpdateHealthContractsData';
  constructor(
    readonly healthContractId: string,
    readonly insuredPartys: MonthlyPremium[],
  ) {}
}
/**
 * Takes the contract's number, whereas `UpdateHealthContractsData` takes an id. Both are strings,
 * so the compiler doesn't notice a mix-up.
 */
export class SetSelectedHealthContractNumber {
  static readonly type = '[USER]: SetSelectedHealthContractNumber';
  constructor(readonly healthContractNumber: string) {}
}
export class SetPassword {
  static readonly type = '[USER]: SetPassword';
  constructor(readonly password: string) {}
}
/**
 * A position, not an id: it means something only together with the list it was taken from, and
 * nothing here checks its range.
 */
export class SetSelectedInsuredPartyIndex {
  static readonly type = '[USER]: SetSelectedInsuredPartyIndex';
  constructor(readonly insuredPartyIndex: number) {}
}
export class SetSelectedReducedPerson {
  static readonly type = '[USER]: SetSelectedReducedPerson';
  constructor(readonly reducedPerson: ReducedPerson) {}
}
export class SetSelectedTariffName {
  static readonly type = '[USER]: SetSelectedTariffName';
  constructor(readonly tariffName: string) {}
}
export class SetUserIsVPE {
  static readonly type = '[USER]: SetUserIsVPE';
  constructor(readonly userIsVPE: boolean) {}
}
/**
 * Can be sent without a channel; the field is then undefined.
 */
export class SetDistributionChannel {
  static readonly type = '[USER]: SetDistributionChannel';
  constructor(readonly distributionChannel?: string) {}
}
export class SetSalesSupportContracts {
  static readonly type = '[USER]: SetSalesSupportContracts';
  constructor(readonly salesSupportContracts?: UserContractSalesSupport[]) {}
}
export class SetAdditionalHealthContractDataLoaded {
  static readonly type = '[USER]: SetAdditionalHealthContractDataLoaded';
  constructor(readonly isLoaded: boolean) {}
}
/**
 * Null has to be passed explicitly when there is no date, as the parameter isn't optional.
 */
export class SetDateOfAccountDeletion {
  static readonly type = '[USER]: SetDateOfAccountDeletion';
  constructor(readonly dateOfAccountDeletion: string | null) {}
}
