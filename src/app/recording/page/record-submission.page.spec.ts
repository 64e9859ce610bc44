/*
 * Operates the recording page through its buttons, its questions and the store, with stubs in
 * place of the services around it. The stubs write their calls into one list, steps, so a test can
 * compare not only what was called but in which order. The store is real and gets the submission
 * before the page is created; later changes come as dispatched actions. Entering is a separate
 * call, because nothing here navigates to the page, and tests that start with documents mostly do
 * without it.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { settle, startTestApp } from '../../../testing/test-app';
import { barcodeReceipt, pdfReceipt, photoReceipt } from '../../../testing/unsent-receipts';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { MessageState } from '../../core/messages/message.state';
import { ToastList } from '../../core/messages/toast-list';
import { LoadingService } from '../../core/overlay/loading.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { FilesystemWrapperService } from '../../core/platform/filesystem-wrapper.service';
import { ReceiptPdfHandlerService } from '../../postbox/pdf/receipt-pdf-handler.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SubmissionHandlerService } from '../../submission/request/submission-handler.service';
import { UnsentReceipt, UnsentSubmission } from '../../submission/unsent/unsent-submission.model';
import { DeleteReceiptFromSubmission } from '../../submission/unsent/unsent-submissions.actions';
import { RecordSubmissionHandlerService } from '../capture/record-submission-handler.service';
import { SetCurrentProcessStep, SetIsInPictureProcess } from '../record-submission.actions';
import { RecordSubmissionState } from '../record-submission.state';
import { RecordSubmissionPage } from './record-submission.page';

/**
 * Recognised by its id alone: the stub of unsentReceiptIsTravelSupplement below compares with
 * "R:travel".
 */
const supplement = pdfReceipt('R:travel', 'RKV-Beiblatt-Mara.pdf', 1, ['TravelSupplement']);
/**
 * What is given in rest comes last and replaces the defaults, such as picturesCount and size for
 * the tests of the limits.
 */
const recording = (unsentReceipts: UnsentReceipt[], rest: Partial<UnsentSubmission> = {}): UnsentSubmission => ({
  id: 'S:1',
  unsentReceipts,
  currentReceiptId: '',
  picturesCount: 1,
  size: 0,
  contractNumber: '412307856',
  tags: [
    { key: 'contractType', value: 'Vollversicherung' },
    { key: 'insuredPersonName', value: 'Mara Albrecht' },
  ],
  ...rest,
});

interface Circumstances {
  unsentSubmission?: UnsentSubmission;
  /** Undefined where the device does not tell. */
  hasSpace?: boolean | undefined;
  /**
   * What the stubs of startProcess and sendSubmission answer. Both are true unless a test says
   * otherwise.
   */
  canStart?: boolean;
  canSend?: boolean;
  features?: string[];
}

