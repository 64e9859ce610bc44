import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { Logger } from '../core/logging/logger';
import { AddLogStatement } from '../core/logs/logs.actions';
import { ShowMessageAsToast } from '../core/messages/message.actions';
import { FilesystemWrapperService } from '../core/platform/filesystem-wrapper.service';
import { TEXTS } from '../core/texts/text-table';

/** Whether the device has room for further pages. The user is told once when it runs short, whichever page notices it. */
@Injectable({ providedIn: 'root' })
export class FreeSpaceHandlerService {
  static readonly COMPONENT_NAME = 'FreeSpaceHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly files = inject(FilesystemWrapperService);
  private readonly isSufficient = signal(true);

  readonly morePicturesPossible = this.isSufficient.asReadonly();

  /** To be called whenever a page may have been added or deleted. Never fails: where the space is not known, nothing changes. */
  async check(): Promise<void> {
    if (await this.hasRunShort()) {
      this.tell();
    }
  }

  /** To be asked before the first page. Whoever cannot begin is told each time. Never fails either. */
  async isRoomLeft(): Promise<boolean> {
    await this.hasRunShort();
    if (!this.isSufficient()) {
      this.tell();
    }
    return this.isSufficient();
  }

  /** Since it was measured last. */
  private async hasRunShort(): Promise<boolean> {
    try {
      const isSufficient = await this.files.isSufficientDiskSpaceAvailable();
      const hasRunShort = this.isSufficient() && !isSufficient;
      this.isSufficient.set(isSufficient);
      return hasRunShort;
    } catch (error) {
      // No browser tells how much space is free, so this is no error.
      this.logger.warn(FreeSpaceHandlerService.COMPONENT_NAME, 'The free space is not known', error);
      return false;
    }
  }

  private tell(): void {
    this.store.dispatch([
      new AddLogStatement('ADDITIONAL_INFO', 'not enough diskspace available'),
      new ShowMessageAsToast(TEXTS.errorDiskspaceAvailable, 'Alert'),
    ]);
  }
}
