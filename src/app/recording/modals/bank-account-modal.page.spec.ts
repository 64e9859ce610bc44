/*
 * Presses the three controls of the bank account page one after the other and compares what was
 * tracked and with which roles the modal was dismissed.
 */
import { openModalPage } from '../../../testing/modal-page';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { BankAccountModalPage } from './bank-account-modal.page';

describe('BankAccountModalPage', () => {
  it('stays open beside the page of the insurer, and then goes on or ends', async () => {
    const openInExternalBrowser = vi.fn();
    const { dismissals, press, tracked } = await openModalPage(BankAccountModalPage, {
      providers: [{ provide: UrlOpenerService, useValue: { openInExternalBrowser } }],
    });
    await press('Bankverbindung angeben');
    expect(openInExternalBrowser).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^https:.*bankverbindung/));
    // The empty list is the point: opening the browser must not dismiss the modal.
    expect([tracked, dismissals]).toEqual([['BankAccountModalPage.BankAccount'], []]);
    await press('Dokument einreichen');
    await press('schließen');
    // Both roles turn up in one run, since the page can still be pressed after the first recorded
    // dismissal.
    expect(dismissals).toEqual([
      [undefined, 'gotoSubmission'],
      [undefined, 'closeProcess'],
    ]);
  });
});
