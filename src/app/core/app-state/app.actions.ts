/*
 * Carries the changes to what the app remembers about its installation and user as NGXS actions:
 * the static type identifies an action, the readonly constructor fields are its payload. AppState
 * handles many of them in one method that spreads the payload into the state, so there a
 * constructor parameter must bear exactly the name of the state field it sets. Most handlers end
 * by dispatching SaveAppState, so callers need not save. LoadAppState replaces the whole state
 * when it finds a record, so it belongs before the other changes.
 */
import { ElectronicHealthRecordStatus } from '../../backend/customer/customer.model';

export class SetUserRegistered {
  static readonly type = '[APP]: SetUserRegistered';
}
/**
 * The payload name differs from the state field deviceRegisteredWithBackend, so this action has a
 * handler of its own and cannot join the shared one.
 */
export class SetDeviceRegisteredWithBackend {
  static readonly type = '[APP]: SetDeviceRegisteredWithBackend';
  constructor(readonly deviceRegistered: boolean) {}
}
export class SetDeviceId {
  static readonly type = '[APP]: SetDeviceId';
  constructor(readonly deviceId: string) {}
}
export class SetPushToken {
  static readonly type = '[APP]: SetPushToken';
  constructor(readonly pushToken: string) {}
}
/**
 * A missing or empty clearName leaves the stored name as it is; emptying the name takes
 * SetUserClearName.
 */
export class SetEMailAndUserClearName {
  static readonly type = '[APP]: SetEMailAndUserClearName';
  constructor(
    readonly email: string,
    readonly clearName?: string,
  ) {}
}
export class SetUserClearName {
  static readonly type = '[APP]: SetUserClearName';
  constructor(readonly clearName: string) {}
}
/**
 * Writes the whole state except vBAccessKey, which goes to the secure store, and only when it was
 * changed.
 */
export class SaveAppState {
  static readonly type = '[APP]: SaveAppState';
}
export class LoadAppState {
  static readonly type = '[APP]: LoadAppState';
}
/**
 * Clears the registration flag, device id, push token and hidden hints, and nothing else.
 */
export class ResetAppState {
  static readonly type = '[APP]: ResetAppState';
}
/** Another person has signed in: what belongs to the former one goes. */
export class ForgetUser {
  static readonly type = '[APP]: ForgetUser';
}
/** Nobody has signed in here before: the name is that of a registration that was given up, or of an app that was deleted. */
export class ForgetNameOfStranger {
  static readonly type = '[APP]: ForgetNameOfStranger';
}
/** Dispatched at every sign-in. A state whose entries carry an owner gives those without one to this person. */
export class SetDataOwner {
  static readonly type = '[APP]: SetDataOwner';
  /**
   * Both names are state fields, filled by the spread. Without a second argument both hold the
   * same text.
   */
  constructor(
    readonly dataOwner: string,
    readonly ownerEMail = dataOwner,
  ) {}
}
/** The same person has a new address. A state whose entries carry an owner renames theirs. */
export class RenameDataOwner {
  static readonly type = '[APP]: RenameDataOwner';
  constructor(
    readonly formerOwner: string | undefined,
    readonly dataOwner: string,
    readonly ownerEMail = dataOwner,
  ) {}
}
/**
 * Replaces the whole map, so the caller passes the former entries along with a new one.
 */
export class SetKnownPeople {
  static readonly type = '[APP]: SetKnownPeople';
  constructor(readonly knownPeople: Record<string, string>) {}
}
export class AddHiddenHint {
  static readonly type = '[APP]: AddHiddenHint';
  constructor(readonly hiddenHint: string) {}
}
export class RemoveHiddenHint {
  static readonly type = '[APP]: RemoveHiddenHint';
  constructor(readonly hiddenHint: string) {}
}
export class SetEMailPreset {
  static readonly type = '[APP]: SetEMailPreset';
  constructor(readonly eMailPreset: boolean) {}
}
export class SetBiometricLoginPreset {
  static readonly type = '[APP]: SetBiometricLoginPreset';
  constructor(readonly biometricLoginPreset: boolean) {}
}
/** With the address to which the code was sent. */
export class SetUnlockCodeRequested {
  static readonly type = '[APP]: SetUnlockCodeRequested';
  /**
   * Without eMail the stored address is cleared too, as when the request is withdrawn with false
   * alone.
   */
  constructor(
    readonly requested: boolean,
    readonly eMail?: string,
  ) {}
}
export class SetUserRoles {
  static readonly type = '[APP]: SetUserRoles';
  constructor(readonly userRoles: string[]) {}
}
export class SetElectronicHealthRecordStatus {
  static readonly type = '[APP]: SetElectronicHealthRecordStatus';
  /**
   * Without an argument the stored status is overwritten with undefined.
   */
  constructor(readonly electronicHealthRecordStatus?: ElectronicHealthRecordStatus) {}
}
export class SetAutomaticBarcodeHandling {
  static readonly type = '[APP]: SetAutomaticBarcodeHandling';
  constructor(readonly automaticBarcodeHandling: boolean) {}
}
export class SetReenableAutomaticBarcodeHandling {
  static readonly type = '[APP]: SetReenableAutomaticBarcodeHandling';
  constructor(readonly reenableAutomaticBarcodeHandling: boolean) {}
}
export class SetAutoSnapping {
  static readonly type = '[APP]: SetAutoSnapping';
  constructor(readonly autoSnapping: boolean) {}
}
export class SetInsurance1x1MarkerState {
  static readonly type = '[APP]: SetInsurance1x1MarkerState';
  constructor(readonly markerState: boolean) {}
}
export class SetReadNews {
  static readonly type = '[APP]: SetReadNews';
  constructor(readonly readNewsIds: string[]) {}
}
export class SetShowHowTo {
  static readonly type = '[APP]: SetShowHowTo';
  constructor(readonly showHowTo: boolean) {}
}
export class SetUserIsVB {
  static readonly type = '[APP]: SetUserIsVB';
  constructor(readonly userIsVB: boolean) {}
}
/**
 * Without a key the entry is removed from the secure store at the save that follows.
 */
export class SetVBAccessKey {
  static readonly type = '[APP]: SetVBAccessKey';
  constructor(readonly vBAccessKey?: string) {}
}
/**
 * The handler puts the current year in front, so the hint counts as ignored for that calendar year
 * only.
 */
export class SetIgnoreFlatrateBenefitHint {
  static readonly type = '[APP]: SetIgnoreFlatrateBenefitHint';
  constructor(
    readonly contract: string,
    readonly person: string,
  ) {}
}
export class SetIgnoreWebpostfachNavigationHint {
  static readonly type = '[APP]: SetIgnoreWebpostfachNavigationHint';
  constructor(readonly value: boolean) {}
}
