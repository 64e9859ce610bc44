/*
 * Drives the summary card through its inputs and the store, and reads back what a user sees:
 * subtitle, columns, buttons and placeholder. `start` creates the card and returns helpers; those
 * that change something wait until the card is stable, so expectations can follow at once. A card
 * stays in its loading state until a test marks the lists as loaded, mostly with `readLists`, or
 * reports a failure.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { createComponent } from '../../../testing/create-component';
import { letter, submission } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { Submission } from '../../backend/submission/submission.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetAuthLevel, SetDateOfAccountDeletion } from '../../core/user-state/user.actions';
import { AddDocuments } from '../../postbox/lists/documents.actions';
import * as Timeline from '../../postbox/entries/timeline-entries.actions';
import { PostboxInfoComponent } from './postbox-info.component';

describe('PostboxInfoComponent', () => {
  // One mock serves the whole block, while `events` starts empty with each card.
  const trackAction = vi.fn();

  async function start(inputs: Record<string, unknown> = {}) {
    const { store } = startTestApp([{ provide: WebtrekkService, useValue: { trackAction } }]);
    const fixture = createComponent(PostboxInfoComponent, inputs);
    const card: HTMLElement = fixture.nativeElement;
    const events: string[] = [];
    // Both outputs write into the same list, so the order between them can be checked too.
    fixture.componentInstance.handleClick.subscribe(action => events.push(action));
    fixture.componentInstance.handlePostboxActivation.subscribe(() => events.push('activate'));
    const dispatch = async (...actions: object[]) => {
      store.dispatch(actions);
      await fixture.whenStable();
    };
    // Documents go into the document list and into the timeline, because the card takes its
    // columns from the one and its numbers from the other. All three lists are marked as loaded at
    // the end, so a test that uses this isn't left waiting for one of them.
    const readLists = (documents: DocumentMetaData[] = [], ...submissions: Partial<Submission>[]) =>
      dispatch(
        new AddDocuments(documents),
        new Timeline.ReplaceDocumentsInTimeline(documents, [], []),
        new Timeline.ReplaceSentSubmissionsInTimeline(
          submissions.map(more => submission(more)),
          documents,
        ),
        new Timeline.SetSubmissionsLoadedAtStartup(),
        new Timeline.SetDocumentsLoadedAtStartup(),
        new Timeline.SetServiceRequestsLoadedAtStartup(),
      );
    await fixture.whenStable();
    return {
      events,
      dispatch,
      readLists,
      setInputs: async (changed: Record<string, unknown>) => {
        Object.entries(changed).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
        await fixture.whenStable();
      },
      isSettled: () => fixture.componentInstance.isSettled(),
      buttons: () => [...card.querySelectorAll('button')].map(({ textContent }) => textContent.trim()),
      isLoading: () => card.querySelector('.placeholder') !== null,
      // While the card is loading there is no subtitle element, and this gives undefined.
      subtitle: () => card.querySelector('.subtitle')?.textContent,
      // The text of nested elements is joined without spaces, hence expectations such as
      // '0Dokumenteim EingangFreischalten'. A card without columns gives an empty list.
      columns: () => [...(card.querySelector('.columns')?.children ?? [])].map(({ textContent }) => textContent.trim()),
      // The buttons are collected before the first tap, so one that appears through tapping is not
      // tapped itself.
      tapAll: () => card.querySelectorAll('button').forEach(button => button.click()),
    };
  }

  const NO_QUESTIONS = '0Rückfragen zuDokumenten';
  const NO_CHANGES = '0Status-änderungen';
  const UNUSED = 'Posteingang nicht genutztFreischalten';
  // `false` says that the postbox is known to be unused. Leaving the input out means that this is
  // not known yet, which the card treats differently.
  const mayActivate = { postboxActivatable: true, postboxActivated: false };
  const activated = { postboxActivatable: true, postboxActivated: true };

  // With nothing new, columns appear only where activation is offered. One letter is enough to
  // replace the hint about the unused postbox by a counter, and a date of deletion withdraws the
  // offer.
  it.each([
    { who: 'uses the postbox', inputs: activated, letters: 1, columns: [] },
    { who: 'does not use the postbox', inputs: mayActivate, columns: [UNUSED, NO_QUESTIONS, NO_CHANGES] },
    {
      who: 'no longer uses the postbox',
      inputs: mayActivate,
      letters: 1,
      columns: ['0Dokumenteim EingangFreischalten', NO_QUESTIONS, NO_CHANGES],
    },
    { who: 'may not use the postbox', columns: [] },
    { who: 'will be deleted and does not use the postbox', inputs: mayActivate, deletion: '01.01.2030', columns: [] },
  ])('shows $columns without news when an account $who', async ({ inputs, letters = 0, deletion, columns }) => {
    const card = await start(inputs);
    // The card compares with null to see that no deletion is planned, so a row without a date has
    // to send null and not undefined.
    await card.dispatch(new SetDateOfAccountDeletion(deletion ?? null));
    await card.readLists(Array.from({ length: letters }, () => letter()));
    expect([card.subtitle(), card.columns()]).toEqual(['Es gibt keine Neuigkeiten', columns]);
  });

  it('counts letters, questions and changes, each with the words for one and for several', async () => {
    const card = await start();
    const question: Partial<Submission> = { status: 'IM_FAILED' };
    // Without letters and without the right to use the postbox the inbox column is missing, which
    // leaves two columns.
    await card.readLists([], question);
    expect([card.subtitle(), card.columns()]).toEqual([
      'Es gibt eine Neuigkeit in Ihrem Postfach',
      ['1Rückfrage zuDokumenten', NO_CHANGES],
    ]);
    // One unread letter, two questions and one change make four pieces of news, hence the plural
    // in the subtitle. The letter also brings back the inbox column.
    await card.readLists([letter({ gelesen: false })], question, { ...question, submissionId: 'S2' }, { submissionId: 'S3', read: false });
    expect([card.subtitle(), card.columns()]).toEqual([
      'Es gibt Neuigkeiten in Ihrem Postfach',
      ['1Dokumentim Eingang', '2Rückfragen zuDokumenten', '1Status-änderung'],
    ]);
  });

  it('follows what becomes known later', async () => {
    const card = await start();
    await card.readLists();
    // The lists are read, but whether the postbox is in use is still unknown. The offer could yet
    // appear and change the height, so the card isn't settled.
    await card.setInputs({ postboxActivatable: true });
    expect([card.columns(), card.isSettled()]).toEqual([[], false]);
    await card.setInputs(mayActivate);
    expect([card.columns(), card.isSettled()]).toEqual([[UNUSED, NO_QUESTIONS, NO_CHANGES], true]);
    // Once the postbox is known to be in use, the offer goes, and with nothing new the columns go
    // too.
    await card.setInputs(activated);
    expect(card.columns()).toEqual([]);
  });

  it('waits for letters and service requests only where an account has them, and never again', async () => {
    const card = await start();
    expect(card.isLoading()).toBe(true);
    // At level '2' the card waits for service requests as well, and these are not marked as loaded
    // here.
    await card.dispatch(new SetAuthLevel('2'), new Timeline.SetSubmissionsLoadedAtStartup(), new Timeline.SetDocumentsLoadedAtStartup());
    expect([card.isLoading(), card.subtitle()]).toEqual([true, undefined]);
    // At level '1' service requests are not waited for, so the two lists that have come are
    // enough.
    await card.dispatch(new SetAuthLevel('1'));
    expect(card.isLoading()).toBe(false);
    // Going back to level '2' would mean waiting again, but a card that has been read once stays
    // so.
    await card.dispatch(new SetAuthLevel('2'));
    expect(card.isLoading()).toBe(false);
  });

  it('offers to read again what has failed, and goes on offering it until that has come', async () => {
    const card = await start();
    const fail = (hasFailed: boolean) => card.dispatch(new Timeline.SetListFailed('submissions', hasFailed));
    const asked = vi.fn();
    // Subscribed before the tap, because the stream of actions does not repeat earlier ones.
    TestBed.inject(Actions).pipe(ofActionDispatched(Timeline.ReadFailedListsAgain)).subscribe(asked);
    // In this order: placeholder, subtitle, button to read again, settled.
    const look = () => [card.isLoading(), card.subtitle(), card.buttons().includes('Erneut versuchen'), card.isSettled()];
    expect(look()).toEqual([true, undefined, false, false]);
    await fail(true);
    expect(look()).toEqual([false, 'Konnte nicht geladen werden', true, true]);
    card.tapAll();
    expect(asked).toHaveBeenCalledOnce();
    // The failure is withdrawn but nothing has come yet: the card is loading again, while the
    // button and the settled state stay.
    await fail(false);
    expect(look()).toEqual([true, undefined, true, true]);
    await card.readLists();
    // After one successful reading a new failure changes nothing on the card.
    await fail(true);
    expect(look()).toEqual([false, 'Es gibt keine Neuigkeiten', false, true]);
  });

  it('tells what was tapped', async () => {
    const card = await start(mayActivate);
    // Before the lists are read there is just one button to tap, which gives the first 'general'.
    card.tapAll();
    await card.readLists([letter()]);
    card.tapAll();
    // The second round gives the other five; 'activate' comes from the output for activation, the
    // rest from `handleClick`.
    expect(card.events).toEqual(['general', 'general', 'inbox', 'activate', 'questions', 'stateChange']);
    // Of all these taps only activation is tracked by the card.
    expect(trackAction.mock.calls).toEqual([['PostboxInfoComponent.activatePostbox']]);
  });
});
