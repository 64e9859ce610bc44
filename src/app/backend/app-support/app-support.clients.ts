import { listOf, record, text } from '../frame/answer-shape';
import { RestClient } from '../frame/rest-client';
import { AppFeedback, AppSupportRequest, AppSystemCheckResult, AppVersionCheckResult } from './app-support.model';

const versionCheck = record<AppVersionCheckResult>(
  {},
  {
    maintenance: record({ type: text, headline: text, text }),
    featureToggles: listOf(record({ name: text }), 'name'),
    appId: text,
    downloadURL: text,
  },
);

export class AppFeedbackClient extends RestClient {
  readonly createAppFeedbackUsingPOST = this.operation<[appFeedback: AppFeedback, tenant: string]>({
    name: 'createAppFeedbackUsingPOST',
    method: 'POST',
    path: '{tenant}/app-feedbacks',
    parameters: ['appFeedback', 'tenant'],
    body: 'appFeedback',
  });
}

export class AppSupportRequestClient extends RestClient {
  readonly createAppSupportRequestUsingPOST = this.operation<[appSupportRequest: AppSupportRequest, tenant: string]>({
    name: 'createAppSupportRequestUsingPOST',
    method: 'POST',
    path: '{tenant}/app-support-requests',
    parameters: ['appSupportRequest', 'tenant'],
    body: 'appSupportRequest',
  });
}

export class AppSystemCheckClient extends RestClient {
  readonly performSystemCheckUsingGET = this.operation<[mandant: string], AppSystemCheckResult>({
    name: 'performSystemCheckUsingGET',
    method: 'GET',
    path: '{mandant}/app-system-check',
    parameters: ['mandant'],
    answer: record<AppSystemCheckResult>({ code: text }, { description: text }),
  });
}

export class AppVersionCheckClient extends RestClient {
  /** The answer may be empty. */
  readonly isVersionSupportedUsingGET = this.operation<
    [appId: string, mandant: string, os: string, version: string],
    AppVersionCheckResult | null
  >({
    name: 'isVersionSupportedUsingGET',
    method: 'GET',
    path: '{mandant}/app-version-check',
    parameters: ['appId', 'mandant', 'os', 'version'],
    query: ['appId', 'os', 'version'],
    answer: versionCheck,
  });
}

export class SessionKeepAliveClient extends RestClient {
  readonly sessionKeepAliveUsingGET = this.operation<[mandant: string]>({
    name: 'sessionKeepAliveUsingGET',
    method: 'GET',
    path: '{mandant}/session-keep-alive',
    parameters: ['mandant'],
  });
}
