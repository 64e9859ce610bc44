/*
 * Tries the filled and the outlined button inside a real form, as their work with the return key
 * and with the focus shows only there. The page below writes clicks and submissions into one list,
 * so the tests can check their order as well. Every test begins with `start`, which waits until
 * the toolkit has added its own submit button to the form.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ButtonRowContainerComponent } from './button-row-container.component';
import { PrimaryButtonComponent } from './primary-button.component';
import { SecondaryButtonComponent } from './secondary-button.component';

/**
 * The label mixes harmless mark-up with a script to see what the sanitiser keeps. The plain input
 * is the field that holds the focus in the last test.
 */
@Component({
  imports: [ButtonRowContainerComponent, PrimaryButtonComponent, SecondaryButtonComponent],
  template: `
    <form (submit)="note($event)">
      <input />
      <app-button-row-container type="first" space="above">
        <app-primary-button
          id="send"
          type="submit"
          label="Jetzt<br>senden<script>alert(1)</script>"
          [disabled]="isIncomplete()"
          (onClickEvent)="events.push('send')"
        />
      </app-button-row-container>
      <app-secondary-button id="abort" label="Abbrechen" (onClickEvent)="events.push('abort')" />
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class FormPage {
  readonly events: string[] = [];
  readonly isIncomplete = signal(false);
  note(event: Event) {
    // Without this the browser would go on to send the form and leave the page.
    event.preventDefault();
    this.events.push('submit');
  }
}

describe('large buttons', () => {
  async function start() {
    vi.spyOn(console, 'warn').mockReturnValue(); // the sanitiser tells of the script
    const fixture = TestBed.createComponent(FormPage);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    const button = (id: string) => element.querySelector<HTMLElement>(`ion-button#${id}`)!;
    await vi.waitUntil(() => element.querySelector('form > button')); // by which the toolkit submits the form
    return { fixture, element, button, events: fixture.componentInstance.events };
  }

  // Gives `console.warn` back, which `start` has silenced.
  afterEach(() => vi.restoreAllMocks());

  it('show their label as sanitised mark-up and keep their id for the button alone', async () => {
    const { element, button } = await start();
    expect(button('send').querySelector('span')?.innerHTML).toBe('Jetzt<br>senden');
    // One match for each inner button; an id left on a host element would raise the number.
    expect(element.querySelectorAll('#send, #abort')).toHaveLength(2);
  });

  it('report each click, and a submit button also submits its form', async () => {
    const { button, events } = await start();
    button('abort').click();
    button('send').click();
    // "abort" has the type "button" and so brings no "submit". For "send" the click is reported
    // first, and the submission follows from it.
    expect(events).toEqual(['abort', 'send', 'submit']);
  });

  it('leave the return key to the form while they are disabled, so that the page can tell what is missing', async () => {
    const { fixture, element, events } = await start();
    fixture.componentInstance.isIncomplete.set(true);
    await fixture.whenStable();
    // This is the hidden button of `PrimaryButtonComponent`. It has no binding to `disabled`, and
    // the return key in a field acts like a click on it.
    const pressedByReturnKey = element.querySelector<HTMLElement>('button[type=submit]')!;
    pressedByReturnKey.click();
    // "send" is missing because the click does not pass through the toolkit's button, where
    // `onClickEvent` is emitted.
    expect(events).toEqual(['submit']);
  });

  it.each([{ isIncomplete: false }, { isIncomplete: true }])(
    'leave the field before them when mouse or finger let go: %o',
    async ({ isIncomplete }) => {
      const { fixture, element, button } = await start();
      fixture.componentInstance.isIncomplete.set(isIncomplete);
      await fixture.whenStable();
      const field = element.querySelector<HTMLInputElement>('input')!;
      field.focus();
      // The toolkit takes a disabled button out of the pointer's way.
      const pressed = isIncomplete ? button('send').parentElement! : button('send').shadowRoot!.querySelector('button')!;
      // Returns false when a listener has prevented the default, which works only with
      // `cancelable`. With `composed` the event leaves the shadow root and reaches the host, where
      // the listeners are.
      const send = (type: string) => pressed.dispatchEvent(new MouseEvent(type, { bubbles: true, composed: true, cancelable: true }));
      const isMouseSimulated = send('pointerdown'); // browsers do it after a tap, unless somebody prevents it
      const isFieldLeftTooEarly = send('mousedown');
      expect([isMouseSimulated, isFieldLeftTooEarly, document.activeElement]).toEqual([true, false, field]);
      send('mouseup');
      // An enabled button has taken the focus itself; with a disabled one the field has merely
      // lost it.
      expect(document.activeElement).not.toBe(field);
    },
  );
});
