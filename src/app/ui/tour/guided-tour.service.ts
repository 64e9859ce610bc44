import { EnvironmentInjector, Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetShowHowTo } from '../../core/app-state/app.actions';
import { Logger } from '../../core/logging/logger';
import { TourAnchor, TourStepName } from './tour.model';

/** Leads a new user through the app, one explained element after another. */
@Injectable({ providedIn: 'root' })
export class GuidedTourService {
  static readonly COMPONENT_NAME = 'GuidedTourService';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly logger = inject(Logger);
  private readonly injector = inject(EnvironmentInjector);
  private readonly anchors = new Set<TourAnchor>();
  private running?: Promise<void>;
  private leaveTour?: () => void;

  /** What it gives takes the anchor away again. */
  addAnchor(anchor: TourAnchor): () => void {
    this.anchors.add(anchor);
    return () => this.anchors.delete(anchor);
  }

  /**
   * Skips each step whose element is not on the screen, and done when the tour has ended. A tour of which nothing could
   * be shown stays due.
   */
  start(steps: TourStepName[], texts: { doneButton: string }): Promise<void> {
    return (this.running ??= this.lead(steps, texts.doneButton)
      .catch(error => this.logger.error(GuidedTourService.COMPONENT_NAME, 'The guided tour failed', error))
      .finally(() => (this.running = undefined)));
  }

  /** True when a tour was on the screen. */
  close(): boolean {
    const wasOpen = this.leaveTour !== undefined;
    this.leaveTour?.();
    return wasOpen;
  }

  private async lead(steps: TourStepName[], doneButton: string): Promise<void> {
    const { GuidedTour } = await import('./guided-tour');
    const anchorsOnScreen = () => this.anchorsOnScreen(steps);
    const tour = new GuidedTour(this.injector, { steps, anchorsOnScreen, doneButton });
    this.leaveTour = () => tour.leave();
    const lastStep = await tour.run().finally(() => (this.leaveTour = undefined));
    if (lastStep) {
      this.webtrekk.trackAction(`HowTo.${lastStep}`);
      this.store.dispatch(new SetShowHowTo(false));
    }
  }

  /** A page that was left may stay in the document, with anchors of the same steps. */
  private anchorsOnScreen(steps: TourStepName[]): TourAnchor[] {
    const shown = [...this.anchors].filter(({ element }) => element.getClientRects().length > 0);
    return steps.flatMap(step => shown.find(anchor => anchor.appTourStep() === step) ?? []);
  }
}
