/** A push message; only the fields that the app reads. */
export interface PushNotificationPayload {
  body?: string;
  data?: { TARGET?: string; SUBMISSION_ID?: string; SERVICE_REQUEST_ID?: string; MESSAGE_TYPE?: string };
}

/** A tap on a message. */
export interface PushTapEvent {
  notification?: PushNotificationPayload;
}

export interface PushListeners {
  token: (token: string | undefined) => void;
  registrationError: (error: unknown) => void;
  received: (message: PushNotificationPayload) => void;
  /** Also told about the tap that started the app, once the listener is there. */
  tapped: (event: PushTapEvent) => void;
}

/** The platform's push service. There is none in a browser. */
export abstract class PushMessages {
  abstract isAvailable(): boolean;
  /** Asks the user where needed; the answer is only logged. */
  abstract requestPermission(): Promise<unknown>;
  /** Completes when the platform has accepted the request; a token follows to the listener. */
  abstract register(): Promise<void>;
  abstract listen(listeners: PushListeners): Promise<void>;
}
