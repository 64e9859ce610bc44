import { Directive, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Visit } from '../../core/data-owner/data-owner.service';
import { ErrorKey } from '../../core/errors/error-keys';
import { ShowMessageAsPageValidation, ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { RequestAppRatingDialog } from '../../core/session-state/session.actions';
import { ResetChangeUsernamePasswordData } from '../../menu/settings/setup.actions';
import { AccountChangePage, Attempt } from './account-change.page';

interface CredentialsChange {
  /** Its name in the analytics. */
  action: string;
  /** That of the page. */
  title: string;
  /** Says that there is nothing to change. */
  objection: ErrorKey | false;
  /** To the gateway. `onMade` runs once the change holds. */
  send: (onMade: () => Promise<void>) => Promise<void>;
  /** What else goes on with the new value. */
  keep?: () => Promise<unknown>;
  /** Whether the person has signed in with it meanwhile, although its answer was lost. */
  isInUse?: () => boolean;
  success: string;
}

interface CredentialsAttempt extends Attempt {
  visit: Visit;
}

/** The two changes share a form in the store. Each page has the fields of the other, too, but does not show them. */
export function fieldOfOtherPage(): FormControl<string> {
  return new FormControl('', { nonNullable: true });
}

/** What the change of the password and that of the e-mail address have in common. */
@Directive()
export abstract class CredentialsChangePage extends AccountChangePage {
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly toaster = inject(ToasterService);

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

  private async carryOut(change: CredentialsChange): Promise<void> {
    const attempt = { ...this.startAttempt(change.title), visit: this.dataOwner.startVisit() };
    const { step, visit } = attempt;
    try {
      await change.send(async () => {
        if (visit.isCurrent()) {
          await change.keep?.();
        }
        void this.tellSuccess(change, attempt); // the next change must not wait for a login
      });
      if (visit.isCurrent() && !step.aborted) {
        this.closeMenu();
      }
    } catch (refusal) {
      await this.tellRefusal(refusal, change, attempt);
    }
  }

  /** Also when the same was asked for again: should that be refused, this is what holds. */
  private async tellSuccess({ title, success }: CredentialsChange, { visit, wish }: CredentialsAttempt): Promise<void> {
    if (visit.isCurrent() || (await wish.isCurrent())) {
      this.store.dispatch(new ShowMessageAsToast(success, 'Success', undefined, title));
      if (this.featureToggles.featureEnabled('appRating')) {
        this.store.dispatch(new RequestAppRatingDialog(true));
      }
    }
  }

  private async tellRefusal(refusal: unknown, change: CredentialsChange, attempt: CredentialsAttempt): Promise<void> {
    const { step, visit, wish } = attempt;
    const isLocked = hasGatewayCode(refusal, gatewayCode.accountLockedDuringChange);
    if (isLocked && !visit.isCurrent()) {
      return; // the login says so itself, and once it succeeds that is over
    }
    if (!(await wish.isCurrent())) {
      return;
    }
    if (!visit.isCurrent() && change.isInUse?.()) {
      await this.tellSuccess(change, attempt);
    } else if (!step.aborted) {
      this.toaster.withdrawToast(change.title);
      await this.showFailure(refusal);
    } else if (!isLocked) {
      this.loadingStep.showError(refusal, '', step, change.title);
    }
    if (isLocked) {
      this.loadingStep.showError(refusal);
      await this.routingHandler.executeLogoutUserSteps();
    }
  }
}
