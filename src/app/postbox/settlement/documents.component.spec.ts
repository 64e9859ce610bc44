/*
 * Runs `DocumentsComponent` together with its real entries and cards, and checks the German text
 * that somebody would read. `start` provides the replaced services, feeds letters in as view beans
 * and returns readers for the rendered text plus a log of emitted events. The builders before it
 * produce letters and contracts with defaults, so that a case names just what it varies. Contracts
 * reach the component through the store, letters through its input, and the tests change either of
 * them after the first rendering to see whether the texts follow.
 */
import { registerLocaleData } from '@angular/common';
import localeDe from '@angular/common/locales/de';
import { LOCALE_ID } from '@angular/core';
import { createComponent } from '../../../testing/create-component';
import { letter } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { DocumentMetaData, SettlementData, SettlementInvoice } from '../../backend/documents/document.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../core/config/level-config';
import { MessageState } from '../../core/messages/message.state';
import { ToasterService } from '../../core/messages/toaster.service';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { SetHealthContractsData } from '../../core/user-state/user.actions';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { DocumentsComponent } from './documents.component';

/**
 * The amounts exercise the number format: 1234.5 needs a thousands point and a padded cent
 * (1.234,50), and -12 must keep its sign (-12,00).
 */
const INVOICE: SettlementInvoice = {
  rechnungsnummer: '1',
  rechnungsdatum: '01.03.2024',
  rechnungsbetrag: 1234.5,
  erstattungsbetrag: -12,
  umfasstNichtErstattungsfaehigePositionen: false,
};

/**
 * The spread comes after the default invoice, so `{ rechnungen: undefined }` really removes it
 * instead of falling back to `INVOICE`. The cast lets a case leave out the sums.
 */
function settlement(data: Partial<SettlementData> = {}): DocumentMetaData {
  return letter({ abrechnungsdaten: { rechnungen: [INVOICE], ...data } as SettlementData });
}

/**
 * The deductible sits in the second tariff of the second person. The first person has no
 * `tariffList` and the first tariff no deductible, so the search has to get past both gaps to find
 * it.
 */
function contract(deductible: number | undefined, more: Partial<HealthContract> = {}): HealthContract {
  const insuredPerson = { name: 'Mara Berg', dateOfBirth: '01.02.1980', geschlecht: '2' };
  const tariffList = [{ name: 'A' }, { name: 'B', deductible }];
  return {
    contractNumber: '1',
    insuredParties: [
      { personNumber: 0, insuredPerson },
      { personNumber: 1, insuredPerson, tariffList },
    ],
    ...more,
  };
}

/** As it is read: without soft hyphens, and spaces as one. */
const plain = (text: string) =>
  text
    .replace(/\u00AD/g, '')
    .replace(/\s+/g, ' ')
    .trim();

