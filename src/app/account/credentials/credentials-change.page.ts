import { Directive, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ErrorKey } from '../../core/errors/error-keys';
import { ShowMessageAsPageValidation, ShowMessageAsToast } from '../../core/messages/message.actions';
import { RequestAppRatingDialog } from '../../core/session-state/session.actions';
import { ResetChangeUsernamePasswordData } from '../../menu/settings/setup.actions';
import { AccountChangePage } from './account-change.page';

interface CredentialsChange {
  /** Its name in the analytics. */
  action: string;
  /** That of the page. */
  title: string;
  /** Says that there is nothing to change. */
  objection: ErrorKey | false;
  /** To the gateway. */
  send: () => Promise<void>;
  /** In the app, once the gateway has accepted it. */
  keep: () => Promise<unknown>;
  success: string;
}

/** The two changes share a form in the store. Each page has the fields of the other, too, but does not show them. */
export function fieldOfOtherPage(): FormControl<string> {
  return new FormControl('', { nonNullable: true });
}

/** What the change of the password and that of the e-mail address have in common. */
@Directive()
export abstract class CredentialsChangePage extends AccountChangePage {
  private readonly featureToggles = inject(FeatureToggleService);

  protected override readonly formPath = 'setup.changeUsernamePasswordDataForm';
  protected override readonly resetForm = new ResetChangeUsernamePasswordData();

  protected override backToMenu(): void {
    this.webtrekk.trackAction(`${this.pageName}.back`);
    super.backToMenu();
  }

  protected override closeMenu(): void {
    this.webtrekk.trackAction(`${this.pageName}.exit`);
    super.closeMenu();
  }

  protected async submit(change: CredentialsChange): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    await this.runAction(change.action, async () => {
      if (change.objection) {
        this.store.dispatch(new ShowMessageAsPageValidation(change.objection, true));
        return;
      }
      await this.lockForm(() => this.carryOut(change));
    });
  }

  private async carryOut({ title, send, keep, success }: CredentialsChange): Promise<void> {
    const { step, visit } = this.startAttempt();
    try {
      await send();
    } catch (refusal) {
      if (visit.isCurrent()) {
        await this.tellRefusal(refusal, title, step);
      }
      return;
    }
    if (visit.isCurrent()) {
      await keep();
    }
    if (visit.isCurrent()) {
      this.tellSuccess(success, step);
    }
  }

  private tellSuccess(text: string, step: AbortSignal): void {
    this.store.dispatch(new ShowMessageAsToast(text, 'Success'));
    if (this.featureToggles.featureEnabled('appRating')) {
      this.store.dispatch(new RequestAppRatingDialog(true));
    }
    if (!step.aborted) {
      this.closeMenu();
    }
  }

  private async tellRefusal(refusal: unknown, title: string, step: AbortSignal): Promise<void> {
    const isLocked = hasGatewayCode(refusal, gatewayCode.accountLockedDuringChange);
    if (!step.aborted) {
      await this.showFailure(refusal);
    }
    if (isLocked) {
      this.loadingStep.showError(refusal);
      await this.routingHandler.executeLogoutUserSteps();
    } else if (step.aborted) {
      this.loadingStep.showError(refusal, '', step, title);
    }
  }
}
