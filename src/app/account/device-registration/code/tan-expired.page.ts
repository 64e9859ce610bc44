/*
 * Orders a new code at the press of a button and leads back to the page where it is entered. The
 * request and the navigation run as one tracked action of the base class, and a failure of either
 * is shown by the inherited showFailureOfCode.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TAN_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { TenantPictureComponent } from '../../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../../ui/text-blocks/new-subtitle.component';
import { DeviceRegistrationPage } from '../device-registration.page';

/** Offers another code when the time of the last one has run out. */
@Component({
  selector: 'app-tan-expired',
  imports: [
    ImageHeaderComponent,
    IonContent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    TenantPictureComponent,
    TranslatePipe,
  ],
  template: `
    <app-image-header />
    <ion-content>
      <main>
        <app-new-pagetitle hasIllustration [text]="'tanExpired.titleRequestBestaetigungscode' | translate">
          <app-tenant-picture path="illustrations/code-expired" />
        </app-new-pagetitle>
        <app-new-subtitle [text]="'tanExpired.hintRequestBestaetigungscode' | translate" />
        <app-page-validation-message />
        <app-primary-button
          id="requestTanButtonId"
          [label]="'tanExpired.buttonTitleRequestBestaetigungscode' | translate"
          (onClickEvent)="requestNewTan()"
        />
      </main>
    </ion-content>
  `,
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TanExpiredPage extends DeviceRegistrationPage {
  protected override readonly pageName = 'TanExpiredPage';

  /**
   * Runs under the action name "Next"; the handler itself holds no state, so another press after a
   * failure simply tries again.
   */
  protected async requestNewTan(): Promise<void> {
    await this.runAction('Next', async () => {
      try {
        // Passes true, unlike the account form, which calls requestTan without an argument and
        // only when no code is pending. Here the last code has run out, so the request is made
        // without asking isTanPending.
        await this.deviceRegistration.requestTan(true);
        // Reached only when the request has succeeded. Since replaceUrl drops this page from the
        // history, going back from the code page does not end at the expired notice.
        await this.routingHandler.navigate([TAN_REDEEM_ROUTE_URL], { replaceUrl: true }, true);
      } catch (error) {
        // Awaited inside the action, so the action does not end before the failure has been
        // handled.
        await this.showFailureOfCode(error);
      }
    });
  }
}
