/*
 * Drives the certificate state through the store: actions go in, and the result is read back with
 * the state's selectors. The tests pin down how one contract is picked for a person, how a write
 * that carries only some values leaves the rest of a form alone, and that certificate and login
 * actions sent together do not disturb each other.
 */
import { startTestApp } from '../../testing/test-app';
import { PreAllocateEmailInLoginForm, ResetLoginForm } from '../account/login/login.actions';
import { LoginState } from '../account/login/login.state';
import * as Certificates from './certificate.actions';
import { CertificateContract, CertificatePerson } from './certificate.model';
import { CertificateState } from './certificate.state';

const contract = (contractNumber: string, selected = false): CertificateContract => {
  return { name: 'Zusatzversicherung', contractNumber, personNumber: 1, selected, certificates: [] };
};
const person = (name: string, contracts: CertificateContract[]): CertificatePerson => ({ name, realName: name, contracts });

describe('CertificateState', () => {
  it('selects one contract of a person for a stay abroad and leaves the other persons alone', () => {
    const { store } = startTestApp();
    // Both persons start with contract 2 selected, so a change that also reached Mara would show
    // in her rows.
    const persons = [person('Mara', [contract('1'), contract('2', true)]), person('Paul', [contract('1'), contract('2', true)])];
    store.dispatch(new Certificates.PreAllocatePersonsInCertificateAbroadForm(persons));
    store.dispatch(new Certificates.SetSelectionOfAbroadContract(1, 0));
    const { persons: changed } = store.selectSnapshot(CertificateState.certificateAbroadDataFormModel);
    // Indices count from 0, so (1, 0) means Paul's first contract. It becomes selected and his
    // second one is cleared.
    expect(changed).toEqual([persons[0], person('Paul', [contract('1', true), contract('2')])]);
  });

  it('keeps the year for the tax office when contracts are offered anew, until the form is reset', () => {
    const { store } = startTestApp();
    const form = store.selectSnapshot(CertificateState.certificateTaxOfficeDataForm);
    const filledIn = { ...form, dirty: true, model: { contracts: [], certificateYear: '2025' } };
    // reset replaces the state of the whole store, hence the spreads that carry everything else
    // over.
    store.reset({
      ...store.snapshot(),
      certificateState: { ...store.snapshot().certificateState, certificateTaxOfficeDataForm: filledIn },
    });
    const contracts = [contract('1')];
    store.dispatch(new Certificates.PreAllocateContractsInCertificateTaxOfficeForm(contracts));
    // The action brings no year, so 2025 survives only because values are merged into the model.
    expect(store.selectSnapshot(CertificateState.certificateTaxOfficeDataFormModel)).toEqual({ contracts, certificateYear: '2025' });
    store.dispatch(new Certificates.ResetCertificateTaxOfficeForm());
    // toStrictEqual tells a key holding undefined from a missing one, so certificateYear must
    // still be present. dirty stays true, because a reset touches only the values.
    expect(store.selectSnapshot(CertificateState.certificateTaxOfficeDataForm)).toStrictEqual({ ...form, dirty: true });
  });

  it('shares the area of its actions with the login form, and nothing else', () => {
    const { store } = startTestApp();
    const contracts = [contract('1')];
    // Each batch pairs a value for one state with a reset in the other; neither value may be lost.
    store.dispatch([new Certificates.PreAllocateContractsInCertificateEmployerForm(contracts), new ResetLoginForm()]);
    store.dispatch([new PreAllocateEmailInLoginForm('mara@example.org'), new Certificates.ResetCertificateAbroadForm()]);
    expect(store.selectSnapshot(CertificateState.certificateEmployerDataFormModel)).toEqual({ contracts });
    expect(store.selectSnapshot(LoginState.loginAccountDataFormModel)).toMatchObject({ eMail: 'mara@example.org' });
  });
});
