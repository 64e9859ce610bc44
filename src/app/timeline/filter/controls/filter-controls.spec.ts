/*
 * Drives the filter card through a real component tree and a real store: a small host feeds the
 * card from the filter state, and the tests press buttons by the names a user would read or hear.
 * `open` starts the app with faked device and tracking services, puts the categories into the
 * store and returns helpers that look at the page, the popover and the store. Each test compares
 * what is shown with what is stored, because a choice in the popover must not reach the store
 * before it is saved.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngxs/store';
import { startTestApp } from '../../../../testing/test-app';
import { HealthContract } from '../../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { ModalHandlerService } from '../../../core/overlay/modal-handler.service';
import { provideIonic } from '../../../core/overlay/provide-ionic';
import { SetHealthContractsData } from '../../../core/user-state/user.actions';
import { DeviceInformation } from '../../../device/device-information';
import { NetworkStatus } from '../../../device/network-status';
import { UpdateFilters } from '../timeline-filter.actions';
import { FilterCategory, FilterCategoryType } from '../timeline-filter.model';
import { TimelineFilterState } from '../timeline-filter.state';
import { FilterComponent } from './filter.component';

/**
 * Takes the place of the page around the card. The inputs come from the store, so an action
 * dispatched by the card returns to it as new input, and `changes` counts how often the card asks
 * for the timeline to be filtered anew.
 */
