import { Directive, inject } from '@angular/core';
import { followSteps } from '../../../core/navigation/page-steps';
import { LoadingStepService } from '../../../core/overlay/loading-step.service';
import { AccountPage, LONGEST_STEP } from '../../../shell/form-pages/account-page';
import { UserRegistrationHandlerService } from '../user-registration-handler.service';

interface Sending<Answer> {
  send: () => Promise<Answer>;
  /** Leads on, or tells why it does not. */
  take: (answer: Answer) => unknown;
  /** Without it the page locks its form itself. */
  withOverlay?: boolean;
}

/** What the steps of the registration have in common that send something to the insurer. */
@Directive()
export abstract class RegistrationStepPage extends AccountPage {
  protected readonly registration = inject(UserRegistrationHandlerService);
  private readonly overlay = inject(LoadingStepService);
  private readonly startStep = followSteps();

  /** The answer means nothing any more when the user has left the page. */
  protected async sendEntries<Answer>({ send, take, withOverlay = true }: Sending<Answer>): Promise<void> {
    const signal = this.startStep();
    const endOverlay = withOverlay ? this.overlay.showOverlay(signal, LONGEST_STEP) : async () => {};
    try {
      const answer = await send();
      await endOverlay(true);
      if (!signal.aborted) {
        await take(answer);
      }
    } catch (error) {
      await endOverlay();
      if (!signal.aborted) {
        await this.showFailure(error);
      }
    }
  }
}
