/*
 * Shows a static page with two ways onward: the feedback form, or the contact page for those who
 * expect an answer. Both are opened through the topic handler, and the page keeps no state of its
 * own. What it was opened with matters twice: one input decides on the back button, the other is
 * handed on to the form as its score.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetSelectedSupportTopic } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';

/** Tells that nobody answers feedback on the app, and leads those with a question to the customer service. */
@Component({
  selector: 'app-feedback-dispatcher',
  imports: [
    ButtonRowContainerComponent,
    InfoBoxComponent,
    IonContent,
    MenuTopicHeaderComponent,
    NewHeadlineComponent,
    NewTextComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
  ],
  template: `
    <app-menu-topic-header [pageTitle]="texts.pageHeader" [hasBackButton]="calledFromMenu()" />
    <ion-content id="setupPageId">
      <main>
        <app-new-headline [text]="texts.pageTitle" />
        <app-new-text [text]="texts.pageText" />
        <app-info-box hasBorder [indented]="false" [title]="texts.infoBoxTitle" [text]="texts.infoBoxText" />
        <app-button-row-container space="below">
          <app-primary-button id="feedbackButtonId" [label]="texts.buttonFeedback" (onClickEvent)="openFeedbackPage()" />
        </app-button-row-container>
        <app-new-text [text]="texts.serviceText" />
        <app-secondary-button id="serviceButtonId" [label]="texts.buttonService" (onClickEvent)="openContactPage()" />
      </main>
    </ion-content>
  `,
  styleUrl: '../../ui/layout/form-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackDispatcherPage implements ViewWillEnter {
  /**
   * A literal, so the tracked page name stays the same even if a build shortens class names.
   */
  static readonly COMPONENT_NAME = 'FeedbackDispatcherPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly topics = inject(MenuPageTopicHandlerService);

  /**
   * Only the header's back button depends on it. The transform also accepts the bare attribute,
   * which counts as true.
   */
  readonly calledFromMenu = input(false, { transform: booleanAttribute });
  /** The score with which the form begins. */
  readonly presetValue = input<number>();

  protected readonly texts = TEXTS.feedbackDispatcher;

  /**
   * Ionic calls this whenever the page is about to be shown, whereas ngOnInit would run once per
   * instance.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(FeedbackDispatcherPage.COMPONENT_NAME);
  }

  /** The selector names no entry, but tells the form that a menu lies below. */
  protected openFeedbackPage(): void {
    // Without a preset value, undefined is passed on as it is; FeedbackPage turns undefined into
    // its own default of 10, so no default is needed here.
    this.topics.openFeedbackPage('none', this.presetValue());
  }

  protected openContactPage(): void {
    // Dispatched before the contact page opens, so that the page finds the topic in the store. The
    // new object takes the place of the former topic, including a cmsId that one may have had.
    this.store.dispatch(new SetSelectedSupportTopic({ id: 'feedback' }));
    this.topics.openContactPage();
  }
}
