/*
 * Turns operations of the identity gateway into HTTP requests. A method picks the address, then
 * executePost or executeGet adds the JSON headers and the time limit; initializeOAuth and
 * consentOAuth send form headers and call HttpClient themselves. The configured version decides
 * how the addresses are built. The observables send nothing until somebody subscribes and send
 * again on a new subscription, which lets IdmAdapterService repeat requestActivationCode. Failures
 * are not handled here but reach the subscriber.
 */
import { HttpClient, HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { deploymentSettings } from '../../core/config/deployment-settings';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { ApiQueryParameterCodec } from '../frame/api-query-parameter-codec';
import { withTimeLimit } from '../frame/with-time-limit';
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

const JSON_HEADERS = { Accept: 'application/json', 'Content-Type': 'application/json; charset=UTF-8' };
const FORM_HEADERS = { Accept: 'application/json', 'Content-Type': 'application/x-www-form-urlencoded' };

/** Sends the requests to the identity gateway, which holds the accounts. Nothing of them is logged: they hold secrets. */
@Injectable({ providedIn: 'root' })
export class IdmProxyService {
  static readonly COMPONENT_NAME = 'IdmProxyService';

  private readonly http = inject(HttpClient);
  private readonly restConfig = inject(HELTRAVA_CONFIG).restConfig;
  /**
   * Host, domain and version are joined without a separator, so the configured values have to
   * bring the slash that stands before "v4". The initialisers run from top to bottom: restConfig
   * must stay above the fields that read it.
   */
  private readonly baseAddress = `${this.restConfig.host}${this.restConfig.domain}`;
  private readonly version = this.restConfig.nevisUrlVersion;

  loginUser(login: LoginDto): Observable<IdmAuthResponse> {
    return this.executePost(this.publicAddress('auth'), login);
  }

  /**
   * The query is part of the path, which the address methods append unchanged: "v4" gives
   * "v4/auth?logout".
   */
  logoutUser(): Observable<unknown> {
    return this.executeGet(this.publicAddress('auth?logout'));
  }

  /**
   * The parameter name is also the key in the JSON body, so renaming it would change what is sent.
   */
  queryUserName(benutzername: string): Observable<unknown> {
    return this.executePost(this.publicAddress('queryusername'), { benutzername });
  }

  registerNewDevice(device: IdmRegisterNewDeviceInputDto): Observable<unknown> {
    return this.executePost(this.protectedAddress('regnewdev'), device);
  }

  /**
   * Same address as registerNewDevice; what differs is the `tan` in the body.
   */
  provideTan(device: IdmNewDeviceTanInputDto): Observable<unknown> {
    return this.executePost(this.protectedAddress('regnewdev'), device);
  }

  /** The one address without access segment in every version. */
  provideWebpostfachLoginTan(login: IdmWebpostfachLoginTanInputDto): Observable<IdmAuthResponse> {
    // For "v4" this equals the address of loginUser, and the `tan` in the body makes the
    // difference. Any other version has "/public" there but not here.
    return this.executePost(`${this.baseAddress}${this.version}/auth`, login);
  }

  requestActivationCode(request: IdmRequestActivationCodeInputDto): Observable<unknown> {
    return this.executePost(this.publicAddress('reqauthlevel'), request);
  }

  enterActivationCode(code: IdmEnterActivationCodeInputDto): Observable<unknown> {
    return this.executePost(this.protectedAddress('confirmauthlevel'), code);
  }

  changeUsernamePassword(change: IdmChangeUsernamePasswordInputDto): Observable<unknown> {
    return this.executePost(this.protectedAddress('chguser'), change);
  }

  requestNewPassword(request: IdmRequestNewPasswordInputDto): Observable<unknown> {
    return this.executePost(this.protectedAddress('reqnewpw'), request);
  }

  setNewPassword(password: IdmSetNewPasswordInputDto): Observable<unknown> {
    return this.executePost(this.protectedAddress('setnewpw'), password);
  }

  createOAuthIdToken(credentials: IdmOAuthIdTokenInputDto): Observable<IdmOAuthIdTokenResponse> {
    return this.executePost(this.oAuthAddress('createoauthidtoken'), credentials);
  }

  /** The token stands in the header as it is, without a scheme. */
  initializeOAuth({ oauth_id_token, eHealthRecordAccountExists }: EgaOAuthInputDto): Observable<IdmOAuthResponse> {
    // The redirect address has a fixed "public/03" and does not follow the gateway version. An
    // existing account gives a scope ending in ":read", a missing one ":write".
    const params = new HttpParams({
      encoder: new ApiQueryParameterCodec(),
      fromObject: {
        response_type: 'code',
        client_id: deploymentSettings.egaClientId,
        redirect_uri: `${this.baseAddress}public/03/e-health-records/http-response-conversions`,
        scope: `e-health-record:reference-id:${eHealthRecordAccountExists ? 'read' : 'write'}`,
      },
    });
    // Spreading makes a new object, so the token never gets into the shared FORM_HEADERS.
    const headers = { ...FORM_HEADERS, Authorization: oauth_id_token };
    return this.http.get<IdmOAuthResponse>(this.oAuthAddress('oauth'), { params, headers }).pipe(withTimeLimit());
  }

  /**
   * Posts to the address that initializeOAuth reads with GET. The form must arrive already
   * encoded, because HttpClient sends a string as it is; without the explicit header it would
   * label it as plain text.
   */
  consentOAuth(form: string): Observable<IdmOAuthResponse> {
    return this.http.post<IdmOAuthResponse>(this.oAuthAddress('oauth'), form, { headers: FORM_HEADERS }).pipe(withTimeLimit());
  }

  /**
   * `Answer` is a promise to the type checker only: what arrives is not compared with it at run
   * time.
   */
  executePost<Answer>(address: string, body: object): Observable<Answer> {
    return this.http.post<Answer>(address, body, { headers: JSON_HEADERS }).pipe(withTimeLimit());
  }

  executeGet<Answer>(address: string, params?: HttpParams): Observable<Answer> {
    return this.http.get<Answer>(address, { headers: JSON_HEADERS, params }).pipe(withTimeLimit());
  }

  private publicAddress(path: string): string {
    return this.address(path, '/public');
  }

  private protectedAddress(path: string): string {
    return this.address(path, '/protected');
  }

  /** Version "v4" sorts the operations by access itself. */
  private address(path: string, accessSegment: string): string {
    // With "v4", "chguser" becomes "v4/chguser"; with a version such as "v2" it becomes
    // "v2/protected/chguser".
    return `${this.baseAddress}${this.version}${this.isV4() ? '' : accessSegment}/${path}`;
  }

  private oAuthAddress(path: string): string {
    // Any version other than "v4" leads to "v1/private", whatever number is configured.
    return `${this.baseAddress}${this.isV4() ? 'v4' : 'v1/private'}/${path}`;
  }

  private isV4(): boolean {
    return this.version === 'v4';
  }
}
