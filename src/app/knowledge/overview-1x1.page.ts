/*
 * Shows the topics with their articles, has the missing ones read and brings the user back to the
 * article last opened. Entering the page, a change of coverage and the template can each start
 * read(), which fills the knowledge base; its signals then feed the list. The list stays hidden
 * until there is an article and either the reading has ended, a second has passed or enough was
 * kept from before. Opening an article stores it with the scroll position, and the next instance
 * of the page takes both from the store.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, firstValueFrom, from, merge, skip } from 'rxjs';
import { ContentCard, ContentCardCollection } from '../backend/content/content.model';
import { once } from '../core/common/once';
import { AddLogStatement } from '../core/logs/logs.actions';
import { followSteps } from '../core/navigation/page-steps';
import { DETAIL_1X1_ROUTE_URL } from '../core/navigation/route-paths';
import { LoadingStepService } from '../core/overlay/loading-step.service';
import { SetScrollPosition1x1, SetSelectedContentFor1x1, SetSelectedContentTitleFor1x1 } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { TEXTS } from '../core/texts/text-table';
import { KnowledgeOverlayService } from '../shell/navigation/knowledge-overlay.service';
import { ButtonRowContainerComponent } from '../ui/buttons/button-row-container.component';
import { SecondaryButtonComponent } from '../ui/buttons/secondary-button.component';
import { SelectionItemComponent } from '../ui/buttons/selection-item.component';
import { TextHeaderComponent } from '../ui/headers/text-header.component';
import { TenantPictureComponent } from '../ui/picture/tenant-picture.component';
import { NewTextComponent } from '../ui/text-blocks/new-text.component';
import { CoverageService } from '../core/user-state/coverage.service';
import { ArticleIconComponent } from './article-icon.component';
import { holdInSight } from './hold-in-sight';
import { KnowledgeBaseService } from './knowledge-base.service';
import { KnowledgePage } from './knowledge-page';

/** After it the user sees what is there already. Most topics come shortly one after the other. */
const TIME_FOR_OTHERS = 1000;
const LONGEST_OVERLAY = 1000;

