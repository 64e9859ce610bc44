/*
 * Builds typed reactive forms from certificate rows: persons hold contracts, and contracts hold
 * certificates. Each level maps its rows to groups in the same order, so an index in the rows
 * finds the matching group in the form. The form types are inferred from the functions that build
 * the groups, so a field added there reaches the types as well.
 */
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { CertificateContract, CertificateEntry, CertificatePerson } from './certificate.model';

/** A form that mirrors its rows, field by field. */
type ContractForm = ReturnType<typeof createContractFormGroup>;
export type CertificateForm = ReturnType<typeof createCertificateFormGroup>;
export type PersonForm = ReturnType<typeof createPersonFormGroup>;

export function createPersonFormArray(persons: CertificatePerson[]): FormArray<PersonForm> {
  return new FormArray(persons.map(createPersonFormGroup));
}

export function createContractFormArray(contracts: CertificateContract[]): FormArray<ContractForm> {
  return new FormArray(contracts.map(createContractFormGroup));
}

function createPersonFormGroup({ name, realName, contracts }: CertificatePerson) {
  return new FormGroup({ name: field(name), realName: field(realName), contracts: createContractFormArray(contracts) });
}

function createContractFormGroup({ name, contractNumber, personNumber, selected, certificates }: CertificateContract) {
  return new FormGroup({
    name: field(name),
    contractNumber: field(contractNumber),
    personNumber: field(personNumber),
    selected: field(selected),
    certificates: new FormArray(certificates.map(createCertificateFormGroup)),
  });
}

/**
 * The fields are listed one by one, so a new field of the entry gets no control until it is named
 * here too.
 */
function createCertificateFormGroup({ permission, selected, stringValue, numberValue, date }: CertificateEntry) {
  return new FormGroup({
    permission: field(permission),
    selected: field(selected),
    stringValue: field(stringValue),
    numberValue: field(numberValue),
    date: field(date),
  });
}

/**
 * With nonNullable, a reset brings back the value given here instead of null, which is also why
 * the control's type can be T without null.
 */
function field<T>(value: T): FormControl<T> {
  return new FormControl(value, { nonNullable: true });
}
