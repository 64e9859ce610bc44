/*
 * Drives the page with the insurer's questions through its rows and buttons, and compares what is
 * visible and which effects follow. start() replaces tracking, navigation, maintenance and disk
 * space by test doubles, and these write into one steps array together with a subscription to
 * three dispatched actions. So the order of effects can be checked across services. tap() clicks,
 * waits until the app has settled and empties the array, which means that an expectation sees just
 * what its own taps have caused.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { settle, startTestApp } from '../../../testing/test-app';
import { MemoryFileSystem } from '../../../testing/test-scanner';
import { pdfReceipt } from '../../../testing/unsent-receipts';
import { UserInterventionEnum } from '../../backend/submission/submission.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../core/config/level-config';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { SetIsBrowser, SetReceiptTypeToRecord } from '../../core/session-state/session.actions';
import { FileSystem } from '../../device/files/file-system';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineOpenerService } from '../../shell/navigation/timeline-opener.service';
import { MaintenanceHandlerService } from '../../shell/status-pages/maintenance-handler.service';
import { UnsentReceipt } from '../../submission/unsent/unsent-submission.model';
import { SetReferenceSubmissionId } from '../../submission/unsent/unsent-submissions.actions';
import { ImageModalHandlerService } from '../../ui/page-previews/image-modal/image-modal-handler.service';
import { createErrorViewBean } from '../views/create-view-beans';
import { AddViewBean, ClearSubmissionViewBeanCache, ReplaceViewBean } from '../views/submission-view-beans.actions';
import { SubmissionErrorViewBean, SubmissionViewBean } from '../views/view-beans.model';
import { SubmissionErrorInformationModalPage } from './submission-error-information-modal.page';

const OPEN = 'Zu diesen Dokumenten vom 09.03.2026 haben wir Rückfragen.';
const ANSWERED = 'Zu diesen Dokumenten vom 09.03.2026 hatten wir Rückfragen.';
const WHAT_TO_DO = 'Bitte fotografieren und senden Sie uns alle oben angezeigten Dokumente nochmal!';
const RECORD = 'Fotografieren und neu senden';
const LATER = 'Schließen und später bearbeiten';

/**
 * The extra fields are spread last, so a test can replace the error type or the pages that
 * createErrorViewBean() has set.
 */
const question = (errorId: string, more: Partial<SubmissionErrorViewBean> = {}): SubmissionErrorViewBean => ({
  ...createErrorViewBean({ errorId, errorType: 'PAGES_NOT_READABLE' } as SubmissionErrorViewBean),
  ...more,
});
const pages = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `P${index}`, thumbnailImageFileUri: 'small.png', documentImageFileUri: '' }));

/**
 * A submission without any decision of the user, which the page treats as still open. Both
 * questions have ids of their own, because a row recognises by the id whether it is open.
 */
const paper = (more: Partial<SubmissionViewBean> = {}): SubmissionViewBean => ({
  id: 'S1',
  receipts: [],
  currentReceiptViewBeanId: '',
  submissionDate: '09.03.2026-10:15:30',
  isUnsentSubmission: false,
  submissionErrors: [question('E1'), question('E2')],
  isRead: true,
  isReady: false,
  labels: [],
  ...more,
});

interface Circumstances {
  viewBean?: SubmissionViewBean | null;
  tenant?: Tenant;
  /** Bytes on the device. Without them nobody knows the space. */
  free?: number;
  maintenance?: boolean | Error;
}

