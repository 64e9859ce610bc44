import { Directive } from '@angular/core';
import { ErrorKey } from '../../../core/errors/error-keys';
import { UNLOCK_CODE_REDEEM_ROUTE_URL } from '../../../core/navigation/route-paths';
import { AccountPage } from '../../../shell/form-pages/account-page';

/** What the pages have in common that have an unlock code sent. */
@Directive()
export abstract class UnlockCodeRequestPage extends AccountPage {
  /**
   * Leads on when the request says that there is a code to enter. `isAwaited` tells it whether the user is still on the
   * page. A request that tells of its failures itself has words of its own for those that nobody expects.
   */
  protected async requestCode(request: (isAwaited: () => boolean) => Promise<boolean>, unexpectedFailure?: ErrorKey): Promise<void> {
    await this.sendEntries({
      send: signal => request(() => !signal.aborted).catch(error => Promise.reject(unexpectedFailure ?? error)),
      take: hasCode => hasCode && this.routingHandler.navigate([UNLOCK_CODE_REDEEM_ROUTE_URL], { replaceUrl: true }, true),
    });
  }
}
