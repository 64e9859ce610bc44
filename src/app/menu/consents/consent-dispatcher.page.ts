/*
 * Offers a choice between two consents and hands each tap on to the topic handler, which opens the
 * page for it. The page keeps no state that changes: its texts are taken from the table when it is
 * created, and each item in the template calls one method here. Entering the page is reported to
 * tracking, whatever is chosen afterwards.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { TEXTS } from '../../core/texts/text-table';
import { SelectionItemComponent } from '../../ui/buttons/selection-item.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';

/** For people with a contract of their own and one of a company scheme: which consent they want to change. */
@Component({
  selector: 'app-consent-dispatcher',
  imports: [IconComponent, IonContent, MenuTopicHeaderComponent, NewHeadlineComponent, SelectionItemComponent],
  template: `
    <app-menu-topic-header pageId="title#consentDispatcherPageHeaderId" [pageTitle]="texts.pageHeader" />
    <ion-content id="consentDispatcherPageId">
      <div class="column">
        <app-new-headline indented [text]="texts.pageTitle" />
        <app-selection-item
          hasIcon
          isFirst
          itemId="digitalConsentButtonId"
          [label]="texts.buttonDigitalConsent"
          (onClickEvent)="openDigitalConsentPage()"
        >
          <app-icon role="img" aria-label="Briefkasten" name="mailbox-duotone" [size]="32" />
        </app-selection-item>
        <app-selection-item hasIcon itemId="dseButtonId" [label]="texts.buttonDSE" (onClickEvent)="openDsePage()">
          <app-icon role="img" aria-label="Checkliste" name="list-checks-duotone" [size]="32" />
        </app-selection-item>
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      max-width: var(--app-width-column);
      margin-inline: auto;
      padding-block: var(--app-space-24);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentDispatcherPage implements ViewWillEnter {
  /**
   * Goes to tracking as the page's name. Being a literal, it stays the same when a build shortens
   * class names.
   */
  static readonly COMPONENT_NAME = 'ConsentDispatcherPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly topics = inject(MenuPageTopicHandlerService);

  protected readonly texts = TEXTS.consentDispatcher;

  /**
   * Ionic calls this before every transition into the page, also on the way back to an instance it
   * has kept, for which ngOnInit would not run again. Each return therefore counts as a page view
   * of its own.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ConsentDispatcherPage.COMPONENT_NAME);
  }

  protected openDigitalConsentPage(): void {
    this.topics.openManageDigitalConsentPage();
  }

  protected openDsePage(): void {
    this.topics.openManageDseConsentPage();
  }
}
