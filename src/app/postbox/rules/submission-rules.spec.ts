/*
 * Spells out the whole card of a submission for each status and decision of the user, so that a
 * change in any rule shows up as a changed row. `cardOf` gathers completion, text, class and mark
 * from separate functions into one array to compare. Further cases cover finished papers without
 * settlements, the choice of decisions, line length and the unread state.
 */
import { letter, submission } from '../../../testing/papers';
import { Submission, SubmissionStatusEnum, UserInterventionEnum } from '../../backend/submission/submission.model';
import { getModifiedSubmissionState, getSentSubmissionState } from '../entries/rules/create-entries';
import * as rules from './submission-rules';

/**
 * Its reference '123' meets the claim id '000123' that `cardOf` gives by default, so each card has
 * a settlement unless a case takes the claim ids away.
 */
const SETTLED = letter({ ordnungsbegriff: '123' });

/** All that a card shows of a submission: whether it is completed, text, look and mark of its state. */
function cardOf(given: Partial<Submission>) {
  // The given fields come last and may replace the claim ids, even with undefined.
  const shown = submission({ claimIds: ['000123'], ...given });
  return [
    getSentSubmissionState(shown).replace('SentSubmission', ''),
    rules.getSubmissionStateText(shown),
    rules.getSubmissionStateClass(shown).replace('stateText', ''),
    rules.getSubmissionStateIconClass(shown, rules.hasClaimDocuments(shown, [SETTLED])),
  ];
}

