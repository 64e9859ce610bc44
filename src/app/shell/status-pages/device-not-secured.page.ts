/*
 * Tells the user that the device lacks a screen lock and offers one button to try again. A tap
 * hands the follow-up work to the loading service as a callback for the dismissal of its overlay;
 * that work sets up secure storage and biometrics again and then opens the login page. The page
 * keeps no state of its own, so each tap asks for the whole sequence.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LOGIN_ROUTE_URL } from '../../core/navigation/route-paths';
import { LoadingService } from '../../core/overlay/loading.service';
import { BiometricHandlerService } from '../../core/secrets/biometric-handler.service';
import { SecureStorageHandlerService } from '../../core/secrets/secure-storage-handler.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { RoutingHandlerService } from '../navigation/routing-handler.service';

const LONGEST_OVERLAY = 2000;
const DELAY = 1000;

/** Asks for a screen lock, and looks again when the user has set one. */
@Component({
  selector: 'app-deviceNotSecured',
  imports: [
    IonContent,
    NewPagetitleComponent,
    PageValidationMessageComponent,
    SecondaryButtonComponent,
    TenantPictureComponent,
    TranslatePipe,
  ],
  template: `
    <ion-content id="deviceNotSecuredPageId">
      <div class="status">
        <app-new-pagetitle hasIllustration indented [text]="'deviceNotSecuredPage.title' | translate">
          <app-tenant-picture path="illustrations/lock" />
        </app-new-pagetitle>
        <app-page-validation-message static isError indented [messageText]="'deviceNotSecuredPage.text' | translate" />
        <app-secondary-button
          id="ignoreButtonId"
          [label]="'deviceNotSecuredPage.ignoreButton' | translate"
          (onClickEvent)="retryWithSecuredDevice()"
        />
      </div>
    </ion-content>
  `,
  styleUrl: './status-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeviceNotSecuredPage {
  static readonly COMPONENT_NAME = 'DeviceNotSecuredPage';

  private readonly loading = inject(LoadingService);
  private readonly secureStorageHandler = inject(SecureStorageHandlerService);
  private readonly biometricHandler = inject(BiometricHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected async retryWithSecuredDevice(): Promise<void> {
    // The callback drops the promise of the steps with `void`, so what is awaited here does not
    // include them.
    await this.loading.presentAndExecuteActionOnDismiss(LONGEST_OVERLAY, DELAY, () => void this.executeStepsAndNavigateToLogin());
  }

  /**
   * Runs strictly in order: biometrics are retried once the storage call has resolved. If either
   * call rejects, the navigation is not reached and the user stays on this page; what the calls
   * resolve to is not looked at.
   */
  private async executeStepsAndNavigateToLogin(): Promise<void> {
    await this.secureStorageHandler.retryInitialization();
    await this.biometricHandler.retryInitialization();
    // Replaces the history entry, so going back from the login does not return to this page.
    await this.routingHandler.navigate([LOGIN_ROUTE_URL], { replaceUrl: true });
  }
}
