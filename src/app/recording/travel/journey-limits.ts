/*
 * Derives the day limits and the offered days of a journey from today's date.
 */
import { formatDate } from '../../core/common/dates';

/** Which days the fields of a journey offer, as "DD.MM.YYYY". */
export function getJourneyLimits(today: Date) {
  const [year, month, day] = [today.getFullYear(), today.getMonth(), today.getDate()];
  const format = (date: Date) => formatDate(date, 'DD.MM.YYYY');
  // Date carries over: in January the month is 0, and -1 gives 1 December of the year before.
  const firstOfLastMonth = format(new Date(year, month - 1, 1));
  return {
    start: { earliest: format(new Date(year - 2, month, 1)), latest: format(today), offered: firstOfLastMonth },
    end: { earliest: firstOfLastMonth, latest: format(new Date(year + 1, month, day)), offered: format(today) },
  };
}
