/** Contract records as the backend sends them. */
export interface HealthContract {
  contractNumber: string;
  /** Active only when this is exactly false. */
  expired?: boolean;
  /** Contract of a company scheme. */
  bkvContract?: boolean;
  permissions?: ContractPermission[];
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
  /** Missing when the contract has expired. */
  tariffList?: Tariff[];
  permissions?: ContractPermission[];
  /** Monthly premium of this person; comes with the details of the contract. */
  beitragVpMonatlich?: number;
}

export interface InsuredPerson {
  name: string;
  dateOfBirth: string;
  /** "1" male, "2" female */
  geschlecht: string;
  beginPerson?: string;
}

/**
 * Kind of a tariff; the texts below "requestCertificate" name them. "VV" is full coverage, "KT" daily sickness
 * allowance, "PV" care insurance; "RS" and "RKV" cover travel.
 */
export type TariffType = 'VV' | 'ZV' | 'RKV' | 'BR' | 'KHT' | 'KT' | 'PZV' | 'PV' | 'RS' | 'ZS' | 'KHS' | 'AT' | 'PA' | 'PT';

export interface Tariff {
  /** Identifies the tariff within a party. */
  name: string;
  /** Shown in place of the name unless it is empty. */
  alternativeName?: string;
  /** Without a type, a name that begins with "ST" means full coverage. */
  type?: TariffType;
  label?: string;
  /** Euros a year. */
  deductible?: number;
  monthlyPremium?: number;
  yearlyPremium?: number;
  /** What is insured: euros, for some travel tariffs days. */
  payment?: number;
  /** The premium is reduced at present. */
  paymentActive?: boolean;
  hasTravelCoverage?: boolean;
  hasFlatrateBenefit?: boolean;
  hasIncapacity?: boolean;
  tariffDocuments?: TariffDocument[];
  benefitCategories?: BenefitCategory[];
}

export interface TariffDocument {
  /** "T", "L", "B" or "X"; the texts "contract.pdfType…" name them. */
  type: string;
  filename: string;
}

export interface BenefitCategory {
  /** "TOP" marks the top benefits, "DIGITAL" those that are shown first. */
  key: string;
  label: string;
  badge?: string;
  benefits: Benefit[];
}

export interface Benefit {
  description?: string;
  value?: string;
  information?: string;
  imageDisplayType?: string;
  textDisplayType?: string;
  linkTarget?: string;
  linkTitel?: string;
}

/** Monthly premium of one person, from the details of a contract. */
export interface MonthlyPremium {
  personNumber: number;
  beitragVpMonatlich?: number;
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
  /** With titles. */
  name: string;
  /** First and family name only. */
  contractName: string;
  dateOfBirth: string;
  /** "1" male, "2" female */
  sex: string;
  /** Where the person is insured; number 0 is the policy holder. */
  contracts: { contractNumber: string; personNumber: number }[];
  /** Known once a page has asked for it. */
  address?: PartnerAddress;
}
