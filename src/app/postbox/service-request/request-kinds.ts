/*
 * Describes per permission id how the overview of a service request is worded: an optional line on
 * what was asked for, and which details stand beside the icon. The table is built once when the
 * module loads, with `withDate` preparing the functions for requests that concern a day or a year.
 * `getRequestKind` is the way in and answers for ids without an entry, too.
 */
import { RequestTypeIds, ServiceRequestData } from '../../backend/submission/service-request.model';
import { formatDate, parseDate } from '../../core/common/dates';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';

/** What stands beside the icon. `requested` is the new name or address. */
type ContentLine = 'name' | 'contractId' | 'requested';

interface RequestKind {
  /** What exactly was asked for, as mark-up. */
  typeLine?: (data: ServiceRequestData) => string;
  /**
   * The order here is the order in which the lines are shown.
   */
  content: ContentLine[];
}

const { typeLong, policyFor, certificateForVisa, certificateForTravel } = TEXTS.serviceRequestOverview;

const KINDS: Partial<Record<string, RequestKind>> = {
  [RequestTypeIds.INSURANCE_POLICY]: { typeLine: () => policyFor, content: ['name', 'contractId'] },
  [RequestTypeIds.ABROAD]: {
    // Trip data tells a certificate for a visa from one for travel; both share one permission id.
    typeLine: ({ tripData }) => (tripData ? certificateForVisa : certificateForTravel),
    content: ['name', 'contractId'],
  },
  [RequestTypeIds.EMPLOYER_SUBSIDY]: { typeLine: withDate(typeLong[18], 'DD.MM.YYYY'), content: ['contractId'] },
  [RequestTypeIds.EMPLOYER_PAID_CONTRIBUTIONS]: { typeLine: withDate(typeLong[19], 'YYYY'), content: ['contractId'] },
  [RequestTypeIds.UNIVERSITY]: { typeLine: () => typeLong[20], content: ['name'] },
  [RequestTypeIds.EMPLOYER_PROVISIONAL]: { typeLine: withDate(typeLong[21], 'DD.MM.YYYY'), content: ['contractId'] },
  [RequestTypeIds.TAX_OFFICE]: { typeLine: withDate(typeLong[22], 'YYYY'), content: ['contractId'] },
  [RequestTypeIds.ADDRESS_CHANGE]: { typeLine: () => typeLong[20001], content: ['name', 'requested'] },
  [RequestTypeIds.NAME_CHANGE]: { typeLine: () => typeLong[20002], content: ['requested'] },
};

/**
 * Serves ids without an entry: the contract number alone, and no type line.
 */
const OTHER_KIND: RequestKind = { content: ['contractId'] };

export function getRequestKind(permissionId: string): RequestKind {
  return KINDS[permissionId] ?? OTHER_KIND;
}

/** The date may come with a time. Without a date the words that lead to it say nothing. */
function withDate(text: string, format: string): RequestKind['typeLine'] {
  // The text and format are fixed when the table is built; the date is read from each request's
  // own data.
  return ({ date }) => {
    // The first ten characters hold the day in the form DD.MM.YYYY, so a time behind them is cut
    // off before parsing. An empty date passes through unparsed.
    const day = date && parseDate(date.slice(0, 10), 'DD.MM.YYYY');
    // A date that cannot be parsed is shown as it came, and escaped, since the result is mark-up.
    // A parsed one is cut to the format, such as the year alone for 'YYYY'.
    return date ? text + (day ? formatDate(day, format) : escapeMarkup(date)) : '';
  };
}
