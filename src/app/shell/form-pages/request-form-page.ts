import { Directive, inject, signal } from '@angular/core';
import { AbstractControl, ReactiveFormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective, UpdateFormValue } from '@ngxs/form-plugin';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { focusedElement, returnFocusWhenEnabled } from '../../core/common/focus';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { followSteps } from '../../core/navigation/page-steps';
import { LoadingStepService } from '../../core/overlay/loading-step.service';
import { StartHideKeyboard } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';

/** What these pages are made of. */
export const REQUEST_FORM_PARTS = [
  ButtonRowContainerComponent,
  IonContent,
  NgxsFormDirective,
  PageValidationMessageComponent,
  PrimaryButtonComponent,
  ReactiveFormsModule,
  TextHeaderComponent,
];

/** A form with which the user asks the insurer for something: a certificate, or a change of personal data. */
@Directive()
export abstract class RequestFormPage implements ViewWillEnter {
  protected readonly store = inject(Store);
  protected readonly webtrekk = inject(WebtrekkService);
  protected readonly routingHandler = inject(RoutingHandlerService);
  protected readonly loadingStep = inject(LoadingStepService);
  /** Gives the signal that ends when the page is left: from then on nobody is led away, and no overlay stays. */
  protected readonly startStep = followSteps();

  protected readonly actionInProgress = signal(false);

  /** Its name in the analytics. */
  protected abstract readonly pageName: string;
  /** Where the form lives in the store. */
  protected abstract readonly formPath: string;
  protected abstract readonly form: AbstractControl;

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  /** From the tap on the button to the outcome. Whatever else is submitted meanwhile is part of the same wish. */
  protected async runAction(action: (signal: AbortSignal) => Promise<unknown>): Promise<void> {
    if (this.actionInProgress()) {
      return;
    }
    const focused = focusedElement();
    this.actionInProgress.set(true);
    try {
      this.storeForm();
      this.store.dispatch([new StartHideKeyboard(), new HidePageValidationMessage()]);
      await action(this.startStep());
    } finally {
      this.actionInProgress.set(false);
      void returnFocusWhenEnabled(focused);
    }
  }

  /** The store follows the form only when the user pauses. */
  protected storeForm(): void {
    this.store.dispatch(new UpdateFormValue({ path: this.formPath, value: this.form.getRawValue() }));
  }
}
