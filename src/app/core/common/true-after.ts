import { DestroyRef, Signal, inject, signal } from '@angular/core';

/** For parts of a page that would only disturb while it moves in. */
export function trueAfter(milliseconds: number): Signal<boolean> {
  const isOver = signal(false);
  const timer = setTimeout(() => isOver.set(true), milliseconds);
  inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  return isOver.asReadonly();
}
