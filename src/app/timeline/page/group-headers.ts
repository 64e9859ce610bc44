import { once } from '../../core/common/once';
import { TEXTS } from '../../core/texts/text-table';
import { TimelineViewEntry } from '../../postbox/entries/timeline-view.model';

/** What stands above the first entry of a month. */
export interface GroupHeader {
  css: 'textColorError' | 'textColorBlack';
  text: string;
}

/** Not made before it is needed: that takes longer than the rest of the page's code. */
const monthAndYear = once(() => new Intl.DateTimeFormat('de', { month: 'long', year: 'numeric' }));
const BEGIN_OF_DATE = /^\s*\d\d\.(0[1-9]|1[0-2])\.(\d{4})/;

/** The names of months are asked for again and again; making them anew for each of thousands of entries takes long. */
const monthNames = new Map<string, string>();

function nameOfMonth(month: string, year: string): string {
  const key = `${month}.${year}`;
  const name = monthNames.get(key) ?? monthAndYear().format(new Date(Number(year), Number(month) - 1));
  monthNames.set(key, name);
  return name;
}

export function getHeaderForEntry(entry: Pick<TimelineViewEntry, 'state' | 'entryDate'> | undefined): string {
  if (!entry) {
    return '';
  }
  if (entry.state === 'TRANSMISSION_FAILED') {
    return TEXTS.timeline.headerUnsentSubmissions;
  }
  const [, month, year] = BEGIN_OF_DATE.exec(entry.entryDate ?? '') ?? [];
  return month && year ? nameOfMonth(month, year) : monthAndYear().format(new Date());
}

/** Nothing when the entry belongs to the group of the one above it. */
export function headerForTimelineGroup(
  entry: TimelineViewEntry,
  index: number,
  entries: readonly TimelineViewEntry[],
): GroupHeader | undefined {
  const text = getHeaderForEntry(entry);
  if (index > 0 && text === getHeaderForEntry(entries[index - 1])) {
    return undefined;
  }
  return { css: entry.state === 'TRANSMISSION_FAILED' ? 'textColorError' : 'textColorBlack', text };
}
