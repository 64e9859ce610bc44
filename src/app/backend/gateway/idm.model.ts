/** Bodies and answers of the identity gateway. Every value is a text; a field left out is not sent. */

/** Everyone who asks for something in the name of an account proves it with these. */
interface Credentials {
  /** User name: an e-mail address. */
  benutzername: string;
  passwort: string;
}

interface DeviceCredentials extends Credentials {
  /** Device id of this installation. */
  vendorId: string;
}

type Flag = 'true' | 'false';

export interface LoginDto extends Credentials {
  vendorId?: string;
  /** "true" when the user has just accepted changed terms of use. */
  nutzungsbedingungenakzeptiert?: Flag;
}

export interface IdmAuthResponse {
  /** The account's auth level: "0", "1" or "2". */
  status: string;
  /** The login is refused although the HTTP status is a success. */
  errorcode?: string;
}

export interface IdmWebpostfachLoginTanInputDto extends Credentials {
  /** The six-digit code from the e-mail. */
  tan: string;
}

export type IdmRegisterNewDeviceInputDto = DeviceCredentials;

export interface IdmNewDeviceTanInputDto extends DeviceCredentials {
  tan: string;
}

export interface IdmRequestActivationCodeInputDto extends Partial<DeviceCredentials> {
  /** "true" has a new code sent although one is on its way. */
  erneut_anfordern: Flag;
  rolle: 'VN' | 'VPE';
}

export interface IdmEnterActivationCodeInputDto extends Partial<DeviceCredentials> {
  aktivierungscode: string;
}

export interface IdmChangeUsernamePasswordInputDto extends Partial<DeviceCredentials> {
  benutzernameneu?: string;
  passwortneu?: string;
}

export interface IdmRequestNewPasswordInputDto {
  benutzername: string;
  erneut_anfordern: Flag;
  rolle: 'VN';
  vendorId: string;
}

export interface IdmSetNewPasswordInputDto {
  /** The unlock code from the e-mail. */
  entsperrcode: string;
  /** The new password. */
  passwort: string;
  benutzername: string;
  /** Only of a registered device. */
  vendorId?: string;
}

export type IdmOAuthIdTokenInputDto = DeviceCredentials;

export interface IdmOAuthIdTokenResponse {
  oauth_id_token: string;
}

export interface EgaOAuthInputDto {
  oauth_id_token: string;
  /** The user already has an account for the health record. */
  eHealthRecordAccountExists: boolean;
}

export interface OAuthFormElement {
  name: string;
  value: string;
  label: string;
}

/** The authorisation code, or the form with which the user still has to consent. */
export interface IdmOAuthResponse {
  code?: string;
  elements?: OAuthFormElement[];
}
