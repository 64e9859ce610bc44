import { ComponentRef, EnvironmentInjector, createComponent, inputBinding, outputBinding } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Driver, Side, driver } from 'driver.js';
import { filter } from 'rxjs';
import { prefersReducedMotion } from '../../core/common/helpers';
import { TourBubbleComponent } from './tour-bubble.component';
import { TourAnchor, TourStepName } from './tour.model';

interface TourContent {
  steps: TourStepName[];
  /** Those of the steps that can be shown at this moment, in their order. */
  anchorsOnScreen: () => TourAnchor[];
  doneButton: string;
}

/**
 * One run of the guided tour. The library darkens the page around an element and finds room for the bubble beside it;
 * the bubble and the way from step to step are ours.
 */
export class GuidedTour {
  private spotlight?: Driver;
  private bubble?: ComponentRef<TourBubbleComponent>;
  private shownStep?: TourStepName;

  constructor(
    private readonly injector: EnvironmentInjector,
    private readonly content: TourContent,
  ) {}

  /** Done when the user has left the tour. Gives the step shown last. */
  async run(): Promise<TourStepName | undefined> {
    const app = document.querySelector('ion-app');
    const focused = document.activeElement?.shadowRoot?.activeElement ?? document.activeElement;
    const pageChange = this.injector
      .get(Router)
      .events.pipe(filter(event => event instanceof NavigationEnd))
      .subscribe(() => this.leave());
    // Keeps clicks, focus and screen readers away from what lies in the dark.
    app?.toggleAttribute('inert', true);
    try {
      await new Promise<void>(ended => {
        this.spotlight = this.createSpotlight(ended);
        this.show(this.content.anchorsOnScreen()[0]);
      });
    } finally {
      this.leave();
      this.bubble?.destroy();
      pageChange.unsubscribe();
      app?.toggleAttribute('inert', false);
      (focused as HTMLElement | null)?.focus({ preventScroll: true });
    }
    return this.shownStep;
  }

  leave(): void {
    this.spotlight?.destroy();
  }

  private createSpotlight(onDestroyed: () => void): Driver {
    return driver({
      animate: !prefersReducedMotion(),
      duration: 300,
      overlayColor: 'var(--ion-backdrop-color)',
      overlayOpacity: 0.56,
      overlayClickBehavior: 'none',
      stagePadding: 8,
      stageRadius: 8,
      popoverOffset: 8,
      // The library's own ways of keeping clicks and focus would hold it on buttons that are inert.
      allowPageInteraction: true,
      focus: 'none',
      onDestroyed,
    });
  }

  private show(anchor: TourAnchor | undefined): void {
    if (!anchor) {
      this.leave();
      return;
    }
    const position = anchor.tourPosition();
    this.spotlight?.highlight({
      element: anchor.element,
      popover: {
        // The library knows "over", the centre of the window, but its types lack it.
        side: position === 'center' ? ('over' as Side) : position,
        align: 'center',
        onPopoverRender: ({ wrapper }) => this.fillBubble(wrapper, anchor),
      },
    });
  }

  private fillBubble(wrapper: HTMLElement, anchor: TourAnchor): void {
    const step = anchor.appTourStep();
    const { steps, anchorsOnScreen, doneButton } = this.content;
    const stepsOnScreen = anchorsOnScreen().map(other => other.appTourStep());
    const distanceTo = (other: TourAnchor) => steps.indexOf(other.appTourStep()) - steps.indexOf(step);
    this.bubble?.destroy();
    this.bubble = createComponent(TourBubbleComponent, {
      environmentInjector: this.injector,
      hostElement: wrapper,
      bindings: [
        inputBinding('title', anchor.title),
        inputBinding('text', anchor.text),
        inputBinding('step', () => stepsOnScreen.indexOf(step) + 1),
        inputBinding('stepCount', () => stepsOnScreen.length),
        inputBinding('doneButton', () => doneButton),
        outputBinding('backClicked', () => this.show(anchorsOnScreen().findLast(other => distanceTo(other) < 0))),
        outputBinding('forwardClicked', () => this.show(anchorsOnScreen().find(other => distanceTo(other) > 0))),
        outputBinding('closed', () => this.leave()),
      ],
    });
    this.bubble.changeDetectorRef.detectChanges();
    wrapper.querySelector<HTMLElement>('.forward')?.focus({ preventScroll: true });
    this.shownStep = step;
  }
}