describe('the state of a submission', () => {
  const received = 'Wir haben Ihr Anliegen erhalten';
  const working = 'Wir kümmern uns um Ihr Anliegen';
  const questions = 'Wir haben noch Rückfragen';
  const answered = 'Sie haben unsere Rückfragen erledigt';
  const done = 'Vorgang als „erledigt“ markiert';
  const thanks = 'Vielen Dank für Ihre Dokumente';
  const settled = 'Wir haben Ihr Anliegen erledigt';

  // After the status come the cards without a decision, with 'ACCEPTED' and with 'CANCELLED'. The
  // third card is left out where it equals the second; the rows in work need it, since there only
  // marking as done completes the matter.
  it.each([
    [
      'RECEIVED',
      ['Open', received, 'Successful', ''],
      ['Open', received, 'Successful', ''],
      ['Completed', done, 'SettlementSuccessful', ''],
    ],
    [
      'INBOUND_SUCCESSFUL',
      ['Open', received, 'Successful', ''],
      ['Open', received, 'Successful', ''],
      ['Completed', done, 'SettlementSuccessful', ''],
    ],
    [
      'IM_SUCCESSFUL',
      ['Open', working, 'Successful', ''],
      ['Open', working, 'Successful', ''],
      ['Completed', done, 'SettlementSuccessful', ''],
    ],
    ['INBOUND_PARTLY_SUCCESSFUL', ['Open', received, 'Successful', ''], ['Completed', received, 'Successful', '']],
    ['IM_PARTLY_SUCCESSFUL', ['Open', questions, 'PartlySuccessful', 'Error'], ['Completed', working, 'Successful', '']],
    ['INBOUND_FAILED', ['Open', questions, 'Failed', 'Error'], ['Completed', answered, 'Successful', 'Success']],
    ['IM_FAILED', ['Open', questions, 'Failed', 'Error'], ['Completed', answered, 'Successful', 'Success']],
    [
      'FINISHED_IM_PARTLY_SUCCESSFUL',
      ['Open', questions, 'PartlySuccessful', 'PartlySuccess'],
      ['Completed', thanks, 'SettlementSuccessful', 'Pdf'],
    ],
    [
      'FINISHED_SETTLEMENT_PARTLY_SUCCESSFUL',
      ['Open', questions, 'PartlySuccessful', 'PartlySuccess'],
      ['Completed', settled, 'SettlementSuccessful', 'Pdf'],
    ],
    ['FINISHED_IM_SUCCESSFUL', ['Completed', thanks, 'SettlementSuccessful', 'Pdf'], ['Completed', thanks, 'SettlementSuccessful', 'Pdf']],
    [
      'FINISHED_SETTLEMENT_SUCCESSFUL',
      ['Completed', settled, 'SettlementSuccessful', 'Pdf'],
      ['Completed', settled, 'SettlementSuccessful', 'Pdf'],
    ],
    [
      'LOST',
      ['Open', 'Ungemappter Status der Einreichung LOST', 'Failed', ''],
      ['Open', 'Ungemappter Status der Einreichung LOST', 'Failed', ''],
    ],
  ] as [SubmissionStatusEnum, string[], string[], string[]?][])('%s', (status, undecided, accepted, cancelled = accepted) => {
    expect(cardOf({ status })).toEqual(undecided);
    expect(cardOf({ status, userIntervention: 'ACCEPTED' })).toEqual(accepted);
    // 'LOST' is not a member of the status type, so comparing without the cast would not compile.
    // Its card for 'CANCELLED' is left unchecked.
    if (status !== ('LOST' as string)) {
      expect(cardOf({ status, userIntervention: 'CANCELLED' })).toEqual(cancelled);
    }
  });

  it('shows finished papers without a settlement as successful', () => {
    // The last of the four values is the mark. Without claim ids no settlement can be found, so
    // 'Success' takes the place of 'Pdf'.
    expect(cardOf({ status: 'FINISHED_IM_SUCCESSFUL', claimIds: [] }).at(-1)).toBe('Success');
    expect(cardOf({ status: 'FINISHED_IM_SUCCESSFUL', claimIds: undefined }).at(-1)).toBe('Success');
  });

  it('counts as finished when the user has marked it as done', () => {
    // Marking as done changes the state of a submission still in work. 'ACCEPTED' leaves it as it
    // was, and so does cancelling one that has failed.
    expect(getModifiedSubmissionState(submission({ userIntervention: 'CANCELLED' }))).toBe('FINISHED_SETTLEMENT_SUCCESSFUL');
    expect(getModifiedSubmissionState(submission({ userIntervention: 'ACCEPTED' }))).toBe('RECEIVED');
    expect(getModifiedSubmissionState(submission({ status: 'IM_FAILED', userIntervention: 'CANCELLED' }))).toBe('IM_FAILED');
  });

  it('has its questions answered by every decision but the one to leave them', () => {
    // Taken from the enum itself, so a decision added later changes the count below and has to be
    // considered here.
    const fixing = Object.values(UserInterventionEnum).filter(rules.isFixedByUserIntervention);
    expect(fixing).toHaveLength(8);
    expect(fixing).not.toContain('CANCELLED');
    expect(rules.isFixedByUserIntervention(undefined)).toBe(false);
  });

  it('needs a second line from the fourth character too many', () => {
    // The text for this state has 36 characters. With 33 per line and the tolerance of 3 it just
    // fits, as 36 is not more than 36; with 32 the limit is 35 and it does not.
    const answered36 = submission({ status: 'IM_FAILED', userIntervention: 'ACCEPTED' });
    expect([33, 32].map(length => rules.isSubmissionStateDoubleLine(answered36, length))).toEqual([false, true]);
  });
});

describe('isSubmissionUnread', () => {
  // Either side is enough to make the card unread, but only an explicit false counts: undefined is
  // taken as read in `read` and `gelesen` alike.
  it.each([
    { read: false, gelesen: true, unread: true },
    { read: undefined, gelesen: true, unread: false },
    { read: true, gelesen: false, unread: true },
    { read: true, gelesen: undefined, unread: false },
  ])('is $unread with read $read and a settlement with gelesen $gelesen', ({ read, gelesen, unread }) => {
    const settlement = letter({ gelesen: gelesen as boolean });
    // The third row holds only if the test letter's default reference matches '123'.
    expect(rules.isSubmissionUnread(submission({ read, claimIds: ['123'] }), true, [settlement])).toBe(unread);
  });
});
