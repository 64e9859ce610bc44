/*
 * Holds the shared life of a letter page: it reads the current letter from the store, marks it as
 * received on creation, tracks each entry and tidies up on leaving. Subclasses add only a name,
 * titles and a template. Ionic can keep a page alive after it is left, so work for each visit
 * belongs in the view hooks, while the constructor runs once for each instance.
 */
import { Directive, computed, inject } from '@angular/core';
import type { ViewDidEnter, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { trueAfter } from '../../core/common/true-after';
import { followWindowWidth } from '../../core/common/window-width';
import { HidePageValidationMessage } from '../../core/messages/message.actions';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { DocumentsHandlerService } from '../documents/documents-handler.service';
import { ShownLettersService } from '../documents/shown-letters.service';
import { DocumentViewBeanState } from '../views/document-view-bean.state';
import { DocumentViewBean } from '../views/view-beans.model';

/**
 * In pixels, and exclusive: 349 gives the short title, 350 the long one.
 */
const WIDTH_FOR_LONG_TITLE = 350;
const TIME_BEFORE_HELP = 500;

/** What the pages for one letter have in common. Each has a `provideShownLetters` of its own. */
@Directive()
export abstract class LetterPage implements ViewWillEnter, ViewDidEnter, ViewWillLeave {
  protected readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  protected readonly letters = inject(ShownLettersService);

  private readonly currentDocument = this.store.selectSignal(DocumentViewBeanState.currentDocumentViewBean);
  /**
   * Meta data decides whether there is a letter at all; a missing file name merely becomes an
   * empty string.
   */
  protected readonly document = computed((): DocumentViewBean | undefined => {
    const { metaData, fileName = '' } = this.currentDocument();
    return metaData && { metaData, fileName };
  });
  private readonly windowWidth = followWindowWidth();
  protected readonly getTextForPageTitle = computed(() => {
    const { title, titleShort } = this.titles;
    return this.windowWidth() < WIDTH_FOR_LONG_TITLE ? titleShort : title;
  });
  /** The offer of help comes after what the user has opened the page for. */
  protected readonly showAppNeedMoreInformation = trueAfter(TIME_BEFORE_HELP);
  protected readonly helpTexts = TEXTS.helpTexts.helpStarterCardSubmissionDocumentTexts;

  /** Under which the page is counted */
  protected abstract readonly pageName: string;
  /**
   * Subclasses set this after the constructor here has run, so it may be read only later, as the
   * computed title does on its first use.
   */
  protected abstract readonly titles: { title: string; titleShort: string };

  constructor() {
    // Read once and not followed: a letter that becomes current later is not marked by this
    // instance. The promise is left to itself, as a constructor cannot wait.
    const document = this.document();
    void this.letters.markDocumentsAsReceived(document ? [document] : []);
  }

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(this.pageName);
  }

  /** Without a letter, somebody has come by the browser's own buttons. */
  async ionViewDidEnter(): Promise<void> {
    if (!this.document()) {
      await this.back();
    }
  }

  /**
   * Done here and not on destruction, because a page that stays in Ionic's stack is left without
   * being destroyed.
   */
  ionViewWillLeave(): void {
    this.store.dispatch(new HidePageValidationMessage());
    this.documentsHandler.revokeDocument();
  }

  protected back(): Promise<void> {
    return this.routingHandler.navigateBack();
  }
}
