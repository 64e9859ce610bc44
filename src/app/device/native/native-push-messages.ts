/*
 * Connects the app with the phone's push service. Permission is asked for through one plugin,
 * while registration and messages go through another. The token is not a result of register(): it
 * arrives at the listener that listen() attaches, as does a failed registration.
 */
import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { PushListeners, PushMessages } from '../push-messages';

/** The app's own plugin. */
const settings = registerPlugin<{ requestPushPermission(): Promise<unknown> }>('SettingsPlugin');

@Injectable()
export class NativePushMessages extends PushMessages {
  isAvailable(): boolean {
    return true;
  }
  requestPermission(): Promise<unknown> {
    return settings.requestPushPermission();
  }
  async register(): Promise<void> {
    const { PushNotifications } = await import('@capacitor/push-notifications');
    await PushNotifications.register();
  }
  /** The plugin keeps the tap that started the app until somebody listens. */
  async listen({ token, registrationError, received, tapped }: PushListeners): Promise<void> {
    const { PushNotifications } = await import('@capacitor/push-notifications');
    await PushNotifications.addListener('registration', ({ value }) => token(value));
    await PushNotifications.addListener('registrationError', registrationError);
    await PushNotifications.addListener('pushNotificationReceived', received);
    // Attached last: a kept tap may be delivered at once, and by then the other three listeners
    // are in place.
    await PushNotifications.addListener('pushNotificationActionPerformed', tapped);
  }
}
