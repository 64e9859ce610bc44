/*
 * Lets the user choose between picking a PDF and taking a picture instead, and closes with the
 * role of the button pressed. The page keeps no state and opens neither the file selection nor the
 * camera: whoever opened the modal acts on the role. Both roles are spelled out in the type
 * argument of the base class, so a misspelt role in the template does not pass strict template
 * checking.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from './capture-modal-page';

/** Before a PDF is chosen: only those that the practitioner made can be processed. */
@Component({
  selector: 'app-add-pdf-modal',
  imports: CAPTURE_MODAL_PARTS,
  template: `
    <app-capture-modal card closesAtOnce [name]="name">
      <app-new-pagetitle hasIllustration [text]="texts.selectPdfHintTitle">
        <app-tenant-picture path="illustrations/add-document" />
      </app-new-pagetitle>
      <app-new-text [text]="texts.selectPdf" />
      <app-button-row-container type="first">
        <app-primary-button id="selectPdfButtonId" [label]="texts.reselectPdf" (onClickEvent)="answer('onStartPdfSelectionClicked')" />
      </app-button-row-container>
      <app-button-row-container type="last">
        <!-- Leads to the camera, although it says "Abbrechen" -->
        <app-secondary-button
          id="takePictureButtonId"
          [label]="texts.takePicture"
          (onClickEvent)="answer('onStartPictureProcessClicked')"
        />
      </app-button-row-container>
    </app-capture-modal>
  `,
  styleUrl: './capture-modal-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddPdfModalPage extends CaptureModalPage<'onStartPdfSelectionClicked' | 'onStartPictureProcessClicked'> {
  static readonly COMPONENT_NAME = 'AddPdfModalPage';

  /**
   * An instance field, because the template cannot reach the static one.
   */
  protected readonly name = AddPdfModalPage.COMPONENT_NAME;
}
