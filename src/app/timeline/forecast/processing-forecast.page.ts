/*
 * Shows the explanation of the processing time and closes itself in the way that fits how it was
 * opened. The text comes from the store through the pipe when the page is created; where there is
 * none, title and text stay empty. Entering the page is tracked, and the close button of the
 * header leads to `closePage`, the only exit that the page itself offers.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { CmsTextToContentcardPipe } from '../../backend/content/cms-text-to-contentcard.pipe';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { Logger } from '../../core/logging/logger';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { ClosableHeaderComponent } from '../../ui/headers/closable-header.component';
import { ProcessingTimeState } from './processing-time.state';

/** Why it takes as long as it does. The timeline opens it above itself; it has an address of its own as well. */
@Component({
  selector: 'app-processing-forecast',
  imports: [ClosableHeaderComponent, IonContent],
  template: `
    <app-closable-header pageId="processingTimeForecastModalId" backButtonType="NONE" (closeButtonClickedEvent)="closePage()" />
    <ion-content>
      <article>
        <h1 class="globalFontRegular_22" [innerHTML]="card?.title"></h1>
        <div class="globalFontRegular_17" [innerHTML]="card?.text"></div>
      </article>
    </ion-content>
  `,
  styles: `
    article {
      padding: 0 16px 80px;
      overflow-wrap: anywhere;
    }
    h1 {
      margin: 0 0 16px;
      color: var(--app-text-title);
    }
    @media (width >= 768px) {
      article {
        max-width: 800px; /* longer lines are hard to read */
        margin: auto;
        padding-inline: 55px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProcessingForecastPage {
  /**
   * Written out as text, so it does not depend on the name of the class. The page is tracked under
   * it, and the line above the timeline logs a visit under the same name.
   */
  static readonly COMPONENT_NAME = 'ProcessingForecastPage';

  private readonly logger = inject(Logger);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly modalController = inject(ModalController);
  private readonly routingHandler = inject(RoutingHandlerService);

  /** What is read later does not change the text under the reader's eyes. */
  protected readonly card = inject(CmsTextToContentcardPipe).transform(inject(Store).selectSnapshot(ProcessingTimeState.explanation));

  /**
   * Ionic calls this hook by its name before the page is shown, so renaming it would silently end
   * the tracking.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(ProcessingForecastPage.COMPONENT_NAME);
  }

  /**
   * Finds out at the time of closing which case applies, so the page needs no input that tells how
   * it was opened.
   */
  async closePage(): Promise<void> {
    this.logger.log(ProcessingForecastPage.COMPONENT_NAME, 'closePage() called');
    // Gives the topmost modal, whichever that is. The page relies on being that one when it was
    // opened from the timeline; without a modal it was reached by its address.
    const modal = await this.modalController.getTop();
    // The role tells those who wait for the dismissal that the close button was used; no data goes
    // with it. Either way the promise settles only after the modal or the navigation has answered.
    await (modal ? modal.dismiss(undefined, 'onClosePageClicked') : this.routingHandler.navigateBack());
  }
}
