import { formatDate, parseDate } from '../../core/common/dates';

/* A period is one text, such as "01.03.2024 bis 31.03.2024": it is shown, stored and compared in this form. */

const FORMAT = 'DD.MM.YYYY';
const DAYS_BY_DEFAULT = 30;
const EARLIEST_END = new Date(2000, 0, 1);

export function createInterval(from: string, until: string): string {
  return `${from} bis ${until}`;
}
export function getFromDate(interval: string): string {
  return interval.slice(0, FORMAT.length);
}
export function getUntilDate(interval: string): string {
  return interval.slice(createInterval(FORMAT, '').length);
}

export function defaultInterval(today = new Date()): string {
  const from = new Date(today.getFullYear(), today.getMonth(), today.getDate() - DAYS_BY_DEFAULT);
  return createInterval(formatDate(from, FORMAT), formatDate(today, FORMAT));
}

const readDate = (text: string) => parseDate(text, FORMAT) ?? parseDate(text, 'YYYY-MM-DD');

function datesOf(interval: string) {
  return { from: readDate(getFromDate(interval)), until: readDate(getUntilDate(interval)) };
}

export function isIntervalStartOk(interval: string): boolean {
  const { from } = datesOf(interval);
  return !!from && from <= new Date();
}
export function isIntervalEndOk(interval: string): boolean {
  const { until } = datesOf(interval);
  return !!until && until >= EARLIEST_END;
}
export function isIntervalOk(interval: string): boolean {
  const { from, until } = datesOf(interval);
  return !!from && !!until && from <= until;
}

/** The dates as the user reads them. One that is no date stays as it is. */
export function canonicalInterval(interval: string): string {
  const { from, until } = datesOf(interval);
  const write = (date: Date | undefined, text: string) => (date ? formatDate(date, FORMAT) : text);
  return createInterval(write(from, getFromDate(interval)), write(until, getUntilDate(interval)));
}

/** First and last day in a form that can be compared as text, or nothing when one of them is no date. */
export function sortableDaysOf(interval: string): { first: string; last: string } | undefined {
  const { from, until } = datesOf(interval);
  return from && until && { first: formatDate(from, 'YYYYMMDD'), last: formatDate(until, 'YYYYMMDD') };
}
