import { Injectable, Type, inject } from '@angular/core';
import { ModalController } from '@ionic/angular';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { TEXTS } from '../../core/texts/text-table';
import { CaptureLogService } from './capture-log.service';
import { CapturePageName, capturePages } from './capture-pages';

interface Answer<Data> {
  /** The last part of the tracked action's name. */
  choice: string;
  then: (data: Data) => unknown;
}

export interface CaptureModal<Data = undefined> {
  page: CapturePageName;
  /** Its name in the analytics, where it is another one. */
  trackedAs?: string;
  inputs?: Record<string, unknown>;
  cssClass?: string;
  /** By the role with which the page closes. */
  answers: Record<string, Answer<Data>>;
  /** It was closed without an answer, from outside, or could not be opened. */
  otherwise: () => unknown;
}

/** The pages that ask the user something while documents are being recorded. */
@Injectable({ providedIn: 'root' })
export class CaptureModalsService {
  static readonly COMPONENT_NAME = 'CaptureModalsService';

  private readonly modalController = inject(ModalController);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly captureLog = inject(CaptureLogService);

  /** Grows when the process itself closes its pages: what they then answer is of no interest. */
  private closings = 0;

  /** Completes when the page is open; the answer comes later. */
  async open<Data>(modal: CaptureModal<Data>): Promise<void> {
    const closings = this.closings;
    const isWanted = () => closings === this.closings;
    try {
      const component = await capturePages[modal.page]();
      if (isWanted()) {
        await this.present(component, modal, isWanted);
      }
    } catch (error) {
      this.captureLog.record(error);
      await modal.otherwise();
    }
  }

  closeAll(): void {
    this.closings++;
    this.modalHandler.closeAllModals();
  }

  private async present<Data>(component: Type<unknown>, modal: CaptureModal<Data>, isWanted: () => boolean): Promise<void> {
    const element = await this.modalController.create({
      component,
      componentProps: modal.inputs,
      cssClass: modal.cssClass ?? 'photoProcessScrollable',
      animated: false,
      htmlAttributes: { 'aria-label': TEXTS.recordSubmission.pageTitle },
    });
    this.modalHandler.pushModal(element);
    void element.onDidDismiss<Data>().then(({ data, role }) => {
      this.modalHandler.popModal(element);
      return isWanted() ? this.react(modal, role, data) : undefined;
    });
    await element.present();
  }

  private async react<Data>({ page, trackedAs = page, answers, otherwise }: CaptureModal<Data>, role?: string, data?: Data): Promise<void> {
    const answer = role && Object.hasOwn(answers, role) ? answers[role] : undefined;
    try {
      if (answer) {
        this.webtrekk.trackAction(`RecordSubmission.${trackedAs}.${answer.choice}`);
      }
      await (answer ? answer.then(data as Data) : otherwise());
    } catch (error) {
      this.captureLog.record(error);
    }
  }
}
