/*
 * Follows the two title lists through one session: titles are offered, one is added in its
 * alphabetical place, and the logout brings the starting lists back.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { UserLoggedOut } from '../../core/session-state/session.actions';
import { TitleListsService } from './title-lists.service';

describe('TitleListsService', () => {
  it("offers a family's own titles in the order of the alphabet, and to nobody else", () => {
    const { store } = startTestApp();
    const lists = TestBed.inject(TitleListsService);
    // Maps to new arrays at each call, so royal and academic stay as they were before the offers.
    const shown = () => [lists.royalTitles, lists.academicTitles].map(titles => titles.map(({ value }) => value));
    const [royal, academic] = shown();
    // 31 and 6 titles, plus the blank entry in front.
    expect([royal!.length, academic!.length]).toEqual([32, 7]);

    lists.offer({ adelstitel: 'Freiin', doktortitel: 'Dr.' });
    // Adds nothing: Freiin is already a key, and an empty title is skipped.
    lists.offer({ adelstitel: 'Freiin', doktortitel: '' });
    expect(shown()).toEqual([[...royal!, 'Freiin'].sort((a, b) => a.localeCompare(b, 'de')), academic]);
    expect(lists.royalTitles[0]?.value).toBe('&nbsp;');

    store.dispatch(new UserLoggedOut());
    expect(shown()).toEqual([royal, academic]);
  });
});
