/*
 * Tests the toast outlet from the outside: toasts are requested through ToasterService, and the
 * checks look at the dialog, its buttons and the plain toast in the rendered element. Every test
 * begins with start(), which completes the dialog element, sets up the app and returns helpers
 * that wait until the view is stable. Covered are the order of the answers, closing without an
 * answer, the position of plain toasts, and who gets to hear the Escape key.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { SetMenuIsOpen } from '../../core/session-state/session.actions';
import { ToastOutletComponent } from './toast-outlet.component';

/** What the test's document lacks of a modal dialog. */
function completeDialogs(): void {
  Object.assign(HTMLDialogElement.prototype, {
    showModal(this: HTMLDialogElement) {
      this.open = true;
    },
    close(this: HTMLDialogElement) {
      this.open = false;
    },
  });
}

describe('ToastOutletComponent', () => {
  async function start() {
    // Comes before the component is created, because its render effect calls showModal() and
    // close() on the dialog.
    completeDialogs();
    startTestApp([{ provide: WebtrekkService, useValue: { trackPage: vi.fn() } }]);
    const fixture = TestBed.createComponent(ToastOutletComponent);
    const element: HTMLElement = fixture.nativeElement;
    const dialog = element.querySelector('dialog')!;
    // Waiting for stability lets the render effect run, which opens or closes the dialog.
    const show = async (present: (toaster: ToasterService) => void) => {
      present(TestBed.inject(ToasterService));
      await fixture.whenStable();
    };
    const labels = () => Array.from(dialog.querySelectorAll('ion-button'), button => button.textContent?.trim());
    const press = async (label: string) => {
      // An aria-label wins over the text, so the close icon is found as 'schließen'. A label that
      // matches nothing clicks nothing, and only the expectations that follow would notice.
      Array.from(dialog.querySelectorAll<HTMLElement>('ion-button, button'))
        .find(button => (button.ariaLabel ?? button.textContent)?.trim() === label)
        ?.click();
      await fixture.whenStable();
    };
    return { fixture, element, dialog, show, labels, press };
  }

  // The first case passes empty labels and so gets the standard texts Ja and Nein. In the second,
  // no is the usual answer: Behalten moves to the front, and pressing it must report no, which
  // shows that label and action change places together.
  it.each([
    { yesIsDefault: true, yes: '', no: '', buttons: ['Ja', 'Nein'], first: 'yes' },
    { yesIsDefault: false, yes: 'Löschen', no: 'Behalten', buttons: ['Behalten', 'Löschen'], first: 'no' },
  ])('puts the usual answer first: $buttons', async ({ yesIsDefault, yes, no, buttons, first }) => {
    const { dialog, show, labels, press } = await start();
    const answers: string[] = [];
    const answer = (name: string) => () => answers.push(name);
    await show(toaster =>
      toaster.presentToastWithYesNoButtons('Seite löschen?', '', 'Page', answer('yes'), answer('no'), yes, no, yesIsDefault),
    );
    expect(dialog.open).toBe(true);
    // Follows aria-labelledby to the element it names, so the test fails if the id points nowhere.
    expect(dialog.querySelector(`#${dialog.getAttribute('aria-labelledby')}`)?.textContent).toBe('Seite löschen?');
    expect(labels()).toEqual(buttons);
    await press(buttons[0]!);
    // Compares the whole list, so a second callback or a repeated one would fail as well.
    expect(answers).toEqual([first]);
    expect(dialog.open).toBe(false);
  });

  it('closes a question with the close icon and with Escape, without an answer', async () => {
    const { fixture, dialog, show, press } = await start();
    const answer = vi.fn();
    await show(toaster => toaster.presentToastWithYesNoButtons('Abmelden?', '', 'Page', answer, answer));
    await press('schließen');
    expect(dialog.open).toBe(false);
    await show(toaster => toaster.presentToastWithYesNoButtons('Abmelden?', '', 'Page', answer, answer));
    // Stands for Escape in an open dialog. Nothing here closes the dialog as a browser would, so
    // it closes only because the toast is gone and the render effect reacts to that.
    dialog.dispatchEvent(new Event('cancel'));
    await fixture.whenStable();
    expect(dialog.open).toBe(false);
    // The same mock serves as yes and as no, so one check covers both answers after both ways of
    // closing.
    expect(answer).not.toHaveBeenCalled();
  });

  it('shows a notice without buttons, named by its message when it has no title', async () => {
    const { dialog, show, labels } = await start();
    await show(toaster => toaster.presentToastWithCloseButton('', 'Die Nummer steht auf dem <b>Versicherungsschein</b>.', 'Page', true));
    expect(labels()).toEqual([]);
    expect(dialog.className).toBe('toast-top-header-center');
    // The title is empty, so the name must come from the message, whose markup has to survive as
    // well.
    expect(dialog.querySelector(`#${dialog.getAttribute('aria-labelledby')}`)?.innerHTML).toContain('<b>Versicherungsschein</b>');
  });

  it.each([
    { url: '/tabs/home', isMenuOpen: false, position: 'toast-top-center' },
    { url: '/tabs/home', isMenuOpen: true, position: 'toast-top-center-no-tab' },
    { url: '/record-submission', isMenuOpen: false, position: 'toast-top-center-no-tab' },
    { url: '/login', isMenuOpen: false, position: 'toast-top-center-no-tab' },
  ])(
    'shows a notice in the middle of the page, also when that has changed: $url, menu $isMenuOpen',
    async ({ url, isMenuOpen, position }) => {
      const { fixture, element, show } = await start();
      // Shown before the navigation and the menu change, so the position must follow them and not
      // merely be right at the start.
      await show(toaster => toaster.presentToast('', 'Gesendet'));
      const router = TestBed.inject(Router);
      // A catch-all route without a component lets the router accept each of the URLs.
      router.resetConfig([{ path: '**', children: [] }]);
      await router.navigateByUrl(url);
      TestBed.inject(Store).dispatch(new SetMenuIsOpen(isMenuOpen));
      await fixture.whenStable();
      expect(element.querySelector('app-plain-toast')?.classList).toContain(position);
    },
  );

  it('closes a plain toast by a tap or by Escape, which nobody else hears while a toast is open', async () => {
    const { fixture, element, show, press } = await start();
    const toast = () => element.querySelector<HTMLElement>('app-plain-toast');
    const heard = vi.fn();
    // Listens at the document while the key is sent from the body. The outlet catches it earlier,
    // in the capture phase at the window, and can stop it before it gets here.
    document.addEventListener('keydown', heard);
    const escape = async () => {
      document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
      await fixture.whenStable();
    };
    await show(toaster => toaster.presentToast('', 'Erster', 'Error'));
    await show(toaster => toaster.presentToast('', 'Zweiter', 'Info'));
    const newest = toast();
    // The later toast is shown first, and the earlier one waits behind it.
    expect(newest?.textContent).toContain('Zweiter');
    newest?.click();
    await fixture.whenStable();
    expect(toast()?.textContent).toContain('Erster');
    expect(toast()).not.toBe(newest); // a second click must not hit this one
    await escape();
    expect(toast()).toBeNull();
    await show(toaster => toaster.presentToastWithCloseButton('Hinweis', '', 'Page'));
    await escape(); // the browser closes the dialog, the toolkit would close the page below
    expect(heard).not.toHaveBeenCalled();
    await press('schließen');
    // No toast is left, so the key has to pass this time. Once in total, after three presses,
    // means that the two earlier ones were held back.
    await escape();
    expect(heard).toHaveBeenCalledOnce();
    document.removeEventListener('keydown', heard);
  });
});
