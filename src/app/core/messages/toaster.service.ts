import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Store, TypedSelector } from '@ngxs/store';
import { Subscription, filter, firstValueFrom, fromEvent, merge } from 'rxjs';
import { WebtrekkService } from '../analytics/webtrekk.service';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { Logger } from '../logging/logger';
import { DialogQueueService } from '../overlay/dialog-queue.service';
import { ModalHandlerService } from '../overlay/modal-handler.service';
import { SessionState } from '../session-state/session.state';
import { EventEmitterService } from './event-emitter.service';
import { ToastDuration, ToastType } from './message.model';
import { ToastList } from './toast-list';
import { ButtonToast } from './toast.model';

const TOAST_TYPES: readonly ToastType[] = ['Success', 'SuccessPermanent', 'Error', 'Alert', 'Info'];

type ToastAction = () => unknown;

type Question = Pick<ButtonToast, 'title' | 'message' | 'yesButtonLabel' | 'noButtonLabel' | 'yesButtonIsDefault'>;

interface ToastActions {
  abort?: ToastAction;
  cancel?: ToastAction;
  ok?: ToastAction;
}

/**
 * Shows notices (plain toasts) and dialogs (button toasts). A question has been asked for by the user: it opens at once,
 * and means nothing when its page has been left. Dialogs with one button wait for each other.
 */
@Injectable({ providedIn: 'root' })
export class ToasterService {
  static readonly COMPONENT_NAME = 'ToasterService';

  private readonly logger = inject(Logger);
  private readonly toastList = inject(ToastList);
  private readonly dialogs = inject(DialogQueueService);
  private readonly eventEmitterService = inject(EventEmitterService);
  private readonly webtrekkService = inject(WebtrekkService);
  private readonly router = inject(Router);

  private activeToastWithButtons?: ButtonToast;
  private answers?: Subscription;

  constructor() {
    this.toastList.closed.subscribe(toast => {
      if (toast.kind !== 'plain') {
        this.activeToastWithButtons = undefined;
        this.answers?.unsubscribe();
      }
    });
    const pageChange$ = this.router.events.pipe(filter(event => event instanceof NavigationEnd));
    pageChange$.subscribe(() => this.toastList.removeAll(({ kind }) => kind === 'question'));
    // Pages above the menu come and go without a route.
    merge(pageChange$, inject(ModalHandlerService).changed).subscribe(() => this.toastList.leavePage());
    const capture = { capture: true };
    merge(fromEvent(document, 'click', capture), fromEvent(document, 'keydown', capture), fromEvent(window, 'popstate'))
      .pipe(
        takeUntilDestroyed(),
        filter(({ isTrusted }) => isTrusted), // the app clicks by itself, too
      )
      .subscribe(() => this.noteUserAction());
    const store = inject(Store);
    const follow = (state: TypedSelector<boolean>, take: (value: boolean) => void) =>
      store.select(state).pipe(takeUntilDestroyed()).subscribe(take);
    follow(SessionState.appActive, isActive => this.toastList.setAppInSight(isActive));
    follow(SessionState.userLoggedIn, isSignedIn => this.toastList.setSignedIn(isSignedIn));
    // What one person was told is not for the next one to read.
    inject(DataOwnerService).personChanged$.subscribe(() => this.toastList.removeAll());
  }

  /** What it is `about` can be taken back, or told anew. Without a name of its own that is the message. */
  presentToast(header: string, message: string, type: ToastType = 'Success', duration: ToastDuration = 5000, about = message): void {
    if (!TOAST_TYPES.includes(type)) {
      throw new Error('ToastType not supported');
    }
    const isPermanent = type === 'SuccessPermanent' && duration !== 'untilClosed';
    this.toastList.addNotice({ kind: 'plain', title: header, message, type }, about, isPermanent ? 0 : duration);
  }

  /** The tracking id names the caller. */
  presentToastWithYesNoButtons(
    title: string,
    text: string,
    trackingId: string,
    yesAction: ToastAction,
    noAction: ToastAction,
    yesButtonLabel = 'Ja',
    noButtonLabel = 'Nein',
    yesButtonIsDefault = true,
  ): void {
    void this.showQuestion({ title, message: text, yesButtonLabel, noButtonLabel, yesButtonIsDefault }, trackingId, {
      cancel: noAction,
      ok: yesAction,
    });
  }

