/*
 * Checks what TariffHelper concludes from the tariffs of a person, and the PDF sheet it makes for
 * a journey. The start function puts a travel receipt into the store, from which the helper takes
 * its data. The sheet is tested through its finished bytes: read loads the Base64 content again
 * and returns the texts of each page with their places, so that wording, layout, line breaks and
 * page breaks can be compared.
 */
import { TestBed } from '@angular/core/testing';
import { PDFArray, PDFDocument, PDFRawStream, decodePDFRawStream } from '@cantoo/pdf-lib';
import { startTestApp } from '../../../testing/test-app';
import { InsuredParty, Tariff, TariffType } from '../../backend/contracts/contracts.model';
import { TravelReceiptData } from '../../recording/travel/travel-receipt.model';
import { TravelReceiptState } from '../../recording/travel/travel-receipt.state';
import { TariffHelper } from './tariff.helper';

const journey: Partial<TravelReceiptData> = {
  kindOfReceipt: '1',
  travelStart: '01.07.2026',
  travelEnd: '14.07.2026',
  diagnosis: 'Zerrung',
  contractNumber: '1234567',
  treatedPerson: 'Anna Maria Berg',
};

/**
 * Later spreads win: the form's own model first, then the sample journey, then what a test passes.
 * A test thus names just the fields it is about.
 */
function start(travel: Partial<TravelReceiptData> = journey) {
  const { store } = startTestApp();
  const form = store.selectSnapshot(TravelReceiptState.travelReceiptDataForm);
  const model = { ...form.model, ...journey, ...travel };
  // reset replaces the whole state, so the snapshot is spread first to keep the other slices.
  store.reset({ ...store.snapshot(), travelReceipt: { travelReceiptDataForm: { ...form, model } } });
  return TestBed.inject(TariffHelper);
}

interface ShownText {
  text: string;
  /** Centimetres from the upper left corner to the base line, rounded. */
  left: number;
  /**
   * Measured downwards, while PDF counts y from the lower edge; read converts it.
   */
  top: number;
}

/** The texts of each page, as a reader of PDF files finds them. */
async function read(base64: string): Promise<ShownText[][]> {
  const document = await PDFDocument.load(base64);
  return document.getPages().map(page => {
    // The cast relies on a page holding its content as an array of streams. They are decoded and
    // joined before the search, since one text's operators need not be looked for per stream.
    const streams = page.node.Contents() as PDFArray;
    const content = Array.from({ length: streams.size() }, (_, i) =>
      new TextDecoder().decode(decodePDFRawStream(streams.lookup(i) as PDFRawStream).decode()),
    ).join('\n');
    // Points become millimetres, are rounded, and then divided by 10, which leaves one decimal:
    // 56.7 points are 20 mm, so 2 cm.
    const toCm = (points: number) => Math.round((points / 72) * 25.4) / 10;
    // Matches the text matrix that sets a position without scaling or rotation, then the next hex
    // string shown. Each pair of hex digits is one byte, read as latin1, which fits the encoding
    // of the standard font for the characters used here.
    return [...content.matchAll(/1 0 0 1 ([\d.]+) ([\d.]+) Tm[^]*?<([\dA-F]*)> Tj/g)].map(([, x, y, hex]) => ({
      text: new TextDecoder('latin1').decode(Uint8Array.from(hex!.match(/../g) ?? [], byte => parseInt(byte, 16))),
      left: toCm(Number(x)),
      top: toCm(page.getHeight() - Number(y)),
    }));
  });
}

describe('TariffHelper', () => {
  // The cast lets a test give just the fields that the helper looks at.
  const party = (...tariffList: Partial<Tariff>[]) => ({ tariffList }) as InsuredParty;

  // The types and the party are judged independently: in the fifth case no types are given, and
  // the mark on the second tariff alone makes journeys included. The last case has a party without
  // a tariff list.
  it.each<[string, TariffType[] | undefined, InsuredParty | undefined, boolean, boolean]>([
    ['journeys for some days', ['RS'], undefined, true, true],
    ['journeys all year', ['RKV'], undefined, true, true],
    ['journeys and more', ['RS', 'VV'], undefined, false, true],
    ['no journeys', ['VV'], party({ name: 'A' }), false, false],
    ['a tariff that includes them', undefined, party({ name: 'A' }, { name: 'B', hasTravelCoverage: true }), false, true],
    ['no tariffs', undefined, {} as InsuredParty, false, false],
  ])('tells whether a contract covers only or also journeys: %s', (_, types, insuredParty, isOnly, isIncluded) => {
    const helper = start();
    expect(helper.isSelectedContractTravelOnly(types)).toBe(isOnly);
    expect(helper.isTravelIncludedInSelectedContract(types, insuredParty)).toBe(isIncluded);
  });

  it('finds the tariff with a flat-rate benefit', () => {
    const helper = start();
    const benefit = { name: 'B', hasFlatrateBenefit: true };
    // Two tariffs match; toBe demands the first one, and the very same object rather than a copy.
    expect(helper.getTariffWithFlatrateBenefit(party({ name: 'A' }, benefit, { ...benefit, name: 'C' }))).toBe(benefit);
    expect(helper.isFlatrateBenefitIncludedInSelectedContract(party(benefit))).toBe(true);
    expect(helper.isFlatrateBenefitIncludedInSelectedContract({} as InsuredParty)).toBe(false);
  });

  // Full coverage and allowance may each be shown by type or by another mark. The name counts just
  // for a tariff without a type, so "ST 1" with type "ZV" does not pass.
  it.each<[string, boolean, Partial<Tariff>[]]>([
    [
      'both by type',
      true,
      [
        { type: 'VV', name: 'A' },
        { type: 'KT', name: 'B' },
      ],
    ],
    ['both by their marks', true, [{ name: 'ST 1' }, { type: 'ZV', name: 'B', hasIncapacity: true }]],
    [
      'a typed tariff that only sounds like full coverage',
      false,
      [
        { type: 'ZV', name: 'ST 1' },
        { type: 'KT', name: 'B' },
      ],
    ],
    ['full coverage alone', false, [{ type: 'VV', name: 'A' }]],
    ['nothing', false, []],
  ])('looks for full coverage with a daily sickness allowance: %s', (_, isFound, tariffs) => {
    expect(start().hasFullInsuranceTariffAndKT(party(...tariffs))).toBe(isFound);
  });

  it('asks for the journey when the invoice or the whole contract is about journeys', () => {
    expect(start().isInvoiceInformationNecessary(['VV'])).toBe(true);
    // TestBed cannot be configured again once it has created services, so the second start needs a
    // fresh module.
    TestBed.resetTestingModule();
    // With another kind of receipt, the contract's types alone decide.
    const helper = start({ kindOfReceipt: '2' });
    expect([helper.isInvoiceInformationNecessary(['VV']), helper.isInvoiceInformationNecessary(['RS'])]).toEqual([false, true]);
  });
});