@Component({
  imports: [FilterComponent],
  template: `<app-filter
    [filtersActive]="isActive()"
    [filtersSelected]="isSelected()"
    [filterCategories]="categories()"
    (labelSelectionChanged)="changes = changes + 1"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Timeline {
  private readonly store = inject(Store);
  protected readonly isActive = this.store.selectSignal(TimelineFilterState.filtersActive);
  protected readonly isSelected = this.store.selectSignal(TimelineFilterState.filtersSelected);
  protected readonly categories = this.store.selectSignal(TimelineFilterState.getFilters);
  changes = 0;
}

/**
 * Entries start without an `active` flag, which counts as not selected.
 */
const category = (type: FilterCategoryType, ...values: string[]): FilterCategory => ({
  type,
  entries: values.map(value => ({ type, value })),
});

describe('the filter of the timeline', () => {
  // Categories go in before the component is created, so the first rendering already has them. The
  // host is attached to the body because an element outside the document cannot take the focus,
  // and one test checks where the focus ends up.
  async function open(...categories: FilterCategory[]) {
    const tracked: string[] = [];
    const track = (name: string) => void tracked.push(name);
    const { store } = startTestApp([
      provideIonic({ useSetInputAPI: true }),
      {
        provide: DeviceInformation,
        useValue: { getDevice: () => ({ platform: 'android' }), getAppInformation: async () => ({ id: 'app' }) },
      },
      { provide: NetworkStatus, useValue: {} },
      { provide: WebtrekkService, useValue: { trackPage: track, trackAction: track } },
    ]);
    store.dispatch(new UpdateFilters({ categories, active: true }));
    const fixture = TestBed.createComponent(Timeline);
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();
    const popover = () => document.querySelector('ion-popover');
    // An aria-label wins over the visible text, which is how a chip showing a value can be pressed
    // as "ungelesen entfernen".
    const nameOf = (button: Element) => button.ariaLabel ?? button.textContent.trim();
    const buttons = (place: Element) => [...place.querySelectorAll<HTMLElement>('button:not(.return-key), ion-button')];
    // A real pause comes first: `whenStable` knows only the work Angular keeps track of, and
    // opening or closing a popover may take longer than that.
    const wait = async () => {
      await new Promise(resolve => setTimeout(resolve, 150));
      await fixture.whenStable();
    };
    return {
      store,
      fixture,
      tracked,
      popover,
      wait,
      // Leaves out the first button of the card, so that the list holds the categories followed by
      // the removable values.
      chips: () => buttons(fixture.nativeElement).slice(1).map(nameOf),
      pressed: () => [...popover()!.querySelectorAll('[aria-pressed=true]')].map(nameOf),
      // Reads the store and not the screen. An active entry with an empty value is kept as '',
      // which is how the choice of all customers shows up in the expectations.
      selected: () =>
        store
          .selectSnapshot(TimelineFilterState.getFilters)
          .flatMap(({ entries }) => entries)
          .flatMap(({ active, value }) => (active ? value : [])),
      /** In the popover when one is open. */
      press: async (...names: string[]) => {
        // One after the other, since a press can open or close the popover and so decide where the
        // next name is looked up. The button is searched anew on each attempt, and a name that
        // never appears makes the test fail after four seconds.
        for (const name of names) {
          // The first popover has to be loaded, which takes a busy machine its time.
          const button = () => buttons(popover() ?? fixture.nativeElement).find(button => nameOf(button) === name);
          (await vi.waitUntil(button, 4000)).click();
          await wait();
        }
      },
    };
  }

  // The popover is looked up in the whole document, so one left open would be found by the next
  // test.
  afterEach(() => document.body.replaceChildren());

  it('takes what is saved, and shows each value as a chip that removes it', async () => {
    const { press, pressed, selected, chips, fixture, tracked, popover } = await open(category('EntryState', 'read', 'unread', 'failed'));
    await press('Status', 'gelesen', 'ungelesen', 'erledigte Rückfragen');
    // "gelesen" was pressed first and is switched off by its opposite "ungelesen", while
    // "erledigte Rückfragen" goes with both. The store is still empty at this point.
    expect([pressed(), selected()]).toEqual([['ungelesen', 'erledigte Rückfragen'], []]);
    await press('SPEICHERN');
    // Saving two values counts as one change; removing them one by one below adds two more, which
    // makes three.
    expect([popover(), selected(), fixture.componentInstance.changes]).toEqual([null, ['unread', 'failed'], 1]);
    expect(chips()).toEqual(['Status(aktiv)', 'ungelesen entfernen', 'erledigte Rückfragen entfernen']);
    await press('ungelesen entfernen', 'erledigte Rückfragen entfernen');
    expect([chips(), selected(), fixture.componentInstance.changes]).toEqual([['Status'], [], 3]);
    // With the last chip gone, the focus has to land on a button that still exists instead of
    // getting lost.
    expect(document.activeElement?.textContent).toContain('Filtern nach');
    expect(tracked).toEqual([
      'FilterCategory.SelectFilterEntries.openSelection.EntryState',
      'SelectFilterEntriesModalPage',
      'FilterCategory.SelectFilterEntries.Select.EntryState',
      'FilterCategory.RemoveFilterEntry.EntryState.unread',
      'FilterCategory.RemoveFilterEntry.EntryState.failed',
    ]);
  });

  it.each<[string, (page: Awaited<ReturnType<typeof open>>) => unknown]>([
    ['the close button', ({ press }) => press('schließen')],
    ['the escape key', () => document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))],
    ['a logout', () => TestBed.inject(ModalHandlerService).closeAllModals()],
    ['the end of its page', ({ fixture }) => fixture.destroy()],
  ])('changes nothing when %s closes the selection', async (_, close) => {
    // "Mara" is pressed but never saved, so whichever way the popover closes, the store stays
    // empty and the host hears of no change.
    const page = await open(category('InsuredPerson', 'Mara', 'Jonas'));
    await page.press('Person', 'Mara');
    await close(page);
    await page.wait();
    expect([page.popover(), page.selected(), page.fixture.componentInstance.changes]).toEqual([null, [], 0]);
  });

  it('selects what the user saw, although the list has grown meanwhile', async () => {
    const { store, press, selected } = await open(category('InsuredPerson', 'Mara', 'Jonas'));
    await press('Person', 'Mara');
    // Mara moves from index 0 to index 1 while the popover still shows the old list. Saving by
    // index would select Ida.
    store.dispatch(new UpdateFilters({ categories: [category('InsuredPerson', 'Ida', 'Mara', 'Jonas')] }));
    await press('SPEICHERN');
    expect(selected()).toEqual(['Mara']);
  });

  it('offers the customers of an adviser only with their papers', async () => {
    const { press, chips, selected } = await open(
      category('EntryType', 'Eigene Dokumente', 'Fremdeinreichungen'),
      category('VBCustomer', '', 'Ida', 'Emil'),
      category('EntryState', 'read', 'unread'),
    );
    // The customers are in the store but get no button until "Fremdeinreichungen" is selected and
    // saved.
    expect(chips()).toEqual(['Typ', 'Status']);
    await press('Typ', 'Fremdeinreichungen', 'SPEICHERN');
    await press('Fremdeinreichung', 'Ida', 'Emil', 'SPEICHERN');
    await press('Status', 'gelesen', 'SPEICHERN');
    expect(chips()).toEqual([
      'Typ(aktiv)',
      'Fremdeinreichung(aktiv)',
      'Status(aktiv)',
      'Fremdeinreichungen entfernen',
      'Fremdeinreichung: Ida entfernen',
      'Fremdeinreichung: Emil entfernen',
      'gelesen entfernen',
    ]);
    // The entry for all customers has the value '' and excludes the named ones, so Ida and Emil
    // drop out without being pressed.
    await press('Fremdeinreichung(aktiv)', 'alle Kundeneinreichungen', 'SPEICHERN');
    expect(selected()).toEqual(['Fremdeinreichungen', '', 'read']);
    // Resetting the type also clears the customers that depend on it; the state "read" belongs to
    // another category and stays.
    await press('Typ(aktiv)', 'ZURÜCKSETZEN');
    expect([chips(), selected()]).toEqual([['Typ', 'Status(aktiv)', 'gelesen entfernen'], ['read']]);
  });

  it('stays open until the period can be used', async () => {
    const { press, popover, selected, wait } = await open(category('Interval', '15.03.2024 bis 20.03.2024'));
    // Assigning `value` fires no event, so the input event has to be sent by hand for the form to
    // notice the text.
    const type = async (id: string, text: string) => {
      const field = document.querySelector<HTMLInputElement>(`#${id}`)!;
      field.value = text;
      field.dispatchEvent(new InputEvent('input'));
      await wait();
    };
    const message = () => popover()?.querySelector('[role=alert]')?.textContent.trim();
    await press('Zeitraum');
    // The period is now 15.03.2024 to 20.02.2024. Saving is refused, the popover stays open and
    // nothing is stored.
    await type('bisId-month', '02');
    await press('SPEICHERN');
    expect([message(), selected()]).toEqual(['Das Startdatum liegt nach dem Endedatum', []]);
    // The change turns the period into 15.01.2024 to 20.02.2024 and takes the message away before
    // the next attempt to save.
    await type('vonId-month', '01');
    expect(message() ?? '').toBe('');
    await press('SPEICHERN');
    expect([popover(), selected()]).toEqual([null, ['15.01.2024 bis 20.02.2024']]);
    // To another year, whichever day is changed first
    await press('Zeitraum(aktiv)');
    await type('vonId-year', '2025');
    await type('bisId-year', '2025');
    await press('SPEICHERN', 'Zeitraum(aktiv)');
    // In between, the period runs from 15.01.2025 to 20.02.2023. That must be possible while
    // typing, and the store keeps the 2025 period until the save.
    await type('bisId-year', '2023');
    await type('vonId-year', '2023');
    expect(selected()).toEqual(['15.01.2025 bis 20.02.2025']);
    await press('SPEICHERN');
    expect(selected()).toEqual(['15.01.2023 bis 20.02.2023']);
  });

  it('names contracts as their users know them, and takes no name for mark-up', async () => {
    const { store, press, popover } = await open(
      category('ContractNumber', '123', '456'),
      category('InsuredPerson', '<i>Mara</i>', 'Jonas'),
    );
    // The contract carries leading zeros and the filter value does not, yet both must be taken for
    // the same number. It is also expired, and still has to lend its name.
    const contract = {
      contractNumber: '00123',
      expired: true,
      insuredParties: [{ tariffList: [{ type: 'VV' }] }],
    } as unknown as HealthContract;
    store.dispatch(new SetHealthContractsData([contract]));
    await press('Versicherungsnummer');
    expect(popover()!.textContent).toContain('Vollversicherung: 123');
    await press('schließen', 'Person');
    // Had the name been taken as mark-up, the tags would be missing from the text content.
    expect(popover()!.textContent).toContain('<i>Mara</i>');
  });
});
