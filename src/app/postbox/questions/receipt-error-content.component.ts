/*
 * Fills the opened part of a question: title and detail first, then something that depends on the
 * error type. BARCODE_FAILED leads to a fixed translated note, while any other type, such as
 * PAGES_NOT_READABLE, hands the whole view bean to the preview slider together with a text for the
 * time of waiting. The title is bound as inner HTML, so Angular's sanitiser keeps an <i> but drops
 * an onclick on it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { NewSmallTextComponent } from '../../ui/text-blocks/new-small-text.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { PageViewbeanPreviewSliderComponent } from '../page-previews/page-viewbean-preview-slider.component';
import { SubmissionErrorViewBean } from '../views/view-beans.model';

/** What the insurer could not use, why, and the pages that it means. Title and detail are the insurer's mark-up. */
@Component({
  selector: 'app-receipt-error-content-component',
  imports: [NewSmallTextComponent, NewTextComponent, PageViewbeanPreviewSliderComponent, TranslatePipe],
  template: `
    @let error = submissionErrorViewBean();
    <h3 class="globalFontBold_18" [innerHTML]="error.errorTitle"></h3>
    <app-new-text indented [spaceBelow]="false" [text]="error.errorDetail" />
    @if (error.errorType === 'BARCODE_FAILED') {
      <app-new-small-text indented [pureText]="false" [text]="'submissionErrorInformation.barcodeNoData' | translate" />
    } @else {
      <app-page-viewbean-preview-slider
        [submissionErrorViewBean]="error"
        [waitUntilLoadedMessage]="'submissionOverview.waitUntilImagesAreLoaded' | translate"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      padding-block: var(--app-space-16) var(--app-space-8);
      border-bottom: 1px solid var(--app-border);
      background: var(--app-surface-alt);
      overflow-wrap: anywhere;
    }
    h3 {
      margin: 0 var(--app-space-16) var(--app-space-4);
      color: var(--app-text-title);
      hyphens: auto;
    }
    app-page-viewbean-preview-slider {
      display: block;
      margin-top: var(--app-space-8);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptErrorContentComponent {
  static readonly COMPONENT_NAME = 'ReceiptErrorContentComponent';

  /**
   * Required, because the template reads its fields without a check for undefined. A replaced view
   * bean renews the texts in place, and a changed error type swaps the note for the slider or the
   * other way round.
   */
  readonly submissionErrorViewBean = input.required<SubmissionErrorViewBean>();
}
