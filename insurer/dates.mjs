// @ts-check
/** The date texts of the insurer's interfaces, written in the local time of this computer. */

export const MINUTE = 60_000;
export const DAY = 24 * 60 * MINUTE;

/** @param {number} value */
const two = value => String(value).padStart(2, '0');

/** "DD.MM.YYYY" @param {number} time */
export function day(time) {
  const date = new Date(time);
  return `${two(date.getDate())}.${two(date.getMonth() + 1)}.${date.getFullYear()}`;
}

/** "HH:mm" @param {number} time */
export function clockTime(time) {
  const date = new Date(time);
  return `${two(date.getHours())}:${two(date.getMinutes())}`;
}

/** "DD.MM.YYYY-HH:mm", the form of letters @param {number} time */
export const dayAndMinute = time => `${day(time)}-${clockTime(time)}`;

/** "DD.MM.YYYY-HH:mm:ss" @param {number} time */
export const dayAndSecond = time => `${dayAndMinute(time)}:${two(new Date(time).getSeconds())}`;

/**
 * A time of day so many calendar days after (or, below 0, before) another moment.
 * @param {number} from @param {number} days @param {string} [time] "HH:mm"
 */
export function onDay(from, days, time = '09:30') {
  const [hours, minutes] = time.split(':').map(Number);
  const date = new Date(from);
  date.setDate(date.getDate() + days);
  date.setHours(hours, minutes, 0, 0);
  return date.getTime();
}
