import { EnvironmentInjector, Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetShowHowTo } from '../../core/app-state/app.actions';
import { Logger } from '../../core/logging/logger';
import { DialogQueueService } from '../../core/overlay/dialog-queue.service';
import { TourAnchor, TourStepName } from './tour.model';

interface TourCircumstances {
  doneButton: string;
  /** Asked once more when the tour has been loaded: the user may have gone on meanwhile. */
  isDue: () => boolean;
}

/** Leads a new user through the app, one explained element after another. */
@Injectable({ providedIn: 'root' })
export class GuidedTourService {
  static readonly COMPONENT_NAME = 'GuidedTourService';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly logger = inject(Logger);
  private readonly dialogs = inject(DialogQueueService);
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
  start(steps: TourStepName[], circumstances: TourCircumstances): Promise<void> {
    return (this.running ??= this.lead(steps, circumstances)
      .catch(error => this.logger.error(GuidedTourService.COMPONENT_NAME, 'The guided tour failed', error))
      .finally(() => (this.running = undefined)));
  }

  /** True when a tour was on the screen. */
  close(): boolean {
    const wasOpen = this.leaveTour !== undefined;
    this.leaveTour?.();
    return wasOpen;
  }

  private async lead(steps: TourStepName[], { doneButton, isDue }: TourCircumstances): Promise<void> {
    const { GuidedTour } = await import('./guided-tour');
    const anchorsOnScreen = () => this.anchorsOnScreen(steps);
    if (!isDue() || anchorsOnScreen().length === 0) {
      return;
    }
    const tour = new GuidedTour(this.injector, { steps, anchorsOnScreen, doneButton });
    this.leaveTour = () => tour.leave();
    const lastStep = await this.dialogs.showAtOnce(() => tour.run()).finally(() => (this.leaveTour = undefined));
    this.webtrekk.trackAction(`HowTo.${lastStep}`);
    this.store.dispatch(new SetShowHowTo(false));
  }

  /**
   * A page that was left may stay in the document, with anchors of the same steps. The toolkit hides a page from screen
   * readers while the menu or a modal page covers it.
   */
  private anchorsOnScreen(steps: TourStepName[]): TourAnchor[] {
    const shown = [...this.anchors].filter(({ element }) => element.getClientRects().length > 0 && !element.closest('[aria-hidden=true]'));
    return steps.flatMap(step => shown.find(anchor => anchor.appTourStep() === step) ?? []);
  }
}
