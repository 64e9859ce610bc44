import { Directive } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { NgxsFormDirective } from '@ngxs/form-plugin';
import { keepFocus } from '../../core/common/focus';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { FormPage } from './form-page';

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
export abstract class RequestFormPage extends FormPage {
  protected back(): void {
    void this.routingHandler.navigateBack();
  }

  /** The form is shut off until the outcome is known. */
  protected async runRequest(request: (signal: AbortSignal) => Promise<unknown>): Promise<void> {
    await keepFocus(() => this.runOnce(() => request(this.startStep())));
  }
}
