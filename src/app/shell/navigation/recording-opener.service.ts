import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { followCurrentUrl } from '../../core/navigation/current-url';
import { RECORD_SUBMISSION_ROUTE_URL } from '../../core/navigation/route-paths';
import { SetReceiptTypeToRecord } from '../../core/session-state/session.actions';
import { MaintenanceHandlerService } from '../status-pages/maintenance-handler.service';
import { RoutingHandlerService } from './routing-handler.service';

/** Leads to the recording page, which goes on with what waits there, or asks for the kind of document. */
@Injectable({ providedIn: 'root' })
export class RecordingOpenerService {
  private readonly store = inject(Store);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private readonly maintenanceHandler = inject(MaintenanceHandlerService);
  private readonly routingHandler = inject(RoutingHandlerService);
  private readonly url = followCurrentUrl();

  async open(): Promise<void> {
    const url = this.url();
    try {
      const isClosed = await this.maintenanceHandler.checkSubmissionMaintenanceError();
      if (isClosed || this.url() !== url) {
        return; // The page about the maintenance is open, or the user has gone elsewhere meanwhile.
      }
    } catch (error) {
      this.store.dispatch(new ShowMessageAsToast(this.errorMessages.getErrorMessageFor(error), 'Error'));
      return;
    }
    this.store.dispatch(new SetReceiptTypeToRecord('selection'));
    await this.routingHandler.navigate([RECORD_SUBMISSION_ROUTE_URL], { replaceUrl: true });
  }
}
