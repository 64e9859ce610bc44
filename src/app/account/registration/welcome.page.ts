/*
 * Greets the customer with two texts, pictures and one button, which leads to the home page. The
 * page keeps no data of its own: the button sets two flags in the app state and then navigates,
 * with the store and the routing handler that it inherits from AccountPage. In the strip at the
 * top, the photo has z-index -1 and lies behind the logo. The isolation of the strip makes it a
 * stacking context of its own, without which the photo could slip behind the background of the
 * strip.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SetInsurance1x1MarkerState, SetShowHowTo } from '../../core/app-state/app.actions';
import { HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { CompanyLogoComponent } from '../../ui/pictured-page/company-logo.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { AccountPage } from '../../shell/form-pages/account-page';

/** Tells new customers what there is for them. */
@Component({
  selector: 'app-welcome',
  imports: [
    CompanyLogoComponent,
    IonContent,
    NewPagetitleComponent,
    NewSubtitleComponent,
    PrimaryButtonComponent,
    TenantPictureComponent,
    TranslatePipe,
  ],
  template: `
    <ion-content>
      <div class="strip">
        <app-tenant-picture path="photos/registration" />
        <app-company-logo />
      </div>
      <main>
        <app-new-pagetitle [text]="'welcome.pageTitle' | translate" />
        <app-new-subtitle [text]="'welcome.text1' | translate" />
        <app-tenant-picture path="illustrations/tab-bar" />
        <app-new-subtitle [text]="'welcome.text2' | translate" />
        <app-primary-button
          id="startWorkingButtonId"
          [label]="'welcome.labelButtonCommitRegistration' | translate"
          (onClickEvent)="startWorking()"
        />
      </main>
    </ion-content>
  `,
  styleUrl: '../../ui/layout/form-page.css',
  styles: `
    .strip {
      position: relative;
      isolation: isolate;
      display: grid;
      height: 160px;
      background: var(--app-photo-scrim);
    }
    .strip app-tenant-picture {
      position: absolute;
      inset: 0;
      z-index: -1;
      width: 100%;
      height: 100%;
      object-fit: none;
      object-position: 50% 0;
    }
    main app-tenant-picture {
      width: 100%;
      max-width: 360px;
      height: auto;
      margin: var(--app-space-24) auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WelcomePage extends AccountPage {
  protected override readonly pageName = 'WelcomePage';

  /**
   * Runs on the click of the only button. Both flags are dispatched before the navigation starts,
   * so that they are on their way before the home page is created.
   */
  protected async startWorking(): Promise<void> {
    // The result of the dispatch is not awaited, so nothing that goes wrong in it is handled here.
    this.store.dispatch([new SetInsurance1x1MarkerState(true), new SetShowHowTo(true)]);
    // The home page takes the place of this one in the history, so that going back does not lead
    // to the welcome again.
    await this.routingHandler.navigate([HOME_ROUTE_URL], { replaceUrl: true });
  }
}
