/*
 * Checks how the choice state fills and empties its form data, with a real store and a stubbed
 * contract handler. The handler either knows the insured persons or not, which decides whether
 * names come with titles. Results are read through the model selector, as the page does it.
 */
import { startTestApp } from '../../../testing/test-app';
import { HealthContract, ReducedPerson } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { PreAllocateDataInSelectContractNumberDataForm, ResetSelectContractNumberDataForm } from './select-contract-number.actions';
import { SelectContractNumberState } from './select-contract-number.state';

function contract(contractNumber: string, ...names: string[]): HealthContract {
  // The place of a name becomes the person number, so in contract A the first name is person 0,
  // the one the stub knows.
  const insuredParties = names.map((name, personNumber) => ({
    personNumber,
    insuredPerson: { name, dateOfBirth: '01.02.1980', geschlecht: '2' },
    tariffList: [{ name: 'Zahn Plus', type: 'ZS' as const }],
  }));
  return { contractNumber, insuredParties };
}

describe('SelectContractNumberState', () => {
  const mara: ReducedPerson = {
    name: 'Dr. Mara Albrecht',
    contractName: 'Mara Albrecht',
    dateOfBirth: '01.02.1980',
    sex: '2',
    contracts: [{ contractNumber: 'A', personNumber: 0 }],
  };
  // The empty name makes the state fall back to the name in the contract, as for Jonas, who is
  // person 1.
  const nobody: ReducedPerson = { ...mara, name: '', contracts: [] };

  function start(arePersonsKnown: boolean) {
    const persons: Partial<HealthContractHandlerService> = {
      // The state asks just whether there is a map, so its content does not matter here.
      getAllInsuredPersons: () => (arePersonsKnown ? new Map([[mara, []]]) : undefined),
      getReducedPerson: (contractNumber, personNumber) => (contractNumber === 'A' && personNumber === 0 ? mara : nobody),
    };
    const { store } = startTestApp([{ provide: HealthContractHandlerService, useValue: persons }]);
    return { store, model: () => store.selectSnapshot(SelectContractNumberState.selectContractNumberDataFormModel) };
  }

  it.each([
    { arePersonsKnown: true, names: ['Dr. Mara Albrecht', 'Jonas Albrecht'] },
    { arePersonsKnown: false, names: ['Mara Albrecht', 'Jonas Albrecht'] },
  ])('offers persons by the names $names', ({ arePersonsKnown, names }) => {
    const { store, model } = start(arePersonsKnown);
    const active = contract('A', 'Mara Albrecht', 'Jonas Albrecht');
    store.dispatch(new PreAllocateDataInSelectContractNumberDataForm([active], [contract('A', 'Mara Albrecht')]));
    expect(model().contracts).toEqual([
      {
        contractNumber: 'A',
        contractName: 'Zahnschutz',
        contractTariffInfo: expect.stringContaining('<li>Zahnschutz Zahn Plus</li>'),
        persons: names.map(name => ({ name, dateOfBirth: '01.02.1980', sex: '2' })),
      },
    ]);
    // The expired contract has the same number and person as the known one, yet keeps the name
    // without the title: the lookup is for active contracts.
    expect(model().expiredContracts.map(({ persons }) => persons.map(({ name }) => name))).toEqual([['Mara Albrecht']]);
  });

  it('forgets every field at once, whichever form was bound last', () => {
    const { store, model } = start(false);
    const state = store.snapshot();
    const typed = { model: { vBCustomerContractNumber: '12345678' }, dirty: true, status: 'INVALID', errors: { a: 1 } };
    // Writes the state directly, with a model that lacks most fields, so the reset has to bring
    // them back and not just empty those present.
    store.reset({ ...state, selectContractNumberState: { selectContractNumberDataForm: typed } });
    store.dispatch(new ResetSelectContractNumberDataForm());
    expect(model()).toEqual({
      contracts: [],
      expiredContracts: [],
      selectedPerson: undefined,
      vBCustomerContractNumber: '',
      vBCustomerChristianName: '',
      vBCustomerFamilyName: '',
    });
    // Resetting replaces the values; the dirty flag and the errors of the form stay.
    expect(store.selectSnapshot(SelectContractNumberState.selectContractNumberDataForm)).toMatchObject({ dirty: true, errors: { a: 1 } });
  });
});
