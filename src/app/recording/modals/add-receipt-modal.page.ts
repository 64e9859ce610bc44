/*
 * Offers the kinds of document that can be added next and closes with the role of the chosen kind.
 * A barcode or a photograph is answered only if the scanner is available; otherwise a hint appears
 * and the page stays open. A photograph may also wait for the photo tips, whose acceptance arrives
 * through a stream and not as a return value. The PDF button and the abort button answer straight
 * from the template, the latter with 'onSubmissionReadyClicked'.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { filter } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { AppState } from '../../core/app-state/app.state';
import { errorKeys } from '../../core/errors/error-keys';
import { followSteps } from '../../core/navigation/page-steps';
import { TEXTS } from '../../core/texts/text-table';
import { KnowledgeOverlayService } from '../../shell/navigation/knowledge-overlay.service';
import { ScanbotAdapterService } from '../../submission/scanner/scanbot-adapter.service';
import { ActionHintComponent } from '../../ui/action-hint/action-hint.component';
import { FeaturetoggleComponent } from '../../ui/feature-toggle/featuretoggle.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { PageValidationMessageComponent } from '../../ui/messages/page-validation-message.component';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from './capture-modal-page';
import { IconButtonComponent } from './icon-button.component';
import { PhotoTipsService } from './photo-tips.service';

/** Which kind of document comes next? */
@Component({
  selector: 'app-add-receipt-modal',
  imports: [
    ActionHintComponent,
    CAPTURE_MODAL_PARTS,
    FeaturetoggleComponent,
    IconButtonComponent,
    IconComponent,
    PageValidationMessageComponent,
  ],
  template: `
    <app-capture-modal [name]="name">
      <app-new-pagetitle [text]="texts.documentTypeToAdd" />
      <app-action-hint
        id="submission"
        [style]="'info'"
        [message]="knowledgeTexts.submissionInfoText"
        [actionButtonText]="knowledgeTexts.submissionInfoButton"
        [showCloseButton]="false"
        [showHideButton]="false"
        [webtrekkCaller]="name"
        (actionButtonCallbackEvent)="goTo1x1()"
      />
      <div class="kinds">
        @if (!isAutomaticBarcodeHandling) {
          <app-icon-button [label]="texts.buttonBarcode" (onClickEvent)="onNextBarcodeReceiptClicked()">
            <app-icon name="barcode" [size]="32" />
          </app-icon-button>
        }
        <app-icon-button
          [label]="isAutomaticBarcodeHandling ? texts.buttonFotoBarcode : texts.buttonFoto"
          (onClickEvent)="onNextPictureReceiptClicked()"
        >
          <app-icon name="camera" [size]="32" />
        </app-icon-button>
        <app-featuretoggle feature="pdfUpload">
          <app-icon-button [label]="texts.buttonPDF" (onClickEvent)="answer('onNextPdfReceiptClicked')">
            <app-icon name="file-pdf" [size]="32" />
          </app-icon-button>
        </app-featuretoggle>
      </div>
      <app-page-validation-message static [isError]="false" [messageText]="hint()" />
      <app-button-row-container>
        <app-secondary-button id="abortButtonId" [label]="texts.abort" (onClickEvent)="answer('onSubmissionReadyClicked')" />
      </app-button-row-container>
    </app-capture-modal>
  `,
  styles: `
    .kinds {
      display: flex;
      flex-wrap: wrap;
      gap: 16px;
      justify-content: center;
      padding-block: 32px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddReceiptModalPage extends CaptureModalPage<
  'onNextReceiptClicked' | 'onNextBarcodeReceiptClicked' | 'onNextPdfReceiptClicked' | 'onSubmissionReadyClicked'
> {
  static readonly COMPONENT_NAME = 'AddReceiptModalPage';

  private readonly scanner = inject(ScanbotAdapterService);
  private readonly photoTips = inject(PhotoTipsService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly knowledge = inject(KnowledgeOverlayService);
  private readonly startOverlay = followSteps();

  protected readonly name = AddReceiptModalPage.COMPONENT_NAME;
  protected readonly knowledgeTexts = TEXTS.overview1x1;
  /**
   * A snapshot, so the choice of buttons stays as it was when the page opened. If true, the
   * barcode button is missing and the photo button carries the label for both.
   */
  protected readonly isAutomaticBarcodeHandling = inject(Store).selectSnapshot(AppState.isAutomaticBarcodeHandling);
  protected readonly hint = signal('');
  /**
   * Set by a tap on the photo button that got past the scanner check, and not taken back while the
   * page lives.
   */
  private nextReceiptRequested = false;

  constructor() {
    // The subscription is made in the constructor because takeUntilDestroyed() without an argument
    // needs the injection context. It also ends with the page, so tips accepted later cannot
    // dismiss a modal that lies on top by then.
    super();
    // The tips may have been closed on another page before. Only after a tap on this one does that lead to the camera.
    this.photoTips.accepted$
      .pipe(
        filter(() => this.nextReceiptRequested),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.answer('onNextReceiptClicked'));
  }

  /**
   * Leaves this modal open: no role is answered, the knowledge page is only opened from it.
   */
  protected goTo1x1(): void {
    this.webtrekk.trackAction(`RecordSubmission.${this.name}.1x1`);
    void this.knowledge.open('contract/overview-1x1', this.startOverlay());
  }

  /**
   * Goes on without the photo tips, unlike the photo button.
   */
  protected onNextBarcodeReceiptClicked(): void {
    if (this.canScan()) {
      this.answer('onNextBarcodeReceiptClicked');
    }
  }

  protected onNextPictureReceiptClicked(): void {
    if (!this.canScan()) {
      return;
    }
    // Has to precede the tips. Were it still false when they are accepted, the filter in the
    // constructor would drop that acceptance and the tap would lead nowhere.
    this.nextReceiptRequested = true;
    if (this.photoTips.areHidden()) {
      this.answer('onNextReceiptClicked');
    } else {
      // No answer is given here. It follows from the subscription in the constructor once the tips
      // are accepted; until then the page stays as it is.
      this.photoTips.showBeforePhotograph();
    }
  }

  /** Without a scanner the user is told so at once, and can still choose a PDF. */
  private canScan(): boolean {
    // Asked anew at each tap, so a scanner that has become available in the meantime is noticed.
    const isPossible = this.scanner.isAvailable();
    // Written in both cases, so that a hint from an earlier tap disappears as soon as scanning is
    // possible.
    this.hint.set(isPossible ? '' : errorKeys.noScanner);
    return isPossible;
  }
}
