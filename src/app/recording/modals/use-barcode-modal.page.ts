/*
 * Tells the user which codes were found on a photo and asks whether to use them in its place.
 * Title, picture and question are computed from the three inputs, and barcodeError goes before the
 * other two in choosing the wording. With an error a single button is left, which keeps the photo
 * just as a no does; the role given to answer carries the choice to whoever opened the page.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from './capture-modal-page';

/** Which of an invoice's two codes the photo shows. */
export type DetectedBarcode = 'both' | 'eA' | 'eP' | 'none';

/**
 * The undefined for none makes the template leave out the illustration and tell the title that
 * there is none.
 */
const PICTURES = { both: 'barcode-both', eA: 'barcode-ea', eP: 'barcode-ep', none: undefined };

/** The codes on a photo can take its place, unless they are of a clearing centre whose codes cannot be processed. */
@Component({
  selector: 'app-use-barcode-modal',
  imports: CAPTURE_MODAL_PARTS,
  template: `
    <app-capture-modal [name]="name">
      <app-new-pagetitle [hasIllustration]="!!picture()" [text]="pageTitle()">
        @if (picture(); as picture) {
          <app-tenant-picture [path]="'illustrations/' + picture" />
        }
      </app-new-pagetitle>
      <app-new-text centered [text]="question()" />
      @if (barcodeError()) {
        <app-button-row-container>
          <app-primary-button id="acceptButtonId" [label]="texts.accept" (onClickEvent)="answer('onUsePictureClicked')" />
        </app-button-row-container>
      } @else {
        <app-button-row-container type="first">
          <app-primary-button id="yesButtonId" [label]="texts.yes" (onClickEvent)="answer('onUseBarcodeClicked')" />
        </app-button-row-container>
        <app-button-row-container type="last">
          <app-secondary-button id="noButtonId" [label]="texts.no" (onClickEvent)="answer('onUsePictureClicked')" />
        </app-button-row-container>
      }
    </app-capture-modal>
  `,
  styleUrl: './capture-modal-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UseBarcodeModalPage extends CaptureModalPage<'onUseBarcodeClicked' | 'onUsePictureClicked'> {
  static readonly COMPONENT_NAME = 'UseBarcodeModalPage';

  /**
   * Chooses between singular and plural wording only; which codes they are comes from
   * detectedBarcode.
   */
  readonly numberOfDetectedBarcodes = input(0);
  readonly detectedBarcode = input<DetectedBarcode>('none');
  /** Their clearing centre is one of those whose codes cannot be processed. */
  readonly barcodeError = input(false);

  /**
   * Templates reach members of the instance, not static ones, so the name is repeated here for the
   * capture frame, which counts the page under it.
   */
  protected readonly name = UseBarcodeModalPage.COMPONENT_NAME;
  /**
   * The error hides which codes were found: both with an error gives barcode-error, not
   * barcode-both.
   */
  protected readonly picture = computed(() => (this.barcodeError() ? 'barcode-error' : PICTURES[this.detectedBarcode()]));

  protected readonly pageTitle = computed(() => {
    const { barcodeDetected, barcodesDetected, invalidBarcodeDetected, invalidBarcodesDetected } = this.texts;
    // The error picks the pair of titles, the count then one of the two: 2 with an error gives
    // invalidBarcodesDetected, 1 without gives barcodeDetected.
    const [one, several] = this.barcodeError() ? [invalidBarcodeDetected, invalidBarcodesDetected] : [barcodeDetected, barcodesDetected];
    return this.numberOfDetectedBarcodes() > 1 ? several : one;
  });

  protected readonly question = computed(() => {
    // Asked first, since there is no choice to offer when the codes cannot be used.
    if (this.barcodeError()) {
      return this.texts.wrongClearingCenterUsePictures;
    }
    return this.numberOfDetectedBarcodes() === 2 ? this.texts.useBarcodes : this.texts.changeToBarcode;
  });
}
