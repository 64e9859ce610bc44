import { formatDate } from '../../core/common/dates';
import { TEXTS } from '../../core/texts/text-table';

/** The service for the app, or any other: it has the hours of the contracts. */
export type Hotline = 'app' | 'contract';

/** What editors say of one day on which a hotline is not staffed as usual. */
export interface OfficeHoursEntry {
  /** "DD.MM.YYYY" */
  date: string;
  /** "HH:mm-HH:mm"; without it nobody is there. */
  time?: string;
  /** Said to the user in place of the usual hours. */
  text?: string;
}

/** Fails on what is no JSON. Anything in it that is no entry is left out. */
export function parseOfficeHours(json: string): OfficeHoursEntry[] {
  const entries: unknown = JSON.parse(json);
  return Array.isArray(entries) ? entries.filter(entry => typeof entry?.date === 'string') : [];
}

export function isStaffedAsUsual(hotline: Hotline, now: Date): boolean {
  const { officeHours } = TEXTS;
  const [firstDay, lastDay, start, end] =
    hotline === 'app'
      ? [officeHours.dayStartApp, officeHours.dayEndApp, officeHours.hoursStartApp, officeHours.hoursEndApp]
      : [officeHours.dayStartContract, officeHours.dayEndContract, officeHours.hoursStartContract, officeHours.hoursEndContract];
  const day = now.getDay() || 7;
  const hour = now.getHours();
  return Number(firstDay) <= day && day <= Number(lastDay) && Number(start) <= hour && hour < Number(end);
}

/** The last minute counts. */
export function isStaffedOnSpecialDay({ time }: OfficeHoursEntry, now: Date): boolean {
  const [start, end = ''] = `${time ?? ''}`.split('-');
  const present = formatDate(now, 'HH:mm');
  return !!start && start <= present && present <= end;
}
