export type DatePart = 'day' | 'month' | 'year';
export type DateParts = Record<DatePart, string>;

/** The first and the last year that may be entered; an absent one sets no limit. */
interface Years {
  first?: number;
  last?: number;
}

export const FULL_LENGTH: Record<DatePart, number> = { day: 2, month: 2, year: 4 };
export const NO_DATE: DateParts = { day: '', month: '', year: '' };

const SHORT_MONTHS = ['04', '06', '09', '11'];

/** For the day while it is typed, when the year may still be missing. Whether the date exists is checked later. */
function isLeapYear(year: string): boolean {
  return year.length === 4 && Number(year) % 4 === 0;
}

function getLastDay({ month, year }: DateParts): string {
  if (month === '02') {
    return isLeapYear(year) ? '29' : '28';
  }
  return SHORT_MONTHS.includes(month) ? '30' : '31';
}

function limit(text: string, highest: string): string {
  return text > highest ? highest : text;
}

function limitYear(text: string, { first = -Infinity, last = Infinity }: Years): string {
  return String(Math.min(Math.max(Number(text), first), last)).padStart(text.length, '0');
}

/** What a part of the date is taken for. A digit that no second one can follow is complete: 7 means 07. */
export function acceptPart(part: DatePart, text: string, years: Years): string {
  const isFull = text.length === FULL_LENGTH[part];
  if (part === 'year') {
    return isFull ? limitYear(text, years) : text;
  }
  const [highest, highestFirstDigit] = part === 'day' ? ['31', '3'] : ['12', '1'];
  return isFull ? limit(text, highest) : text > highestFirstDigit ? `0${text}` : text;
}

/** As above for a text that the user has just typed. It is also held to the days of the month, as far as that is known. */
export function acceptTypedPart(part: DatePart, text: string, others: DateParts, years: Years): string {
  if (part !== 'day') {
    return acceptPart(part, text, years);
  }
  return text === '3' && others.month === '02' ? '03' : limit(acceptPart(part, text, years), getLastDay(others));
}

/** What a part, as it was accepted, is taken for once the user leaves it. */
export function completePart(part: DatePart, text: string, years: Years): string {
  if (!text) {
    return text;
  }
  return part === 'year' ? limitYear(text, years) : text === '0' ? '01' : text.padStart(2, '0');
}
