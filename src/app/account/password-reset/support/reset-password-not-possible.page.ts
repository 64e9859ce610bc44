/*
 * Shows an explanation, the contact of the app support and a button that leads back; there is no
 * form and no request. One snapshot of the session, isBrowser, picks both the explanation and the
 * target of the button, so the two fit together. It is taken when the page is created, and a later
 * change of the session state is not followed.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LOGIN_WEBPOSTFACH_ROUTE_URL, REGISTER_DEVICE_ROUTE_URL } from '../../../core/navigation/route-paths';
import { SessionState } from '../../../core/session-state/session.state';
import { TEXTS } from '../../../core/texts/text-table';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { ImageHeaderComponent } from '../../../ui/headers/image-header.component';
import { TenantPictureComponent } from '../../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../../ui/text-blocks/new-subtitle.component';
import { AccountPage } from '../../../shell/form-pages/account-page';
import { SupportContactComponent } from './support-contact.component';

/** Tells where a forgotten password can be replaced: only in an app that the gateway knows. */
@Component({
  selector: 'app-reset-password-not-possible',
  imports: [
    ImageHeaderComponent,
    IonContent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    PrimaryButtonComponent,
    SupportContactComponent,
    TenantPictureComponent,
    TranslatePipe,
  ],
  template: `
    <app-image-header />
    <ion-content>
      <main>
        <app-new-pagetitle hasIllustration [text]="'resetPasswordNotPossible.pageTitle' | translate">
          <app-tenant-picture path="illustrations/server-error" />
        </app-new-pagetitle>
        <app-new-subtitle [text]="infoText" />
        <app-support-contact [record]="supportContact" />
        <app-primary-button id="backButtonId" [label]="'backTitle' | translate" (onClickEvent)="backButtonClicked()" />
      </main>
    </ion-content>
  `,
  styleUrl: '../../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResetPasswordNotPossiblePage extends AccountPage {
  protected override readonly pageName = 'ResetPasswordNotPossiblePage';

  /**
   * Must stay above infoText, which reads it: initialisers run from top to bottom.
   */
  private readonly isBrowser = this.store.selectSnapshot(SessionState.isBrowser);
  /**
   * In a browser the key is infoTextWeb, otherwise infoTextDevice. The template shows this text as
   * it is, without the translate pipe that the title goes through.
   */
  protected readonly infoText = TEXTS.resetPasswordNotPossible[this.isBrowser ? 'infoTextWeb' : 'infoTextDevice'];
  protected readonly supportContact = TEXTS.resetPasswordNotPossible.supportContact;

  /**
   * A browser goes to the login of the Webpostfach, a device to its registration. This must stay
   * the same distinction as in infoText, or the button would not match what the user has just
   * read.
   */
  protected async backButtonClicked(): Promise<void> {
    await this.routingHandler.navigate(
      [this.isBrowser ? LOGIN_WEBPOSTFACH_ROUTE_URL : REGISTER_DEVICE_ROUTE_URL],
      { replaceUrl: true },
      true,
    );
  }
}