describe('The travel supplement', () => {
  it('carries what the user has entered, each text at its place', async () => {
    const { content, fileName, numberOfPages } = await start().createTravelSupplement();
    expect([fileName, numberOfPages]).toEqual(['RKV-Beiblatt-AnnaMariaBerg-01.07.2026-14.07.2026.pdf', 1]);
    const [[documentId, ...texts]] = (await read(content)) as [[ShownText, ...ShownText[]]];
    // This text is set flush right at 19 cm: it is about 1.7 cm wide and so begins at 17.3.
    expect(documentId).toEqual({ text: 'XY015', left: 17.3, top: 2 });
    expect(texts).toEqual([
      { text: 'Versicherungsnummer:', left: 2, top: 4 },
      { text: '1234567', left: 2, top: 4.7 },
      { text: 'Ausgewählte Person:', left: 2, top: 6 },
      { text: 'Anna Maria Berg', left: 2, top: 6.7 },
      { text: 'Reisedauer:', left: 2, top: 8 },
      { text: '01.07.2026 - 14.07.2026', left: 2, top: 8.7 },
      { text: 'Diagnose und Krankheitsverlauf:', left: 2, top: 10 },
      { text: 'Zerrung', left: 2, top: 10.7 },
    ]);
  });

  it('goes on with a long diagnosis on further pages', async () => {
    const diagnosis = Array.from({ length: 63 }, (_, i) => `Zeile ${i + 1}`).join('\n');
    const { content, numberOfPages } = await start({ diagnosis }).createTravelSupplement();
    const pages = await read(content);
    expect([numberOfPages, pages.length]).toEqual([3, 3]);
    expect(pages.map(texts => texts.at(-1)!.text)).toEqual(['Zeile 25', 'Zeile 62', 'Zeile 63']);
    expect(pages[1]![0]).toEqual({ text: 'Zeile 26', left: 2, top: 2 });
  });

  it('breaks lines between words, and within a word that is wider than the sheet', async () => {
    const sentence = 'Nach dem Sturz vom Fahrrad schmerzte das linke Knie. ';
    const { content } = await start({ diagnosis: sentence.repeat(3) + 'x'.repeat(150) }).createTravelSupplement();
    // Eight texts come before the diagnosis: the document id, three titles with their values, and
    // the title of the diagnosis.
    const lines = (await read(content))[0]!.slice(8).map(({ text }) => text);
    expect(lines.slice(0, 3)).toEqual([
      'Nach dem Sturz vom Fahrrad schmerzte das linke Knie. Nach dem',
      'Sturz vom Fahrrad schmerzte das linke Knie. Nach dem Sturz vom',
      expect.stringMatching(/^Fahrrad schmerzte das linke Knie. x*$/),
    ]);
    // Joined again, the pieces of the long word must give all 150 letters: breaking it neither
    // loses nor adds a character.
    expect(lines.slice(2).join('')).toBe(`Fahrrad schmerzte das linke Knie. ${'x'.repeat(150)}`);
  });

  it('shows names and words from everywhere as well as its font can', async () => {
    // Covers a tab, letters with and without a simpler form, a Windows line break, and an "u" with
    // a separate diaeresis that must first be composed to "ü".
    const travel = { treatedPerson: 'Karel\tČapek', diagnosis: 'Łódź, Nîmes, «39 °C»,\r\n≥ 3 Tage 🤒 Größe u\u0308bel, Ω' };
    const { content, fileName } = await start(travel).createTravelSupplement();
    const texts = (await read(content))[0]!.map(({ text }) => text);
    expect(texts[4]).toBe('Karel Capek');
    expect(texts.slice(8)).toEqual(['Lódz, Nîmes, «39 °C»,', '>= 3 Tage ? Größe übel, ?']);
    // Replacing characters is for the sheet alone. The file name keeps "Č" and even the tab, as
    // just plain spaces are taken out of it.
    expect(fileName).toBe('RKV-Beiblatt-Karel\tČapek-01.07.2026-14.07.2026.pdf');
  });
});
