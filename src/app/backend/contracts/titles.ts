import { escapeMarkup } from '../../core/texts/markup';
import { EMPTY_CHOICE, KeyValueEntry } from '../../ui/choices/key-value-entry.model';

/*
 * The titles that a name may carry. A page that finds a person with another title adds it to the list, which all pages
 * share for as long as the app runs.
 */

export const royalTitles = createList(
  'Baron',
  'Baronin',
  'Burggraf',
  'Burggräfin',
  'Edle',
  'Edler',
  'Erbgraf',
  'Erbgräfin',
  'Erbprinz',
  'Erbprinzessin',
  'Freifräulein',
  'Freifrau',
  'Freiherr',
  'Fürst',
  'Fürstin',
  'Graf',
  'Gräfin',
  'Grossherzog',
  'Grossherzogin',
  'Herzog',
  'Herzogin',
  'Junker',
  'Landgraf',
  'Landgräfin',
  'Markgraf',
  'Markgräfin',
  'Prinz',
  'Prinzessin',
  'Reichsgraf',
  'Reichsgräfin',
  'Ritter',
);

export const academicTitles = createList('Dipl.-Ing.', 'Dipl.-Kfm.', 'Dipl.-Phys.', 'Dr.', 'Prof.', 'Prof. Dr.');

/** For a person whose title the list lacks. */
export function offerTitle(titles: KeyValueEntry[], title: string | undefined): void {
  if (title && !titles.some(({ key }) => key === title)) {
    titles.push({ key: title, value: escapeMarkup(title) });
    titles.sort((a, b) => a.value.localeCompare(b.value, 'de')); // the blank entry stays first
  }
}

function createList(...titles: string[]): KeyValueEntry[] {
  return [EMPTY_CHOICE, ...titles].map(title => ({ key: title, value: title }));
}
