import { ErrorHandler, Injectable, Injector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { describeError } from '../errors/describe-error';
import { isPartNotLoaded } from '../errors/error-message-mapper.service';
import { printable } from '../logging/log-line';
import { AddLogStatement } from '../logs/logs.actions';
import { ShowMessage } from '../messages/message.actions';
import { PagesInSight } from '../navigation/pages-in-sight';
import { AlertController } from '../overlay/overlay-controllers';
import { escapeMarkup } from '../texts/markup';
import { TEXTS } from '../texts/text-table';

/** A failed call is a record without a text of its own. */
function textOf(error: unknown): string {
  return error instanceof Error || typeof error !== 'object' ? String(error) : describeError(error);
}

/**
 * A remark of the browser (such as on a resize that needs a second round) or a failure in a foreign script: the
 * page learns no more than that, and nothing of the app has failed.
 */
function isFromOutside(error: unknown): boolean {
  return error instanceof Error && error.cause instanceof ErrorEvent;
}

/** Receives every failure that no other code handles. */
@Injectable()
export class GlobalErrorHandler extends ErrorHandler {
  // Looked up when something fails: this handler exists before everything that it needs.
  private readonly injector = inject(Injector);
  private readonly pages = inject(PagesInSight);
  private readonly told = new Set<string>();

  override handleError(error: unknown): void {
    if (!isFromOutside(error)) {
      this.tell(error);
      queueMicrotask(() => this.pages.stopDrawingWhatFails());
    }
    super.handleError(printable(error));
  }

  private tell(error: unknown): void {
    try {
      const isPartMissing = isPartNotLoaded(error);
      if (!isPartMissing && this.isTold(error)) {
        return;
      }
      this.injector.get(Store, null)?.dispatch(new AddLogStatement('EXCEPTION', `GlobalError: ${textOf(error)}`));
      if (isPartMissing) {
        this.injector.get(Store).dispatch(new ShowMessage(error, true));
      } else {
        this.showAlert(error).catch(failure => super.handleError(failure));
      }
    } catch (failure) {
      super.handleError(failure);
    }
  }

  /** What cannot be drawn fails again with each change, also when the alert closes. Once for each page is enough. */
  private isTold(error: unknown): boolean {
    const router = this.injector.get(Router);
    const page = (router.currentNavigation() ?? router.lastSuccessfulNavigation())?.id;
    const failure = `${page} ${textOf(error)}`;
    const isTold = this.told.has(failure);
    this.told.add(failure);
    return isTold;
  }

  private showAlert(error: unknown): Promise<void> {
    return this.injector.get(AlertController).showInTurn({
      header: TEXTS.uncaughtErrorTitle,
      subHeader: TEXTS.unknownError,
      message: escapeMarkup(textOf(error)),
      buttons: ['OK'],
    });
  }
}
