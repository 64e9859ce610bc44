/*
 * Offers a button for each question of a capture run and opens it as a modal in the state that the
 * label names. The table of samples says which page to create and with which inputs, and how to
 * prepare the store for it. A click runs the preparation first and creates the modal afterwards.
 * Nothing is taken back from the store when a modal closes, so the samples share what earlier
 * clicks left there.
 */
import { ChangeDetectionStrategy, Component, Type, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { SetAutomaticBarcodeHandling } from '../../app/core/app-state/app.actions';
import { ModalController } from '../../app/core/overlay/overlay-controllers';
import { AddBarcodeModalPage } from '../../app/recording/modals/add-barcode-modal.page';
import { AddPageModalPage } from '../../app/recording/modals/add-page-modal.page';
import { AddPdfModalPage } from '../../app/recording/modals/add-pdf-modal.page';
import { AddReceiptModalPage } from '../../app/recording/modals/add-receipt-modal.page';
import { BankAccountModalPage } from '../../app/recording/modals/bank-account-modal.page';
import { BkvDseModalPage } from '../../app/recording/modals/bkv-dse-modal.page';
import { UseBarcodeModalPage } from '../../app/recording/modals/use-barcode-modal.page';
import { AddCodeToBarcodeReceipt, AddPageToReceipt, AddSubmission } from '../../app/submission/unsent/unsent-submissions.actions';
import { UnsentSubmissionsState } from '../../app/submission/unsent/unsent-submissions.state';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { photoReceipt } from '../../testing/unsent-receipts';

/**
 * What one button opens. The inputs are handed to the page as componentProps, while prepare
 * changes the store and runs at the click, not when the table is built.
 */
interface Sample {
  page: Type<unknown>;
  inputs?: Record<string, unknown>;
  cssClass?: string;
  prepare?: () => void;
}

@Component({
  selector: 'app-capture-modals-sample',
  imports: [IonContent, SecondaryButtonComponent],
  template: `
    <ion-content class="ion-padding">
      <h1 class="globalFontMedium_26">The questions of a capture run</h1>
      @for (name of names; track name) {
        <app-secondary-button [label]="name" (onClickEvent)="open(name)" />
      }
    </ion-content>
  `,
  styles: `
    app-secondary-button {
      margin-block: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CaptureModalsSample {
  private readonly modalController = inject(ModalController);
  private readonly store = inject(Store);

  /**
   * The keys are the labels of the buttons and also lead from a click back to the entry, so each
   * must be unique.
   */
  private readonly samples: Record<string, Sample> = {
    'Bank account': { page: BankAccountModalPage, cssClass: 'center-modal-with-tabbar' },
    'Data protection': { page: BkvDseModalPage },
    'Add a document': { page: AddReceiptModalPage, prepare: () => this.store.dispatch(new SetAutomaticBarcodeHandling(false)) },
    'Add a document, codes from photos': {
      page: AddReceiptModalPage,
      // Both entries for adding a document set this value, true here and false above, so neither
      // depends on which was opened before.
      prepare: () => this.store.dispatch(new SetAutomaticBarcodeHandling(true)),
    },
    'One page': { page: AddPageModalPage, prepare: () => this.recordPages(1) },
    'Two pages': { page: AddPageModalPage, prepare: () => this.recordPages(2) },
    'Nine pages': { page: AddPageModalPage, prepare: () => this.recordPages(9) },
    'Add a PDF': { page: AddPdfModalPage, cssClass: 'pdf-modal' },
    'Both codes found': { page: UseBarcodeModalPage, inputs: { numberOfDetectedBarcodes: 2, detectedBarcode: 'both' } },
    'First code found': { page: UseBarcodeModalPage, inputs: { numberOfDetectedBarcodes: 1, detectedBarcode: 'eA' } },
    'Second code found': { page: UseBarcodeModalPage, inputs: { numberOfDetectedBarcodes: 1, detectedBarcode: 'eP' } },
    'Codes that cannot be processed': { page: UseBarcodeModalPage, inputs: { numberOfDetectedBarcodes: 2, barcodeError: true } },
    'First code missing': { page: AddBarcodeModalPage, prepare: () => this.recordCode('eP') },
    'Second code missing': { page: AddBarcodeModalPage, prepare: () => this.recordCode('eA') },
  };
  /**
   * Must stand below the samples: fields are initialised in order, and Object.keys would throw on
   * undefined.
   */
  protected readonly names = Object.keys(this.samples);

  protected async open(name: string): Promise<void> {
    // The name comes from the keys of the same table, so the entry exists. An entry without a
    // class of its own gets the default; "Add a PDF" brings "pdf-modal" instead.
    const { page, inputs, cssClass = 'photoProcessScrollable', prepare } = this.samples[name]!;
    prepare?.();
    const modal = await this.modalController.create({ component: page, componentProps: inputs, cssClass, animated: false });
    await modal.present();
  }

  /**
   * Starts a new submission at each call, so that "Two pages" after "One page" does not add to the
   * receipt of the earlier click.
   */
  private recordPages(count: number): void {
    this.store.dispatch(new AddSubmission('IMAGE', '412307856', []));
    // Read right after the dispatch, which relies on AddSubmission changing the state
    // synchronously.
    const receipt = this.store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
    // The receipt built here only lends its pages. They are added one by one to the receipt from
    // the store.
    photoReceipt('', count).pages.forEach(page => this.store.dispatch(new AddPageToReceipt(page, '', receipt)));
  }

  /**
   * Records one code, so that the other is the missing one: "First code missing" records "eP",
   * "Second code missing" records "eA".
   */
  private recordCode(code: string): void {
    this.store.dispatch(new AddSubmission('BARCODE', '412307856', []));
    const receipt = this.store.selectSnapshot(UnsentSubmissionsState.currentReceiptOfCurrentSubmission)!;
    this.store.dispatch(new AddCodeToBarcodeReceipt(code, receipt));
  }
}
