import { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { map } from 'rxjs';

/** For the button that sends the form. Also true while a field is still being checked. */
export function isIncomplete(form: AbstractControl): Signal<boolean> {
  return toSignal(form.events.pipe(map(() => !form.valid)), { initialValue: true });
}
