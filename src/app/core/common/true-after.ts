import { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, timer } from 'rxjs';

/** For parts of a page that would only disturb while it moves in. */
export function trueAfter(milliseconds: number): Signal<boolean> {
  return toSignal(timer(milliseconds).pipe(map(() => true)), { initialValue: false });
}
