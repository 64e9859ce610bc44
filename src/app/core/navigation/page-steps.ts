import { DestroyRef, ElementRef, inject } from '@angular/core';

const NEXT_STEP = 'The next step of the page has begun';
const PAGE_LEFT = 'The page was left';

/** Whether the page was left during the step. Its next step ends the signal, too, but the user is still there. */
export const hasLeftPage = (step?: AbortSignal): boolean => !!step?.aborted && step.reason !== NEXT_STEP;

/** Not when the page is left first, or was left already. */
export function onNextStep(step: AbortSignal | undefined, action: () => void): void {
  step?.addEventListener('abort', () => hasLeftPage(step) || action(), { once: true });
}

/**
 * For what only the present page waits for. Each call begins a step and gives its signal, which aborts when the user
 * leaves the page (it may live on behind the next one), when the component vanishes, and when its next step begins.
 */
export function followSteps(): () => AbortSignal {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let step = new AbortController();
  const end = () => step.abort(PAGE_LEFT);
  inject(DestroyRef).onDestroy(end);
  return () => {
    step.abort(NEXT_STEP);
    step = new AbortController();
    host.closest('.ion-page')?.addEventListener('ionViewWillLeave', end, { signal: step.signal });
    return step.signal;
  };
}
