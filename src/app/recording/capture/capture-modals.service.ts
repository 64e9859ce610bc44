import { Injectable, Type, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { ShowMessage } from '../../core/messages/message.actions';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { DeleteEyecatcher } from '../../notices/eyecatchers.actions';
import { idFirstTimeTakePictureInfoRead as PHOTO_TIPS } from '../../notices/eyecatchers.model';
import { EyecatchersState } from '../../notices/eyecatchers.state';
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
  /** It was closed without an answer, from outside, or could not be opened; or the answer led nowhere. */
  otherwise: () => unknown;
}

export interface CaptureStep {
  readonly isCurrent: () => boolean;
}

/** The pages that ask the user something while documents are being recorded. */
@Injectable({ providedIn: 'root' })
export class CaptureModalsService {
  static readonly COMPONENT_NAME = 'CaptureModalsService';

  private readonly store = inject(Store);
  private readonly modalController = inject(ModalController);
  private readonly modalHandler = inject(ModalHandlerService);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly captureLog = inject(CaptureLogService);

  private closings = 0;

  /**
   * To be asked for before something that takes its time. The step is over when the process itself closes its pages:
   * what they then answer is of no interest, and what was about to open must not stand above the next page.
   */
  startStep(): CaptureStep {
    const { closings } = this;
    return { isCurrent: () => closings === this.closings };
  }

  /** Completes when the page is open; the answer comes later. */
  async open<Data>(modal: CaptureModal<Data>): Promise<void> {
    const step = this.startStep();
    try {
      const component = await capturePages[modal.page]();
      if (!step.isCurrent()) {
        return;
      }
      if (this.store.selectSnapshot(SessionState.userLoggedIn)) {
        await this.present(component, modal, step);
      } else {
        // The session has ended while the page was on its way: nothing of it may lie above the login.
        await modal.otherwise();
      }
    } catch (error) {
      if (step.isCurrent()) {
        await this.giveUp(modal, error);
      }
    }
  }

  closeAll(): void {
    this.closings++;
    this.modalHandler.closeAllModals();
  }

  private async present<Data>(component: Type<unknown>, modal: CaptureModal<Data>, step: CaptureStep): Promise<void> {
    const element = await this.modalController.create({
      component,
      componentProps: modal.inputs,
      cssClass: modal.cssClass ?? 'photoProcessScrollable',
      animated: false,
      htmlAttributes: { 'aria-label': TEXTS.recordSubmission.pageTitle },
    });
    if (!step.isCurrent()) {
      element.remove();
      return;
    }
    this.modalHandler.pushModal(element);
    void element.onDidDismiss<Data>().then(({ data, role }) => {
      this.modalHandler.popModal(element);
      this.withdrawPhotoTips();
      return step.isCurrent() ? this.react(modal, role, data) : undefined;
    });
    await element.present();
  }

  /**
   * The tips for good photographs appear a moment after a page has asked for them. Once that page has closed, nobody
   * would know what they are for.
   */
  private withdrawPhotoTips(): void {
    if (this.store.selectSnapshot(EyecatchersState.getEyecatchers).some(({ id }) => id === PHOTO_TIPS)) {
      this.store.dispatch(new DeleteEyecatcher(PHOTO_TIPS));
    }
  }

  private async react<Data>(modal: CaptureModal<Data>, role?: string, data?: Data): Promise<void> {
    const { page, trackedAs = page, answers, otherwise } = modal;
    const answer = role && Object.hasOwn(answers, role) ? answers[role] : undefined;
    if (!answer) {
      await otherwise();
      return;
    }
    this.webtrekk.trackAction(`RecordSubmission.${trackedAs}.${answer.choice}`);
    try {
      await answer.then(data as Data);
    } catch (error) {
      await this.giveUp(modal, error);
    }
  }

  /** The recording page stays hidden while a question is open, so the run must not end here. */
  private async giveUp({ otherwise }: Pick<CaptureModal, 'otherwise'>, error: unknown): Promise<void> {
    this.captureLog.record(error);
    this.store.dispatch(new ShowMessage(error, true));
    await otherwise();
  }
}
