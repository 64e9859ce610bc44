import { FormState } from '../core/forms/form-state.model';

/** A certificate that can be requested for a contract. Only the employer's form has several of them for one. */
export interface CertificateEntry {
  /** The kind of request. */
  permission: string;
  selected: boolean;
  stringValue: string;
  numberValue?: number;
  /** "DD.MM.YYYY", or a year alone. */
  date?: string;
}

export interface CertificateContract {
  /** As it is shown. */
  name: string;
  contractNumber: string;
  /** 0 where the form asks for contracts alone. */
  personNumber: number;
  selected: boolean;
  certificates: CertificateEntry[];
}

export interface CertificatePerson {
  /** As the contract lists the person; rows of one person are merged by it. */
  name: string;
  /** As it is shown and sent. */
  realName: string;
  /** Those that allow the wanted certificate. */
  contracts: CertificateContract[];
}

export interface PersonsData {
  persons: CertificatePerson[];
}
export interface ContractsData {
  contracts: CertificateContract[];
}
export interface TaxOfficeData extends ContractsData {
  /** There also without a value, so that emptying the form reaches its field. */
  certificateYear: string | undefined;
}

export interface CertificateStateModel {
  certificateAbroadDataForm: FormState<PersonsData>;
  certificateEmployerDataForm: FormState<ContractsData>;
  certificateValdoriaCardDataForm: FormState<PersonsData>;
  certificateInsurancePolicyDataForm: FormState<ContractsData>;
  certificateTaxOfficeDataForm: FormState<TaxOfficeData>;
  certificateUniversityDataForm: FormState<PersonsData>;
}
