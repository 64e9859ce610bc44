/*
 * Pins down how a received letter gets its category, icon, connections and hyphenated subject. The
 * tables run from the subject to the category to the icon, and from the reference number to the
 * request's permission id, which then overrides the icon. Papers come from the shared test
 * builders, with the fields under test set in place.
 */
import { letter, serviceRequest, submission } from '../../../testing/papers';
import * as rules from './document-rules';

describe('received letters', () => {
  it.each([
    { betreff: 'Ihre Leistungsabrechnung', category: 'Leistungsabrechnungen', icon: 'settlementIcon' },
    { betreff: 'Bescheinigung Finanzamt', category: 'Bescheinigungen', icon: 'taxOfficeIcon' },
    { betreff: 'Ihre BEG Bescheinigung', category: 'Bescheinigungen', icon: 'employerIcon' },
    { betreff: 'Bescheinigung Englisch', category: 'Bescheinigungen', icon: 'certificateIcon' },
    { betreff: 'Ihre Arbeitgeberbescheinigung', category: 'Leistungs-/Vertragsdokumente', icon: 'contractIcon' },
    { betreff: undefined, category: 'Leistungs-/Vertragsdokumente', icon: 'contractIcon' },
  ])('"$betreff" is of the kind $category with $icon', ({ betreff, category, icon }) => {
    // The cast lets the row without a subject past the type, since a letter may arrive without
    // one.
    const document = letter({ betreff: betreff as string });
    expect(rules.getDocumentCategory(document.betreff)).toBe(category);
    expect(rules.getDocumentIconClass(rules.getDocumentCategory(document.betreff), undefined, document)).toBe(icon);
  });

  // '000123' and '123' both meet the claim id '00123' because zeros are dropped at the front only;
  // '1230' keeps its last zero and stays apart.
  it.each([
    { ordnungsbegriff: '000123', connected: true },
    { ordnungsbegriff: '123', connected: true },
    { ordnungsbegriff: '1230', connected: false },
    { ordnungsbegriff: '', connected: false },
    { ordnungsbegriff: undefined, connected: false },
  ])('reference "$ordnungsbegriff" is connected: $connected', ({ ordnungsbegriff, connected }) => {
    const document = letter({ ordnungsbegriff: ordnungsbegriff as string });
    // '0' and '' both shrink to an empty reference, which must not match the letters whose own
    // reference is empty or missing.
    expect(rules.documentHasConnectedSubmission(document, [submission({ claimIds: ['0', '00123', ''] })])).toBe(connected);
    // The request with the empty id stands first, so an empty reference that matched would find
    // it.
    const requests = [serviceRequest({ serviceRequestId: '' }), serviceRequest({ serviceRequestId: '0123', permissionId: '20001' })];
    const permissionId = rules.getPermissionIdForDocument(document, requests);
    expect(permissionId).toBe(connected ? '20001' : undefined);
    // The category passed is that of a settlement, yet the permission id 20001 decides and gives
    // the address icon.
    expect(rules.getDocumentIconClass('Leistungsabrechnungen', permissionId, document)).toBe(connected ? 'addressIcon' : 'settlementIcon');
  });

  it('connects only settlements with submissions', () => {
    expect(rules.documentHasConnectedSubmission(letter({ betreff: 'Ihr Vertrag' }), [submission({ claimIds: ['123'] })])).toBe(false);
  });

  // 'Versicherungsbescheinigung' holds two breakable words but is broken in the first listed one
  // alone. The row with '&' shows that escaping happens without any break word, too.
  it.each([
    ['Ihre Beitragsbescheinigung', 'Ihre Beitrags&shy;beschei&shy;ni&shy;gung'],
    ['Versicherungsbescheinigung', 'Versicherungs&shy;beschei&shy;ni&shy;gung'],
    ['Krankenversicherung', 'Kranken&shy;versi&shy;che&shy;rung'],
    ['Versicherungsschein', 'Versi&shy;che&shy;rungs&shy;schein'],
    ['Tarif A & B', 'Tarif A &#38; B'],
    [undefined, ''],
  ])('writes "%s" as the mark-up "%s"', (subject, markup) => {
    expect(rules.hyphenateSubject(subject)).toBe(markup);
  });
});
