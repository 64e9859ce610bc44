/*
 * Draws the state of PreviewPhone over the app and reports the user's clicks back to it. It keeps
 * no state of its own: the splash screen, the home screen and the question each appear and vanish
 * with a signal of the phone, and reading those signals in the template is what refreshes this
 * OnPush component. The home screen covers the app as long as inFront holds a name. A click on a
 * notification only emits it on tappedNotification; PreviewPushMessages subscribes there, removes
 * the notification and brings the app back.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OverEverythingDirective } from './over-everything.directive';
import { PreviewPhone } from './preview-phone';

/** What a phone shows besides the app: splash screen, home screen with notifications, dialogs of the system. */
@Component({
  selector: 'app-preview-screen',
  imports: [OverEverythingDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (phone.splashScreen()) {
      <div class="splash"><img src="assets/pictures/valdoria/brand/logo-white.svg" alt="Valdoria Heltrava" /></div>
    }
    @if (phone.inFront(); as inFront) {
      <dialog appOverEverything class="home" aria-labelledby="preview-home" (cancel)="$event.preventDefault()">
        <h2 id="preview-home" class="globalFontMedium_22">{{ inFront }}</h2>
        <p class="globalFontRegular_16">Die Heltrava ist im Hintergrund.</p>
        @for (notification of phone.notifications(); track notification) {
          <button type="button" class="notification globalFontRegular_16" (click)="phone.tappedNotification.next(notification)">
            <svg aria-hidden="true"><use href="assets/icons.svg#bell-duotone" /></svg>
            {{ notification.body }}
          </button>
        }
        <button type="button" class="globalFontMedium_17 main" (click)="phone.returnToApp()">Heltrava öffnen</button>
      </dialog>
    }
    @if (phone.question(); as question) {
      <dialog appOverEverything class="question" aria-labelledby="preview-question" (cancel)="cancel($event)">
        <svg class="icon" aria-hidden="true"><use [attr.href]="'assets/icons.svg#' + question.icon" /></svg>
        <h2 id="preview-question" class="globalFontMedium_22">{{ question.title }}</h2>
        @if (question.subtitle) {
          <p class="globalFontMedium_16">{{ question.subtitle }}</p>
        }
        <p class="globalFontRegular_16">{{ question.text }}</p>
        @for (answer of question.answers; track answer.value) {
          <button type="button" class="globalFontMedium_17" [class.main]="$first" (click)="phone.answer(answer.value)">
            {{ answer.label }}
          </button>
        }
      </dialog>
    }
  `,
  styles: `
    .splash {
      position: fixed;
      inset: 0;
      z-index: 100000;
      display: grid;
      place-items: center;
      background: var(--app-accent);
    }
    .splash img {
      width: 200px;
    }
    dialog {
      box-sizing: border-box;
      border: 0;
      color: var(--app-text);
      font-family: var(--app-font);
      text-align: center;
    }
    h2,
    p {
      margin: 0 0 var(--app-space-8);
    }
    h2 {
      color: var(--app-text-title);
    }
    button {
      display: block;
      width: 100%;
      min-height: 48px;
      margin-top: var(--app-space-16);
      padding: 0 var(--app-space-16);
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
      background: var(--app-surface);
      color: var(--app-link);
      cursor: pointer;
    }
    button.main {
      border-color: var(--app-accent);
      background: var(--app-accent);
      color: var(--app-on-accent);
    }
    button:focus-visible {
      outline: 3px solid var(--app-focus);
      outline-offset: 2px;
    }
    .question {
      width: min(100% - 24px, 400px);
      padding: var(--app-space-24);
      border-radius: var(--app-radius-large);
      background: var(--app-surface);
      box-shadow: var(--app-shadow-dialog);
    }
    .question::backdrop {
      background: var(--app-backdrop);
    }
    .icon {
      width: 56px;
      height: 56px;
      margin-bottom: var(--app-space-16);
      color: var(--app-accent);
    }
    .home {
      width: 100%;
      max-width: none;
      height: 100%;
      max-height: none;
      padding: 20vh max(var(--app-space-24), 50% - 200px) var(--app-space-24);
      background: var(--app-surface-info);
    }
    .notification {
      display: flex;
      align-items: center;
      gap: var(--app-space-16);
      padding: var(--app-space-16);
      color: var(--app-text);
      text-align: start;
    }
    .notification svg {
      flex: none;
      width: 24px;
      height: 24px;
    }
  `,
})
export class PreviewScreenComponent {
  /**
   * The template writes to the phone only through its methods and the tappedNotification subject.
   * Notifications must be passed on as the same objects, because the list is later filtered by
   * identity. Answers are tracked by value, so the values within one question have to differ.
   */
  protected readonly phone = inject(PreviewPhone);

  /**
   * Handles the Escape key on a question by choosing its last answer. For the rating that is
   * 'none', for the biometric check 'cancel', and for the health record 'logError', so there
   * Escape ends the record with an error.
   */
  protected cancel(event: Event): void {
    // Keeps the browser from closing the dialog element by itself. The element goes away when the
    // question signal is cleared, so screen and phone cannot disagree about whether a question is
    // open.
    event.preventDefault();
    // Answering also settles the promise that ask returned; otherwise its caller would go on
    // waiting.
    this.phone.cancelQuestion();
  }
}
