/*
 * Tests the contact card by clicking its rendered buttons and collecting what follows. One list
 * takes both the component's outputs and the addresses of the clicked links, so a test can tell
 * whether the card acted itself or left the action to the page.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { ContactComponent } from './contact.component';

/**
 * The line break in the title shows that the accessible name is made of plain text, and the empty
 * subject still leaves "?subject=" in the mail address.
 */
const texts = {
  title: 'So erreichen Sie<br/>uns',
  text: '8:00 - 19:00 Uhr',
  phoneLabel: 'Anruf',
  phoneNumber: '0800123',
  mailLabel: 'E-Mail',
  mailAddress: 'service@heltrava.example',
  mailSubject: '',
  trekkingId: 'Contact',
};

describe('ContactComponent', () => {
  async function start(inputs: Partial<Record<string, boolean>> = {}, isBrowser = false) {
    const trackAction = vi.fn();
    const { store } = startTestApp([{ provide: WebtrekkService, useValue: { trackAction } }]);
    // Dispatched before the component is created, which reads this state only once, in a field
    // initializer.
    store.dispatch(new SetIsBrowser(isBrowser));
    const fixture = TestBed.createComponent(ContactComponent);
    Object.entries({ texts, ...inputs }).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    const events: string[] = [];
    fixture.componentInstance.onPhoneClickEvent.subscribe(() => events.push('phone'));
    fixture.componentInstance.onMailClickEvent.subscribe(() => events.push('mail'));
    await fixture.whenStable();
    const card: HTMLElement = fixture.nativeElement;
    // Clicks on the hidden links bubble up to the card. Here their navigation is stopped and the
    // resolved address is noted instead; clicks on buttons pass by.
    card.addEventListener('click', event => {
      if (event.target instanceof HTMLAnchorElement) {
        event.preventDefault();
        events.push(event.target.href);
      }
    });
    const buttons = [...card.querySelectorAll('button')];
    return { card, trackAction, events, labels: buttons.map(button => button.textContent.trim()), buttons };
  }

  it('counts a click, then starts the call or the mail, or leaves it to the page', async () => {
    const { card, buttons, events, trackAction } = await start();
    buttons.forEach(button => button.click());
    expect(trackAction.mock.calls).toEqual([['ContactComponent.Contact.phoneClicked'], ['ContactComponent.Contact.mailClicked']]);
    expect(events).toEqual(['tel:0800123', 'mailto:service@heltrava.example?subject=']);
    expect(card.getAttribute('aria-label')).toBe('So erreichen Sie uns');

    // start() runs a second time in this test, and TestBed takes no new providers once it has been
    // instantiated.
    TestBed.resetTestingModule();
    const external = await start({ externalPhoneHandling: true, externalMailHandling: true });
    external.buttons.forEach(button => button.click());
    expect(external.events).toEqual(['phone', 'mail']);
    // Counted on a new mock, so the two clicks from before the reset are not included: tracking
    // also happens when the page handles the action.
    expect(external.trackAction).toHaveBeenCalledTimes(2);
  });

  // The first case hides the phone button although showPhoneContact keeps its default of true; the
  // other two switch off one button each outside a browser.
  it.each([
    { isBrowser: true, inputs: {}, labels: ['E-Mail'] },
    { isBrowser: false, inputs: { showMailContact: false }, labels: ['Anruf'] },
    { isBrowser: false, inputs: { showPhoneContact: false }, labels: ['E-Mail'] },
  ])('offers $labels with $inputs, in a browser: $isBrowser', async ({ isBrowser, inputs, labels }) => {
    expect((await start(inputs, isBrowser)).labels).toEqual(labels);
  });
});
