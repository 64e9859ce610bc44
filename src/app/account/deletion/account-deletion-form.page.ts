import { Directive } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { isIncomplete } from '../../core/forms/is-incomplete';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { PreAllocatePasswordInCheckPasswordForm, ResetCheckPasswordData } from '../../menu/settings/setup.actions';
import { AccountChangePage, Attempt } from '../credentials/account-change.page';
import { LONGEST_STEP } from '../../shell/form-pages/account-page';

/** What the notices are about. One who takes a deletion back does not want to hear of it any more. */
export const DELETION = TEXTS.deleteAccountInfo.pageTitle;

/** What the request to delete the account and its withdrawal have in common. */
@Directive()
export abstract class AccountDeletionFormPage extends AccountChangePage {
  protected override readonly formPath = 'setup.checkPasswordDataForm';
  protected override readonly resetForm = new ResetCheckPasswordData();
  protected override readonly form = new FormGroup({
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly isIncomplete = isIncomplete(this.form);

  protected getPasswordFromBiometrics(): Promise<void> {
    return this.fillPassword(isPassed =>
      isPassed ? new PreAllocatePasswordInCheckPasswordForm(this.store.selectSnapshot(UserState.password)) : undefined,
    );
  }

  protected async confirmWithPassword(action: () => Promise<void>): Promise<void> {
    if (!this.isComplete(this.form)) {
      return;
    }
    await this.runOnce(async () => {
      if (this.account.checkPassword(this.form.controls.password.value)) {
        await action();
      } else {
        this.passwordField().setError(TEXTS.deleteAccountConfirm.wrongPassword);
      }
    });
  }

  /** The page stays covered until all steps are done, or a logout closes it. */
  protected async runUnderOverlay(action: string, steps: (attempt: Attempt) => Promise<void>): Promise<void> {
    const attempt = this.startAttempt(DELETION);
    const endOverlay = this.loadingStep.showOverlay(attempt.step, LONGEST_STEP);
    this.webtrekk.trackAction(`${this.pageName}.${action}`);
    try {
      await steps(attempt);
    } finally {
      await endOverlay(true);
    }
  }
}
