/*
 * Lists what is lost with the account and offers to go on or to close the menu. Nothing is deleted
 * here: going on opens the page that asks for the password, or the success page if the store
 * already holds a date of deletion. Both the view and the choice to go on are tracked.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { MenuTopicHeaderComponent } from '../../menu/topics/menu-topic-header.component';
import { MenuHelper } from '../../shell/navigation/menu-helper';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

/** Tells what somebody loses who deletes the account. */
@Component({
  selector: 'app-delete-account-info',
  imports: [
    ButtonRowContainerComponent,
    IonContent,
    MenuTopicHeaderComponent,
    NewHeadlineComponent,
    NewTextComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
  ],
  template: `
    <app-menu-topic-header [pageTitle]="texts.pageTitle" />
    <ion-content>
      <main>
        <app-new-headline [text]="texts.title" />
        <app-new-text [text]="texts.text" />
        <ul class="globalFontRegular_17">
          @for (advantage of texts.advantages; track $index) {
            <li [innerHTML]="advantage.text"></li>
          }
        </ul>
        <app-button-row-container type="first">
          <app-primary-button id="deleteAccountButtonId" [label]="texts.buttonConfirm" (onClickEvent)="initiateAccountDeletion()" />
        </app-button-row-container>
        <app-button-row-container type="last">
          <app-secondary-button id="keepAccountButtonId" [label]="texts.buttonAbort" (onClickEvent)="closeMenu()" />
        </app-button-row-container>
      </main>
    </ion-content>
  `,
  styleUrl: '../../ui/layout/form-page.css',
  styles: `
    ul {
      margin: 0 0 var(--app-space-32);
      padding-inline-start: 1.3em;
      color: var(--app-text-title);
    }
    li {
      margin-bottom: var(--app-space-8);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteAccountInfoPage implements ViewWillEnter {
  /**
   * Prefix of the names under which the view and the button are tracked, so changing it changes
   * the statistics.
   */
  static readonly COMPONENT_NAME = 'DeleteAccountInfoPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly menuHelper = inject(MenuHelper);
  private readonly topics = inject(MenuPageTopicHandlerService);

  /**
   * The advantages may contain markup: the template binds them as HTML, which is how the link in
   * the list becomes a real one.
   */
  protected readonly texts = TEXTS.deleteAccountInfo;
  /**
   * A signal, so the click sees the present date, even if it was set after the page had opened.
   */
  private readonly dateOfDeletion = inject(Store).selectSignal(UserState.dateOfAccountDeletion);

  /**
   * Ionic calls this each time the page is about to be shown, so coming back to a page that was
   * kept counts as another view.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(`${DeleteAccountInfoPage.COMPONENT_NAME}.AccLoesch`);
  }

  protected initiateAccountDeletion(): void {
    // Tracked before the choice below, so the press counts for either target.
    this.webtrekk.trackAction(`${DeleteAccountInfoPage.COMPONENT_NAME}.AccLoeschBut`);
    // Somebody may have come back here before the insurer had answered.
    if (this.dateOfDeletion()) {
      // Called without the state of the postbox, which this page does not know.
      this.topics.openDeleteAccountSuccessPage();
    } else {
      // Reached with null and with an empty string, as both count as no date here.
      this.topics.openDeleteAccountConfirmPage();
    }
  }

  protected closeMenu(): void {
    // The result is not waited for, as nothing on this page depends on the end of the closing.
    void this.menuHelper.onCloseButtonClickedEvent(true);
  }
}
