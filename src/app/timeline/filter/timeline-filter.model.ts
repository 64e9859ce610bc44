/** In the order in which the filter offers them. */
export const CATEGORY_TYPES = ['Interval', 'EntryState', 'ContractNumber', 'InsuredPerson', 'EntryType', 'VBCustomer'] as const;
export type FilterCategoryType = (typeof CATEGORY_TYPES)[number];

/** Values of the category "EntryState". */
export const ENTRY_STATES = ['read', 'unread', 'failed', 'userinteraction'] as const;

/** Values of the category "EntryType" by which an adviser tells the own papers from those of customers. */
export const OWN_DOCUMENTS = 'Eigene Dokumente';
export const CUSTOMER_DOCUMENTS = 'Fremdeinreichungen';

/*
 * Each flag has three values. One that is not set counts as off, except where a new model is merged into the stored
 * one: there it says that the stored flag stays.
 */

export interface FilterEntry {
  type: FilterCategoryType;
  /** Of the period its text, such as "01.03.2024 bis 31.03.2024". */
  value: string;
  /** The user has selected the value. */
  active?: boolean;
}

export interface FilterCategory {
  type: FilterCategoryType;
  /** The category restricts the timeline. */
  active?: boolean;
  entries: FilterEntry[];
}

/** What the timeline can be filtered by, and what the user has selected. */
export interface TimelineFilterModel {
  categories: FilterCategory[];
  /** The master switch: while it is off, the selection stays but restricts nothing. */
  active?: boolean;
}
