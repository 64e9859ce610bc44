import { Directive, inject } from '@angular/core';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { TEXTS } from '../../core/texts/text-table';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { CaptureModalComponent } from './capture-modal.component';

/** What the questions of a capture run are made of. */
export const CAPTURE_MODAL_PARTS = [
  ButtonRowContainerComponent,
  CaptureModalComponent,
  NewPagetitleComponent,
  NewTextComponent,
  PrimaryButtonComponent,
  SecondaryButtonComponent,
  TenantPictureComponent,
];

/** A question of a capture run. The run goes on by the role that the user's answer stands for. */
@Directive()
export abstract class CaptureModalPage<Role extends string> {
  private readonly modalController = inject(ModalController);

  protected readonly texts = {
    ...TEXTS.recordSubmission,
    yes: TEXTS.yesTitle,
    no: TEXTS.noTitle,
    accept: TEXTS.acceptTitle,
    abort: TEXTS.abortTitle,
  };

  protected answer(role: Role, data?: unknown): void {
    void this.modalController.dismiss(data, role);
  }
}
