import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ServiceRequestHandlerService } from '../../certificates/service-request-handler.service';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { LoadServiceRequests } from '../../core/session-state/session.actions';
import { ServiceRequestViewBean } from '../views/view-beans.model';

/** Marks the request as read that its page shows. The page has a service of its own. */
@Injectable()
export class ShownRequestService {
  private readonly store = inject(Store);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly handler = inject(ServiceRequestHandlerService);
  private readonly errorMessages = inject(ErrorMessageMapperService);
  private marked = '';

  /** Once for each news: the list that follows may still call it unread, and so it does after a failure. */
  async markServiceRequestAsRead({ id, status, isRead }: ServiceRequestViewBean): Promise<void> {
    const news = `${id} ${status}`;
    if (isRead || this.marked === news) {
      return;
    }
    this.marked = news;
    const visit = this.dataOwner.startVisit();
    try {
      await this.handler.setServiceRequestToRead(id);
      this.store.dispatch(new LoadServiceRequests());
    } catch (error) {
      if (visit.isCurrent()) {
        this.store.dispatch(
          new AddLogStatement('EXCEPTION', `set ServiceRequest to read: ${this.errorMessages.getErrorMessageFor(error)}`),
        );
      }
    }
  }
}
