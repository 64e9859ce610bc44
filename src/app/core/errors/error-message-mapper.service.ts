import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { HELTRAVA_CONFIG } from '../config/level-config';
import { Logger } from '../logging/logger';
import { AddLogStatement } from '../logs/logs.actions';
import { AppNavigator } from '../navigation/app-navigator';
import { STARTUP_ERROR_ROUTE_URL } from '../navigation/route-paths';
import { DisableRouting } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { escapeMarkup, plainText } from '../texts/markup';
import { TEXTS } from '../texts/text-table';
import { describeError } from './describe-error';
import { CHANGE_PASSWORD_IN_APP_ERROR_KEYS, ErrorKey, REGISTER_IN_APP_ERROR_KEYS, UNLOGGED_ERROR_KEYS, errorKeys } from './error-keys';

/** Parts of the app are loaded on first use. So the browsers say that it has failed. */
export function isPartNotLoaded(error: unknown): boolean {
  return error instanceof Error && /dynamically imported module|Importing a module script failed/.test(error.message);
}

interface MappedError {
  key: string;
  text: string;
}

/** Turns any failure into the one German text that the user is shown. The text is mark-up. */
@Injectable({ providedIn: 'root' })
export class ErrorMessageMapperService {
  static readonly COMPONENT_NAME = 'ErrorMessageMapperService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly tenant = inject(HELTRAVA_CONFIG).tenant;
  private readonly injector = inject(Injector);

  /** The navigation is asked for late: it needs services which need this one. */
  private get navigator(): AppNavigator {
    return this.injector.get(AppNavigator);
  }

  /**
   * Never fails. `suffix` is a short mark such as " (3)" that tells the support which call failed; it stands behind
   * the text of backend code "150" and of plain-text errors.
   */
  getErrorMessageFor(error: unknown, suffix = ''): string {
    const { key, text } = this.map(error, escapeMarkup(suffix));
    this.logger.log(ErrorMessageMapperService.COMPONENT_NAME, 'getErrorMessageFor', key, describeError(error));
    if (!isOneOf(UNLOGGED_ERROR_KEYS, key)) {
      void this.addLogStatement(text, error);
    }
    return text;
  }

  /** The text of a key, with the sentences that belong to the platform. */
  getErrorMessageWithSupportHotline(key: string, error: unknown): string {
    if (!this.isErrorMapped(key)) {
      return `Es ist ein unbekannter Fehler aufgetreten! Code=${escapeMarkup(describeError(error))}`;
    }
    return errorKeys[key].replace('<hotline>', () => this.getSupportSentence()) + this.getBrowserSentence(key);
  }

  isErrorMapped(key: string | undefined): key is ErrorKey {
    return !!key && Object.hasOwn(errorKeys, key);
  }

  private map(error: unknown, suffix: string): MappedError {
    const httpKey = error instanceof HttpErrorResponse ? this.getKeyOfHttpError(error) : undefined;
    if (httpKey) {
      const text = this.getErrorMessageWithSupportHotline(httpKey, error);
      return { key: httpKey, text: httpKey === '150' ? text + suffix : text };
    }
    if (error instanceof Error && error.message) {
      const key = isPartNotLoaded(error) ? this.getKeyOfMissingPart() : error.message;
      return { key, text: this.isErrorMapped(key) ? this.getErrorMessageWithSupportHotline(key, error) : escapeMarkup(key) };
    }
    if (typeof error === 'string') {
      return { key: error, text: this.getTextOfValue(error, error) + suffix };
    }
    if (typeof error === 'number') {
      return { key: String(error), text: this.getTextOfValue(String(error), error) };
    }
    const { code, status, message } = (error ?? {}) as Record<string, unknown>;
    if (code) {
      return { key: String(code), text: this.getTextOfValue(String(code), error) };
    }
    const hasNoPdfApp = String(status) === '9' && String(message).includes('Activity not found');
    const key = hasNoPdfApp ? 'NO_PDF_ACTIVITY' : this.getCatchAllKey();
    return { key, text: this.getErrorMessageWithSupportHotline(key, error) };
  }

