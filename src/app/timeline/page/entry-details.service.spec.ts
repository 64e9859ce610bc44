/*
 * Tests where a tap on a timeline entry leads. Routing, loading indicator, error texts and the
 * reading of papers are mocked, while the store and the modal handler are the app's own. Each test
 * opens entries through `open`, which gives back the navigation as one string, empty when the user
 * stays where he is. Cases that interrupt the opening do so from within the mocked reading, or by
 * a logout before it has ended.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { letterEntry, serviceRequest, serviceRequestEntry, submissionEntry, waitingEntry } from '../../../testing/timeline-entries';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { MessageState } from '../../core/messages/message.state';
import { NavigationOptions } from '../../core/navigation/app-navigator';
import { LoadingService } from '../../core/overlay/loading.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { AddSentServiceRequests } from '../../postbox/lists/sent-service-requests.actions';
import { AddSentSubmissions } from '../../postbox/lists/sent-submissions.actions';
import { DocumentViewBeanState } from '../../postbox/views/document-view-bean.state';
import { PaperViewsService } from '../../postbox/views/paper-views.service';
import { SubmissionViewBeanState } from '../../postbox/views/submission-view-beans.state';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { EntryDetailsService } from './entry-details.service';

describe('EntryDetailsService', () => {
  // `meanwhile` runs while a submission is being read. By then the service has noted the route and
  // registered its back button, but has not yet compared the route again.
  function start({
    isReadable = true,
    meanwhile = () => {},
  }: { isReadable?: boolean; meanwhile?: (app: { goTo: (url: string) => void }) => void } = {}) {
    let route = '/tabs/timeline';
    const steps: string[] = [];
    // Returns just the id and the date. The id is what the state needs to find the view bean again
    // at the next opening.
    const createUnsent = vi.fn((_: unknown, submissionDate: string, id: string) => ({ id, submissionDate }));
    const { store } = startTestApp([
      {
        provide: RoutingHandlerService,
        useValue: {
          getCurrentRoute: async () => route,
          // Notes the address without its common beginning, followed by the options as JSON.
          // Without options the filter drops the second part, so the note is the bare
          // 'submission-overview'.
          navigate: async ([url]: string[], options?: NavigationOptions) =>
            steps.push([url!.replace('/tabs/timeline/', ''), options && JSON.stringify(options)].filter(Boolean).join(' ')),
        },
      },
      { provide: LoadingService, useValue: { presentLoading: async () => {}, dismissLoading: async () => {} } },
      { provide: ErrorMessageMapperService, useValue: { getErrorMessageFor: ({ message }: Error, suffix: string) => message + suffix } },
      {
        provide: PaperViewsService,
        useValue: {
          getSubmissionViewbeanWithThumbnails: async () => (meanwhile({ goTo: url => (route = url) }), isReadable),
          getServiceRequestViewbeanWithThumbnails: async () => isReadable,
          createViewBeanForUnsentSubmissionWithThumbnails: createUnsent,
        },
      },
    ]);
    // The sent papers that letters can answer. The numbers are written with other leading zeros
    // than in the letters below: '0077' here is '77' there, and '0088' is '00088'.
    store.dispatch([
      new AddSentServiceRequests([serviceRequest('14', 'FINISHED', { serviceRequestId: '0077' })]),
      new AddSentSubmissions([submissionEntry('IM_SUCCESSFUL', { claimIds: ['0088'] }).submission!]),
    ]);
    const details = TestBed.inject(EntryDetailsService);
    const open = async (entry: TimelineViewEntry, showHistory = false) => {
      await details.open(entry, showHistory);
      // splice empties the notes while reading them, so a second call of `open` reports its own
      // navigation alone.
      return steps.splice(0).join();
    };
    return { store, open, createUnsent };
  }

  const toRequest = (showHistory: boolean) => `service-request-overview {"state":{"showHistory":${showHistory}}}`;

  // All rows ask for the history, but only the page of a service request is given it, also when a
  // letter leads there. Of the entries still waiting, just the one whose transmission failed has a
  // page.
  it.each([
    { entry: submissionEntry('IM_SUCCESSFUL'), page: 'submission-overview' },
    { entry: serviceRequestEntry('14', 'FINISHED'), page: toRequest(true) },
    { entry: letterEntry('Brief'), page: 'document-overview' },
    { entry: letterEntry('Bescheinigung', { ordnungsbegriff: '77' }), page: toRequest(true) },
    { entry: letterEntry('Abrechnung', { ordnungsbegriff: '00088' }), page: 'submission-document-overview' },
    { entry: waitingEntry('TRANSMISSION_FAILED'), page: 'submission-overview' },
    { entry: waitingEntry('IN_TRANSMISSION'), page: '' },
    { entry: waitingEntry('UNSENT'), page: '' },
  ])('leads from $entry.entryId to "$page"', async ({ entry, page }) => {
    const { open } = start();
    expect(await open(entry, true)).toBe(page);
  });

  // The page receives no parameter and reads the current document from the store, so the right
  // metadata must be there in addition to the navigation.
  it('makes the letter the one that its page shows', async () => {
    const { store, open } = start();
    await open(letterEntry('Ihre Post'));
    expect(store.selectSnapshot(DocumentViewBeanState.currentDocumentViewBean)).toMatchObject({
      metaData: { betreff: 'Ihre Post' },
      fileName: '1_Ihre Post_2026_03_11_10_15.pdf',
    });
  });

  // Both results are joined, so a navigation from either of the two would show.
  it('stays when the papers cannot be shown', async () => {
    const { open } = start({ isReadable: false });
    expect((await open(submissionEntry('IM_SUCCESSFUL'))) + (await open(serviceRequestEntry('14', 'FINISHED')))).toBe('');
  });

  // The mocked reading ignores its signal and still reports success. What keeps the user in place
  // is therefore the check in the service after the reading: of the route in the first case, of
  // the aborted signal in the second.
  it.each<{ what: string; meanwhile: (app: { goTo: (url: string) => void }) => void }>([
    { what: 'gone elsewhere', meanwhile: ({ goTo }) => goTo('/tabs/home') },
    { what: "pressed the phone's back button", meanwhile: () => TestBed.inject(ModalHandlerService).closeTopmostModal() },
  ])('leads nobody away who has $what', async ({ meanwhile }) => {
    const { open } = start({ meanwhile });
    expect(await open(submissionEntry('IM_SUCCESSFUL'))).toBe('');
    // The back button entry must be gone in both cases, or the next press would be spent on an
    // opening that is over.
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(false);
  });

  // The second opening finds the view bean by the id of the entry and makes it current again,
  // without creating its thumbnails anew.
  it('shows documents that could not be sent, made ready once', async () => {
    const { store, open, createUnsent } = start();
    const entry = waitingEntry('TRANSMISSION_FAILED');
    await open(entry);
    await open(entry);
    expect(createUnsent).toHaveBeenCalledOnce();
    expect(store.selectSnapshot(SubmissionViewBeanState.currentSubmissionViewBean)?.id).toBe(entry.entryId);

    createUnsent.mockImplementation(() => {
      throw new Error('Bild fehlt');
    });
    // Needs another id, because the known entry would be taken from the store and never reach the
    // throwing mock. The message is the error text with the suffix that the service hands to the
    // loading step: 'Bild fehlt' and ' (6)'.
    expect(await open({ ...entry, entryId: 'other' })).toBe('');
    expect(store.selectSnapshot(MessageState.messageData)).toMatchObject({ messageText: 'Bild fehlt (6)' });
  });

  it('opens nothing any more when its user has signed out meanwhile', async () => {
    const { store, open } = start();
    // Not awaited yet, so that the logout falls into the middle of the opening.
    const way = open(waitingEntry('TRANSMISSION_FAILED'));
    store.dispatch(new UserLoggedOut());
    await settle();
    expect(await way).toBe('');
  });
});
