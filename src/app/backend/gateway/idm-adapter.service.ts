import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { NEVER, Observable, firstValueFrom, takeUntil, tap } from 'rxjs';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { Logger } from '../../core/logging/logger';
import { SetLastCalledService } from '../../core/session-state/session.actions';
import { retryWithLinearBackoffExceptErrorCodes } from '../frame/retry-with-linear-backoff';
import { VoidSessionService } from '../frame/void-session.service';
import { withTimeLimit } from '../frame/with-time-limit';
import { IdmProxyService } from './idm-proxy.service';
import {
  EgaOAuthInputDto,
  IdmAuthResponse,
  IdmChangeUsernamePasswordInputDto,
  IdmEnterActivationCodeInputDto,
  IdmNewDeviceTanInputDto,
  IdmOAuthIdTokenInputDto,
  IdmOAuthIdTokenResponse,
  IdmOAuthResponse,
  IdmRegisterNewDeviceInputDto,
  IdmRequestActivationCodeInputDto,
  IdmRequestNewPasswordInputDto,
  IdmSetNewPasswordInputDto,
  IdmWebpostfachLoginTanInputDto,
  LoginDto,
} from './idm.model';

/** Refusals of the gateway that are an answer, or that another attempt would not change. */
export const gatewayCode = {
  wrongCredentials: '102',
  accountLocked: '105',
  termsNotAccepted: '107',
  loginCodeSent: '108',
  loginCodeVoid: '110',
  deviceCodeSent: '317',
  wrongCode: '318',
  wrongCodeWithOneTryLeft: '319',
  wrongCodeTooOften: '320',
  codeExpired: '321',
  unlockCodeOnItsWay: '423',
  wrongUnlockCode: '502',
  wrongUnlockCodeWithOneTryLeft: '504',
  wrongUnlockCodeTooOften: '505',
  wrongPasswordDuringChange: '602',
  wrongPasswordWithOneTryLeft: '604',
  accountLockedDuringChange: '605',
  userNameTaken: '609',
  passwordUsedBefore: '615',
  unknownUserName: '716',
  alreadyActivated: '822',
  activationCodeOnItsWay: '823',
  wrongActivationCode: '918',
  wrongActivationCodeWithOneTryLeft: '919',
  wrongActivationCodeTooOften: '920',
  activationCodeExpired: '921',
  activationCodeNotNeeded: '922',
} as const;

/** The e-mailed code was wrong. */
export const WRONG_CODES: readonly string[] = [gatewayCode.wrongCode, gatewayCode.wrongCodeWithOneTryLeft, gatewayCode.wrongCodeTooOften];

export function hasGatewayCode(failure: unknown, code: string): boolean {
  return failure instanceof HttpErrorResponse && failure.error?.ErrorCode === code;
}

/** False when the answer was lost, or came from something on the way: what was asked for may have been done. */
export function isAnswered(failure: unknown): boolean {
  return failure instanceof HttpErrorResponse && !!failure.error?.ErrorCode;
}

/** The app's way to the identity gateway. */
@Injectable({ providedIn: 'root' })
export class IdmAdapterService {
  static readonly COMPONENT_NAME = 'IdmAdapterService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly proxy = inject(IdmProxyService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly voidSession = inject(VoidSessionService);

  /** Like `loginUserWebpostfach` it sets no name for the error log: when it fails, that of the call before stands there. */
  loginUser(login: LoginDto): Promise<IdmAuthResponse> {
    return firstValueFrom(this.proxy.loginUser(login));
  }

  /** True also when the gateway asks for the code that it has just sent by e-mail. */
  loginUserWebpostfach(login: LoginDto): Promise<boolean> {
    return this.succeeds(firstValueFrom(this.proxy.loginUser(login)), { [gatewayCode.loginCodeSent]: true });
  }

  /**
   * Never fails. Without a session there is nothing to end, which is as good as a logout. After the longest wait the call is
   * taken back: an answer to it could end the next session.
   */
  async logoutUser(longestWait?: number): Promise<unknown> {
    try {
      return await this.call('logoutUser', this.proxy.logoutUser().pipe(withTimeLimit(longestWait)));
    } catch (error) {
      this.logger.log(IdmAdapterService.COMPONENT_NAME, 'The gateway did not take the logout', error);
      return error instanceof HttpErrorResponse && error.status === 401;
    }
  }

  checkUsernameExists(userName: string): Promise<boolean> {
    return this.succeeds(this.call('queryUserName', this.proxy.queryUserName(userName)), { [gatewayCode.unknownUserName]: false });
  }

