/*
 * Turns a signal that holds a form control into a signal of something read from that control.
 */
import { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { filter, map, startWith, switchMap } from 'rxjs';
import { isDefined } from '../../core/common/helpers';

/** What `read` finds in a form control, after each of its changes. */
export function followControl<T>(
  control: Signal<AbstractControl | undefined>,
  read: (control: AbstractControl) => T,
): Signal<T | undefined> {
  // `startWith` reads a control at once, not only at its first event, and `switchMap` drops the
  // previous control when another comes. Without an injector of its own this must run in an
  // injection context, such as a field initialiser.
  return toSignal(
    toObservable(control).pipe(
      filter(isDefined),
      switchMap(current =>
        current.events.pipe(
          startWith(undefined),
          map(() => read(current)),
        ),
      ),
    ),
  );
}
