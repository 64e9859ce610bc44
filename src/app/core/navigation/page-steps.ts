import { DestroyRef, ElementRef, inject } from '@angular/core';

/**
 * For what only the present page waits for. Each call begins a step and gives its signal, which aborts when the user
 * leaves the page (it may live on behind the next one), when the component vanishes, and when its next step begins.
 */
export function followSteps(): () => AbortSignal {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let step = new AbortController();
  const end = () => step.abort();
  inject(DestroyRef).onDestroy(end);
  return () => {
    end();
    step = new AbortController();
    host.closest('.ion-page')?.addEventListener('ionViewWillLeave', end, { signal: step.signal });
    return step.signal;
  };
}
