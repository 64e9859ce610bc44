const TOKENS = /YYYY|SSS|DD|MM|HH|mm|ss/g;
const BEGINS_WITH_DAY = /^\d\d\.\d\d\.\d{4}/;

type DateParts = Partial<Record<string, number>>;

function isOnCalendar(date: Date, parts: DateParts): boolean {
  return (
    date.getFullYear() === (parts['YYYY'] ?? 1970) &&
    date.getMonth() === (parts['MM'] ?? 1) - 1 &&
    date.getDate() === (parts['DD'] ?? 1) &&
    // Not compared with the date's own: where summer time begins at midnight, that day has no hour 0.
    (parts['HH'] ?? 0) < 24 &&
    (parts['mm'] ?? 0) < 60 &&
    (parts['ss'] ?? 0) < 60
  );
}

/** Reads a local date in a format such as "DD.MM.YYYY-HH:mm:ss"; nothing when the text is no such date. */
export function parseDate(text: string, format: string): Date | undefined {
  const tokens = format.match(TOKENS) ?? [];
  const pattern = format.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(TOKENS, token => `(\\d{${token.length}})`);
  const match = new RegExp(`^${pattern}$`).exec(text);
  if (!match) {
    return undefined;
  }
  const parts: DateParts = Object.fromEntries(tokens.map((token, index) => [token, Number(match[index + 1])]));
  const date = new Date(2000, 0, 1, parts['HH'] ?? 0, parts['mm'] ?? 0, parts['ss'] ?? 0, parts['SSS'] ?? 0);
  // Not through the constructor, which takes the years 0 to 99 for 1900 to 1999.
  date.setFullYear(parts['YYYY'] ?? 1970, (parts['MM'] ?? 1) - 1, parts['DD'] ?? 1);
  return isOnCalendar(date, parts) ? date : undefined;
}

export function formatDate(date: Date, format: string): string {
  const parts: Record<string, number> = {
    YYYY: date.getFullYear(),
    MM: date.getMonth() + 1,
    DD: date.getDate(),
    HH: date.getHours(),
    mm: date.getMinutes(),
    ss: date.getSeconds(),
    SSS: date.getMilliseconds(),
  };
  return format.replace(TOKENS, token => String(parts[token]).padStart(token.length, '0'));
}

/**
 * "05.03.2024-10:15" as "20240305 10:15:00", to be compared as text: far faster than dates for long lists. What is
 * missing at the end counts as zero, and a text that is no date stands before all others.
 */
export function sortableTime(date = ''): string {
  const [day, month, year, time] = [date.slice(0, 2), date.slice(3, 5), date.slice(6, 10), date.slice(11) || '00'];
  return BEGINS_WITH_DAY.test(date) ? `${year}${month}${day} ${time.padEnd(8, ':00')}` : '';
}
