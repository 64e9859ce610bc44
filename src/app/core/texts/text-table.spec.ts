/*
 * Guards the finished text table as a whole, where the compiler can't. The tests compare it with
 * the deployment's settings, follow the names by which one entry refers to another, and send its
 * mark-up through Angular's sanitizer. One test uses a small table of its own to show that
 * `layOver` leaves its input alone.
 */
import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { deploymentSettings } from '../config/deployment-settings';
import { errorKeys } from '../errors/error-keys';
import { layOver } from './lay-over';
import { CardRecord, HelpButtonCard, HelpStarterCard } from './text-records.model';
import { TEXTS } from './text-table';

/**
 * Flattens nested sections and lists into their values. Numbers and null come out as strings too.
 */
function textsOf(value: unknown): string[] {
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(textsOf) : [String(value)];
}

describe('The text table', () => {
  it('holds the values of the deployment, in lists at their position', () => {
    const { contact, healthPrograms, deleteAccountInfo } = deploymentSettings.texts;
    expect(TEXTS.contact.phoneNumberIos).toBe(contact.phoneNumberIos);
    expect(TEXTS.contact.supportContact).toMatchObject({ ...contact.supportContact, title: 'So erreichen Sie uns' });
    // Lists are merged by position: entry 7 has the settings' fields and the title from the
    // wording. Inserting an entry in just one of the two lists would shift the pairs.
    expect(TEXTS.healthPrograms.programsList[7]).toMatchObject({ ...healthPrograms.programsList[7], title: 'Case Management ADHS' });
    expect(TEXTS.deleteAccountInfo.advantages.map(({ text }) => text)).toHaveLength(6);
    expect(TEXTS.deleteAccountInfo.advantages[1]).toEqual(deleteAccountInfo.advantages[1]);
  });

  it('names only cards and partner apps that exist', () => {
    const { helpTexts, appStore, contract, distributionPartnerInfo } = TEXTS;
    const buttons: Record<string, HelpButtonCard | HelpStarterCard | string> = helpTexts;
    const starters: HelpStarterCard[] = [
      contract.helpStarterCardTexts,
      distributionPartnerInfo.helpStarterCardTexts,
      helpTexts.helpStarterCardServiceRequestsTexts,
      helpTexts.helpStarterCardSubmissionTexts,
      helpTexts.helpStarterCardSubmissionDocumentTexts,
    ];
    // Starter cards live in the same section but have no `navigateTo`, so a name that leads to one
    // of them fails here just like an unknown name.
    for (const name of starters.flatMap(card => card.helpButtons)) {
      expect(buttons[name]).toHaveProperty('navigateTo');
    }
    const { brimsola, drevon, kalvido, melvara, qarn, terravine } = TEXTS;
    const cards: CardRecord[] = [brimsola, drevon, kalvido, melvara, qarn, terravine].map(partner => partner.appStarterCardTexts);
    for (const { appName } of cards) {
      // The path is a list so that `appName` counts as one segment, whatever characters it holds.
      expect(appStore).toHaveProperty([appName, 'appId_Android']);
    }
  });

  it('leaves the tables that it lays over each other as they are', () => {
    const table = { list: [{ a: '1' }, { a: '2' }], section: { a: '1' } };
    // A copy is needed: compared with itself, the table would pass even if it had been changed.
    const before = structuredClone(table);
    expect(layOver(table, { list: [{}, { b: '3' }], section: { a: '4' } })).toEqual({
      list: [{ a: '1' }, { a: '2', b: '3' }],
      section: { a: '4' },
    });
    expect(table).toEqual(before);
  });

  it('holds no mark-up that is lost on the way to the screen', () => {
    const content =
      '<table class="cmsTableClass"><tbody><tr><td>Kranken&shy;haus</td></tr></tbody></table><img src="/a.png" alt="a">' +
      '<video poster="/a.png" src="/a.mp4"></video><a href="tel:030" target="_blank">Anruf</a>';
    // "<hotline>" is a placeholder in the error texts. A parser would take it for an element,
    // which the sanitizer drops.
    const errors = Object.values(errorKeys).map(text => text.replace('<hotline>', ''));
    // Plain words have nothing to lose, and would make this slow.
    const markup = [content, ...textsOf(TEXTS), ...errors].filter(text => /[<&]/.test(text));
    // One string means one run of the sanitizer; splitting at "</div>" later keeps a difference
    // easy to find.
    const all = markup.map(text => `<div>${text}</div>`).join('');
    // Both sides go through the same parser, so mere spelling, such as `<br/>` against `<br>`,
    // makes no difference.
    const asShown = (html: string) => new DOMParser().parseFromString(html, 'text/html').body.innerHTML.split('</div>');
    expect(asShown(TestBed.inject(DomSanitizer).sanitize(SecurityContext.HTML, all) ?? '')).toEqual(asShown(all));
  });
});
