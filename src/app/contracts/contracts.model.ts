/** Contract records as the backend sends them. */
export interface HealthContract {
  contractNumber: string;
  /** Active only when this is exactly false. */
  expired?: boolean;
  /** Contract of a company scheme. */
  bkvContract?: boolean;
  permissions?: ContractPermission[] | null;
  insuredParties?: InsuredParty[];
  monthlyPremiumTotal?: number;
}

/** A request type that the contract or person may use; "23" asks for the company scheme's data-protection consent. */
export interface ContractPermission {
  id: string;
}

export interface InsuredParty {
  /** 0 is the policy holder. */
  personNumber: number;
  insuredPerson: InsuredPerson;
  tariffList?: Tariff[];
  permissions?: ContractPermission[] | null;
  beitragVpMonatlich?: number;
}

export interface InsuredPerson {
  name: string;
  dateOfBirth: string;
  /** "1" male, "2" female */
  geschlecht: string;
  beginPerson?: string;
}

export interface Tariff {
  name: string;
  alternativeName?: string;
  type?: string;
  label?: string;
  deductible?: number;
  monthlyPremium?: number;
  yearlyPremium?: number;
  payment?: number;
  paymentActive?: boolean;
  hasTravelCoverage?: boolean;
  hasFlatrateBenefit?: boolean;
  hasIncapacity?: boolean;
  tariffDocuments?: TariffDocument[];
  benefitCategories?: BenefitCategory[];
}

export interface TariffDocument {
  type: string;
  filename: string;
}

export interface BenefitCategory {
  key: string;
  label: string;
  badge?: string;
  benefits: Benefit[];
}

export interface Benefit {
  description: string;
  value: string;
  information?: string;
  imageDisplayType?: string;
  textDisplayType?: string;
  linkTarget?: string;
  linkTitel?: string;
}

/** Monthly premium of one person, from the details of a contract. */
export interface MonthlyPremium {
  personNumber: number;
  beitragVpMonatlich: number;
}

export interface PartnerAddress {
  strasse: string;
  plz: string;
  ort: string;
  laenderkennzeichen: string;
  adresszusatz?: string;
}

/** One real person, whichever contracts name them. */
export interface ReducedPerson {
  name: string;
  contractName: string;
  dateOfBirth: string;
  sex: string;
  contracts: { contractNumber: string; personNumber: number }[];
  address?: PartnerAddress;
}