  /** True also when the gateway asks for the code that it has just sent by e-mail. */
  registerNewDevice(device: IdmRegisterNewDeviceInputDto): Promise<boolean> {
    return this.succeeds(this.call('registerNewDevice', this.proxy.registerNewDevice(device)), { [gatewayCode.deviceCodeSent]: true });
  }

  provideTan(device: IdmNewDeviceTanInputDto): Promise<boolean> {
    return this.succeeds(this.call('provideTan', this.proxy.provideTan(device)));
  }

  provideWebpostfachLoginTan(login: IdmWebpostfachLoginTanInputDto): Promise<IdmAuthResponse> {
    return this.call('provideWebpostfachLoginTan', this.proxy.provideWebpostfachLoginTan(login));
  }

  /**
   * The one call that is repeated: a letter that is not ordered is noticed only after days. `onFailedTry` hears of failures
   * that another try may mend.
   */
  requestActivationCode(request: IdmRequestActivationCodeInputDto, onFailedTry?: (failure: unknown) => void): Promise<unknown> {
    const finalCodes = [gatewayCode.alreadyActivated, gatewayCode.activationCodeOnItsWay];
    const error = (failure: unknown) => {
      if (!finalCodes.some(code => hasGatewayCode(failure, code))) {
        onFailedTry?.(failure);
      }
    };
    const retry = retryWithLinearBackoffExceptErrorCodes(this.store, this.dataOwner.startVisit(), finalCodes);
    return this.call(
      'requestActivationCode',
      this.noticeVoidSession(this.proxy.requestActivationCode(request)).pipe(tap({ error }), retry),
    );
  }

  enterActivationCode(code: IdmEnterActivationCodeInputDto): Promise<unknown> {
    return this.call('enterActivationCode', this.noticeVoidSession(this.proxy.enterActivationCode(code)));
  }

  changeUsernamePassword(change: IdmChangeUsernamePasswordInputDto): Promise<unknown> {
    return this.call('changeUsernamePassword', this.noticeVoidSession(this.proxy.changeUsernamePassword(change)));
  }

  requestNewPassword(request: IdmRequestNewPasswordInputDto): Promise<unknown> {
    return this.call('requestNewPassword', this.proxy.requestNewPassword(request));
  }

  setNewPassword(password: IdmSetNewPasswordInputDto): Promise<unknown> {
    return this.call('setNewPassword', this.proxy.setNewPassword(password));
  }

  createOAuthIdToken(credentials: IdmOAuthIdTokenInputDto): Promise<IdmOAuthIdTokenResponse> {
    return this.call('createOAuthIdToken', this.noticeVoidSession(this.proxy.createOAuthIdToken(credentials)));
  }

  /** Once the user has `givenUp`, the call is taken back: browsers would hold the next one until this one is answered. */
  initializeOAuth(input: EgaOAuthInputDto, givenUp: Observable<unknown> = NEVER): Promise<IdmOAuthResponse> {
    return this.call('initializeOAuth', this.noticeVoidSession(this.proxy.initializeOAuth(input)).pipe(takeUntil(givenUp)));
  }

  consentOAuth(form: string): Promise<IdmOAuthResponse> {
    return this.call('consentOAuth', this.noticeVoidSession(this.proxy.consentOAuth(form)));
  }

  /** For calls of somebody who is signed in. What the gateway itself refuses has a code of three digits. */
  private noticeVoidSession<Answer>(attempt: Observable<Answer>): Observable<Answer> {
    return this.voidSession.notice(attempt, ({ error }) => !/^\d{3}$/.test(error?.ErrorCode));
  }

  /** The name stands in the error log when the call fails. */
  private call<Answer>(operation: string, request: Observable<Answer>): Promise<Answer> {
    this.logger.log(IdmAdapterService.COMPONENT_NAME, operation);
    this.store.dispatch(new SetLastCalledService(operation));
    return firstValueFrom(request);
  }

  /** Some refusals are answers: their codes stand in `meanings`. */
  private async succeeds(call: Promise<unknown>, meanings: Record<string, boolean> = {}): Promise<boolean> {
    try {
      await call;
      return true;
    } catch (error) {
      const meaning = error instanceof HttpErrorResponse && error.status === 401 ? meanings[error.error?.ErrorCode] : undefined;
      if (meaning === undefined) {
        throw error;
      }
      return meaning;
    }
  }
}
