/*
 * Asks whether the user wants to give a bank account before submitting, and reports the outcome as
 * the role of the dismissal: 'gotoSubmission' or 'closeProcess'. Opening the insurer's page is no
 * outcome; it happens in the external browser while this modal waits underneath for one of the
 * other two. The page does not build on CaptureModalPage, so it dismisses through its own
 * ModalController and counts its own page view.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { LinkComponent } from '../../ui/buttons/link.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewSmallTextComponent } from '../../ui/text-blocks/new-small-text.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

/**
 * Before the first submission of a company scheme's customer: the insurer may not know the account to which it can pay
 * a refund. It is given on the insurer's web page, after which the user goes on here.
 */
@Component({
  selector: 'app-bank-account-modal',
  imports: [
    ButtonRowContainerComponent,
    IconComponent,
    IonContent,
    LinkComponent,
    NewHeadlineComponent,
    NewSmallTextComponent,
    NewTextComponent,
    PrimaryButtonComponent,
  ],
  template: `
    <ion-content>
      <div id="askForBankAccountModal">
        <button type="button" class="close" aria-label="schließen" (click)="closeProcess()"><app-icon name="x" /></button>
        <app-new-headline aria-level="1" textFormat="emphasize" [spaceBelow]="false" [text]="texts.header" />
        <app-new-small-text emphasize [text]="texts.title" />
        <app-new-text isSmall [spaceBelow]="false" [text]="texts.textBKV" />
        <app-new-text isSmall [text]="texts.textWhyBankAccount" />
        <app-button-row-container type="first" space="below">
          <app-primary-button id="submitButtonId" [label]="texts.buttonBankAccount" (onClickEvent)="openBankAccountPage()" />
        </app-button-row-container>
        <app-new-small-text emphasize spaceBelow [pureText]="false" [text]="texts.textBankAccountAlreadyKnown" />
        <app-button-row-container type="last">
          <app-link
            emphasized
            id="abortButtonId"
            [prefix]="texts.buttonSubmissionPraefix"
            [label]="texts.buttonSubmission"
            (onClickEvent)="gotoSubmission()"
          />
        </app-button-row-container>
      </div>
    </ion-content>
  `,
  styles: `
    #askForBankAccountModal {
      position: relative;
      padding: 20px 20px 8px;
    }
    .close {
      position: absolute;
      top: 12px;
      right: 10px;
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      background: none;
      color: var(--app-text-lighter);
    }
    app-new-headline {
      margin-inline-end: 44px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BankAccountModalPage {
  /**
   * Goes into the tracking names of the page view and of the action, so a change here alters what
   * is reported.
   */
  static readonly COMPONENT_NAME = 'BankAccountModalPage';

  private readonly modalController = inject(ModalController);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly webtrekk = inject(WebtrekkService);

  /**
   * The texts also hold the address of the insurer's page, which openBankAccountPage() reads from
   * them.
   */
  protected readonly texts = TEXTS.bankAccountDialog;

  /**
   * Ionic finds this hook by its name when the modal is about to appear. No interface is declared
   * that would catch a misspelling, and after a renaming the page view would silently no longer be
   * counted.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(BankAccountModalPage.COMPONENT_NAME);
  }

  /**
   * Bound to the cross at the top. It differs from gotoSubmission() only in the role, by which the
   * opener can tell giving up from going on. No data goes with it, hence the undefined in first
   * place.
   */
  protected closeProcess(): void {
    void this.modalController.dismiss(undefined, 'closeProcess');
  }

  /**
   * Does not dismiss, so the user finds the question still open on coming back and can then submit
   * or close.
   */
  protected openBankAccountPage(): void {
    // Gives 'BankAccountModalPage.BankAccount'. It is tracked before the browser opens, so the tap
    // counts whether or not the opening succeeds.
    this.webtrekk.trackAction(`${BankAccountModalPage.COMPONENT_NAME}.BankAccount`);
    void this.urlOpener.openInExternalBrowser(this.texts.changeBankAccountLink);
  }

  /**
   * Bound to the link at the bottom, which serves users whose account is already known as well as
   * those returning from the insurer's page.
   */
  protected gotoSubmission(): void {
    void this.modalController.dismiss(undefined, 'gotoSubmission');
  }
}
