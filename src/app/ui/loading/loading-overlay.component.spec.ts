/*
 * Runs the overlay in a hand-built frame and checks two things: which neighbours are inert while
 * it is shown, and where the focus goes afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { LoadingService } from '../../core/overlay/loading.service';
import { LoadingOverlayComponent } from './loading-overlay.component';

describe('LoadingOverlayComponent', () => {
  it.each([
    { page: 'stays', heir: 'button' },
    { page: 'opens meanwhile', opening: '<div class="ion-page"><h1>Postfach</h1></div>', heir: 'h1' },
    { page: 'was just opening', entering: '<div class="ion-page"><h1>Postfach</h1></div>', heir: 'h1' },
  ])('shuts off everything beside it but the toasts, and leaves the focus to the $heir when the page $page', async change => {
    const { opening = '', entering = '', heir } = change;
    const frame = document.createElement('div');
    frame.innerHTML = `
      <main><div class="ion-page"><h1>Einreichen</h1><button>Senden</button></div>${entering}</main>
      <app-toast-outlet></app-toast-outlet><aside inert></aside>
    `;
    document.body.append(frame);
    const fixture = TestBed.createComponent(LoadingOverlayComponent);
    // The overlay blocks the children of its own parent, so its host must stand in the frame
    // before loading starts.
    frame.append(fixture.nativeElement);
    const inert = () => Array.from(frame.children, element => element.hasAttribute('inert'));
    const button = frame.querySelector('button')!;
    button.focus();

    const loading = TestBed.inject(LoadingService);
    // Only the performance clock is faked, so the awaits below still run on real timers.
    vi.useFakeTimers({ toFake: ['performance'] });
    await loading.presentLoading(0);
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain('Bitte warten');
    frame.append(document.createElement('ion-modal'));
    // Mutation observers report in a microtask, so the added modal is not inert until this await.
    await Promise.resolve();
    expect(inert()).toEqual([true, false, true, false, true]);
    button.blur(); // browsers do it by themselves
    frame.querySelector('main')!.insertAdjacentHTML('beforeend', opening);
    frame.querySelector('.ion-page')!.classList.toggle('ion-page-hidden', opening !== '');

    vi.advanceTimersByTime(300);
    await loading.dismissLoading();
    await fixture.whenStable();
    vi.useRealTimers();
    // The aside was inert before loading began and must stay so; the others are released.
    expect(inert()).toEqual([false, false, true, false, false]);
    // The last match counts, because the page that was left still has an h1 of its own.
    expect(document.activeElement).toBe([...frame.querySelectorAll(heir)].at(-1));
    frame.remove();
  });
});
