import { PushNotificationPayload } from '../push-messages';
import { PreviewPhone } from './preview-phone';
import { PreviewPushMessages } from './preview-push-messages';
import { PreviewSettings, changePreviewSettings } from './preview-settings';

declare global {
  interface Window {
    heltravaPreview?: PreviewHook;
  }
}

/**
 * What a developer at the browser's console, or a test, does to the preview's phone:
 *
 *     heltravaPreview.push({ body: 'Ihre Abrechnung ist da', data: { TARGET: 'DOCUMENT' } })
 */
export class PreviewHook {
  constructor(
    private readonly phone: PreviewPhone,
    private readonly messages: PreviewPushMessages,
  ) {}

  /** A push message arrives. While the app is in the background, it waits as a notification. */
  push(message: PushNotificationPayload): Promise<void> {
    return this.messages.push(message);
  }
  /** The user taps this message, or the latest notification. */
  tap(message?: PushNotificationPayload): Promise<void> {
    return this.messages.tap(message);
  }
  /** The hardware back button is pressed. What lies over the app takes it for itself, as it takes the Escape key. */
  back(): void {
    const over = [...document.querySelectorAll('dialog[appOverEverything][open]')].at(-1);
    if (over) {
      over.dispatchEvent(new Event('cancel', { cancelable: true }));
    } else {
      this.phone.backButton.next();
    }
  }
  pause(): void {
    this.phone.leaveApp();
  }
  resume(): void {
    this.phone.returnToApp();
  }
  network(isOn: boolean): void {
    this.phone.switchNetwork(isOn);
  }
  /** Answers the open biometric prompt, or the next one. */
  fingerprint(answer: 'ok' | 'cancel' | 'wrong'): void {
    this.phone.answer(answer);
  }
  /** Changes the phone for good, as in `device({ platform: 'ios', biometrics: 'face' })`, and starts the app again. */
  device(changes: Partial<PreviewSettings>): void {
    changePreviewSettings(changes);
    location.assign(location.pathname);
  }
}
