import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { Subscription } from 'rxjs';
import { WebtrekkService } from '../analytics/webtrekk.service';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { Logger } from '../logging/logger';
import { SessionState } from '../session-state/session.state';
import { EventEmitterService } from './event-emitter.service';
import { ToastType } from './message.model';
import { ROUTES_WITHOUT_TAB_BAR } from './routes-without-tab-bar';
import { ToastList } from './toast-list';
import { ButtonToast, PlainToast } from './toast.model';

const TOAST_TYPES: readonly ToastType[] = ['Success', 'SuccessPermanent', 'Error', 'Alert', 'Info'];

type ToastAction = () => unknown;

/**
 * Shows notices (plain toasts) and questions (button toasts). At most one button toast exists at a time:
 * while it is open or waiting, further ones are dropped.
 */
@Injectable({ providedIn: 'root' })
export class ToasterService {
  static readonly COMPONENT_NAME = 'ToasterService';

  private readonly logger = inject(Logger);
  private readonly toastList = inject(ToastList);
  private readonly eventEmitterService = inject(EventEmitterService);
  private readonly webtrekkService = inject(WebtrekkService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  private activeToast?: PlainToast;
  private activeToastWithButtons?: ButtonToast;
  private abortSub?: Subscription;
  private cancelSub?: Subscription;
  private okSub?: Subscription;

  constructor() {
    this.toastList.closed.subscribe(toast => {
      if (toast.kind === 'plain') {
        this.activeToast = undefined;
      }
    });
    // What one person was told is not for the next one to read.
    inject(DataOwnerService).personChanged$.subscribe(() => {
      this.closeActiveToastWithYesNoButtons();
      this.activeToast = undefined;
      this.toastList.clear();
    });
  }

  presentToast(header: string, message: string, type: ToastType = 'Success', duration = 5000): void {
    if (!TOAST_TYPES.includes(type)) {
      throw new Error('ToastType not supported');
    }
    const toast = this.toastList.add({
      kind: 'plain',
      title: header,
      message,
      type,
      position: this.isTabBarShown() ? 'toast-top-center' : 'toast-top-center-no-tab',
      duration: type === 'SuccessPermanent' ? 0 : duration,
    });
    if (toast.kind === 'plain') {
      this.activeToast = toast;
    }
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
    const toast: ButtonToast = {
      kind: 'question',
      title,
      message: text,
      position: 'toast-center-center',
      yesButtonLabel,
      noButtonLabel,
      yesButtonIsDefault,
    };
    if (this.open(toast, `YesNoToast.${trackingId}`)) {
      this.listen({ cancel: noAction, ok: yesAction });
    }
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
    if (this.open(toast, `AcceptToast.${trackingId}`)) {
      this.listen({ abort: closeIconAccepts ? acceptAction : undefined, ok: acceptAction });
    }
  }

  presentToastWithCloseButton(title: string, text: string, trackingId: string, underPageHeader = false): void {
    const toast: ButtonToast = {
      kind: 'close-only',
      title,
      message: text,
      position: underPageHeader ? 'toast-top-header-center' : 'toast-center-center',
    };
    if (this.open(toast, `ClosableToast.${trackingId}`)) {
      this.listen({});
    }
  }

  isToastWithYesNoButtonsOpen(): boolean {
    return this.activeToastWithButtons !== undefined;
  }

  closeActiveToastWithYesNoButtons(): boolean {
    const toast = this.activeToastWithButtons;
    if (!toast) {
      return false;
    }
    this.activeToastWithButtons = undefined;
    [this.abortSub, this.cancelSub, this.okSub].forEach(subscription => subscription?.unsubscribe());
    this.toastList.remove(toast);
    return true;
  }

  /** The plain toast presented last; an open question stays. */
  closeActiveToast(): boolean {
    const toast = this.activeToast;
    if (toast) {
      this.toastList.remove(toast);
    }
    return toast !== undefined;
  }

  private open(toast: ButtonToast, trackingName: string): boolean {
    if (this.activeToastWithButtons) {
      this.logger.log(ToasterService.COMPONENT_NAME, 'Toast with yes/no button already opened -> do not open a new one ...');
      return false;
    }
    this.webtrekkService.trackPage(trackingName);
    this.activeToastWithButtons = toast;
    this.toastList.add(toast);
    return true;
  }

  private listen(actions: { abort?: ToastAction; cancel?: ToastAction; ok?: ToastAction }): void {
    const { yesNoToastAbort, yesNoToastCancel, yesNoToastOk } = this.eventEmitterService;
    this.abortSub = yesNoToastAbort.subscribe(() => this.answer(actions.abort));
    this.cancelSub = actions.cancel && yesNoToastCancel.subscribe(() => this.answer(actions.cancel));
    this.okSub = actions.ok && yesNoToastOk.subscribe(() => this.answer(actions.ok));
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

  private isTabBarShown(): boolean {
    return !this.store.selectSnapshot(SessionState.isMenuOpen) && !ROUTES_WITHOUT_TAB_BAR.includes(this.router.url);
  }
}
