import { TestBed } from '@angular/core/testing';
import { LoadingService } from '../../core/overlay/loading.service';
import { LoadingOverlayComponent } from './loading-overlay.component';

describe('LoadingOverlayComponent', () => {
  it('shuts off everything beside it but the toasts, and gives the focus back', async () => {
    const frame = document.createElement('div');
    frame.innerHTML = '<main><button>Senden</button></main><app-toast-outlet></app-toast-outlet><aside inert></aside>';
    document.body.append(frame);
    const fixture = TestBed.createComponent(LoadingOverlayComponent);
    frame.append(fixture.nativeElement);
    const inert = () => Array.from(frame.children, element => element.hasAttribute('inert'));
    const button = frame.querySelector('button')!;
    button.focus();

    const loading = TestBed.inject(LoadingService);
    vi.useFakeTimers({ toFake: ['performance'] });
    await loading.presentLoading(0);
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain('Bitte warten');
    frame.append(document.createElement('ion-modal'));
    await Promise.resolve();
    expect(inert()).toEqual([true, false, true, false, true]);
    button.blur(); // browsers do it by themselves

    vi.advanceTimersByTime(300);
    await loading.dismissLoading();
    await fixture.whenStable();
    vi.useRealTimers();
    expect(inert()).toEqual([false, false, true, false, false]);
    expect(document.activeElement).toBe(button);
    frame.remove();
  });
});
