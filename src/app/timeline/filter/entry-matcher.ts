/*
 * Translates each filter category into a function that tells whether a timeline entry passes. A
 * category that does not restrict gives the shared `EVERY_ENTRY`, which `allOf` recognises and
 * leaves out. Categories are read when a matcher is built, so a changed selection needs new
 * matchers.
 */
import { sortableTime } from '../../core/common/dates';
import { submissionHasHandledError, submissionHasUnhandledError } from '../../postbox/rules/submission-rules';
import { isUnreadEntry } from '../../postbox/entries/rules/entry-rules';
import { ADVISER_LABEL, isFromAdviser } from '../../postbox/entries/rules/filter-data';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { sortableDaysOf } from './interval';
import { CUSTOMER_DOCUMENTS, FilterCategory, OWN_DOCUMENTS } from './timeline-filter.model';

type Category = FilterCategory | undefined;
export type EntryMatcher = (entry: TimelineViewEntry) => boolean;

/**
 * Compared by reference in `allOf`. Another function that returns true would work but be called
 * for every entry.
 */
const EVERY_ENTRY: EntryMatcher = () => true;
const NO_ENTRY: EntryMatcher = () => false;

/*
 * Each of these reads its category once and gives what then asks every entry: a timeline holds thousands. What waits
 * in the send queue has neither a day, nor a state, nor a type to be found by.
 */

export function allOf(...matchers: EntryMatcher[]): EntryMatcher {
  // If nothing restricts, the list is empty and `every` lets each entry through.
  const restricting = matchers.filter(matcher => matcher !== EVERY_ENTRY);
  return entry => restricting.every(matches => matches(entry));
}

/**
 * A missing category gives an empty set. The category's own `active` flag is not looked at here.
 */
export function selectedValues(category: Category): Set<string> {
  return new Set(category?.entries.filter(({ active }) => active).map(({ value }) => value));
}

/** Tells the papers of customers from the adviser's own. */
export function matchAdviserSplit(entryType: Category): EntryMatcher {
  // Depends on the selected values alone, whether or not the category is active.
  const selected = selectedValues(entryType);
  if (selected.has(CUSTOMER_DOCUMENTS)) {
    return ({ filterData }) => isFromAdviser(filterData);
  }
  return selected.has(OWN_DOCUMENTS) ? ({ filterData }) => !isFromAdviser(filterData) : EVERY_ENTRY;
}

/** Both days belong to the period. */
export function matchInterval(interval: Category): EntryMatcher {
  if (!interval?.active) {
    return EVERY_ENTRY;
  }
  // A period that cannot be read matches nothing, instead of silently showing the whole timeline.
  const days = sortableDaysOf(interval.entries[0]?.value ?? '');
  return days
    ? ({ type, entryDate }) => {
        // Cut to the eight digits of the day, so an entry from the evening of the last day still
        // belongs to the period. Year, month and day in this order compare correctly as text.
        const day = sortableTime(entryDate).slice(0, days.first.length);
        return type !== 'ToBeSentSubmission' && days.first <= day && day <= days.last;
      }
    : NO_ENTRY;
}

export function matchEntryState(entryState: Category): EntryMatcher {
  if (!entryState?.active) {
    return EVERY_ENTRY;
  }
  const selected = selectedValues(entryState);
  // Three outcomes: true for read, false for unread, undefined when neither is selected and
  // reading does not matter.
  const wantsRead = selected.has('read') || (selected.has('unread') ? false : undefined);
  // All conditions must hold together: "unread" with "failed" finds only entries that are both.
  return allOf(
    ({ type }) => type !== 'ToBeSentSubmission',
    wantsRead === undefined ? EVERY_ENTRY : entry => isRead(entry) === wantsRead,
    selected.has('failed') ? ({ submission }) => !!submission && submissionHasHandledError(submission) : EVERY_ENTRY,
    selected.has('userinteraction') ? ({ submission }) => submissionHasUnhandledError(submission) : EVERY_ENTRY,
  );
}

function isRead(entry: TimelineViewEntry): boolean {
  // For a document only an explicit true counts as read; a missing flag means unread.
  return entry.document ? entry.document.gelesen === true : !isUnreadEntry(entry);
}

export function matchEntryType(entryType: Category): EntryMatcher {
  if (!entryType?.active) {
    return EVERY_ENTRY;
  }
  const selected = selectedValues(entryType);
  const wantsCertificates = selected.has('Bescheinigungen');
  const wantsSettlements = selected.has('Leistungsabrechnungen');
  // One matching type is enough, unlike the states above. Settlements and certificates are
  // recognised by what the entry carries, the remaining types by the category of the document.
  return ({ submissionTimelineGuiData, serviceRequest, documentTimelineGuiData }) =>
    (wantsSettlements && !!submissionTimelineGuiData?.submissionContainsClaims) ||
    (wantsCertificates && (!!serviceRequest || !!documentTimelineGuiData?.serviceRequestPermissionId)) ||
    (!!documentTimelineGuiData && selected.has(documentTimelineGuiData.documentCategory));
}

export function matchContractNumber(contractNumber: Category): EntryMatcher {
  const selected = selectedValues(contractNumber);
  // An active category without a selected value matches no entry.
  return contractNumber?.active ? ({ filterData }) => selected.has(filterData.contractNumber) : EVERY_ENTRY;
}

export function matchInsuredPerson(insuredPerson: Category): EntryMatcher {
  const selected = selectedValues(insuredPerson);
  // An entry can name several persons, and one selected name among them is enough.
  return insuredPerson?.active ? ({ filterData }) => filterData.personNames.some(name => selected.has(name)) : EVERY_ENTRY;
}

/** The value without a name stands for all customers. */
export function matchCustomer(customer: Category): EntryMatcher {
  const selected = selectedValues(customer);
  if (!customer?.active) {
    return EVERY_ENTRY;
  }
  // Customers appear among the person names behind the adviser label, joined by "_" or "#", so
  // both spellings are prepared for each selected value.
  const labels = new Set([...selected].flatMap(value => [`${ADVISER_LABEL}_${value}`, `${ADVISER_LABEL}#${value}`]));
  // With '' selected, any entry from the adviser passes and the names are not compared.
  return ({ filterData }) => (selected.has('') ? isFromAdviser(filterData) : filterData.personNames.some(name => labels.has(name)));
}
