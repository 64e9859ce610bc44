import { DestroyRef, Directive, computed, inject, viewChild } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { AppState } from '../../core/app-state/app.state';
import { DataOwnerService, Wish } from '../../core/data-owner/data-owner.service';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { InputItemComponent } from '../../ui/fields/input-item.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { AccountPage } from '../../shell/form-pages/account-page';

export interface Attempt {
  /** Aborted as soon as the user leaves the page. */
  step: AbortSignal;
  /** Waits for a login where there is none: nothing that the user needs before may hang on it. */
  wish: Wish;
}

/**
 * What the pages of the menu have in common on which somebody changes the account, and confirms it with the present
 * password. Who has left the page is told the outcome all the same, after a logout at the same person's next login.
 */
@Directive()
export abstract class AccountChangePage extends AccountPage {
  protected readonly account = inject(AccountHandlerService);
  protected readonly dataOwner = inject(DataOwnerService);
  protected readonly biometrics = inject(BiometricHandlerService);
  protected readonly menuHelper = inject(MenuHelper);

  protected readonly eMail = this.store.selectSignal(AppState.eMail);
  protected readonly biometricsSwitchedOn = this.store.selectSignal(AppState.isBiometricLoginPreset);
  protected readonly biometricFeature = this.biometrics.getBiometricFeature();
  protected readonly biometricLabels = this.biometrics.getLabelsForBiometricDialog(false);
  /** Then finger or face enter the present password, and nobody needs to see it. */
  protected readonly hasBiometricButton = computed(() => this.biometricsSwitchedOn() && this.biometricFeature !== 'NONE');

  protected readonly passwordField = viewChild.required<InputItemComponent>('presentPassword');
  private readonly message = viewChild(PageValidationMessageComponent);

  protected abstract readonly formPath: string;
  protected abstract readonly form: FormGroup;
  /** Empties the form in the store, which outlives the page. */
  protected abstract readonly resetForm: object;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      this.store.dispatch(this.resetForm);
      if (this.message()?.messageText()) {
        // The page below the menu shows it, too.
        this.store.dispatch(new HidePageValidationMessage());
      }
    });
  }

  /** The title says what is changed. The latest try tells how that went. */
  protected startAttempt(title: string): Attempt {
    return { step: this.startStep(), wish: this.dataOwner.startWish(title) };
  }

  protected backToMenu(): void {
    void this.menuHelper.onManualBackButtonClickedEvent(true);
  }

  protected closeMenu(): void {
    void this.menuHelper.onCloseButtonClickedEvent(true);
  }

  /** `fill` gives the action with which what the biometric check has brought comes into the form. */
  protected async fillPassword(fill: (password: string | undefined) => object | undefined): Promise<void> {
    await this.runOnce(async () => {
      const step = this.startStep();
      const password = await this.biometrics.getPasswordWithBiometricLogin(this.biometricLabels);
      const action = fill(password);
      if (action && !step.aborted) {
        this.store.dispatch(action);
        this.passwordField().handleError();
      }
    });
  }
}
