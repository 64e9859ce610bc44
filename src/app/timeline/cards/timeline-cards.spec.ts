/*
 * Renders TimelineEntryComponent with prepared entries and checks from outside what the chosen
 * card says, which icons it bears, how high it is and what it emits. The tests go through show(),
 * which starts the test app, creates the component, records both outputs and waits until rendering
 * has settled. What it returns is then compared with literal German texts, icon names and event
 * lists, so a changed text or icon has to be changed here too.
 */
import * as entries from '../../../testing/timeline-entries';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { TimelineEntryComponent } from './timeline-entry.component';

const { letterEntry, serviceRequestEntry, submissionEntry, waitingEntry, SETTLEMENT } = entries;

/**
 * The words and icons come back as functions that query the DOM at each call. A test can therefore
 * change the input afterwards and read the new card with the same object.
 */
async function show(timelineEntry: TimelineViewEntry | undefined, inputs: Record<string, unknown> = {}) {
  startTestApp();
  const fixture = createComponent(TimelineEntryComponent, { timelineEntry, ...inputs });
  // Both outputs write into one list, each with its own word in front, so a test sees their order
  // and also an event that should not have come.
  const events: [string, TimelineViewEntry][] = [];
  fixture.componentInstance.showDetailsEvent.subscribe(entry => events.push(['details', entry]));
  fixture.componentInstance.buttonEvent.subscribe(entry => events.push(['send again', entry]));
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  const find = (selector: string) => element.querySelector<HTMLElement>(selector);
  return {
    fixture,
    element,
    events,
    find,
    /** The words of the card as they are read out, soft hyphens marked. */
    words: () => [...element.querySelectorAll('.text > span')].map(({ textContent }) => textContent.trim().replaceAll('\u00AD', '|')),
    // The name of an icon is what follows the '#' in its reference: one that ends in
    // '#files-duotone' gives 'files-duotone'. The child selector leaves out icons that lie deeper
    // inside the entry.
    icons: () => [...element.querySelectorAll('.entry > .icon use')].map(icon => icon.getAttribute('href')!.split('#')[1]),
  };
}

/**
 * Takes away the three kinds of view data and keeps the rest, so the entry is still recognised as
 * its kind. The card must then do without state, icon and badge.
 */
const withoutData = (entry: TimelineViewEntry): TimelineViewEntry => ({
  ...entry,
  submissionTimelineGuiData: undefined,
  serviceRequestTimelineGuiData: undefined,
  documentTimelineGuiData: undefined,
});
const VB_LABELS = [{ labelId: '1', labelText: 'VBEinreichung_Mara Albrecht' }];

