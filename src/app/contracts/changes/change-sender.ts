import { inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { PartnerKey } from '../../backend/contracts/partner-handler.service';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { isAnswered } from '../../backend/gateway/idm-adapter.service';
import { ServiceRequestAdapterService } from '../../backend/submission/service-request-adapter.service';
import { ChangedData, ServiceRequest, ServiceRequestStatusEnum } from '../../backend/submission/service-request.model';
import { answerDuring } from '../../core/data-owner/answer-during';
import { Visit } from '../../core/data-owner/data-owner.service';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { SentServiceRequestState } from '../../postbox/lists/sent-service-requests.state';

/** The new name or address of one person. */
export interface Change {
  /** The type of the service request that the insurer makes of it. */
  permissionId: string;
  key: PartnerKey;
  data: ChangedData;
  send: () => Promise<void>;
}

/**
 * Asks the insurer for changes, and for none of them twice: the answer may be lost although the change is accepted. Each
 * page with such a form has its own.
 */
export class ChangeSender {
  private readonly store = inject(Store);
  private readonly serviceRequests = inject(ServiceRequestAdapterService);

  /** The last one of each person. */
  private accepted: Change[] = [];
  /** The insurer may have it or not. */
  private unanswered?: Change;
  /** Nothing when the list has not been read yet. */
  private readonly earlierRequests = this.getKnownRequests();

  /** One after the other, up to the first that fails; those before it hold. After a logout nothing more is sent. */
  async send(changes: Change[], visit: Visit): Promise<void> {
    if (this.unanswered) {
      await this.lookFor(this.unanswered, visit);
    }
    for (const change of changes) {
      if (visit.isCurrent() && !this.isAccepted(change)) {
        await this.sendOne(change, visit);
      }
    }
  }

  private async sendOne(change: Change, visit: Visit): Promise<void> {
    try {
      await change.send();
      this.accept(change);
    } catch (failure) {
      if (!visit.isCurrent() || isAnswered(failure)) {
        throw failure;
      }
      this.unanswered = change;
      await this.lookFor(change, visit).catch(() => {}); // then the next try begins with it
      if (!this.isAccepted(change)) {
        throw failure;
      }
    }
  }

  private async lookFor(change: Change, visit: Visit): Promise<void> {
    const requests = await answerDuring(visit, answerInTime(this.serviceRequests.readServiceRequestsForTenant()));
    const latest = requests.findLast(request => isForSamePerson(request, change));
    if (latest && this.isNew(latest) && isSameData(latest.requestData.contractData, change.data)) {
      this.accept(change);
    }
  }

  /** An earlier request may name the same address. */
  private isNew({ serviceRequestId, status }: ServiceRequest): boolean {
    return this.earlierRequests ? !this.earlierRequests.includes(serviceRequestId) : status !== ServiceRequestStatusEnum.FINISHED;
  }

  private accept(change: Change): void {
    this.unanswered = undefined;
    this.accepted = [...this.accepted.filter(({ key }) => !isSameKey(key, change.key)), change];
  }

  private isAccepted({ key, data }: Change): boolean {
    return this.accepted.some(change => isSameKey(change.key, key) && isSameData(change.data, data));
  }

  private getKnownRequests(): string[] | undefined {
    return this.store.selectSnapshot(TimelineViewModelState.serviceRequestsLoadedAtStartup)
      ? this.store.selectSnapshot(SentServiceRequestState.serviceRequests).map(({ serviceRequestId }) => serviceRequestId)
      : undefined;
  }
}

function isSameKey(a: PartnerKey, b: PartnerKey): boolean {
  return a.contractId === b.contractId && a.personNumber === b.personNumber;
}

function isForSamePerson({ permissionId, requestData }: ServiceRequest, change: Change): boolean {
  return (
    permissionId === change.permissionId &&
    requestData.contractId === change.key.contractId &&
    Number(requestData.personNumber ?? 0) === Number(change.key.personNumber ?? 0)
  );
}

function isSameData(a: ChangedData | undefined, b: ChangedData): boolean {
  return Object.entries(b).every(([field, value]) => (a?.[field as keyof ChangedData] ?? '') === (value ?? ''));
}