describe('RecordSubmissionPage', () => {
  async function start({ unsentSubmission, canStart = true, canSend = true, features = [], ...device }: Circumstances = {}) {
    // A default in the parameter list would also replace an undefined that was passed on purpose.
    // So the key itself is looked for: left out it means enough space, given as undefined it means
    // that the device does not tell.
    const hasSpace = 'hasSpace' in device ? device.hasSpace : true;
    const steps: string[] = [];
    // Makes a stub that writes its name, and its first argument if there is one, and then resolves
    // to the answer. Called with true, the stub "close" leaves "close true".
    const note = (name: string, answer?: unknown) => async (value?: unknown) => {
      steps.push(value === undefined ? name : `${name} ${value}`);
      return answer;
    };
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackAction: () => {}, trackPage: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate: note('navigate') } },
      { provide: LoadingService, useValue: { dismissLoading: note('uncover') } },
      { provide: ReceiptPdfHandlerService, useValue: {} },
      { provide: FeatureToggleService, useValue: { featureEnabled: (name: string) => features.includes(name) } },
      {
        provide: FilesystemWrapperService,
        useValue: {
          toLoadableUrl: (uri: string) => uri,
          // Only undefined rejects. False passes the ?? and is a proper answer: no space.
          isSufficientDiskSpaceAvailable: async () => hasSpace ?? Promise.reject(new Error('NOT_AVAILABLE')),
        },
      },
      {
        provide: RecordSubmissionHandlerService,
        useValue: {
          // The visit counts as over once the page was closed, which lets the page find out after
          // a wait that the user has gone.
          arrive: () => ({ isCurrent: () => !steps.includes('close true') }),
          startProcess: note('startProcess', canStart),
          addReceipt: note('addReceipt'),
          addPageToCurrentReceipt: note('addPage'),
          closeButtonClicked: note('close'),
          sendSubmission: note('send', canSend),
        },
      },
      {
        provide: SubmissionHandlerService,
        useValue: {
          deleteReceipt: note('delete'),
          unsentReceiptIsTravelSupplement: (receipt: UnsentReceipt) => receipt.id === 'R:travel',
        },
      },
    ]);
    // Replaces only this part of the state and keeps the rest of the snapshot. It has to happen
    // before the component is created, so that the page finds the submission when it is first
    // rendered.
    store.reset({ ...store.snapshot(), unsentSubmissions: { unsentSubmission } });
    const fixture = createComponent(RecordSubmissionPage, {});
    const element: HTMLElement = fixture.nativeElement;
    // Answers of the stubs arrive through promises and reach the mark-up only with the next
    // rendering, so both are awaited before a test looks at the page.
    const stable = async () => {
      await settle();
      await fixture.whenStable();
    };
    await stable();
    const buttons = () => Array.from(element.querySelectorAll<HTMLElement & { disabled?: boolean }>('button, ion-button'));
    return {
      store,
      steps,
      element,
      stable,
      enter: () => fixture.componentInstance.ionViewWillEnter(),
      isVisible: () => !element.querySelector('.page')!.classList.contains('hidden'),
      // The names in the order of the page. Buttons without text, which only have a label, are
      // left out.
      enabled: () =>
        buttons()
          .filter(({ disabled }) => !disabled)
          .map(({ textContent }) => textContent.trim())
          .filter(Boolean),
      notices: () => Array.from(element.querySelectorAll('app-new-text'), ({ textContent }) => textContent.trim()),
      question: () => TestBed.inject(ToastList).current()?.title,
      // Finds a button by its text or by its label, as the bins and the closing button may show no
      // words. A name that no button has makes the test fail here.
      press: async (name: string) => {
        buttons()
          .find(({ textContent, ariaLabel }) => [textContent.trim(), ariaLabel].includes(name))!
          .click();
        await stable();
      },
      // The toast is not rendered with the page, so the answer is sent as the event that the page
      // listens for.
      answer: async (answer: 'Ok' | 'Cancel') => {
        TestBed.inject(EventEmitterService)[`emitYesNoToast${answer}`]();
        await stable();
      },
    };
  }

  const receipts = [photoReceipt('R:1', 2), barcodeReceipt('R:2', '1')];
  const [add, send, keep] = ['Weiteres Dokument hinzufügen?', 'Dokumente absenden', 'Dokumente zwischenspeichern'];

  // With 30 pages nothing can be added but all can still be sent; the 31st page takes the sending
  // away too. By size, 4,999,999 bytes still allow another document and 5,000,000 do not. Keeping
  // the documents is possible in every row.
  it.each([
    { picturesCount: 29, size: 4_999_999, offers: [add, send, keep], notices: [] },
    { picturesCount: 30, size: 0, offers: [send, keep], notices: ['Sie können keine weitere Seite aufnehmen.'] },
    { picturesCount: 31, size: 0, offers: [keep], notices: ['Sie können maximal 30 Seiten auf einmal senden.'] },
    { picturesCount: 1, size: 5_000_000, offers: [send, keep], notices: ['Diese Größe ist fast erreicht.'] },
    {
      picturesCount: 31,
      size: 6_000_000,
      offers: [keep],
      notices: ['Diese Anzahl ist jetzt überschritten.', 'Diese Größe ist jetzt überschritten.'],
    },
  ])('offers $offers with $picturesCount pages of $size bytes', async ({ offers, notices, ...limits }) => {
    const page = await start({ unsentSubmission: recording(receipts, limits) });
    // Compares the order as well, so offers has to name the buttons as they follow each other on
    // the page.
    expect(page.enabled().filter(name => [add, send, keep].includes(name))).toEqual(offers);
    expect(page.notices()).toEqual(notices.map(notice => expect.stringContaining(notice)));
    expect(page.element.textContent).toContain('Mara Albrecht');
    expect(page.element.textContent).toContain('Vollversicherung (412307856)');
  });

  describe('when it is entered', () => {
    // Also after a failed test, as the next one would otherwise wait for a clock that nobody
    // moves.
    afterEach(() => vi.useRealTimers());

    it('starts at once where a submission exists, and shows it', async () => {
      const known = await start({ unsentSubmission: recording([]) });
      // Without documents the page stays hidden until it has been entered. With documents it shows
      // from the start, as the test of camera and scanner expects.
      expect(known.isVisible()).toBe(false);
      await known.enter();
      await known.stable();
      expect([known.steps, known.isVisible()]).toEqual([['startProcess'], true]);
    });

    it('waits a moment for the first question, and shows itself when there was none', async () => {
      // Only these two are replaced. Promises go on as usual, and the stubs need them.
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
      const { enter, steps, isVisible, stable } = await start();
      // Not awaited yet: it can end only after the clock has been moved, and waiting here would
      // block the test.
      const entering = enter();
      // The pause is 400 ms: after 399 nothing has been called, and the one that follows starts
      // the process.
      await vi.advanceTimersByTimeAsync(399);
      expect(steps).toEqual([]);
      await vi.advanceTimersByTimeAsync(1);
      await entering;
      await stable();
      expect([steps, isVisible()]).toEqual([['startProcess'], true]);
    });

    it('asks nothing when it is closed in this moment', async () => {
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
      const { enter, steps, press } = await start();
      const entering = enter();
      // Without a submission there is no question, so the page closes at once and the visit is
      // over before the pause ends.
      await press('schliessen');
      // The full pause still runs out. That startProcess is missing from the list shows that the
      // page looks at the visit again afterwards.
      await vi.advanceTimersByTimeAsync(400);
      await entering;
      expect(steps).toEqual(['close true']);
    });

    it('returns to the timeline when the recording cannot begin', async () => {
      // startProcess resolves to false here, and the page closes itself without a press.
      const { enter, steps } = await start({ unsentSubmission: recording([]), canStart: false });
      await enter();
      expect(steps).toEqual(['startProcess', 'close true']);
    });
  });

  it('hides behind camera and scanner', async () => {
    const { store, stable, isVisible, element } = await start({ unsentSubmission: recording(receipts) });
    expect(isVisible()).toBe(true);
    store.dispatch(new SetIsInPictureProcess(true));
    await stable();
    // The header is not merely hidden with the page but gone from the document.
    expect([isVisible(), element.querySelector('header')]).toEqual([false, null]);
  });

  it('leads the keyboard on from the scanner, and from documents that were deleted', async () => {
    const { store, stable, element } = await start({ unsentSubmission: recording(receipts) });
    // Dispatches all given actions together and tells the text of the element that then has the
    // focus.
    const focusedAfter = async (...actions: object[]) => {
      store.dispatch(actions);
      await stable();
      return document.activeElement?.textContent;
    };
    store.dispatch(new SetIsInPictureProcess(true));
    await stable();
    (document.activeElement as HTMLElement).blur(); // as browsers do with what is hidden
    expect(await focusedAfter(new SetIsInPictureProcess(false))).toBe('Dokumente prüfen und absenden');

    // The focus lies on the bin of the very document that is deleted, so its element disappears
    // along with the focus.
    element.querySelector<HTMLElement>('[aria-label="2. Dokument (Barcode) löschen"]')!.focus();
    expect(await focusedAfter(new DeleteReceiptFromSubmission('R:2'))).toBe('Dokumente prüfen und absenden');

    // Stands for a question outside the page that still holds the focus after its answer. The
    // tabIndex allows a script to focus the element.
    const closedQuestion = document.body.appendChild(document.createElement('dialog'));
    closedQuestion.tabIndex = -1;
    closedQuestion.focus();
    // With its last document gone the page has another text to focus. The step "done" comes in the
    // same dispatch, as after a confirmed deletion.
    const deletion = [new DeleteReceiptFromSubmission('R:1'), new SetCurrentProcessStep('done')];
    expect(await focusedAfter(...deletion)).toBe('Dokumente hinzufügen und absenden');
    closedQuestion.remove();
  });

  it.each([
    { unsentSubmission: recording([]), steps: ['close true'] },
    { unsentSubmission: recording(receipts), steps: [] },
  ])('is left after a PDF that could not be read only when there is nothing else: $steps', async ({ unsentSubmission, steps }) => {
    const page = await start({ unsentSubmission });
    page.store.dispatch(new SetCurrentProcessStep('importPdfAborted'));
    // Compared without waiting, since the page reacts while the action is being dispatched.
    expect(page.steps).toEqual(steps);
  });

  // A device that does not tell is treated like one with enough space: no warning, and documents
  // can still be added.
  it.each([
    { hasSpace: true, isWarned: false },
    { hasSpace: false, isWarned: true },
    { hasSpace: undefined, isWarned: false },
  ])('warns when the device has no space left: $hasSpace', async ({ hasSpace, isWarned }) => {
    const { store, enabled, notices } = await start({ unsentSubmission: recording(receipts), hasSpace });
    expect(enabled().includes(add!)).toBe(!isWarned);
    expect(notices()).toHaveLength(isWarned ? 1 : 0);
    // Where no message was set, the missing value counts as not warned.
    expect(store.selectSnapshot(MessageState.messageData)?.showAsToast ?? false).toBe(isWarned);
  });

  it('asks before it is closed with documents, and takes the question back at the next press', async () => {
    const { press, answer, question, steps } = await start({ unsentSubmission: recording(receipts) });
    await press('schliessen');
    expect(question()).toBe('Dokumente speichern und später senden?');
    // The second press neither closes nor asks again, it only removes the question. The third one
    // therefore asks afresh, and a refusal leaves the page open.
    await press('schliessen');
    expect(question()).toBeUndefined();
    await press('schliessen');
    await answer('Cancel');
    expect(steps).toEqual([]);
    await press('schliessen');
    await answer('Ok');
    expect(steps).toEqual(['close true']);
  });

  // The first two rows have no documents that could be lost. In the third, the button itself says
  // that they are kept, so it needs no question either.
  it.each([
    { name: 'schliessen', unsentSubmission: recording([]) },
    { name: 'Abbrechen', unsentSubmission: recording([]) },
    { name: keep!, unsentSubmission: recording(receipts) },
  ])('closes at once with "$name"', async ({ name, unsentSubmission }) => {
    const { press, steps } = await start({ unsentSubmission });
    await press(name);
    expect(steps).toEqual(['close true']);
  });

  it('answers the back button of the phone only when there is a submission', async () => {
    const empty = await start();
    TestBed.inject(EventEmitterService).emitBackButtonClicked();
    expect(empty.steps).toEqual([]);
    // The first start has already used the test module, which accepts no other providers until it
    // is reset.
    TestBed.resetTestingModule();
    const { question } = await start({ unsentSubmission: recording(receipts) });
    TestBed.inject(EventEmitterService).emitBackButtonClicked();
    expect(question()).toBe('Dokumente speichern und später senden?');
  });

  // The number in the label is the place among all documents, so the supplement behind a photo and
  // a barcode is the third. Its kind also changes the wording of the question.
  it.each([
    { bin: '1. Dokument (2 Seiten) löschen', asked: 'Dokument löschen?', id: 'R:1' },
    { bin: '3. Reise-Beiblatt (1 Seite) löschen', asked: 'Reise-Beiblatt löschen?', id: 'R:travel' },
  ])('asks "$asked"', async ({ bin, asked, id }) => {
    const { store, press, answer, question, steps } = await start({ unsentSubmission: recording([...receipts, supplement]) });
    await press(bin);
    expect(question()).toBe(asked);
    await answer('Ok');
    // The id shows that the right document was passed on, and the step "done" that the page
    // reported the end of the deletion.
    expect([steps, store.selectSnapshot(RecordSubmissionState.currentProcessStep)]).toEqual([[`delete ${id}`], 'done']);
  });

  // The loading cover goes only after the navigation, so the order in the list matters. A failed
  // sending does neither. A supplement alone is not sent at all but leads to a question.
  it.each([
    { canSend: true, sent: [...receipts, supplement], steps: ['send', 'navigate /tabs/timeline', 'uncover'] },
    { canSend: false, sent: receipts, steps: ['send'] },
    { canSend: true, sent: [supplement], steps: [], asked: 'Fehlerhafte Einreichung' },
  ])('sends, and then shows the timeline: $steps', async ({ canSend, sent, steps, asked }) => {
    const page = await start({ unsentSubmission: recording(sent), canSend });
    await page.press(send!);
    expect([page.steps, page.question()]).toEqual([steps, asked]);
  });

  it('asks about pages that the evaluation has found', async () => {
    // The types stand in the order of the pages: two invoices with an unknown one between them,
    // which gives the counts 2, 0 and 1 in the message.
    const evaluated = { ...photoReceipt('R:1', 3), additionalPageInfo: ['HeilmittelRechnung', 'unknown', 'HeilmittelRechnung'] };
    const { press, answer, steps } = await start({
      unsentSubmission: recording([evaluated, barcodeReceipt('R:2', '1')]),
      features: ['imageTypeEvaluation'],
    });
    await press(send!);
    expect(TestBed.inject(ToastList).current()?.message).toBe(
      'Heilmittel-Rechnungen: 2<br/>Heilmittel-Verordnungen: 0<br/>unbekannte Dokumente: 1<br/>Barcode-Rechnungen: 1<br/>',
    );
    // The answers are the other way round than one may expect: "Ok" goes back to the documents
    // without sending, and "Cancel" sends them as they are.
    await answer('Ok');
    expect(steps).toEqual([]);
    await press(send!);
    await answer('Cancel');
    expect(steps).toEqual(['send', 'navigate /tabs/timeline', 'uncover']);
  });
});
