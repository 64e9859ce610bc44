/*
 * Runs the box against a real store, with only the error mapper replaced. The first test follows
 * messages from dispatch through the state into two live boxes; the second shows that a static box
 * ignores the state and handles click and key events.
 */
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation, ShowMessageAsToast } from '../../core/messages/message.actions';
import { MessageState } from '../../core/messages/message.state';
import { PageValidationMessageComponent } from './page-validation-message.component';

describe('PageValidationMessageComponent', () => {
  function start() {
    // The stub returns markup, but the looks below compare textContent, so no tags appear in the
    // expected texts.
    const { store } = startTestApp([
      { provide: ErrorMessageMapperService, useValue: { getErrorMessageFor: (thing: unknown) => `<b>${thing}</b>` } },
    ]);
    const open = async (inputs: Record<string, unknown> = {}) => {
      const fixture = createComponent(PageValidationMessageComponent, inputs);
      await fixture.whenStable();
      const box = () => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.box');
      return {
        fixture,
        box,
        // Gives null without a box, otherwise its text and look. Class names are compared whole,
        // so "error" does not match a box that has "error-on-photo".
        shown: () =>
          box() && [box()!.textContent, ['error', 'error-on-photo', 'information', 'hint'].find(look => box()!.classList.contains(look))],
      };
    };
    return { store, open, pending: () => store.selectSnapshot(MessageState.messageData) };
  }

  it('shows each message for the page in every box, also one that came before it, and leaves toasts alone', async () => {
    const { store, open, pending } = start();
    store.dispatch(new ShowMessageAsPageValidation('falsch', true));
    const scrollToTop = vi.fn();
    const first = await open({ scrollToTopOf: { scrollToTop } });
    const second = await open({ hasBackground: true });
    // The first box takes the waiting message and deletes it from the state, so the second, opened
    // later, finds nothing.
    expect([first.shown(), second.shown(), pending()]).toEqual([['falsch', 'error'], null, undefined]);

    store.dispatch(new ShowMessageAsPageValidation('gesperrt', true));
    await second.fixture.whenStable();
    // Both boxes are subscribed by now and both get the message; only the second has a background
    // and so the look for photos.
    expect([first.shown(), second.shown()]).toEqual([
      ['gesperrt', 'error'],
      ['gesperrt', 'error-on-photo'],
    ]);
    store.dispatch(new ShowMessageAsPageValidation('gesendet'));
    await second.fixture.whenStable();
    expect([first.shown(), second.shown()]).toEqual(Array(2).fill(['gesendet', 'information']));
    // Three messages with text make three scrolls. Only the first box was given a scroll area.
    expect(scrollToTop.mock.calls).toEqual([[500], [500], [500]]);

    store.dispatch(new ShowMessageAsToast('Toast', 'Info'));
    // A toast message stays in the state, because the boxes return before they would delete it.
    expect(pending()).toMatchObject({ messageText: 'Toast' });
    store.dispatch(new HidePageValidationMessage());
    await second.fixture.whenStable();
    // Hiding empties both boxes and leaves no message behind.
    expect([first.shown(), second.shown(), pending()]).toEqual([null, null, undefined]);
  });

  it('keeps the look of a static box, and leads on by tap and by key', async () => {
    const { store, open, pending } = start();
    const { fixture, box, shown } = await open({ static: true, isError: false, inModal: true, isClickable: true });
    // Nobody takes this message, as the static box never subscribes to the state. It must
    // therefore still be pending below.
    store.dispatch(new ShowMessageAsPageValidation('für andere'));
    // Both flags change after the box was set up, and neither may alter its look.
    fixture.componentRef.setInput('isError', true);
    fixture.componentRef.setInput('inModal', false);
    await fixture.whenStable();
    expect([shown(), pending() !== undefined]).toEqual([null, true]);

    fixture.componentRef.setInput('messageText', 'Es gibt <a href="#">Rückfragen</a>');
    await fixture.whenStable();
    // Still a hint and still in the modal form, as at the start.
    expect(shown()).toEqual(['Es gibt Rückfragen', 'hint']);
    expect(box()?.querySelector('use')?.getAttribute('href')).toContain('#caret-right');
    expect(box()?.closest('.in-modal')).not.toBeNull();
    const clicked = vi.fn();
    fixture.componentInstance.onClickEvent.subscribe(clicked);
    // It has to bubble, or the key pressed on the link would never reach the handler of the box.
    const enter = () => new KeyboardEvent('keydown', { key: 'Enter', bubbles: true });
    box()?.click();
    box()?.dispatchEvent(enter());
    box()?.querySelector('a')?.dispatchEvent(enter()); // the link's own key
    // The tap and the Enter on the box count, the Enter on the link does not: 1 + 1 + 0 = 2.
    expect([box()?.tabIndex, clicked.mock.calls.length]).toEqual([0, 2]);
  });
});
