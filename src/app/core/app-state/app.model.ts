import { ElectronicHealthRecordStatus } from '../../backend/customer/customer.model';

/** What the app keeps about this installation and its user from one run to the next. */
export interface AppStateModel {
  /** Whose data the app holds: the address of the last successful sign-in, as `DataOwnerService.ownerOf` writes it. */
  dataOwner?: string;
  /** The same address as it was typed. Older records lack it. */
  ownerEMail?: string;
  /** Who has signed in here under which address: unreadable, but the same for the same person. */
  knownPeople?: Record<string, string>;
  userRegisteredWithBackend: boolean;
  /** The installation is registered for push messages with its present token. */
  deviceRegisteredWithBackend: boolean;
  /** 64 lower-case hexadecimal digits; empty until start-up has made one. */
  deviceId: string;
  pushToken: string;
  /** User name of the last login, accepted or not. */
  eMail: string;
  userClearName: string;
  /** Ids of hints hidden for good, the latest first. */
  hiddenHints?: string[];
  eMailPreset: boolean;
  biometricLoginPreset: boolean;
  unlockCodeRequested: boolean;
  /** Where that code was sent, whoever has tried to sign in since. Missing without a code. */
  unlockCodeEMail?: string;
  /** "PKV" private insurance, "BKV" company scheme */
  userRoles: string[];
  electronicHealthRecordStatus?: ElectronicHealthRecordStatus;
  automaticBarcodeHandling: boolean;
  /** Barcode detection is to be switched on once more. */
  reenableAutomaticBarcodeHandling?: boolean;
  autoSnapping?: boolean;
  insurance1x1MarkerState?: boolean;
  /** The guided tour is due. */
  showHowTo?: boolean;
  readNews?: string[];
  /** The user is an adviser who may send documents for customers. */
  userIsVB: boolean;
  /** The adviser's code: kept in the secure store, never in the plain record. */
  vBAccessKey?: string;
  /** "year;contract;person" */
  ignoreFlatrateBenefitHint: string[];
  ignoreWebpostfachNavigationHint: boolean;
}