  /** For callers that go on whatever the answer is. Nothing when the user closed the question, or it could not be asked. */
  async ask(
    title: string,
    text: string,
    trackingId: string,
    yesButtonLabel = 'Ja',
    noButtonLabel = 'Nein',
  ): Promise<'yes' | 'no' | undefined> {
    let answer: 'yes' | 'no' | undefined;
    await this.showQuestion({ title, message: text, yesButtonLabel, noButtonLabel, yesButtonIsDefault: true }, trackingId, {
      cancel: () => (answer = 'no'),
      ok: () => (answer = 'yes'),
    });
    return answer;
  }

  presentToastWithAcceptButton(
    title: string,
    text: string,
    trackingId: string,
    acceptAction: ToastAction,
    closeIconAccepts = false,
    buttonLabel = 'Ok',
  ): void {
    const toast: ButtonToast = {
      kind: 'accept',
      title,
      message: text,
      position: 'toast-center-center',
      yesButtonLabel: buttonLabel,
    };
    const abort = closeIconAccepts ? acceptAction : undefined;
    this.openInTurn(toast, `AcceptToast.${trackingId}`, { abort, ok: acceptAction });
  }

  presentToastWithCloseButton(title: string, text: string, trackingId: string, underPageHeader = false): void {
    const toast: ButtonToast = {
      kind: 'close-only',
      title,
      message: text,
      position: underPageHeader ? 'toast-top-header-center' : 'toast-center-center',
    };
    this.openInTurn(toast, `ClosableToast.${trackingId}`, {});
  }

  isToastWithYesNoButtonsOpen(): boolean {
    return this.activeToastWithButtons !== undefined;
  }

  /** Closes the open dialog as its close icon does. True when one was open. */
  abortActiveToastWithButtons(): boolean {
    const isOpen = this.isToastWithYesNoButtonsOpen();
    if (isOpen) {
      this.eventEmitterService.emitYesNoToastAbort();
    }
    return isOpen;
  }

  /** Closes the open dialog without an answer. True when one was open. */
  closeActiveToastWithYesNoButtons(): boolean {
    const toast = this.activeToastWithButtons;
    if (toast) {
      this.toastList.remove(toast);
    }
    return toast !== undefined;
  }

  /** To be called for what is neither click nor key, as the phone's back button. */
  noteUserAction(): void {
    this.toastList.noteUserAction();
  }

  /** What was said about it does not hold any more, or is not for the next person to read. */
  withdrawToast(about: string): void {
    this.toastList.withdraw(about);
  }

  /** The notice in sight. An open question stays. */
  closeActiveToast(): boolean {
    const toast = this.toastList.current();
    const isNotice = toast?.kind === 'plain';
    if (isNotice) {
      this.toastList.remove(toast);
    }
    return isNotice;
  }

  /** Done when it has closed. */
  private async showQuestion(question: Question, trackingId: string, actions: ToastActions): Promise<void> {
    if (this.activeToastWithButtons) {
      this.logger.log(ToasterService.COMPONENT_NAME, 'Toast with yes/no button already opened -> do not open a new one ...');
      return;
    }
    const toast: ButtonToast = { kind: 'question', position: 'toast-center-center', ...question };
    await this.dialogs.showAtOnce(() => this.open(toast, `YesNoToast.${trackingId}`, actions));
  }

  /** The second of two quick taps on the same icon asks for nothing new. */
  private openInTurn(toast: ButtonToast, trackingName: string, actions: ToastActions): void {
    const { title, message } = this.activeToastWithButtons ?? {};
    if (title !== toast.title || message !== toast.message) {
      void this.dialogs.showInTurn(() => this.open(toast, trackingName, actions));
    }
  }

  /** Done when it has closed. */
  private async open(toast: ButtonToast, trackingName: string, { abort, cancel, ok }: ToastActions): Promise<void> {
    this.webtrekkService.trackPage(trackingName);
    this.activeToastWithButtons = toast;
    const { yesNoToastAbort, yesNoToastCancel, yesNoToastOk } = this.eventEmitterService;
    this.answers = new Subscription();
    this.answers.add(yesNoToastAbort.subscribe(() => this.answer(abort)));
    this.answers.add(yesNoToastCancel.subscribe(() => this.answer(cancel)));
    this.answers.add(yesNoToastOk.subscribe(() => this.answer(ok)));
    this.toastList.addDialog(toast);
    await firstValueFrom(this.toastList.closed.pipe(filter(closed => closed === toast)));
  }

  private answer(action?: ToastAction): void {
    const toast = this.activeToastWithButtons;
    try {
      action?.();
    } finally {
      // The action may have closed this toast itself and asked the next question.
      if (toast === this.activeToastWithButtons) {
        this.closeActiveToastWithYesNoButtons();
      }
    }
  }
}
