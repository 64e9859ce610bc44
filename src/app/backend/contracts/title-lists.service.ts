/*
 * Keeps the noble and academic titles to choose from and widens them during a session. Both lists
 * start as copies of constants, and offer changes them in place, so a page that holds the array
 * sees the new title. A dispatched UserLoggedOut puts new arrays into the fields, which have to be
 * read from the service again.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { escapeMarkup } from '../../core/texts/markup';
import { EMPTY_CHOICE, KeyValueEntry } from '../../ui/choices/key-value-entry.model';
import { NewPartnerName } from '../customer/partner.model';

/**
 * createList is called before its declaration, which works because function declarations are
 * hoisted; a const arrow function would throw when the module loads.
 */
const ROYAL_TITLES = createList(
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

const ACADEMIC_TITLES = createList('Dipl.-Ing.', 'Dipl.-Kfm.', 'Dipl.-Phys.', 'Dr.', 'Prof.', 'Prof. Dr.');

/** The titles that a name may carry. One that the lists lack is offered to the whole family, until the logout. */
@Injectable({ providedIn: 'root' })
export class TitleListsService {
  /**
   * A copy, since addTitle pushes and sorts in place and would otherwise change the constant that
   * the logout returns to.
   */
  royalTitles = [...ROYAL_TITLES];
  academicTitles = [...ACADEMIC_TITLES];

  constructor() {
    inject(Actions)
      .pipe(ofActionDispatched(UserLoggedOut))
      .subscribe(() => {
        this.royalTitles = [...ROYAL_TITLES];
        this.academicTitles = [...ACADEMIC_TITLES];
      });
  }

  /** Into the present lists, which a page shows already. */
  offer({ adelstitel, doktortitel }: Partial<NewPartnerName>): void {
    addTitle(this.royalTitles, adelstitel);
    addTitle(this.academicTitles, doktortitel);
  }
}

function addTitle(titles: KeyValueEntry[], title: string | undefined): void {
  if (title && !titles.some(({ key }) => key === title)) {
    titles.push({ key: title, value: escapeMarkup(title) });
    // Orders the whole list, not just the new title: Freifräulein starts out before Freifrau and
    // moves behind it at the first addition.
    titles.sort((a, b) => a.value.localeCompare(b.value, 'de')); // the blank entry stays first
  }
}

function createList(...titles: string[]): KeyValueEntry[] {
  return [EMPTY_CHOICE, ...titles].map(title => ({ key: title, value: title }));
}
