/*
 * Four RxJS subjects form a small bus between whatever raises a button press and whatever reacts
 * to it. Each public method logs the name of its event and then pushes an empty object through its
 * subject. A plain Subject keeps nothing, so a listener that subscribes after an emit does not
 * hear of it.
 */
import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { Logger } from '../logging/logger';

type EmptyRecord = Record<string, never>;

/** Carries the hardware back button of the recording pages and the buttons of button toasts to their listeners. */
@Injectable({ providedIn: 'root' })
export class EventEmitterService {
  static readonly COMPONENT_NAME = 'EventEmitterService';

  private readonly logger = inject(Logger);

  readonly backButtonClicked = new Subject<EmptyRecord>();
  readonly yesNoToastAbort = new Subject<EmptyRecord>();
  readonly yesNoToastCancel = new Subject<EmptyRecord>();
  readonly yesNoToastOk = new Subject<EmptyRecord>();

  emitBackButtonClicked(): void {
    this.emit('BackButtonClicked', this.backButtonClicked);
  }

  emitYesNoToastAbort(): void {
    this.emit('YesNoToastAbort', this.yesNoToastAbort);
  }

  emitYesNoToastCancel(): void {
    this.emit('YesNoToastCancel', this.yesNoToastCancel);
  }

  emitYesNoToastOk(): void {
    this.emit('YesNoToastOk', this.yesNoToastOk);
  }

  private emit(name: string, event: Subject<EmptyRecord>): void {
    this.logger.log(EventEmitterService.COMPONENT_NAME, `Emit ${name}`);
    // A Subject calls its subscribers synchronously, so they run before the emitting method
    // returns.
    event.next({});
  }
}