  /**
   * Failures of the connection carry the status text "Unknown Error", with a negative status from the phone's own
   * HTTP client and with status 0 in a browser. Answers of a server carry another one.
   */
  private getKeyOfHttpError({ error: body, status, statusText }: HttpErrorResponse): string | undefined {
    if (body?.ErrorCode) {
      return String(body.ErrorCode);
    }
    if (statusText !== 'Unknown Error') {
      return undefined;
    }
    const reason = typeof body === 'string' ? body : '';
    if (status === -3 || status === -6) {
      return 'NO_INTERNET';
    }
    if (status === -2 && /^(The certificate|TLS connection)/.test(reason)) {
      this.stopForUnsafeConnection();
      return 'SSL_PINNING_ERROR';
    }
    if (status === -4) {
      return 'TIMEOUT';
    }
    return status === -1 && reason.includes('Failed to connect to') ? 'NETWORK_PROBLEM' : '998';
  }

  /** A new release of the web mailbox replaces the files of the one that is open. */
  private getKeyOfMissingPart(): ErrorKey {
    return this.store.selectSnapshot(SessionState.isBrowser) && navigator.onLine ? 'PART_NOT_LOADED' : 'NETWORK_PROBLEM';
  }

  private stopForUnsafeConnection(): void {
    this.logger.log(ErrorMessageMapperService.COMPONENT_NAME, 'SSLPinning detected!');
    void this.navigator.navigate([STARTUP_ERROR_ROUTE_URL], { replaceUrl: true, state: { sslPinningError: true } });
    this.store.dispatch(new DisableRouting());
  }

  private getTextOfValue(value: string, error: unknown): string {
    return this.isErrorMapped(value) ? this.getErrorMessageWithSupportHotline(value, error) : TEXTS.unknownError + escapeMarkup(value);
  }

  private getCatchAllKey(): ErrorKey {
    if (!this.store.selectSnapshot(SessionState.isBrowser)) {
      return '999';
    }
    return this.tenant === 'OSTRELA' ? '999Webportal' : '999Webpostfach';
  }

  private getSupportSentence(): string {
    const { phoneNumberAndroid, phoneNumberIos, phoneNumberBrowser } = TEXTS.contact;
    const phoneNumber = this.store.selectSnapshot(SessionState.isAndroid)
      ? phoneNumberAndroid
      : this.store.selectSnapshot(SessionState.isIos)
        ? phoneNumberIos
        : phoneNumberBrowser;
    return `Sollte der Fehler weiterhin auftreten, wenden Sie sich bitte an unseren Support - ${phoneNumber}`;
  }

  /** The web mailbox sends those to the app who need a new password or an account. */
  private getBrowserSentence(key: ErrorKey): string {
    const app = this.tenant === 'OSTRELA' ? 'OstrelaApp' : 'Heltrava';
    if (!this.store.selectSnapshot(SessionState.isBrowser)) {
      return '';
    }
    if (isOneOf(CHANGE_PASSWORD_IN_APP_ERROR_KEYS, key)) {
      return ` Bitte ändern Sie Ihr Passwort in der ${app}.`;
    }
    return isOneOf(REGISTER_IN_APP_ERROR_KEYS, key) ? ` Bitte verwenden Sie die ${app}, um sich zu registrieren.` : '';
  }

  private async addLogStatement(text: string, error: unknown): Promise<void> {
    const service = error instanceof HttpErrorResponse && this.store.selectSnapshot(SessionState.lastCalledService);
    const description = `${plainText(text)} - ${describeError(error)}${service ? ` - Last called service: ${service}` : ''}`;
    const route = await this.navigator.getCurrentRoute().catch(() => undefined);
    this.store.dispatch(new AddLogStatement('EXCEPTION', `[${route ?? ''}] - ${description}`));
  }
}

function isOneOf(keys: readonly string[], key: string): boolean {
  return keys.includes(key);
}
