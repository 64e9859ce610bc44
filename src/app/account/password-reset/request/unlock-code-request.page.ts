import { Directive, inject } from '@angular/core';
import { ErrorKey } from '../../../core/errors/error-keys';
import { followSteps } from '../../../core/navigation/page-steps';
import { UNLOCK_CODE_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { LoadingStepService } from '../../../core/overlay/loading-step.service';
import { AccountPage, LONGEST_STEP } from '../../../shell/form-pages/account-page';

/** What the pages have in common that have an unlock code sent. */
@Directive()
export abstract class UnlockCodeRequestPage extends AccountPage {
  private readonly loadingStep = inject(LoadingStepService);
  private readonly startStep = followSteps();

  /**
   * Leads on when the request says that there is a code to enter. Whoever has left the page meanwhile is neither led
   * anywhere nor told of a failure; `isAwaited` says so to the request. A request that tells of its failures itself has
   * words of its own for those that nobody expects.
   */
  protected async requestCode(request: (isAwaited: () => boolean) => Promise<boolean>, unexpectedFailure?: ErrorKey): Promise<void> {
    const signal = this.startStep();
    const isAwaited = () => !signal.aborted;
    const endOverlay = this.loadingStep.showOverlay(signal, LONGEST_STEP);
    try {
      if ((await request(isAwaited)) && isAwaited()) {
        await this.routingHandler.navigate([UNLOCK_CODE_REDEEM_ROUTE_URL], { replaceUrl: true }, true);
      }
    } catch (error) {
      if (isAwaited()) {
        await this.showFailure(unexpectedFailure ?? error);
      }
    } finally {
      await endOverlay();
    }
  }
}
