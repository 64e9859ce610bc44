import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { CertificateContract, CertificateEntry, CertificatePerson } from './certificate.model';

/** A form that mirrors its rows, field by field. */
export type ContractForm = ReturnType<typeof createContractFormGroup>;
export type PersonForm = ReturnType<typeof createPersonFormGroup>;

export function createPersonFormArray(persons: CertificatePerson[]): FormArray<PersonForm> {
  return new FormArray(persons.map(createPersonFormGroup));
}

/** The validator is for the date of each certificate. */
export function createContractFormArray(contracts: CertificateContract[], dateValidator?: ValidatorFn): FormArray<ContractForm> {
  return new FormArray(contracts.map(contract => createContractFormGroup(contract, dateValidator)));
}

function createPersonFormGroup({ name, realName, contracts }: CertificatePerson) {
  return new FormGroup({ name: field(name), realName: field(realName), contracts: createContractFormArray(contracts) });
}

function createContractFormGroup(
  { name, contractNumber, personNumber, selected, certificates }: CertificateContract,
  dateValidator?: ValidatorFn,
) {
  return new FormGroup({
    name: field(name),
    contractNumber: field(contractNumber),
    personNumber: field(personNumber),
    selected: field(selected),
    certificates: new FormArray(certificates.map(certificate => createCertificateFormGroup(certificate, dateValidator))),
  });
}

function createCertificateFormGroup({ permission, selected, stringValue, numberValue, date }: CertificateEntry, validator?: ValidatorFn) {
  return new FormGroup({
    permission: field(permission),
    selected: field(selected),
    stringValue: field(stringValue),
    numberValue: field(numberValue),
    date: field(date, validator),
  });
}

function field<T>(value: T, validator?: ValidatorFn): FormControl<T> {
  return new FormControl(value, { nonNullable: true, validators: validator });
}
