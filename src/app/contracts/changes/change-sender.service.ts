import { Injectable, inject } from '@angular/core';
import { PartnerKey } from '../../backend/contracts/partner-handler.service';
import { answerInTime } from '../../backend/frame/answer-in-time';
import { isAnswered } from '../../backend/gateway/idm-adapter.service';
import { ServiceRequestAdapterService } from '../../backend/submission/service-request-adapter.service';
import { ChangedData, ServiceRequest } from '../../backend/submission/service-request.model';
import { parseDate } from '../../core/common/dates';
import { DataOwnerService, Visit, Wish } from '../../core/data-owner/data-owner.service';

const ONE_DAY = 24 * 60 * 60 * 1000;

/** The new name or address of one person. */
export interface Change {
  /** The type of the service request that the insurer makes of it. */
  permissionId: string;
  key: PartnerKey;
  data: ChangedData;
  send: () => Promise<void>;
}

/** What is known of the orders for one kind of change and one person. */
interface Orders {
  /** One is on its way, or has failed: the insurer may have taken the change or not. */
  areOpen: boolean;
  /** On its way. */
  call?: { visit: Visit; end: Promise<unknown> };
}

interface WantedChange {
  change: Change;
  wish: Wish;
  orders: Orders;
  mustLook: boolean;
}

/**
 * Asks the insurer for changes. Those for the same person go out one after the other. The insurer may have accepted what was
 * never answered: what a former order has left open is looked up in the list of service requests, so that nothing is asked for
 * twice.
 */
@Injectable({ providedIn: 'root' })
export class ChangeSenderService {
  private readonly dataOwner = inject(DataOwnerService);
  private readonly serviceRequests = inject(ServiceRequestAdapterService);

  private readonly orders = new Map<string, Orders>();

  constructor() {
    this.dataOwner.personChanged$.subscribe(() => this.orders.clear());
  }

  /**
   * That for the person who was chosen comes first, those for the relatives follow, up to the first that fails; those before it
   * hold. False when the outcome is not to be told: the same was asked for again, or somebody else has signed in.
   */
  async send(changes: Change[]): Promise<boolean> {
    const wanted = changes.map(change => this.want(change));
    const isToBeTold = wanted[0]!.wish.isCurrent;
    try {
      await this.sendAll(wanted);
    } catch (failure) {
      if (await isToBeTold()) {
        throw failure;
      }
      return false;
    }
    for (const { wish, orders } of wanted) {
      orders.areOpen &&= !(await wish.isCurrent());
    }
    return isToBeTold();
  }

  private want(change: Change): WantedChange {
    const name = `Change ${change.permissionId} for ${change.key.contractId}/${personOf(change.key)}`;
    const orders = this.orders.get(name) ?? { areOpen: false };
    const mustLook = orders.areOpen;
    orders.areOpen = true;
    this.orders.set(name, orders);
    return { change, wish: this.dataOwner.startWish(name), orders, mustLook };
  }

  private async sendAll(wanted: WantedChange[]): Promise<void> {
    let requests: ServiceRequest[] | undefined;
    for (const { change, wish, orders, mustLook } of wanted) {
      if (orders.call?.visit.isCurrent()) {
        await orders.call.end;
        requests = undefined; // they may be older than that
      }
      if (!(await wish.isCurrent())) {
        continue;
      }
      if (mustLook) {
        requests ??= await this.readRequests();
      }
      if (!mustLook || !isAskedFor(change, requests!)) {
        await this.sendOne(change, wish, orders);
      }
    }
  }

  private async sendOne(change: Change, wish: Wish, orders: Orders): Promise<void> {
    const sending = change.send();
    const call = { visit: this.dataOwner.startVisit(), end: sending.catch(() => {}) };
    orders.call = call;
    try {
      await sending;
    } catch (failure) {
      if (isAnswered(failure) || !(await wish.isCurrent()) || !(await this.hasArrived(change))) {
        throw failure;
      }
    } finally {
      if (orders.call === call) {
        orders.call = undefined;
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
