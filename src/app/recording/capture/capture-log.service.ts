import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { Logger } from '../../core/logging/logger';
import { AddLogStatement } from '../../core/logs/logs.actions';

/** Writes failures of the recording into the log that goes along with support requests. It tells the user nothing. */
@Injectable({ providedIn: 'root' })
export class CaptureLogService {
  static readonly COMPONENT_NAME = 'CaptureLogService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly errorMessages = inject(ErrorMessageMapperService);

  record(error: unknown): void {
    this.logger.error(CaptureLogService.COMPONENT_NAME, error);
    this.store.dispatch(new AddLogStatement('EXCEPTION', this.errorMessages.getErrorMessageFor(error)));
  }
}
