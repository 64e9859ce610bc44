/*
 * Checks that one odd record from the backend does not spoil the timeline for the others. Each
 * case changes a single field of one paper, loads all three lists over the mocked backend and
 * takes the resulting entries. These then go through the steps of the timeline page: collecting
 * categories, building the list, finding group headers and drawing each card. Most of these steps
 * have no expectation of their own, as an exception in one of them already fails the test.
 */
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../testing/create-component';
import * as papers from '../../testing/papers';
import { settle } from '../../testing/test-app';
import { startTestAppWithBackend } from '../../testing/test-backend';
import { ServiceRequestHandlerService } from '../certificates/service-request-handler.service';
import { UserLoggedIn } from '../core/session-state/session.actions';
import { SetAuthLevel } from '../core/user-state/user.actions';
import { DocumentListService } from '../postbox/lists/document-list.service';
import { SubmissionListService } from '../postbox/lists/submission-list.service';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { TimelineEntryComponent } from './cards/timeline-entry.component';
import { collectCategories } from './filter/collect-categories';
import { headerForTimelineGroup } from './page/group-headers';
import { buildTimelineList } from './page/list-builder';
import { TimelineHandlerService } from '../postbox/entries/timeline-handler.service';
import { TimelineViewModelState } from '../postbox/entries/timeline-view-model.state';

const label = { labelId: '1', labelText: 'Mara Berg' };
/**
 * The keys serve twice: as the end of the URL at which a list is requested, and as the name under
 * which a case hands in its changed paper.
 */
const RECORDS = {
  submissions: papers.submission({ labels: [label], claimIds: ['1'], userIntervention: 'ACCEPTED', userInterventionDate: '05.03.2024' }),
  'service-requests': papers.serviceRequest(),
  'customer-documents': papers.letter({ betreff: 'Bescheinigung Finanzamt' }),
};
type List = keyof typeof RECORDS;
/** Without it, nobody could ask for more of a paper. */
const KEYS = ['submissionId', 'serviceRequestId', 'documentid'];

describe('One paper in which the insurer leaves something out, or sends it in another shape', () => {
  async function start(answers: Partial<Record<List, object>>) {
    const { store, backend } = startTestAppWithBackend([{ provide: RoutingHandlerService, useValue: {} }]);
    const services = [TimelineHandlerService, SubmissionListService, ServiceRequestHandlerService, DocumentListService];
    // The services are initialised before the login is dispatched, so that they are in place when
    // it is announced.
    await Promise.all(services.map(service => TestBed.inject<{ initialize(): Promise<void> }>(service).initialize()));
    store.dispatch([new SetAuthLevel('2'), new UserLoggedIn()]);
    for (const [name, record] of Object.entries(RECORDS)) {
      // Each list is answered with the sound record followed by the changed one, or by the sound
      // one again. Three lists of two records make six entries. expectOne also fails if a list was
      // requested twice or not at all.
      backend.expectOne(({ url }) => url.endsWith(`/${name}`)).flush([record, answers[name as List] ?? record]);
    }
    await settle();
    return store.selectSnapshot(TimelineViewModelState.entries);
  }

  // Every field of every record is tried with null and with 7, a number where mostly something
  // else is expected. The two rows at the end reach deeper, into the labels and the request data,
  // where replacing a whole field does not lead.
  it.each([
    ...Object.entries(RECORDS).flatMap(([list, record]) =>
      Object.keys(record).flatMap(field => [null, 7].map(value => ({ list, field, value, paper: { ...record, [field]: value } }))),
    ),
    { list: 'submissions', field: 'labelText', value: null, paper: { ...RECORDS.submissions, labels: [{ labelText: null }, null] } },
    {
      list: 'service-requests',
      field: 'name',
      value: null,
      paper: { ...RECORDS['service-requests'], requestData: { name: null, contractId: null } },
    },
  ])('takes no other of the $list from the timeline: $field $value', async ({ list, field, value, paper }) => {
    const entries = await start({ [list]: paper });
    // Only a paper whose own key is null is dropped, which leaves 5 of 6. With 7 as key, or null
    // in another field, it stays.
    expect(entries).toHaveLength(value === null && KEYS.includes(field) ? 5 : 6);
    collectCategories(entries, true);
    const failed = vi.fn();
    // The filter lets everything through, so that no entry escapes the building of the list.
    // `failed` is checked at the end.
    buildTimelineList(entries, 'output', { passes: () => true, failed });
    entries.forEach((entry, index) => {
      headerForTimelineGroup(entry, index, entries);
      // detectChanges runs the template at once, so an error in drawing a card appears here and
      // not later.
      createComponent(TimelineEntryComponent, { timelineEntry: entry }).detectChanges();
    });
    expect(failed).not.toHaveBeenCalled();
  });
});
