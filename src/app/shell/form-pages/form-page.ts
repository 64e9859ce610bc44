import { Directive, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { followSteps } from '../../core/navigation/page-steps';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { StartHideKeyboard } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

/** What all pages have in common on which the user fills in a form and sends it. */
@Directive()
export abstract class FormPage implements ViewWillEnter {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  protected readonly loadingStep = inject(LoadingStepService);
  /**
   * Gives the signal that ends when the page is left: from then on nobody is led away, and no overlay stays. The next
   * step of the page ends it, too.
   */
  protected readonly startStep = followSteps();

  private readonly oneAction = oneAtATime();
  protected readonly actionInProgress = this.oneAction.isRunning;

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  /** From the tap on a button to the outcome. Whatever else is submitted meanwhile is part of the same wish. */
  protected async runOnce(action: () => Promise<unknown>): Promise<void> {
    await this.oneAction(async () => {
      this.store.dispatch([new StartHideKeyboard(), new HidePageValidationMessage()]);
      await action();
    });
  }
}
