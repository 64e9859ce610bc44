import { Directive, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { followSteps } from '../../../core/navigation/page-steps';
import { LoadingStepService } from '../../../core/overlay/loading-step.service';
import { AccountPage } from '../../login/account-page';
import { UserRegistrationHandlerService } from '../user-registration-handler.service';

interface Sending<Answer> {
  send: () => Promise<Answer>;
  /** Leads on, or tells why it does not. */
  take: (answer: Answer) => unknown;
  /** In milliseconds. Without it the page stays free. */
  longestOverlay?: number;
}

/** What the steps of the registration have in common that send something to the insurer. */
@Directive()
export abstract class RegistrationStepPage extends AccountPage {
  protected readonly registration = inject(UserRegistrationHandlerService);
  private readonly overlay = inject(LoadingStepService);
  private readonly startStep = followSteps();

  /**
   * Sends what stands in the form. The answer means nothing any more when the user has left the page or has changed an
   * entry meanwhile.
   */
  protected async sendEntries<Answer>(form: AbstractControl, { send, take, longestOverlay }: Sending<Answer>): Promise<void> {
    const signal = this.startStep();
    const entries = () => JSON.stringify(form.getRawValue());
    const sentEntries = entries();
    const isAwaited = () => !signal.aborted && entries() === sentEntries;
    const endOverlay = longestOverlay ? this.overlay.showOverlay(signal, longestOverlay) : async () => {};
    try {
      const answer = await send();
      await endOverlay(true);
      if (isAwaited()) {
        await take(answer);
      }
    } catch (error) {
      await endOverlay();
      if (isAwaited()) {
        await this.showFailure(error);
      }
    }
  }
}