/** The topics of the knowledge base with their articles. Above a question of the recording only what is said about submitting. */
@Component({
  selector: 'app-overview-1x1',
  imports: [
    ArticleIconComponent,
    ButtonRowContainerComponent,
    IonContent,
    NewTextComponent,
    SecondaryButtonComponent,
    SelectionItemComponent,
    TenantPictureComponent,
    TextHeaderComponent,
  ],
  templateUrl: './overview-1x1.page.html',
  styleUrl: './overview-1x1.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Overview1x1Page extends KnowledgePage implements ViewWillEnter, ViewDidEnter {
  static readonly COMPONENT_NAME = 'Overview1x1Page';

  private readonly loadingStep = inject(LoadingStepService);
  private readonly knowledgeBase = inject(KnowledgeBaseService);
  private readonly overlay = inject(KnowledgeOverlayService);
  private readonly startReading = followSteps();
  private readonly startWaiting = followSteps();
  private readonly startOverlay = followSteps();

  private readonly content = viewChild.required(IonContent);
  private readonly rows = viewChildren<SelectionItemComponent, ElementRef<HTMLElement>>(SelectionItemComponent, { read: ElementRef });

  protected readonly texts = TEXTS.overview1x1;
  protected readonly topics = this.isOverlay ? this.knowledgeBase.topicsOfSubmitting : this.knowledgeBase.topics;
  /**
   * formerRow() finds a row by its index in this list, so the template has to show one row per
   * article, in this order.
   */
  private readonly articles = computed(() => this.topics().flatMap(({ articles }) => articles?.cards ?? []));
  /** The user has come back from it. */
  private readonly formerArticle = this.isOverlay ? undefined : this.store.selectSnapshot(SessionState.selectedContentFor1x1);

  private reading?: Promise<void>;
  /**
   * True from the start, since the reading begins only in ionViewWillEnter() and nothing can have
   * failed before.
   */
  protected readonly isReading = signal(true);
  private readonly hasArticles = computed(() => this.articles().length > 0);
  /**
   * Articles are asked for as well, because every() is also true for an empty list of topics.
   */
  private readonly isComplete = computed(() => this.hasArticles() && this.topics().every(({ articles }) => articles));
  /**
   * No wait when all was kept from an earlier visit, or when the article the user comes back from
   * is there. The search goes by identity, which works because the knowledge base filters the kept
   * cards without copying them.
   */
  private readonly hasWaited = signal(this.isComplete() || this.articles().includes(this.formerArticle!));
  protected readonly isListShown = computed(() => this.hasWaited() && this.hasArticles());
  private readonly isListShown$ = toObservable(this.isListShown);

  constructor() {
    super();
    this.webtrekk.trackPage(Overview1x1Page.COMPONENT_NAME);
    // The first value is skipped, as ionViewWillEnter() does the first read. A later one can bring
    // in topics that were hidden and so have not been read.
    toObservable(inject(CoverageService).isFullCoverage)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.read());
    holdInSight(this.content, this.rows, () => [this.topics(), this.isReading()]);
    // It depends on a boolean, so further articles do not start the second anew.
    effect(onCleanup => {
      if (this.hasArticles()) {
        const timer = setTimeout(() => this.hasWaited.set(true), TIME_FOR_OTHERS);
        onCleanup(() => clearTimeout(timer));
      }
    });
    // The effect runs again whenever rows are added. Scrolling each time would pull the user away
    // from where they have gone meanwhile.
    const scrollBack = once(() => this.scrollBack());
    afterRenderEffect(() => {
      if (this.rows().length > 0 && !this.isOverlay) {
        void scrollBack();
      }
    });
  }

  ionViewWillEnter(): void {
    this.read();
  }

  async ionViewDidEnter(): Promise<void> {
    if (this.isListShown()) {
      this.formerRow()?.querySelector('button')?.focus({ preventScroll: true });
    } else if (!this.isOverlay) {
      // Above the recording it would shut that off, too: whoever closes this page meanwhile would lose the focus.
      const endOverlay = this.loadingStep.showOverlay(this.startWaiting(), LONGEST_OVERLAY);
      // Whichever comes first ends the wait: the reading, even without any result, or the list.
      // The default value lets it end quietly, too, when both streams complete without a value, as
      // may happen when the page is destroyed.
      await firstValueFrom(merge(from(this.reading ?? []), this.isListShown$.pipe(filter(Boolean))), { defaultValue: undefined });
      await endOverlay();
    }
  }

  private formerRow(): HTMLElement | undefined {
    // Without a match the index is -1, which gives no row and therefore undefined.
    return this.rows()[this.articles().findIndex(article => article === this.formerArticle)]?.nativeElement;
  }

  /** To where the user was. The row of the article may have moved since: the phone was turned, or other rows have come. */
  private async scrollBack(): Promise<void> {
    await this.content().scrollToPoint(0, this.store.selectSnapshot(SessionState.scrollPosition1x1));
    const row = this.formerRow()?.getBoundingClientRect();
    const area = (await this.content().getScrollElement()).getBoundingClientRect();
    if (row && (row.top < area.top || row.bottom > area.bottom)) {
      // The top of the row ends up a third of the way down. With an area from 100 and 600 high, a
      // row at 900 needs 900 - 100 - 200 = 600, and then stands at 300.
      await this.content().scrollByPoint(0, row.top - area.top - area.height / 3, 0);
    }
  }

  /** What is there already is not read again. */
  protected read(): void {
    this.reading = this.readDuring(this.startReading());
  }

  private async readDuring(stay: AbortSignal): Promise<void> {
    this.isReading.set(true);
    await this.knowledgeBase.readMissing(this.topics, stay);
    // A reading that was aborted must not report the end, since a newer one may still be running.
    // The end also cuts the second short, as there is nothing left to wait for.
    if (!stay.aborted) {
      this.isReading.set(false);
      this.hasWaited.set(true);
    }
  }

  protected async openArticle({ title }: ContentCardCollection, article: ContentCard): Promise<void> {
    // Read before navigating, while the list is still there to be measured.
    const { scrollTop } = await this.content().getScrollElement();
    this.store.dispatch([
      new SetSelectedContentFor1x1(article),
      new SetSelectedContentTitleFor1x1(title),
      new SetScrollPosition1x1(scrollTop),
    ]);
    this.webtrekk.trackAction([Overview1x1Page.COMPONENT_NAME, title, article.title].join('.').replace(/\s/g, ''));
    if (this.isOverlay) {
      this.store.dispatch(new AddLogStatement('VISITED_PAGE', 'Insurance1x1Page'));
      await this.overlay.open('contract/detail-1x1', this.startOverlay(), article.title);
    } else {
      await this.routingHandler.navigate([DETAIL_1X1_ROUTE_URL], { replaceUrl: true });
    }
  }
}