describe('The questions about a submission', () => {
  // A left-out view bean becomes paper(), whereas null skips this default and leaves the store
  // without a submission. A tenant that is undefined in a test table likewise falls back to
  // VALDORIA.
  async function start({ viewBean = paper(), tenant = 'VALDORIA', free, maintenance = false }: Circumstances = {}) {
    const steps: string[] = [];
    // The step is written synchronously when the function is called, before its promise resolves,
    // so the array keeps the order of the calls. Example: note('track') called with "X" adds
    // "track X".
    const note = (name: string) => async (value?: unknown) => void steps.push(`${name} ${value ?? ''}`.trim());
    let route = '/submission-error-information';
    // Navigation also moves the route that getCurrentRoute() reports. A second attempt to record
    // therefore finds that the questions are no longer on the screen.
    const leadTo = (target: string) => async () => {
      await note('go to')(target);
      route = target;
    };
    // The rejection plays a device that cannot tell its free space, which is a different case from
    // having none.
    const getDiskSpace = async () => (free === undefined ? Promise.reject(new Error('NOT_AVAILABLE')) : { free });
    const { store } = startTestApp([
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      { provide: WebtrekkService, useValue: { trackAction: note('track'), trackPage: note('page') } },
      { provide: TimelineOpenerService, useValue: { open: leadTo('timeline') } },
      {
        provide: RoutingHandlerService,
        useValue: {
          getCurrentRoute: async () => route,
          navigateBack: leadTo('submission'),
          navigate: ([target]: [string]) => leadTo(target)(),
        },
      },
      {
        provide: MaintenanceHandlerService,
        useValue: {
          checkSubmissionMaintenanceError: async () => (maintenance instanceof Error ? Promise.reject(maintenance) : maintenance),
        },
      },
      { provide: ImageModalHandlerService, useValue: {} },
      { provide: FileSystem, useValue: Object.assign(new MemoryFileSystem(), { getDiskSpace }) },
    ]);
    if (viewBean) store.dispatch(new AddViewBean(viewBean));
    // Takes the first two fields of an action as its step. A toast gives its reason and type, such
    // as "Keine Verbindung Error", while the id it is about is cut off. The other two actions give
    // their single value, such as "S1" or "foto".
    TestBed.inject(Actions)
      .pipe(ofActionDispatched(SetReferenceSubmissionId, SetReceiptTypeToRecord, ShowMessageAsToast))
      .subscribe(action => steps.push(Object.values(action).slice(0, 2).join(' ')));
    const fixture = TestBed.createComponent(SubmissionErrorInformationModalPage);
    const host: HTMLElement = fixture.nativeElement;
    const texts = (selector: string) => Array.from(host.querySelectorAll(selector), ({ textContent }) => textContent.trim());
    const rows = () => Array.from(host.querySelectorAll<HTMLElement>('app-expandable-row button'));
    // All names are clicked before anything is awaited, so the same name given twice is a double
    // tap whose first run has not ended yet. A name without a button makes the test fail at the
    // click.
    const tap = async (...names: string[]) => {
      names.forEach(name => {
        const buttons = Array.from(host.querySelectorAll<HTMLElement>('ion-button, button'));
        // Label or trimmed text must match exactly, so "schließen" does not hit the button
        // "Details schließen".
        buttons.find(({ ariaLabel, textContent }) => [ariaLabel, textContent.trim()].includes(name))!.click();
      });
      await settle();
      // Hands over the steps and empties the same array in one go. Assigning a new array instead
      // would cut off the doubles, which keep writing into this one.
      return steps.splice(0);
    };
    await fixture.whenStable();
    return {
      store,
      steps,
      fixture,
      host,
      texts,
      tap,
      rows,
      openRows: () => rows().map(({ ariaExpanded }) => ariaExpanded === 'true'),
      buttons: () => texts('ion-button, app-tertiary-button'),
      // Changes the route without adding a step, as if the person had been led away by something
      // else.
      goTo: (target: string) => (route = target),
    };
  }

  // No decision and CANCELLED leave the questions open, with rows expanded and the button to
  // record. RESUBMITTED_IM_FAILED and ACCEPTED count as answered: rows closed and one button to
  // leave.
  it.each<{ decision?: UserInterventionEnum; tenant?: Tenant; hint: string; buttons: string[]; tracked: string }>([
    { hint: OPEN, buttons: [RECORD, LATER], tracked: 'EditLater' },
    { decision: 'CANCELLED', hint: OPEN, buttons: [RECORD, LATER], tracked: 'EditLater' },
    { decision: 'RESUBMITTED_IM_FAILED', hint: ANSWERED, buttons: ['Details schließen'], tracked: 'Close' },
    { tenant: 'OSTRELA', hint: OPEN, buttons: [RECORD, LATER], tracked: 'EditLater' },
    { tenant: 'OSTRELA', decision: 'ACCEPTED', hint: ANSWERED, buttons: ['Details schließen'], tracked: 'Close' },
  ])('wait for an answer, or can be read again: $tenant $decision', async ({ decision, tenant, hint, buttons, tracked }) => {
    const isOpen = hint === OPEN;
    const page = await start({ viewBean: paper({ userIntervention: decision }), tenant });
    expect(page.texts('app-page-validation-message, app-page-message, .what-to-do')).toEqual([hint, ...(isOpen ? [WHAT_TO_DO] : [])]);
    // In this table a tenant is given just for OSTRELA, where an open submission shows two boxes
    // in the error style instead of one. Answered questions must show none.
    expect(page.host.querySelectorAll('.error, .validation-box').length).toBe(isOpen ? (tenant ? 2 : 1) : 0);
    expect([page.openRows(), page.buttons()]).toEqual([[isOpen, isOpen], buttons]);
    const left = [`track SubmissionErrorInformationModalPage.${tracked}`, 'go to submission'];
    // The last button is the one that leaves the page in both states, and the closing button of
    // the header has to track and navigate in the same way.
    expect(await page.tap(buttons.at(-1)!)).toEqual(left);
    expect(await page.tap('schließen')).toEqual(left);
  });

  it('open and close each for itself, and stay so when their texts are refreshed', async () => {
    // ACCEPTED makes the rows begin closed, so the tap on the second one opens it alone.
    const { store, rows, openRows, texts, fixture, host } = await start({ viewBean: paper({ userIntervention: 'ACCEPTED' }) });
    rows()[1]!.click();
    await fixture.whenStable();
    expect(openRows()).toEqual([false, true]);
    const refreshed = { errorTitle: 'Neuer <i onclick="alert()">Titel</i>', pages: pages(3) };
    vi.spyOn(console, 'warn').mockReturnValue(); // the sanitiser tells of the handler
    const submissionErrors = [question('E1'), question('E2', refreshed), question('E3')];
    // The refreshed paper carries no decision, so the hint turns back to the open wording. The
    // rows must not follow: the second stays open, and the new E3 begins closed because the page
    // fixed its starting state when it was built.
    store.dispatch(new ReplaceViewBean(paper({ submissionErrors })));
    await fixture.whenStable();
    expect([openRows(), texts('h3')[1]]).toEqual([[false, true, false], 'Neuer Titel']);
    // The element has to survive without its handler. Were it removed altogether, the length would
    // be undefined and the expectation would fail too.
    expect(host.querySelector('h3 i')?.attributes.length).toBe(0);
    expect(texts('app-expandable-row')[1]).toBe('Dokument (3 Seiten)');
    expect(texts('app-page-validation-message .error')).toEqual([OPEN]);
    rows()[1]!.click();
    await fixture.whenStable();
    expect(openRows()).toEqual([false, false, false]);
  });

  it.each<{ more: Partial<SubmissionErrorViewBean>; header: string; content: string }>([
    {
      more: { errorType: 'BARCODE_FAILED' },
      header: 'Dokument (Barcode)',
      content: 'Für fehlerhafte Barcodes gibt es keine Informationen.',
    },
    { more: { pages: pages(1) }, header: 'Dokument (1 Seite)', content: 'Seite 1' },
    { more: {}, header: 'Dokument (0 Seiten)', content: 'Das Dokument wird in Kürze angezeigt. Bitte haben Sie noch etwas Geduld.' },
  ])('say which document they are about: $header', async ({ more, header, content }) => {
    const { texts } = await start({ viewBean: paper({ submissionErrors: [question('E1', more)] }) });
    expect([texts('app-expandable-row'), texts('app-expandable')]).toEqual([[header], [content]]);
  });

  it('lead to the timeline when there is no paper, and do not change to another one', async () => {
    const empty = await start({ viewBean: null });
    // The component is created without Ionic's router outlet, which would otherwise call this
    // hook, so the test calls it by hand.
    empty.fixture.componentInstance.ionViewDidEnter();
    await settle();
    expect(empty.steps).toEqual(['go to timeline']);
    // The module has already been used, and a second start() needs a fresh one with its own store.
    TestBed.resetTestingModule();

    const { store, fixture, texts, steps } = await start();
    // S2 has no questions, so two rows afterwards prove that the page still holds S1. The empty
    // steps prove that it does not leave for the timeline either.
    store.dispatch([new ClearSubmissionViewBeanCache(), new AddViewBean(paper({ id: 'S2', submissionErrors: [] }))]);
    await fixture.whenStable();
    fixture.componentInstance.ionViewDidEnter();
    expect([texts('app-expandable-row').length, steps]).toEqual([2, []]);
  });

  describe('are answered with new photographs', () => {
    const TRACKED = 'track SubmissionErrorInformationModalPage.Resubmit';
    // The required order: the tap is tracked, the reference and the type of receipt are set, and
    // then the page changes. A test below compares with this very array by identity, so the table
    // has to use the constant and not a copy.
    const STARTED = [TRACKED, 'S1', 'foto', 'go to /record-submission'];

    // The limit itself is too little: 100,000,000 free bytes are refused and 100,000,001 are
    // enough. An unknown amount does not hold anyone up, and maintenance stops the way without a
    // toast from the handler.
    it.each<{ situation: string; steps: string[] } & Circumstances>([
      { situation: 'there is space', free: 100_000_001, steps: STARTED },
      { situation: 'nobody knows the space', steps: STARTED },
      {
        situation: 'there is no space',
        free: 100_000_000,
        steps: [TRACKED, expect.stringMatching(/^Sie können nichts mehr hinzufügen.* Alert$/)],
      },
      { situation: 'sending is under maintenance', maintenance: true, steps: [TRACKED] },
      { situation: 'nobody can be asked', maintenance: new Error('Keine Verbindung'), steps: [TRACKED, 'Keine Verbindung Error'] },
    ])('where $situation', async ({ steps, ...circumstances }) => {
      const { tap } = await start(circumstances);
      // Two taps at once must have the effect of one. After a successful start the route is
      // /record-submission, so a later tap is tracked and then ends at the check of the route.
      expect(await tap(RECORD, RECORD)).toEqual(steps);
      // A reason that was closed comes again with the next tap.
      expect(await tap(RECORD)).toEqual(steps === STARTED ? [TRACKED] : steps);
    });

    it('only where the app can send them', async () => {
      const { store, tap } = await start();
      // Neither refusal contains the tracked step, as both are decided before tracking. With the
      // feature still disabled, the browser's message wins because it is checked first.
      vi.spyOn(TestBed.inject(FeatureToggleService), 'featureDisabled').mockReturnValue(true);
      expect(await tap(RECORD)).toEqual([expect.stringMatching(/^Sie können leider keine Einreichungen .* Alert$/)]);
      store.dispatch(new SetIsBrowser(true));
      expect(await tap(RECORD)).toEqual([expect.stringMatching(/^Sie können im Webpostfach leider keine .* Alert$/)]);
    });

    it.each<{ what: string; unsentReceipts: UnsentReceipt[]; referenceSubmissionId?: string; queued?: string; mayStart: boolean }>([
      { what: 'documents of another matter', unsentReceipts: [pdfReceipt('R1', 'a.pdf', 1)], mayStart: false },
      {
        what: 'the beginning of this correction',
        unsentReceipts: [pdfReceipt('R1', 'a.pdf', 1)],
        referenceSubmissionId: 'S1',
        mayStart: true,
      },
      { what: 'nothing but an empty submission', unsentReceipts: [], mayStart: true },
      { what: 'nothing, as the correction waits to be sent', unsentReceipts: [], queued: 'S1', mayStart: false },
      { what: 'nothing, and the correction of others waits', unsentReceipts: [], queued: 'S2', mayStart: true },
    ])('when the recording holds $what: $mayStart', async ({ unsentReceipts, referenceSubmissionId, queued, mayStart }) => {
      const { store, tap } = await start();
      // Replaces two slices and keeps the rest of the snapshot, above all the view bean that the
      // page shows. Where nothing is given for queued, a submission without reference waits in the
      // queue, and that must not count as a correction of S1.
      store.reset({
        ...store.snapshot(),
        unsentSubmissions: { unsentSubmission: { unsentReceipts }, referenceSubmissionId },
        toBeSentSubmissions: { submissions: [{ submission: { referenceSubmissionId: queued } }] },
      });
      const refused = [TRACKED, expect.stringMatching(/^Sie haben noch nicht gesendete Dokumente.* Error$/)];
      expect(await tap(RECORD)).toEqual(mayStart ? STARTED : refused);
    });

    it('by nobody who has left meanwhile', async () => {
      const { goTo, tap } = await start();
      // The route has changed before the tap, so the tap is still tracked, but nothing is set and
      // nobody is taken to the camera.
      goTo('/login');
      expect(await tap(RECORD)).toEqual([TRACKED]);
    });
  });
});
