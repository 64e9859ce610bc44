/*
 * Shows the warning about the flat-rate benefit and answers whether the user goes on and whether
 * the warning should be hidden in future. The article is read on start and kept in a signal, empty
 * until it arrives; the tariff's descriptions are derived from the input. Article and documents
 * open without answering, so the page stays until the user decides.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Store } from '@ngxs/store';
import { ContentCard } from '../../backend/content/content.model';
import { Tariff, TariffDocument } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { followSteps } from '../../core/navigation/page-steps';
import { SessionState } from '../../core/session-state/session.state';
import { DocumentsHandlerService } from '../../postbox/documents/documents-handler.service';
import { CheckboxItem } from '../../ui/choices/checkbox-item.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { NewSubtitleComponent } from '../../ui/text-blocks/new-subtitle.component';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from '../modals/capture-modal-page';
import { NewSubtitleLinkComponent } from '../parts/new-subtitle-link.component';
import { FlatrateArticleService } from './flatrate-article.service';

/** Warns that a submission may cost the refund that the person gets for a year without any. */
@Component({
  selector: 'app-select-flatrate-benefit-or-not-modal',
  imports: [...CAPTURE_MODAL_PARTS, CheckboxItem, IconComponent, NewSubtitleComponent, NewSubtitleLinkComponent],
  templateUrl: './select-flatrate-benefit-or-not-modal.page.html',
  styleUrl: './select-flatrate-benefit-or-not-modal.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectFlatrateBenefitOrNotModalPage extends CaptureModalPage<'onStartProcessClicked' | 'closeProcess'> implements OnInit {
  static readonly COMPONENT_NAME = 'SelectFlatrateBenefitOrNotModalPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly article = inject(FlatrateArticleService);
  private readonly documentsHandler = inject(DocumentsHandlerService);
  /**
   * Called for each opening of the article; the signal it returns ties the overlay to this page.
   */
  private readonly startOverlay = followSteps();

  readonly tariff = input<Tariff>();

  protected readonly name = SelectFlatrateBenefitOrNotModalPage.COMPONENT_NAME;
  protected readonly hideQuestion = new FormControl(false, { nonNullable: true });
  /** Whoever goes no further may also not want to see the warning again. */
  protected readonly cancellation = () => ({ selection: false, userSelectedHide: this.hideQuestion.value });

  protected readonly contentCard = signal<ContentCard | undefined>(undefined);
  /**
   * Keeps the documents of type T: from one of type L and one of type T a single entry is left.
   * Without a tariff or documents the list is empty.
   */
  protected readonly documents = computed(() =>
    (this.tariff()?.tariffDocuments ?? [])
      .filter(({ type }) => type === 'T')
      .map(document => ({ document, name: this.documentsHandler.getDocumentName(document.type) })),
  );

  async ngOnInit(): Promise<void> {
    // Needs no catch, as read turns a failure into undefined, which leaves the signal as it began.
    this.contentCard.set(await this.article.read());
  }

  protected onStartProcessClicked(): void {
    // Going on carries the checkbox too, so the wish to hide the warning counts whichever way the
    // user leaves.
    this.answer('onStartProcessClicked', { selection: true, userSelectedHide: this.hideQuestion.value });
  }

  protected closeProcess(): void {
    this.answer('closeProcess', this.cancellation());
  }

  protected goTo1x1(article: ContentCard): void {
    this.webtrekk.trackAction(`RecordSubmission.${this.name}.1x1`);
    // Not awaited: the overlay opens above while this page remains usable for its answer.
    void this.article.open(article, this.startOverlay());
  }

  protected openDocument(document: TariffDocument): void {
    this.webtrekk.trackAction(`${this.name}.openDocument.${document.type}`);
    // Browser and desktop count alike here; either one makes the flag true for the documents
    // handler.
    const hasBrowser = this.store.selectSnapshot(SessionState.isBrowser) || this.store.selectSnapshot(SessionState.isDesktop);
    void this.documentsHandler.openExternalDocument(document, hasBrowser);
  }
}
