import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { Logger } from '../../core/logging/logger';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { SetSelectedContentFor1x1, SetSelectedContentTitleFor1x1 } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TAB_PAGES } from '../../shell/tabs/tab-pages';

const ARTICLE = 'pauschalleistung/005vvpauschalleistungen';

/** What the insurance knowledge base says of tariffs with a flat-rate benefit. */
@Injectable({ providedIn: 'root' })
export class FlatrateArticleService {
  static readonly COMPONENT_NAME = 'FlatrateArticleService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly content = inject(ContentCardReaderService);
  private readonly modalController = inject(ModalController);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  /** Missing until the app has a knowledge base. */
  private readonly loadDetailPage = inject(TAB_PAGES)['contract/detail-1x1'];

  /** Selects the article in the knowledge base; nothing when it cannot be shown. */
  async select(): Promise<ContentCard | undefined> {
    const card = this.loadDetailPage && (await this.read());
    if (card) {
      this.store.dispatch([new SetSelectedContentTitleFor1x1(TEXTS.overview1x1.pageTitle), new SetSelectedContentFor1x1(card)]);
    }
    return card;
  }

  /** Above the page that asks for it, which stays. */
  async open(): Promise<void> {
    if (!this.loadDetailPage) {
      return;
    }
    await this.routingHandler.set1x1PageCalledFromRoute();
    const modal = await this.modalController.create({
      component: await this.loadDetailPage(),
      cssClass: 'full-height',
      animated: false,
      htmlAttributes: { 'aria-label': TEXTS.overview1x1.pageTitle },
    });
    this.modalHandler.pushModal(modal);
    void modal.onDidDismiss().then(({ role }) => {
      this.modalHandler.popModal(modal);
      this.logger.log(FlatrateArticleService.COMPONENT_NAME, 'Article was closed', role);
    });
    await modal.present();
  }

  private async read(): Promise<ContentCard | undefined> {
    try {
      return await this.content.readCard(ARTICLE);
    } catch (error) {
      this.logger.log(FlatrateArticleService.COMPONENT_NAME, 'Article could not be read', error);
      return undefined;
    }
  }
}
