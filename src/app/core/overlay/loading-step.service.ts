import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { DataOwnerService } from '../data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../messages/message.actions';
import { ToastDuration, durationOfFailure } from '../messages/message.model';
import { SessionState } from '../session-state/session.state';
import { TEXTS } from '../texts/text-table';
import { LoadingService } from './loading.service';

/** The overlay stays no longer, unless the caller says so. */
export const LONGEST_TIME = 50_000;

export interface StepOptions {
  signal?: AbortSignal;
  /** For what the user has sent: who leaves the page takes only the overlay along, and is told the outcome all the same. */
  tellsAnyway?: boolean;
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
  private readonly errorMessages = inject(ErrorMessageMapperService);

  /**
   * Loads under the overlay, and shows when that has gone. False when something has failed, which the user is told, or
   * when nobody waits for it any more: the person has signed out, or has left the page that hands over its `signal`.
   */
  async loadAndShow<T>(
    errorSuffix: string,
    load: () => Promise<T>,
    show: (loaded: T) => unknown = () => {},
    { signal, tellsAnyway = false, withOverlay = true, longestTime }: StepOptions = {},
  ): Promise<boolean> {
    const visit = this.dataOwner.startVisit();
    const isAwaited = () => visit.isCurrent() && (tellsAnyway || !signal?.aborted);
    const endOverlay = withOverlay ? this.showOverlay(signal, longestTime) : async () => {};
    try {
      const loaded = await load();
      await endOverlay(true);
      if (isAwaited()) {
        await show(loaded);
      }
      return isAwaited();
    } catch (error) {
      await endOverlay();
      if (isAwaited()) {
        this.showError(error, errorSuffix, durationOfFailure(signal));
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

  /** For whoever has left the page of that title: on another one nobody would know what has failed. */
  showErrorOf(title: string, error: unknown): void {
    this.store.dispatch(new ShowMessageAsToast(`${title}: ${this.errorMessages.getErrorMessageFor(error)}`, 'Error', 'onEveryPage'));
  }

  /** For a step that gives no reason: without a network, that is one. */
  showFailure(text: string, step?: AbortSignal): void {
    const isOffline = this.store.selectSnapshot(SessionState.networkIsNotAvailableError);
    const message = isOffline ? TEXTS.contract.noNetworkError : text;
    this.store.dispatch(new ShowMessageAsToast(message, isOffline ? 'Alert' : 'Error', durationOfFailure(step)));
  }

  showError(error: unknown, suffix: string, duration?: ToastDuration): void {
    this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error, suffix), 'Error', duration));
  }
}
