/*
 * Derives from the entries what the timeline can be filtered by. collectCategories gathers the
 * texts of all entries, sortTexts recognises by their form what each one means, and the resulting
 * sets become categories. addCategories joins a later result to what is already offered. The
 * functions keep no state and leave the lists they are given unchanged.
 */
import { CUSTOMER_SUBMISSION } from '../../submission/request/submission-labels';
import * as labels from '../../postbox/entries/rules/filter-data';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';
import { defaultInterval } from './interval';
import {
  CATEGORY_TYPES,
  CUSTOMER_DOCUMENTS,
  ENTRY_STATES,
  FilterCategory,
  FilterCategoryType,
  OWN_DOCUMENTS,
} from './timeline-filter.model';

const CERTIFICATES = 'Bescheinigungen';
/**
 * Counts the underscore too, so that slicing leaves just what follows it.
 */
const LENGTH_OF_PREFIX = `${labels.ADVISER_LABEL}_`.length;

const SAY_NOTHING_TO_FILTER_BY = new Set([...labels.submissionTypes, ...labels.receiptTypes, ...labels.tariffLabels]);

/** What these entries can be filtered by. A category with a single value would not part them. */
export function collectCategories(entries: readonly TimelineViewEntry[], isAdviser: boolean): FilterCategory[] {
  if (!entries.length) {
    return [];
  }
  const values = sortTexts(new Set(entries.flatMap(textsOf)), isAdviser);
  // Both values are added together, so EntryType has at least two and passes the filter below.
  if (isAdviser && values.VBCustomer.size) {
    values.EntryType.add(OWN_DOCUMENTS).add(CUSTOMER_DOCUMENTS);
  }
  if (entries.some(({ serviceRequest }) => serviceRequest)) {
    values.EntryType.add(CERTIFICATES);
  }
  // Period and state are offered whenever there are entries. The others need two values: with two
  // contracts and one insured person, ContractNumber appears and InsuredPerson does not.
  return [
    createCategory('Interval', [defaultInterval()]),
    createCategory('EntryState', ENTRY_STATES),
    ...(['ContractNumber', 'InsuredPerson', 'EntryType', 'VBCustomer'] as const)
      .filter(type => values[type].size > 1)
      .map(type => createCategory(type, values[type])),
  ];
}

/** For as long as some entries are still to come: everything that was offered stays, and what is new is added. */
export function addCategories(offered: readonly FilterCategory[], collected: readonly FilterCategory[]): FilterCategory[] {
  return CATEGORY_TYPES.flatMap(type => {
    // What was offered comes first, so it is the known one when both lists have the type. If just
    // one list has it, that category is taken as it is. Offered A and B with collected B and C
    // gives A, B, C, where A and B keep their selection.
    const [known, added] = [...offered, ...collected].filter(category => category.type === type);
    // There is one period, and it is the user's.
    if (!known || !added || type === 'Interval') {
      return known ?? [];
    }
    const values = new Set(known.entries.map(({ value }) => value));
    return { ...known, entries: [...known.entries, ...added.entries.filter(({ value }) => !values.has(value))] };
  });
}

function createCategory(type: FilterCategoryType, values: Iterable<string>): FilterCategory {
  return { type, entries: Array.from(values, value => ({ type, value })) };
}

function textsOf({ submission, serviceRequest, documentTimelineGuiData }: TimelineViewEntry): string[] {
  const { contractId, name } = serviceRequest?.requestData ?? {};
  const texts = [
    ...(submission?.labels ?? []).map(({ labelText }) => labelText),
    contractId,
    name,
    documentTimelineGuiData?.documentCategory,
  ];
  // flatMap drops the empty array, and with it missing and empty texts.
  return texts.flatMap(text => text || []);
}

function sortTexts(texts: Iterable<string>, isAdviser: boolean) {
  const values = {
    ContractNumber: new Set<string>(),
    InsuredPerson: new Set<string>(),
    EntryType: new Set<string>(),
    VBCustomer: new Set<string>(),
  };
  // The order of the tests matters, since a text that none of them recognises is taken for an
  // insured person. A new kind of label must therefore be made known here or in the set above, or
  // it is offered as a person.
  for (const text of texts) {
    if (labels.isContractNumber(text)) {
      // As the entries bear it, or one contract would be offered twice.
      values.ContractNumber.add(labels.wholeNumber(text));
    } else if (labels.documentTypes.includes(text)) {
      values.EntryType.add(text);
    } else if (text.startsWith(labels.ADVISER_LABEL)) {
      // Nested on purpose: for anyone but an adviser the text ends here and does not fall through
      // to the persons.
      if (isAdviser && text !== labels.ADVISER_LABEL) {
        values.VBCustomer.add(text.slice(LENGTH_OF_PREFIX));
      }
    } else if (!SAY_NOTHING_TO_FILTER_BY.has(text) && !text.startsWith(CUSTOMER_SUBMISSION)) {
      values.InsuredPerson.add(text);
    }
  }
  return values;
}
