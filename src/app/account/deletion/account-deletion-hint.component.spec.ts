/*
 * Sets a planned date of deletion in the store, renders the hint and compares the sentence it
 * begins with, its button and its silence without a date. The clock is fixed shortly before
 * midnight, so the expected counts are calendar days and not spans of 24 hours.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { SetDateOfAccountDeletion } from '../../core/user-state/user.actions';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { AccountDeletionHintComponent } from './account-deletion-hint.component';

describe('AccountDeletionHintComponent', () => {
  const openUndeleteAccountPage = vi.fn();

  // Half an hour before midnight, 21.03. still counts as tomorrow and 03.04. as 14 days away: 11
  // to the end of March and 3 in April. Timers stay real because Date alone is faked, so waiting
  // for the fixture still works.
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 20, 23, 30) }));
  afterEach(() => vi.useRealTimers());

  async function show(date: string | null): Promise<HTMLElement> {
    const { store } = startTestApp([{ provide: MenuPageTopicHandlerService, useValue: { openUndeleteAccountPage } }]);
    store.dispatch(new SetDateOfAccountDeletion(date));
    const fixture = TestBed.createComponent(AccountDeletionHintComponent);
    fixture.componentRef.setInput('webtrekkCaller', 'HomePage');
    await fixture.whenStable();
    return fixture.nativeElement;
  }

  it.each([
    { date: '03.04.2026', sentence: 'Ihr Benutzerkonto wird in 14 Tagen am 03.04.2026 gelöscht.' },
    { date: '21.03.2026', sentence: 'Ihr Benutzerkonto wird morgen am 21.03.2026 gelöscht.' },
    { date: '20.03.2026', sentence: 'Ihr Benutzerkonto wird heute gelöscht.' },
    { date: '', sentence: 'Ihr Benutzerkonto wird heute gelöscht.' },
    { date: '19.03.2026', sentence: '' },
  ])('begins with "$sentence" when the date is "$date"', async ({ date, sentence }) => {
    const text = (await show(date)).querySelector('.message')!.textContent;
    // The hint's fixed text starts with this question, so what stands before it is the sentence
    // about the time left. For 19.03. the day has passed, and the question comes first.
    expect(text.slice(0, text.indexOf('Meinung geändert?'))).toBe(sentence);
  });

  it('leads to the page that keeps the account', async () => {
    const buttons = [...(await show('03.04.2026')).querySelectorAll('button')];
    expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(['Löschen abbrechen']);
    buttons[0]!.click();
    expect(openUndeleteAccountPage).toHaveBeenCalledExactlyOnceWith();
  });

  it('says nothing while no deletion is planned', async () => {
    expect((await show(null)).textContent).toBe('');
  });
});
