import { Injectable, inject } from '@angular/core';
import { PartnerKey } from '../../backend/contracts/partner-handler.service';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { isAnswered } from '../../backend/gateway/idm-adapter.service';
import { ServiceRequestAdapterService } from '../../backend/submission/service-request-adapter.service';
import { ChangedData, ServiceRequest } from '../../backend/submission/service-request.model';
import { parseDate } from '../../core/common/dates';
import { DataOwnerService, Wish } from '../../core/data-owner/data-owner.service';

const ONE_DAY = 24 * 60 * 60 * 1000;

/** The new name or address of one person. */
export interface Change {
  /** The type of the service request that the insurer makes of it. */
  permissionId: string;
  key: PartnerKey;
  data: ChangedData;
  send: () => Promise<void>;
}

/** Of one order: the change for the person who was chosen comes first, those of the relatives follow. */
interface WantedChange {
  change: Change;
  wish: Wish;
}

interface Order {
  end: Promise<void>;
  isAccepted: boolean;
}

const NO_ORDER: Order = { end: Promise.resolve(), isAccepted: true };

/**
 * Asks the insurer for changes, one order after the other. The insurer may have accepted what was never answered: what the
 * former order has left open is looked up in the list of service requests, so that nothing is asked for twice.
 */
@Injectable({ providedIn: 'root' })
export class ChangeSenderService {
  private readonly dataOwner = inject(DataOwnerService);
  private readonly serviceRequests = inject(ServiceRequestAdapterService);

  private latestOrder = NO_ORDER;

  constructor() {
    this.dataOwner.personChanged$.subscribe(() => (this.latestOrder = NO_ORDER));
  }

  /**
   * Up to the first change that fails; those before it hold. False when the outcome is not to be told: the same was asked for
   * again, or somebody else has signed in.
   */
  async send(changes: Change[]): Promise<boolean> {
    const wanted = changes.map(change => ({ change, wish: this.dataOwner.startWish(nameOf(change)) }));
    const former = this.latestOrder;
    const mustLook = !former.isAccepted;
    const sending = former.end.then(() => this.sendAll(wanted, mustLook));
    const order: Order = { end: sending.catch(() => {}), isAccepted: false };
    this.latestOrder = order;
    const isToBeTold = wanted[0]!.wish.isCurrent;
    try {
      await sending;
      order.isAccepted = true;
    } catch (failure) {
      if (await isToBeTold()) {
        throw failure;
      }
    }
    return isToBeTold();
  }

  private async sendAll(wanted: WantedChange[], mustLook: boolean): Promise<void> {
    let requests: ServiceRequest[] | undefined = mustLook ? undefined : [];
    for (const { change, wish } of wanted) {
      if (await wish.isCurrent()) {
        requests ??= await this.readRequests();
        if (!isAskedFor(change, requests)) {
          await this.sendOne({ change, wish });
        }
      }
    }
  }

  private async sendOne({ change, wish }: WantedChange): Promise<void> {
    try {
      await change.send();
    } catch (failure) {
      if (isAnswered(failure) || !(await wish.isCurrent()) || !(await this.hasArrived(change))) {
        throw failure;
      }
    }
  }

  private async hasArrived(change: Change): Promise<boolean> {
    try {
      return isAskedFor(change, await this.readRequests());
    } catch {
      return false; // then the next order begins with it
    }
  }

  /** Oldest first. */
  private readRequests(): Promise<ServiceRequest[]> {
    return answerInTime(this.serviceRequests.readServiceRequestsForTenant());
  }
}

const personOf = ({ personNumber }: { personNumber?: string | null }) => Number(personNumber ?? 0);

function nameOf({ permissionId, key }: Change): string {
  return `Change ${permissionId} for ${key.contractId}/${personOf(key)}`;
}

/** Only the latest request of the kind counts: who has moved away and back again means the last address. */
function isAskedFor({ permissionId, key, data }: Change, requests: ServiceRequest[]): boolean {
  const latest = requests.findLast(
    ({ permissionId: kind, requestData }) =>
      kind === permissionId && requestData.contractId === key.contractId && personOf(requestData) === personOf(key),
  );
  return !!latest && isRecent(latest) && isSameData(latest.requestData.contractData, data);
}

function isRecent({ requestDate }: ServiceRequest): boolean {
  const date = parseDate(requestDate, 'DD.MM.YYYY-HH:mm:ss');
  return !!date && Date.now() - date.getTime() < ONE_DAY;
}

function isSameData(a: ChangedData | undefined, b: ChangedData): boolean {
  return Object.entries(b).every(([field, value]) => (a?.[field as keyof ChangedData] ?? '') === (value ?? ''));
}
