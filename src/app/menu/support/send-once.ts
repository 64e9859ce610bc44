import { inject } from '@angular/core';
import { AppFeedback, AppSupportRequest } from '../../backend/app-support/app-support.model';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';

type Message = AppFeedback | AppSupportRequest;

/** What the person has written. Logs and network may be others at the second try. */
function keyOf(message: Message): string {
  const withLogs = 'logs' in message;
  return JSON.stringify({ ...message, appClientConfiguration: undefined, additionalClientData: undefined, logs: withLogs });
}

/** Whoever has left the form meanwhile, and sends the same message again, gets the answer to the first one. */
export function sendOnce<M extends Message>(send: (message: M) => Promise<unknown>): (message: M) => Promise<void> {
  const onTheirWay = new Map<string, Promise<unknown>>();
  // The next person may write the same words.
  inject(DataOwnerService).personChanged$.subscribe(() => onTheirWay.clear());
  return async message => {
    const key = keyOf(message);
    const sending = onTheirWay.get(key) ?? send(message);
    onTheirWay.set(key, sending);
    try {
      await sending;
    } finally {
      if (onTheirWay.get(key) === sending) {
        onTheirWay.delete(key);
      }
    }
  };
}
