/*
 * Asks for the second code of an invoice and closes with one of two roles: the scan button answers
 * 'onNextBarcodeClicked', the abort button 'onAbortClicked'. Both go through the inherited
 * answer(), so nothing is scanned here. The only thing the page works out itself is its picture,
 * which follows the current receipt in the store.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { UnsentSubmissionsState } from '../../submission/unsent/unsent-submissions.state';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from './capture-modal-page';

/** One of an invoice's two codes is there; the picture shows the one that is still missing. */
@Component({
  selector: 'app-add-barcode-modal',
  imports: CAPTURE_MODAL_PARTS,
  template: `
    <app-capture-modal [name]="name">
      <app-new-pagetitle hasIllustration [text]="texts.scanNextBarcode">
        <app-tenant-picture [path]="picture()" />
      </app-new-pagetitle>
      <app-button-row-container type="first">
        <app-primary-button id="scanButtonId" [label]="texts.scan" (onClickEvent)="answer('onNextBarcodeClicked')" />
      </app-button-row-container>
      <app-button-row-container type="last">
        <app-secondary-button id="abortButtonId" [label]="texts.abort" (onClickEvent)="answer('onAbortClicked')" />
      </app-button-row-container>
    </app-capture-modal>
  `,
  styleUrl: './capture-modal-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddBarcodeModalPage extends CaptureModalPage<'onNextBarcodeClicked' | 'onAbortClicked'> {
  static readonly COMPONENT_NAME = 'AddBarcodeModalPage';

  private readonly currentReceipt = inject(Store).selectSignal(UnsentSubmissionsState.currentReceiptOfCurrentSubmission);

  protected readonly name = AddBarcodeModalPage.COMPONENT_NAME;
  /**
   * With an eACode on the receipt the path ends in 'barcode-ep', without one in 'barcode-ea'. If
   * there is no current receipt, the optional chaining also leads to 'ea'.
   */
  protected readonly picture = computed(() => `illustrations/barcode-${this.currentReceipt()?.eACode ? 'ep' : 'ea'}`);
}
