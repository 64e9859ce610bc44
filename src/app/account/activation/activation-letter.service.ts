import { Injectable, inject } from '@angular/core';
import { AccountHandlerService } from '../../backend/account/account-handler.service';
import { gatewayCode, hasGatewayCode } from '../../backend/gateway/idm-adapter.service';
import { DataOwnerService, Visit } from '../../core/data-owner/data-owner.service';

/** Hears that a later try has ordered the letter, or has found that one is on its way already. */
type TellLater = (isNewLetter: boolean) => unknown;

interface Order {
  visit: Visit;
  firstTry: Promise<boolean>;
  tellLater: TellLater;
}

/** Orders the letter with the activation code. */
@Injectable({ providedIn: 'root' })
export class ActivationLetterService {
  private readonly account = inject(AccountHandlerService);
  private readonly dataOwner = inject(DataOwnerService);
  /** Until its first try is answered. Whoever asks again meanwhile means the same letter. */
  private order?: Order;

  /**
   * Ends with the first try; when that fails, others follow. False when the account is activated already and no code will
   * come. With `requestAgain`, a new letter is sent although one is on its way.
   */
  async request(requestAgain = false, tellLater: TellLater = () => {}): Promise<boolean> {
    if (!this.order?.visit.isCurrent()) {
      this.order = this.start(requestAgain);
    }
    const { order } = this;
    order.tellLater = tellLater;
    try {
      return await order.firstTry;
    } finally {
      if (this.order === order) {
        this.order = undefined;
      }
    }
  }

  private start(requestAgain: boolean): Order {
    let fail = (_failure: unknown) => {};
    const firstFailure = new Promise<never>((_, reject) => (fail = reject));
    const lastTry = this.account.requestActivationCode(requestAgain, fail);
    const firstTry = Promise.race([lastTry, firstFailure]);
    const order: Order = { visit: this.dataOwner.startVisit(), firstTry, tellLater: () => {} };
    firstFailure.catch(() => this.followLaterTries(lastTry, order));
    return order;
  }

  private async followLaterTries(lastTry: Promise<boolean>, order: Order): Promise<void> {
    const isOnItsWay = (failure: unknown) => hasGatewayCode(failure, gatewayCode.activationCodeOnItsWay);
    const news = await lastTry.then(
      isOrdered => (isOrdered ? 'new' : undefined),
      failure => (isOnItsWay(failure) ? 'earlier' : undefined),
    );
    if (news && order.visit.isCurrent()) {
      order.tellLater(news === 'new');
    }
  }
}
