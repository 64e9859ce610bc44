/** "D" direct, "B" broker, "E" exclusive distribution partner. */
export type ContractSalesSupportEnum = 'D' | 'B' | 'E';

/** Adviser of an exclusive distribution partner. */
export interface DistributionPartner {
  titelAdel?: string;
  titelAkademisch?: string;
  vorname?: string;
  nachname?: string;
  kommunikation?: { telefonFestnetz?: string; telefonMobil?: string; email?: string };
}

export interface UserContractSalesSupport {
  contractNumber: string;
  contractSalesSupport: ContractSalesSupportEnum;
  betreuerDaten?: DistributionPartner;
}

export interface CustomerUser {
  firstName: string;
  lastName: string;
  dateOfBirth: string;
  /** "M" or "W" */
  geschlecht: string;
  /** "PKV" private insurance, "BKV" company scheme */
  userRoles: string[];
  contractSalesSupport?: ContractSalesSupportEnum;
  salesSupportContracts?: UserContractSalesSupport[];
  /** "DD.MM.YYYY"; missing while no deletion is pending */
  dateOfAccountDeletion?: string;
}

export interface ElectronicHealthRecordStatus {
  /** The user has a health record. */
  electronicHealthRecord?: boolean;
  /** The user's insurance allows one. */
  electronicHealthPermission?: boolean;
}