describe('DocumentsComponent', () => {
  // `CurrencyPipe` throws for a locale whose data is not registered, and `LOCALE_ID` is set to
  // 'de' below.
  registerLocaleData(localeDe);

  // Tenant and feature toggle are parameters because the components read them once, while their
  // fields are initialised. Changing them after `createComponent` would have no effect.
  async function start(letters: DocumentMetaData[], { tenant = 'VALDORIA' as Tenant, contractEnabled = true, isBrowser = true } = {}) {
    // The blob getter is typed with `undefined` in its result so that a test can later make it
    // resolve without a document.
    const documentsHandler = {
      getDocumentAsBlob: vi.fn<() => Promise<string | undefined>>(async () => 'blob:1'),
      createAnchorAndClick: vi.fn(),
    };
    const trackAction = vi.fn();
    const presentToastWithAcceptButton = vi.fn();
    const { store } = startTestApp([
      { provide: LOCALE_ID, useValue: 'de' },
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      { provide: FeatureToggleService, useValue: { featureEnabled: () => contractEnabled } },
      { provide: DocumentsHandlerService, useValue: documentsHandler },
      { provide: ToasterService, useValue: { presentToastWithAcceptButton } },
      { provide: WebtrekkService, useValue: { trackAction } },
    ]);
    // Dispatched before the component exists, so that its first rendering already knows the kind
    // of device.
    store.dispatch(new SetIsBrowser(isBrowser));
    const documents = letters.map(metaData => ({ metaData, fileName: `${metaData.documentid}.pdf` }));
    const fixture = createComponent(DocumentsComponent, { documents });
    // Both outputs write into one array. A test thus sees their order, and also that nothing else
    // was emitted.
    const events: unknown[] = [];
    fixture.componentInstance.openDocumentClicked.subscribe(event => events.push(event));
    fixture.componentInstance.saveDocumentClicked.subscribe(() => events.push('saved'));
    await fixture.whenStable();
    const host: HTMLElement = fixture.nativeElement;
    // Neighbouring elements are joined without a gap, hence expectations such as
    // 'Rechnungsdatum01.03.2024'. `plain` also turns a no-break space into an ordinary one, so a
    // test that cares about the difference has to read `textContent` itself.
    const textsOf = (selector: string) => Array.from(host.querySelectorAll(selector), element => plain(element.textContent));
    return {
      store,
      fixture,
      host,
      events,
      documentsHandler,
      trackAction,
      presentToastWithAcceptButton,
      textsOf,
      shows: (text: string) => plain(host.textContent).includes(text),
      press: (name: string) => {
        const buttons = Array.from(host.querySelectorAll('button'));
        // An `aria-label` wins over the visible text. If no button has the name, `find` gives
        // undefined and the click throws, which fails the test.
        buttons.find(button => (button.getAttribute('aria-label') ?? plain(button.textContent)) === name)!.click();
      },
    };
  }

  // Zero is a real sum and is printed, while a missing one leaves its place empty. The two sums
  // treat negative values differently: -0.01 as the settled sum becomes '---', but -5 as the
  // reimbursement is shown as it is. 1234567.891 is cut to two places as 1.234.567,89 and 0.005 is
  // rounded up to 0,01.
  it.each([
    { data: { summeAbrechnung: 1234.5, summeErstattungsbetraege: 1234567.891 }, shown: ['1.234,50\u00A0EUR', '1.234.567,89\u00A0EUR'] },
    { data: { summeAbrechnung: 0, summeErstattungsbetraege: -5 }, shown: ['0,00\u00A0EUR', '-5,00\u00A0EUR'] },
    { data: { summeAbrechnung: -0.01, summeErstattungsbetraege: 0.005 }, shown: ['---', '0,01\u00A0EUR'] },
    { data: {}, shown: ['', ''] },
  ])('shows the sums $data as $shown', async ({ data, shown }) => {
    const { host } = await start([settlement(data)]);
    // The raw text is compared here, since the no-break space between amount and currency is part
    // of the expectation.
    const amounts = host.querySelectorAll('app-settlement-overview-entry > dl .figures');
    expect(Array.from(amounts, ({ textContent }) => textContent.trim())).toEqual(shown);
  });

  // The subject passes through `escapeMarkup`, so '<1>' has to arrive as readable characters and
  // not vanish as a tag.
  it('shows of a letter that is no settlement its subject, and how to open and save it', async () => {
    const { textsOf } = await start([letter({ betreff: 'Rückfrage <1>' })]);
    expect(textsOf('app-settlement-overview-entry')).toEqual(['Rückfrage <1>05.03.2024AnzeigenLeistungsabrechnungPdf herunterladen']);
  });

  it('has nothing to save on a phone', async () => {
    expect((await start([letter()], { isBrowser: false })).textsOf('dl')).toEqual(['DownloadLeistungsabrechnung']);
  });

  // One deductible above 0 in one tariff is enough, even in an expired contract. An absent
  // deductible counts as 0, and a contract without insured parties adds nothing. An empty list
  // means that the contracts are known and contain none, so the hint goes away. With the feature
  // switched off the contracts are not consulted, and the hint stays.
  it.each([
    { what: 'a deductible in an ended contract', contracts: [contract(0), contract(50, { expired: true })], isHinted: true },
    { what: 'no deductible', contracts: [contract(0), contract(undefined), { contractNumber: '2' }], isHinted: false },
    { what: 'no contract', contracts: [], isHinted: false },
    { what: 'contracts switched off', contracts: [], contractEnabled: false, isHinted: true },
  ])('says with $what whether less may be paid: $isHinted', async ({ contracts, contractEnabled, isHinted }) => {
    // Cases that do not name `contractEnabled` pass undefined, for which the default of `start`,
    // true, steps in.
    const { store, fixture, shows } = await start([settlement()], { contractEnabled });
    const hint = 'Bei Tarifen mit Selbstbeteiligung';
    expect(shows(hint)).toBe(true); // the contracts are still on their way
    store.dispatch(new SetHealthContractsData(contracts));
    await fixture.whenStable();
    // The second value makes sure that the arrival of contracts puts no message in front of the
    // user.
    expect([shows(hint), store.selectSnapshot(MessageState.messageData)?.messageText]).toEqual([isHinted, undefined]);
  });

  // The count is added to the title from two invoices on. Without invoices the entry falls back to
  // an empty list and draws no card.
  it.each([
    { invoices: [INVOICE], titles: ['Rechnung'] },
    { invoices: [INVOICE, INVOICE, INVOICE], titles: ['Rechnung (1/3)', 'Rechnung (2/3)', 'Rechnung (3/3)'] },
    { invoices: undefined, titles: [] },
  ])('has the cards $titles', async ({ invoices, titles }) => {
    const { textsOf } = await start([settlement({ rechnungen: invoices })]);
    expect(textsOf('h3')).toEqual(titles);
  });

  it('tells of an invoice what is known, and keeps titles beside the name', async () => {
    const known = { ...INVOICE, behandler: 'Prof. Dr. Dr. Anke Seifert' };
    // An empty date and an absent name drop their whole row, whereas a missing reimbursement keeps
    // its label with nothing behind it. The double cast is needed because the model demands a
    // number.
    const unknown = { ...INVOICE, rechnungsdatum: '', erstattungsbetrag: undefined as unknown as number };
    const { host, textsOf } = await start([settlement({ rechnungen: [known, unknown] })]);
    expect(textsOf('app-claim-slide dl')).toEqual([
      'Rechnungsdatum01.03.2024Behandler' + known.behandler + 'Rechnungsbetrag1.234,50 EURErstattungsbetrag-12,00 EUR',
      'Rechnungsbetrag1.234,50 EURErstattungsbetrag',
    ]);
    // Read raw, because `plain` would hide the no-break spaces. They tie the second 'Dr.' to the
    // title before it and to the name after it; a line may still break after 'Prof.'.
    expect(host.textContent).toContain('Prof. Dr.\u00A0Dr.\u00A0Anke Seifert');
  });

  it('explains remarks on the letter, also when they come with a later list', async () => {
    const { fixture, press, shows, presentToastWithAcceptButton, trackAction } = await start([settlement()]);
    expect(shows('Anmerkschlüsseln')).toBe(false);
    const withRemarks = settlement({ rechnungen: [INVOICE, { ...INVOICE, umfasstNichtErstattungsfaehigePositionen: true }] });
    fixture.componentRef.setInput('documents', [{ metaData: withRemarks, fileName: '' }]);
    await fixture.whenStable();
    expect([shows('Anmerkschlüsseln'), shows('Rechnung (2/2)')]).toEqual([true, true]);
    press('Mehr erfahren');
    expect(trackAction).toHaveBeenCalledWith('ClaimHintComponent.openClaimHintInfo');
    const info = expect.stringContaining('unter der Leistungsaufstellung');
    expect(presentToastWithAcceptButton).toHaveBeenCalledWith('', info, 'ClaimHintComponent', expect.any(Function));
  });

  it('asks the page in the tap itself to open a letter, and saves it without the page', async () => {
    const { fixture, press, events, documentsHandler } = await start([letter()]);
    press('Leistungsabrechnung');
    // There is no `await` between the tap and this check: the event must be emitted synchronously.
    // `splice(0)` also empties the log, so that the next check sees new events alone.
    expect(events.splice(0)).toEqual([{ docId: 'D1', fileName: 'D1.pdf' }]);
    press('Pdf herunterladen');
    await fixture.whenStable();
    expect(events.splice(0)).toEqual(['saved']);
    // From here on there is no blob. The second attempt must neither report 'saved' nor start a
    // download, so the count stays at the 1 of the first attempt.
    documentsHandler.getDocumentAsBlob.mockResolvedValue(undefined);
    press('Pdf herunterladen');
    await fixture.whenStable();
    expect([events, documentsHandler.createAnchorAndClick.mock.calls.length]).toEqual([[], 1]);
  });

  it.each([
    { tenant: 'VALDORIA' as Tenant, boxes: 2 },
    { tenant: 'OSTRELA' as Tenant, boxes: 0 },
  ])('says for $tenant after each of two letters that more may come: $boxes', async ({ tenant, boxes }) => {
    // The second letter needs an id of its own, since the list is tracked by it. It is no
    // settlement, yet gets its box as well: the box depends on the tenant, not on the kind of
    // letter.
    const { textsOf } = await start([settlement(), letter({ documentid: 'D2' })], { tenant });
    expect(textsOf('app-info-box')).toHaveLength(boxes);
  });
});
