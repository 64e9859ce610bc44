/*
 * Defines the messages that empty the certificate forms, fill them with rows and select a
 * contract. There is one reset and one pre-allocation for each form, told apart by the static
 * type, which therefore has to be different in each class. Forms about people (abroad, Valdoria
 * card, university) receive persons with their contracts, while the others (employer, insurance
 * policy, tax office) receive contracts alone.
 */
import { CertificateContract, CertificatePerson } from './certificate.model';

/* Their types begin with "[LOGIN]", as those of the login form do. */

export class ResetCertificateAbroadForm {
  /**
   * A reset carries no data, so the type says all there is to say.
   */
  static readonly type = '[LOGIN]: ResetCertificateAbroadForm';
}
export class ResetCertificateEmployerForm {
  static readonly type = '[LOGIN]: ResetCertificateEmployerForm';
}
export class ResetCertificateValdoriaCardForm {
  static readonly type = '[LOGIN]: ResetCertificateValdoriaCardForm';
}
export class ResetCertificateInsurancePolicyForm {
  static readonly type = '[LOGIN]: ResetCertificateInsurancePolicyForm';
}
export class ResetCertificateTaxOfficeForm {
  static readonly type = '[LOGIN]: ResetCertificateTaxOfficeForm';
}
export class ResetCertificateUniversityForm {
  static readonly type = '[LOGIN]: ResetCertificateUniversityForm';
}

/* What a form offers to choose from. */

export class PreAllocatePersonsInCertificateAbroadForm {
  static readonly type = '[LOGIN]: PreAllocatePersonsInCertificateAbroadForm';
  constructor(readonly persons: CertificatePerson[]) {}
}
export class PreAllocateContractsInCertificateEmployerForm {
  static readonly type = '[LOGIN]: PreAllocateContractsInCertificateEmployerForm';
  constructor(readonly contracts: CertificateContract[]) {}
}
export class PreAllocatePersonsInCertificateValdoriaCardForm {
  static readonly type = '[LOGIN]: PreAllocatePersonsInCertificateValdoriaCardForm';
  constructor(readonly persons: CertificatePerson[]) {}
}
export class PreAllocateContractsInCertificateInsurancePolicyForm {
  static readonly type = '[LOGIN]: PreAllocateContractsInCertificateInsurancePolicyForm';
  constructor(readonly contracts: CertificateContract[]) {}
}
export class PreAllocateContractsInCertificateTaxOfficeForm {
  static readonly type = '[LOGIN]: PreAllocateContractsInCertificateTaxOfficeForm';
  constructor(readonly contracts: CertificateContract[]) {}
}
export class PreAllocatePersonsInCertificateUniversityForm {
  static readonly type = '[LOGIN]: PreAllocatePersonsInCertificateUniversityForm';
  constructor(readonly persons: CertificatePerson[]) {}
}

/** The contract becomes the person's only selected one. */
export class SetSelectionOfAbroadContract {
  static readonly type = '[LOGIN]: SetSelectionOfAbroadContract';
  /**
   * Both are positions, the second one within the contracts of that person. A contract number
   * alone would not do, since one contract can be listed under several persons. The positions hold
   * only as long as the rows keep the order in which they were filled in.
   */
  constructor(
    readonly personIndex: number,
    readonly contractIndex: number,
  ) {}
}
