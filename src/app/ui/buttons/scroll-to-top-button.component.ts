/*
 * Listens to the scroll area of a page and decides from its position at rest whether the button is
 * there. Listening begins after the first rendering and ends with the component. A click asks the
 * same area to scroll to the top, which in turn hides the button through the scroll events.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, afterNextRender, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, fromEvent, tap } from 'rxjs';
import { prefersReducedMotion } from '../../core/common/helpers';
import { IconComponent } from '../icon/icon.component';

/** The page has come to rest when nothing has moved for so long. */
const REST = 100;
/**
 * In pixels: at 10 the page still counts as being at the top, at 11 the button appears.
 */
const SMALLEST_DISTANCE = 10;
/**
 * In milliseconds
 */
const DURATION = 500;

/** What the button needs of the toolkit's scroll area. */
interface ScrollArea {
  getScrollElement(): Promise<HTMLElement>;
  scrollToTop(duration?: number): Promise<void>;
}

/** Floats above a page that is scrolled down, and is out of the way while it moves. */
@Component({
  selector: 'app-scroll-to-top-button',
  imports: [IconComponent],
  template: `
    @if (isShown()) {
      <button type="button" aria-label="nach oben" (click)="scrollToTop()"><app-icon name="caret-up-bold" /></button>
    }
  `,
  styles: `
    button {
      position: absolute;
      right: var(--app-space-16);
      bottom: var(--app-space-16);
      z-index: 1;
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: var(--app-accent);
      box-shadow: var(--app-shadow-floating);
      color: var(--app-on-accent);
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScrollToTopButtonComponent {
  private readonly destroyRef = inject(DestroyRef);

  readonly area = input.required<ScrollArea>();
  /**
   * Changes with scroll events alone, so the button is absent until the page has been moved once.
   */
  protected readonly isShown = signal(false);

  constructor() {
    // The required `area` has no value yet in the constructor; reading it there would throw.
    afterNextRender(() => void this.followScrolling());
  }

  async scrollToTop(): Promise<void> {
    // With 0 the page jumps instead of gliding.
    await this.area().scrollToTop(prefersReducedMotion() ? 0 : DURATION);
  }

  private async followScrolling(): Promise<void> {
    const element = await this.area().getScrollElement();
    // Each event hides the button and starts the pause anew: events at 0, 60 and 120 ms lead to a
    // single look at the position, at 220 ms.
    fromEvent(element, 'scroll', { passive: true })
      .pipe(
        tap(() => this.isShown.set(false)),
        debounceTime(REST),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.isShown.set(element.scrollTop > SMALLEST_DISTANCE));
  }
}
