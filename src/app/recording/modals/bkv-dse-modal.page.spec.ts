import { ErrorHandler } from '@angular/core';
import { of, throwError } from 'rxjs';
import { openModalPage } from '../../../testing/modal-page';
import { settle } from '../../../testing/test-app';
import { CmsReaderService } from '../../backend/content/cms-reader.service';
import { SessionState } from '../../core/session-state/session.state';
import { AgreementHandlerService } from '../../menu/consents/agreement-handler.service';
import { BkvDseModalPage } from './bkv-dse-modal.page';

const ARTICLE = { id: 5, type: 'CMArticle', title: 'Ihre Daten', detailText: '<table><tr><td>Zweck</td></tr></table>' };

describe('BkvDseModalPage', () => {
  async function start(content = of<unknown>({ data: { content: { inetArticleByPath: ARTICLE } } })) {
    const consents = { setDseAgreement: vi.fn(async () => true), updateDseAgreementNeeded: vi.fn(async () => {}) };
    const handleError = vi.fn();
    const getContent = vi.fn(() => content);
    const modal = await openModalPage(BkvDseModalPage, {
      providers: [
        { provide: AgreementHandlerService, useValue: consents },
        { provide: CmsReaderService, useValue: { getContent, cmsHostName: '' } },
        { provide: ErrorHandler, useValue: { handleError } },
      ],
    });
    const statement = modal.element.querySelector('.statement')!;
    return { ...modal, consents, handleError, getContent, statement, consent: () => modal.press('Einwilligung erteilen') };
  }

  it('shows the statement, stores the consent once and has the contracts read again', async () => {
    const { store, consents, consent, dismissals, element, getContent, statement } = await start();
    expect(getContent).toHaveBeenCalledWith('consentpages/consent-dse/005dse');
    expect([element.querySelector('h1')!.textContent, statement.querySelector('.cmsTableClass')?.textContent]).toEqual([
      'Ihre Daten',
      'Zweck',
    ]);
    await Promise.all([consent(), consent()]);
    await vi.waitFor(() => expect(dismissals).toEqual([[undefined, 'acceptDSE']]));
    expect([consents.setDseAgreement.mock.calls.length, consents.updateDseAgreementNeeded.mock.calls.length]).toEqual([1, 1]);
    expect(store.selectSnapshot(SessionState.loadContracts)).toBe(true);
  });

  it('stays open when the consent cannot be stored, for another try', async () => {
    const { consents, consent, dismissals, handleError } = await start();
    const failure = new Error('no network');
    consents.setDseAgreement.mockRejectedValueOnce(failure);
    await consent();
    await vi.waitFor(() => expect(handleError).toHaveBeenCalledExactlyOnceWith(failure));
    expect([dismissals, consents.updateDseAgreementNeeded.mock.calls]).toEqual([[], []]);
    await consent();
    await vi.waitFor(() => expect(dismissals).toEqual([[undefined, 'acceptDSE']]));
  });

  it('leaves the page below alone when it was closed meanwhile', async () => {
    const { consents, consent, dismissals, fixture } = await start();
    let answer!: () => void;
    consents.updateDseAgreementNeeded.mockReturnValue(new Promise(resolve => (answer = resolve)));
    await consent();
    fixture.destroy();
    answer();
    await settle();
    expect(dismissals).toEqual([]);
  });

  it.each([
    { what: 'no article', content: of({ data: { content: { inetArticleByPath: null } } }), failures: 0 },
    { what: 'no answer', content: throwError(() => new Error('no network')), failures: 1 },
  ])('offers the consent also with $what', async ({ content, failures }) => {
    const { buttons, element, handleError, statement } = await start(content);
    expect([element.querySelector('h1'), statement.textContent, handleError.mock.calls.length]).toEqual([null, '', failures]);
    expect(buttons()).toContain('Einwilligung erteilen');
  });
});
