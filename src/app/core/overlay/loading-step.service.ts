import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../messages/message.actions';
import { ToastType } from '../messages/message.model';
import { ToasterService } from '../messages/toaster.service';
import { hasLeftPage, onNextStep } from '../navigation/page-steps';
import { SessionState } from '../session-state/session.state';
import { underTitle } from '../texts/markup';
import { TEXTS } from '../texts/text-table';
import { LoadingService } from './loading.service';

/** The overlay stays no longer, unless the caller says so. */
export const LONGEST_TIME = 50_000;

export interface StepOptions {
  signal?: AbortSignal;
  /**
   * For what the user has sent: its title, and whom it is for where there may be several. Who leaves the page takes only the
   * overlay along, and is told the outcome all the same, a failure under this title. After a logout that waits for the same
   * person's next login, unless he or she sends the same again.
   */
  tellsAnyway?: string;
  /** What was sent, where the title does not say it: the outcomes of two messages are both told. */
  sent?: string;
  /** What the notice of a failure is about, unless that is the title. The next try takes it back. */
  about?: string;
  /** False for what runs in the background, without the user having asked for it. */
  withOverlay?: boolean;
  /** After so many milliseconds the overlay goes, while the step itself goes on. */
  longestTime?: number;
}

/** Something that the user waits for: the overlay while it is on its way, and a message when it does not come. */
@Injectable({ providedIn: 'root' })
export class LoadingStepService {
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly loading = inject(LoadingService);
  private readonly toaster = inject(ToasterService);
  private readonly errorMessages = inject(ErrorMessageMapperService);

  /**
   * Loads under the overlay, and shows when that has gone. False when something has failed, which the user is told, or
   * when nobody waits for it any more: the person has signed out, or has left the page that hands over its `signal`.
   */
  async loadAndShow<T>(
    errorSuffix: string,
    load: () => Promise<T>,
    show: (loaded: T) => unknown = () => {},
    { signal, tellsAnyway, sent = '', about = tellsAnyway, withOverlay = true, longestTime }: StepOptions = {},
  ): Promise<boolean> {
    const visit = this.dataOwner.startVisit();
    const isStillHere = () => visit.isCurrent() && (!!tellsAnyway || !signal?.aborted);
    const isAwaited = tellsAnyway ? this.dataOwner.startWish(`${tellsAnyway} ${sent}`).isCurrent : isStillHere;
    if (about) {
      this.toaster.withdrawToast(about);
    }
    const endOverlay = withOverlay ? this.showOverlay(signal, longestTime) : async () => {};
    try {
      const loaded = await load();
      await endOverlay(true);
      if (await isAwaited()) {
        await show(loaded);
      }
      return isStillHere();
    } catch (error) {
      await endOverlay();
      if (await isAwaited()) {
        this.showError(error, errorSuffix, signal, tellsAnyway, about);
      }
      return false;
    }
  }

  /**
   * Gives what ends it. Whoever leaves the page takes the overlay along; the one that may be shown later belongs to
   * another step.
   */
  showOverlay(signal?: AbortSignal, longestTime = LONGEST_TIME): (wait?: boolean) => Promise<void> {
    const end = () => void this.loading.dismissLoading();
    void this.loading.presentLoading(longestTime);
    signal?.addEventListener('abort', end);
    return async wait => {
      signal?.removeEventListener('abort', end);
      if (!signal?.aborted) {
        await this.loading.dismissLoading(wait);
      }
    };
  }

  /**
   * Whoever has left the page of the step reads the failure under its title: on another page nobody would know what has
   * failed.
   */
  showError(error: unknown, suffix = '', step?: AbortSignal, title?: string, about = title): void {
    const text = this.errorMessages.getErrorMessageFor(error, suffix);
    this.tell(title && hasLeftPage(step) ? underTitle(title, text) : text, 'Error', step, about);
  }

  /** For a text that gives no reason: without a network, that is one. Where it names what has failed, it needs no title. */
  showFailure(text: string, step?: AbortSignal, about = text, title?: string): void {
    if (hasLeftPage(step)) {
      this.tell(title ? underTitle(title, text) : text, 'Error', step, about);
    } else {
      const isOffline = this.store.selectSnapshot(SessionState.networkIsNotAvailableError);
      this.tell(isOffline ? TEXTS.contract.noNetworkError : text, isOffline ? 'Alert' : 'Error', step, about);
    }
  }

  /** The page's next step takes it back. */
  private tell(message: string, type: ToastType, step?: AbortSignal, about = message): void {
    this.store.dispatch(new ShowMessageAsToast(message, type, hasLeftPage(step) ? 'untilClosed' : undefined, about));
    onNextStep(step, () => this.toaster.withdrawToast(about));
  }
}