describe('TimelineEntryComponent', () => {
  // Each row holds the name of the case, the entry, the words in the order of the DOM, and the
  // icons with that of the entry before the badge. A '|' in a word stands for a soft hyphen. A
  // span without text still counts, which is why the letter without date begins with an empty
  // string.
  it.each<[string, TimelineViewEntry, string[], string[]]>([
    [
      'an unread letter, with the places where its words may break',
      letterEntry('Versicherungsbescheinigung', { gelesen: undefined }),
      ['11.03.2026', 'Versicherungs|beschei|ni|gung', 'Post von der Valdoria', 'ungelesen'],
      ['shield-check-duotone'],
    ],
    [
      'a letter that answers a change of address',
      letterEntry('Ihre neue Adresse', { ordnungsbegriff: '20001' }, [entries.serviceRequest('20001', 'FINISHED')]),
      ['11.03.2026', 'Ihre neue Adresse', 'Post von der Valdoria'],
      [],
    ],
    [
      'unread documents with a question: the question counts',
      submissionEntry('IM_FAILED', { read: false }),
      ['09.03.2026', 'Ihre Dokumente', 'Wir haben noch Rückfragen', 'Dringend'],
      ['files-duotone'],
    ],
    [
      'unread documents with their settlement',
      submissionEntry('FINISHED_SETTLEMENT_SUCCESSFUL', { claimIds: [SETTLEMENT.ordnungsbegriff] }),
      ['09.03.2026', 'Ihre Dokumente', 'Wir haben Ihr Anliegen erledigt', 'ungelesen'],
      ['files-duotone', 'document-badge-fill'],
    ],
    [
      'documents that an adviser has sent',
      submissionEntry('RECEIVED', { labels: VB_LABELS }),
      ['09.03.2026', 'Fremdeinreichung', 'Wir haben Ihr Anliegen erhalten'],
      ['envelope-simple-duotone'],
    ],
    [
      'a change of address',
      serviceRequestEntry('20001', 'FINISHED', { read: false }),
      ['05.03.2026', 'Adressänderung', 'Ihr Änderungsauftrag wurde ausgeführt', 'ungelesen'],
      ['mailbox-duotone', 'check-circle-fill'],
    ],
    [
      'a change of name',
      serviceRequestEntry('20002', 'RECEIVED'),
      ['05.03.2026', 'Namensänderung', 'Wir haben Ihr Anliegen erhalten'],
      ['user-duotone'],
    ],
    [
      'a request of a kind unknown here',
      serviceRequestEntry('4711', 'RECEIVED'),
      ['05.03.2026', 'Ihre Anfrage', 'Wir haben Ihr Anliegen erhalten'],
      [],
    ],
    [
      'documents on their way',
      waitingEntry('IN_TRANSMISSION'),
      ['12.03.2026', 'Ihre Dokumente', 'Dokumente werden gesendet'],
      ['cloud-arrow-up-duotone'],
    ],
    [
      'documents that failed once',
      waitingEntry('TRANSMISSION_FAILED'),
      ['12.03.2026', '1. Versandversuch', 'Fehler'],
      ['files-duotone', 'warning-circle-fill'],
    ],
    ['documents without card data', withoutData(submissionEntry('IM_FAILED')), ['09.03.2026', 'Ihre Dokumente'], []],
    ['a letter without date', letterEntry('Brief', { versanddatum: undefined }), ['', 'Brief', 'Post von der Valdoria'], ['files-duotone']],
    ['a letter without card data', withoutData(letterEntry('Brief')), ['11.03.2026', '', 'Post von der Valdoria'], []],
  ])('shows %s', async (_, entry, words, icons) => {
    const card = await show(entry);
    // The whole lists are compared, so a surplus word fails as well. With IM_FAILED and read:
    // false, for example, 'Dringend' is expected and 'ungelesen' must be absent, because stateLine
    // drops the unread mark while a question is open.
    expect(card.words()).toEqual(words);
    expect(card.icons()).toEqual(icons);
  });

  it.each([
    ['without an entry', undefined],
    ['while documents wait for their turn', waitingEntry('UNSENT')],
  ])('shows nothing %s', async (_, entry) => {
    // No child element at all is expected, not merely a card without words.
    expect((await show(entry)).element.children).toHaveLength(0);
  });

  it('follows its entry: sending becomes sent', async () => {
    const card = await show(waitingEntry('IN_TRANSMISSION'));
    // The input changes on the living component, so the computed card must pick another kind and
    // the template must exchange one card for the other.
    card.fixture.componentRef.setInput('timelineEntry', submissionEntry('RECEIVED'));
    await card.fixture.whenStable();
    expect(card.words()).toContain('Wir haben Ihr Anliegen erhalten');
  });

  // The same class name serves twice: bare on the state, and behind 'tagText' on the tag. For
  // stateTextFailed the tag is looked up as '.tagTextstateTextFailed'.
  it.each([
    ['stateTextFailed', submissionEntry('IM_FAILED')],
    ['stateTextPartlySuccessful', submissionEntry('FINISHED_IM_PARTLY_SUCCESSFUL')],
  ])('gives state and tag the colour of %s', async (stateClass, entry) => {
    const card = await show(entry);
    expect(card.find(`.state.${stateClass}`)).not.toBeNull();
    expect(card.find(`.tag.tagText${stateClass}`)).not.toBeNull();
  });

  it('is as high as the list expects, without the gap', async () => {
    const long = await show(letterEntry('Versicherungsbescheinigung für Neuseeland'));
    // The frame sets its height as an inline style, so this can be read without any layout. The
    // 125px are the height of the entry after CARD_GAP has been taken off.
    expect(long.find('app-timeline-card')!.style.height).toBe('125px');
  });

  it.each([letterEntry('Brief'), submissionEntry('RECEIVED'), serviceRequestEntry('14', 'RECEIVED')])(
    'opens the details of its entry ($type)',
    async entry => {
      const card = await show(entry);
      card.find('button')!.click();
      // Exactly one pair is expected: the click emits once, and nothing is sent again.
      expect(card.events).toEqual([['details', entry]]);
    },
  );

  it('offers nothing while documents are on their way', async () => {
    expect((await show(waitingEntry('IN_TRANSMISSION'))).find('button')).toBeNull();
  });

  it('keeps sending again apart from the details', async () => {
    const entry = waitingEntry('TRANSMISSION_FAILED', 1);
    const card = await show(entry);
    card.find('#resendButtonId')!.click();
    card.find('button.entry')!.click();
    // Two clicks must give two events. Were the click on sending again to reach the details as
    // well, a further 'details' pair would stand in the list.
    expect(card.events).toEqual([
      ['send again', entry],
      ['details', entry],
    ]);
  });
});
