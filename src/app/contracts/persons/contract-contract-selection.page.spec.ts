/*
 * Checks the choice of a contract with the real contract handler and store, while analytics, side
 * menu and routing are replaced by stubs. The same person is read twice, under an old and a new
 * name, and the page has to follow her to the new one. A click on a row must then leave the right
 * contract and the right person number in the store, and navigate once.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { SetHealthContractsData, SetSelectedReducedPerson } from '../../core/user-state/user.actions';
import { UserState } from '../../core/user-state/user.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { ContractContractSelectionPage } from './contract-contract-selection.page';

/** Of a company scheme: its persons are known without asking the insurer for their names. */
function contract(contractNumber: string, names: string[]): HealthContract {
  // The place in the list becomes the person number, so for contract B with Anton and Sofia, Anton
  // gets 0 and Sofia gets 1.
  const insuredParties = names.map((name, personNumber) => {
    return { personNumber, insuredPerson: { name, dateOfBirth: '', geschlecht: '2' }, tariffList: [] };
  });
  return { contractNumber, expired: false, bkvContract: true, insuredParties };
}

describe('ContractContractSelectionPage', () => {
  it("selects a contract with the person's own part in it, also under a new name", async () => {
    const navigate = vi.fn();
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackPage: () => {} } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate } },
    ]);
    const handler = TestBed.inject(HealthContractHandlerService);
    // Puts the contracts in the store first, as the handler builds its cache of persons after
    // that. Sofia is number 0 in A and number 1 in B, and C does not include her.
    const read = async (name: string) => {
      store.dispatch(new SetHealthContractsData([contract('A', [name]), contract('B', ['Anton', name]), contract('C', ['Anton'])]));
      await handler.cacheAllInsuredPersons();
    };
    await read('Sofia Berg');
    // The selected record still carries the old name, and the page is created before the second
    // read. The new name can therefore only show if the page looks the person up again.
    store.dispatch(new SetSelectedReducedPerson(handler.getReducedPerson('A', 0)));
    const fixture = TestBed.createComponent(ContractContractSelectionPage);
    const element: HTMLElement = fixture.nativeElement;
    await read('Sofia <Lang>');
    await fixture.whenStable();
    // The angle brackets must come out as text. Were the name taken as markup, they would be
    // missing from the text content.
    expect(element.querySelector('h1')!.textContent).toBe('Welchen Vertrag von Sofia <Lang> möchten Sie einsehen?');

    const rows = element.querySelectorAll('button');
    // Other buttons may come before the rows, so the last two are compared. Contract C must not be
    // among them.
    expect(Array.from(rows, ({ textContent }) => textContent.trim()).slice(-2)).toEqual([
      expect.stringContaining('Vertragsnummer A'),
      expect.stringContaining('Vertragsnummer B'),
    ]);
    [...rows].at(-1)!.click();
    expect(store.selectSnapshot(UserState.contractNumber)).toBe('B');
    // The number is 1 here although she was selected as number 0 of contract A: it has to come
    // from the chosen contract.
    expect(store.selectSnapshot(UserState.selectedInsuredParty)?.personNumber).toBe(1);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/contract/main-contract'], { replaceUrl: true });
  });
});
