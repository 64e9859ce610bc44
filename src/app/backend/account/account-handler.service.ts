import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { IdmAdapterService } from '../gateway/idm-adapter.service';
import { IdmAuthResponse, LoginDto } from '../gateway/idm.model';

/** What several screens do with the user's account at the identity gateway and the backend. */
@Injectable({ providedIn: 'root' })
export class AccountHandlerService {
  static readonly COMPONENT_NAME = 'AccountHandlerService';

  private readonly store = inject(Store);
  private readonly gateway = inject(IdmAdapterService);
  private readonly dataOwner = inject(DataOwnerService);

  /** A session that may still be open is ended first. */
  async loginUser(login: LoginDto): Promise<IdmAuthResponse> {
    const visit = this.dataOwner.startVisit();
    await this.gateway.logoutUser();
    const answer = await this.gateway.loginUser(login);
    if (answer?.errorcode) {
      throw new Error(`login fehlgeschlagen ${answer.errorcode}`);
    }
    if (!visit.isCurrent()) {
      // The user, or the idle time, has signed out meanwhile: the new session must not outlive that.
      await this.gateway.logoutUser();
      throw new Error('login fehlgeschlagen');
    }
    await this.signedIn(login.benutzername, answer);
    return answer;
  }

  logoutUser(): Promise<unknown> {
    return this.gateway.logoutUser();
  }

  /** Data of a former person are forgotten before the first value of this one is stored. */
  private async signedIn(eMail: string, answer: IdmAuthResponse): Promise<void> {
    await this.dataOwner.signedIn(eMail);
    await firstValueFrom(this.store.dispatch(new SetAuthLevel(answer.status)));
  }
}
