/*
 * Confirms that a deletion of the account has been accepted and offers two ways on. The texts come
 * from the text table, and one further paragraph depends on an input that is set from outside, so
 * the page asks no backend and keeps no state of its own. Each entry is tracked. The button leads
 * to the start page through the menu helper, while the link to the feedback page goes through the
 * topic handler and sits inside a feature toggle.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { HOME_ROUTE_URL } from '../../core/navigation/route-paths';
import { TEXTS } from '../../core/texts/text-table';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { FeaturetoggleComponent } from '../../ui/feature-toggle/featuretoggle.component';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

/** Tells when the account will be deleted, and what that means for the documents in it. */
@Component({
  selector: 'app-delete-account-success',
  imports: [
    ButtonRowContainerComponent,
    FeaturetoggleComponent,
    InfoBoxComponent,
    IonContent,
    NewHeadlineComponent,
    NewTextComponent,
    PrimaryButtonComponent,
    TenantPictureComponent,
    TextHeaderComponent,
  ],
  template: `
    <app-text-header headerType="NO_BUTTON_HEADER" [pageTitle]="texts.pageTitle" />
    <ion-content>
      <main>
        <app-tenant-picture path="illustrations/registration-negative" />
        <app-new-headline [text]="texts.title" />
        <app-new-text [text]="texts.text1" />
        @if (previousPostboxActivationState()) {
          <app-new-text [text]="texts.textPostfach1" />
        }
        <app-info-box type="attention" hasBorder [indented]="false" [title]="texts.titlePostfach2" [text]="texts.textPostfach2" />
        <app-featuretoggle feature="feedback">
          <button type="button" class="globalFontRegular_17" [innerHTML]="texts.text2Feedback" (click)="goToFeedbackPage()"></button>
        </app-featuretoggle>
        <app-button-row-container>
          <app-primary-button id="goToStartPageButtonId" [label]="texts.buttonSubmit" (onClickEvent)="goToStartPage()" />
        </app-button-row-container>
      </main>
    </ion-content>
  `,
  styleUrl: '../../ui/layout/form-page.css',
  styles: `
    app-tenant-picture {
      display: block;
      margin: 0 auto var(--app-space-16);
    }
    button {
      margin-bottom: var(--app-space-24);
      padding: 0;
      background: none;
      color: var(--app-text-title);
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteAccountSuccessPage implements ViewWillEnter {
  /**
   * Written out as a literal, so the tracked name stays the same when a build shortens class
   * names.
   */
  static readonly COMPONENT_NAME = 'DeleteAccountSuccessPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly menuHelper = inject(MenuHelper);
  private readonly topics = inject(MenuPageTopicHandlerService);

  /** The letters came into the app until now. */
  readonly previousPostboxActivationState = input<boolean>();

  /**
   * The entry text2Feedback is bound through innerHTML, so it may contain markup, which Angular
   * sanitizes before it is shown. The other entries are handed to components as plain inputs.
   */
  protected readonly texts = TEXTS.deleteAccountSuccess;

  /**
   * Ionic calls this hook on every entry, also when it shows a page again that it had kept alive,
   * whereas ngOnInit would run only once per instance.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(DeleteAccountSuccessPage.COMPONENT_NAME);
  }

  /**
   * The click does not wait for the navigation; void marks the promise as deliberately not
   * awaited.
   */
  protected goToStartPage(): void {
    void this.menuHelper.onNavigationButtonClickedEvent(HOME_ROUTE_URL);
  }

  /**
   * Goes through the topic handler instead of a plain route, because open pop-ups have to be
   * closed before the feedback page appears.
   */
  protected goToFeedbackPage(): void {
    void this.topics.closeOpenPopUpsAndOpenFeedbackPage();
  }
}
