import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { combineLatest, filter } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { sleep } from '../../core/common/helpers';
import { once } from '../../core/common/once';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { SUPPORT_CONTACT_FORM_ROUTE_URL } from '../../core/navigation/route-paths';
import { DialogQueueService } from '../../core/overlay/dialog-queue.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { RequestAppRatingDialog, SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { AppRating } from '../../device/other-apps/app-rating';
import { EyecatcherPopoverService } from '../../notices/eyecatcher-popover.service';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { UsesCounterService } from './uses-counter.service';

const USES_UNTIL_PROMPT = 5;
/** Until then the user sees the outcome of what was just done. */
const TIME_UNTIL_PROMPT = 3000;
const SUPPORT_TOPIC = { id: 'negativeAppRating' };

/**
 * Asks for a rating in the store after a success, once the user knows the app. Whoever does not like it is led to the
 * contact form instead.
 */
@Injectable({ providedIn: 'root' })
export class AppRateService {
  static readonly COMPONENT_NAME = 'AppRateService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly dialogs = inject(DialogQueueService);
  private readonly notices = inject(EyecatcherPopoverService);
  private readonly modalController = inject(ModalController);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly usesCounter = inject(UsesCounterService);
  private readonly appRating = inject(AppRating);

  private hasAsked = false;

  /** What was requested while nobody was signed in waits for the next login. */
  readonly initialize = once(async () => {
    combineLatest([this.store.select(SessionState.userLoggedIn), this.store.select(SessionState.appRatingDialogRequested)])
      .pipe(filter(([isLoggedIn, isRequested]) => isLoggedIn && isRequested))
      .subscribe(() => void this.requestAppRating());
  });

  async requestAppRating(): Promise<void> {
    this.store.dispatch(new RequestAppRatingDialog(false));
    if (this.featureToggles.featureDisabled('appRating') || this.store.selectSnapshot(SessionState.isDesktop)) {
      return;
    }
    this.store.dispatch(new SetSelectedSupportTopic(SUPPORT_TOPIC));
    const visit = this.dataOwner.startVisit();
    await sleep(TIME_UNTIL_PROMPT);
    const hasStore = this.appRating.isAvailable() && !!this.store.selectSnapshot(SessionState.getAppVersionCheckResult);
    if (hasStore && visit.isCurrent() && (await this.usesCounter.countUse()) >= USES_UNTIL_PROMPT) {
      await this.dialogs.showInTurn(() => this.prompt(visit));
    }
  }

  /** Once in a run. A busy user is asked after another success. */
  private async prompt(visit: Visit): Promise<void> {
    if (!this.hasAsked && (await this.isUserFree()) && visit.isCurrent()) {
      this.hasAsked = true;
      // Other dialogs do not wait for it: not every store tells when its own has closed.
      void this.askStore(visit);
    }
  }

  private async isUserFree(): Promise<boolean> {
    return (
      this.notices.mayShowNext() &&
      this.store.selectSnapshot(SessionState.appActive) &&
      !(await this.modalController.getTop()) &&
      (await this.routingHandler.mayLeavePage())
    );
  }

  private async askStore(visit: Visit): Promise<void> {
    try {
      if ((await this.appRating.requestReview()) === 'negative' && visit.isCurrent()) {
        await this.negativeFeedbackAction();
      }
    } catch (error) {
      this.logger.log(AppRateService.COMPONENT_NAME, 'The store did not ask for a rating', error);
    }
  }

  private async negativeFeedbackAction(): Promise<void> {
    this.webtrekk.trackAction(`${AppRateService.COMPONENT_NAME}.negativeAppRating.ContactForm`);
    this.store.dispatch(new SetSelectedSupportTopic(SUPPORT_TOPIC)); // help pages may have selected theirs since
    void this.routingHandler.setContactPageCalledFromRoute();
    await this.routingHandler.navigate([SUPPORT_CONTACT_FORM_ROUTE_URL], { replaceUrl: true });
  }
}
