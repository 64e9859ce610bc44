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
    try {
      const isSufficient = await this.files.isSufficientDiskSpaceAvailable();
      if (this.isSufficient() && !isSufficient) {
        this.store.dispatch([
          new AddLogStatement('ADDITIONAL_INFO', 'not enough diskspace available'),
          new ShowMessageAsToast(TEXTS.errorDiskspaceAvailable, 'Alert'),
        ]);
      }
      this.isSufficient.set(isSufficient);
    } catch (error) {
      // No browser tells it, so this is no error.
      this.logger.warn(FreeSpaceHandlerService.COMPONENT_NAME, 'The free space is not known', error);
    }
  }
}
