/*
 * Checks the backend operations from both sides, against a test backend instead of a server. The
 * first suite calls an operation, catches the one request it sends and writes it down as a line of
 * text, which must equal the key under which the call stands in the table. The second suite
 * answers calls with incomplete data and compares what the adapters make of it. The tables hold
 * functions rather than results, because they are built before a test has started its app; the
 * services are therefore looked up only when a case runs.
 */
import { HttpClient } from '@angular/common/http';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, firstValueFrom } from 'rxjs';
import { startTestAppWithBackend } from '../../testing/test-backend';
import { settle } from '../../testing/test-app';
import { SessionState } from '../core/session-state/session.state';
import { AppFeedbackAdapterService } from './app-support/app-feedback-adapter.service';
import { AppSupportRequestAdapterService } from './app-support/app-support-request-adapter.service';
import { SessionKeepAliveAdapterService } from './app-support/session-keep-alive-adapter.service';
import { CustomerConsentClient } from './consents/customer-consent.client';
import { DseConsentAdapterServicePrivate } from './consents/dse-consent-adapter.service';
import { EvkConsentAdapterServicePrivate } from './consents/evk-consent-adapter.service';
import { NpsConsentAdapterServiceProtected } from './consents/nps-consent-adapter.service';
import { PostboxConsentAdapterServicePrivate } from './consents/postbox-consent-adapter.service';
import { HealthContractAdapterPrivateService } from './contracts/health-contract-adapter.service';
import { ContractDataAdapterServicePrivateService } from './customer/contract-data-adapter.service';
import { CustomerAdapterServiceProtectedService } from './customer/customer-adapter.service';
import { UserAccountAdapterServiceProtectedService } from './customer/user-account-adapter-protected.service';
import { UserAccountAdapterServicePublicService } from './customer/user-account-adapter-public.service';
import { DevicesAdapterService } from './devices/devices-adapter.service';
import { DevicesClient } from './devices/devices.client';
import { DocumentAdapterPrivateService } from './documents/document-adapter.service';
import { RestClient } from './frame/rest-client';
import { ServiceRequestAdapterService } from './submission/service-request-adapter.service';
import { ServiceRequestClient } from './submission/service-request.client';
import { SubmissionAdapterService } from './submission/submission-adapter.service';
import { SubmissionClient } from './submission/submission.client';

/** The body of every operation that has one; what is in it does not matter here. */
const record: any = { submissionId: 'S/1' };

/**
 * The observable is returned without being subscribed to; the test does that itself once its app
 * is running.
 */
type Call<Service> = (service: Service) => Observable<unknown>;
/**
 * The text comes first because '%s' in the title of it.each prints the first element. It is test
 * name and expected result in one.
 */
type Case = [expected: string, call: () => Observable<unknown>];

/**
 * Makes one case per entry, with the key as the expected text. TestBed.inject stands inside the
 * inner function on purpose: called while the table is built, it would create the injector before
 * startTestAppWithBackend has run.
 */
function through<Adapter>(adapter: Type<Adapter>, calls: Record<string, Call<Adapter>>): Case[] {
  return Object.entries(calls).map(([expected, call]) => [expected, () => call(TestBed.inject(adapter))]);
}

/** For the few operations that no adapter uses. */
function directly<Client extends RestClient>(
  client: new (http: HttpClient, basePath: string) => Client,
  calls: Record<string, Call<Client>>,
): Case[] {
  // These clients are built by hand with 'base' as their path, so their addresses start with
  // "base/". As no adapter is involved, the expected texts have no operation name before the
  // method.
  return Object.entries(calls).map(([expected, call]) => [expected, () => call(new client(TestBed.inject(HttpClient), 'base'))]);
}

// A key reads as recorded operation name, method, address and marks. The arguments are chosen to
// show the encoding: 'S/1' must become "S%2F1" and 'A+B' must become "A%2BB", or the address would
// mean something else. A list repeats its parameter, so [0, 1, 3] gives
// "persons=0&persons=1&persons=3", and a 0 is not dropped as if it were missing. An optional
// argument that is not passed leaves no trace: changeNamesForContract without a name has no
// "name=" in its address. A new operation needs just one more entry.
describe('The operations of the backend', () => {
  /** "+ record" marks a JSON body, "any answer" an operation without an Accept header of its own. */
  it.each([
    ...through(AppFeedbackAdapterService, {
      'createAppFeedbackUsingPOST: POST protected/03/app-feedbacks + record': a => a.createAppFeedback(record),
    }),
    ...through(AppSupportRequestAdapterService, {
      'createAppSupportRequestUsingPOST: POST protected/03/app-support-requests + record': a => a.createAppSupportRequest(record),
    }),
    ...through(SessionKeepAliveAdapterService, {
      'sessionKeepAliveUsingGET: GET protected/03/session-keep-alive': a => a.sessionKeepAlive(),
    }),

    ...through(ServiceRequestAdapterService, {
      'createServiceRequest: POST protected/03/service-requests + record, any answer': a => a.createServiceRequestForTenant(record),
      'readServiceRequests: GET protected/03/service-requests': a => a.readServiceRequestsForTenant(),
      'updateServiceRequestReadFlag: PUT protected/03/service-requests/7/read, any answer': a => a.setServiceRequestToReadForTenant('7'),
    }),
    ...directly(ServiceRequestClient, {
      'PUT base/03/service-requests/7?serviceRequestStatus=FINISHED, any answer': c => c.updateServiceRequestStatus('03', '7', 'FINISHED'),
    }),

    ...through(SubmissionAdapterService, {
      'createSubmission: POST protected/03/submissions + record': a => a.createSubmissionForTenant({ submission: record }),
      'detectImageType: POST protected/03/submissions-detectimagetype + record': a => a.detectImageTypeForTenant(record),
      'readSubmissions: GET protected/03/submissions': a => a.readSubmissionForTenant(),
      'readReceiptsOfSubmission: GET protected/03/submissions/S%2F1/receipts': a => a.readReceiptsOfSubmissionForTenant(record),
      'readErrorsOfSubmission: GET protected/03/submissions/S%2F1/errors': a => a.readErrorsOfSubmissionForTenant(record),
      'readEventsOfSubmission: GET protected/03/submissions/S%2F1/events': a => a.readEventsOfSubmissionForTenant(record),
      'readImagesOfReceipt: GET protected/03/submissions/S1/receipts/R1/pages': a => a.readImagesOfReceiptOfSubmission('R1', 'S1'),
      'readImagesOfError: GET protected/03/submissions/S1/errors/E1/pages': a => a.readImagesOfErrorForTenant('E1', 'S1'),
    }),
    ...directly(SubmissionClient, {
      'GET base/03/submissions/S%2F1': c => c.readSubmission('03', 'S/1'),
      'PUT base/03/submissions/S%2F1 + record': c => c.updateSubmission(record, '03', 'S/1'),
    }),

    ...through(DocumentAdapterPrivateService, {
      'getCustomerDocumentsUsingGET: GET private/03/customer-documents': a => a.readCustomerDocuments(),
      'getCustomerDocument: GET private/03/customer-documents/D%2F1, any answer': a => a.readCustomerDocument('D/1'),
      'getCustomerDocumentSilently: GET private/03/customer-documents/D%2F1/silently, any answer': a =>
        a.markCustomerDocumentAsReceived('D/1'),
    }),

    ...through(DseConsentAdapterServicePrivate, {
      'setDseAgreement: POST protected/03/customer-consents/dse, any answer': a => a.setDseAgreement(),
      'deleteDseAgreement: DELETE protected/03/customer-consents/dse, any answer': a => a.deleteDseAgreement(),
      'getDseAgreement: GET protected/03/customer-consents/dse': a => a.getDseAgreement(),
    }),
    ...through(NpsConsentAdapterServiceProtected, {
      'confirmCustomerConsentNps: POST protected/03/customer-consents/nps-werbung + record, any answer': a => a.setNps(record),
      'readCustomerConsentNps: GET protected/03/customer-consents/nps-werbung': a => a.checkNpsAgreement(),
    }),
    ...through(EvkConsentAdapterServicePrivate, {
      'confirmCustomerConsentEvk: POST private/03/customer-consents/evk + record, any answer': a => a.setEvkAgreement(record),
      'revokeCustomerEvk: DELETE private/03/customer-consents/evk, any answer': a => a.deleteEvkAgreement(),
      'readCustomerConsentEvk: GET private/03/customer-consents/evk-postfach': a => a.checkEvkAndPostboxAgreement(),
    }),
    ...through(PostboxConsentAdapterServicePrivate, {
      'confirmCustomerConsentMailBox: POST private/03/customer-consents/postfach + record, any answer': a => a.setPostboxAgreement(record),
      'revokeCustomerMailbox: DELETE private/03/customer-consents/postfach, any answer': a => a.deletePostboxAgreement(),
    }),
    ...directly(CustomerConsentClient, {
      'DELETE base/03/customer-consents/nps-werbung, any answer': c => c.revokeCustomerConsentNps('03'),
    }),

    ...through(ContractDataAdapterServicePrivateService, {
      'changeAddressForContract: POST protected/03/customers/contracts/47/addresses?rolle=VPE&personennummer=2&name=A%2BB + record': a =>
        a.changeAddressForContractForTennant(record, 'VPE', '47', '2', 'A+B'),
      'changeNamesForContract: POST protected/03/customers/contracts/47/names?rolle=VPE&personennummer=0 + record': a =>
        a.changeNamesForContractForTennant(record, 'VPE', '47', '0'),
      'checkAddress: POST protected/03/customers/contracts/validate/addresses + record': a => a.checkAddressForTennant(record),
      'getAddressForContract: GET protected/03/customers/contracts/47/addresses?rolle=VPE&personennummer=2': a =>
        a.getAddressForContractForTennant('47', 'VPE', '2'),
      'getNamesForContract: GET protected/03/customers/contracts/47/names?rolle=VN': a => a.getNamesForContractForTennant('47', 'VN'),
    }),
    ...through(HealthContractAdapterPrivateService, {
      'getContracts: GET private/03/health-contracts?loadExpiredContracts=true': a => a.getAllContracts(),
      'getContractDetails: GET private/03/health-contracts/47%2F1?persons=0&persons=1&persons=3': a =>
        a.getAllContractDetails('47/1', [0, 1, 3]),
    }),
    ...through(CustomerAdapterServiceProtectedService, {
      'getElectronicHealthRecordStatus: GET protected/03/customers/e-health-record-status': a =>
        a.getElectronicHealthRecordStatusForTennant(),
    }),
    ...through(UserAccountAdapterServiceProtectedService, {
      'getUser: GET protected/03/customers/users': a => a.getUserForTennant(),
      'markUserAccountForDeletion: PUT protected/03/customers/user-accounts + record, any answer': a =>
        a.markUserAccountForDeletionForTennant(record),
      'checkInvestmentAdvisorKey: GET protected/03/customers/investment-advisor?key=a%2Bb': a =>
        a.checkInvestmentAdvisorKeyForTennant('a+b'),
    }),
    ...through(UserAccountAdapterServicePublicService, {
      'checkUserAccountCreationPossible: POST public/03/customers/user-account-creation-checks + record': a =>
        a.checkUserAccountCreationPossibleForTennant(record),
      'createUserAccount: POST public/03/customers/user-accounts + record': a => a.createUserAccountForTennant(record),
      'readUserContractSalesSupport: GET public/03/customers/user-contract-sales-support?contractNumber=47': a =>
        a.readUserContractSalesSupportForTennant('47'),
      'requestNewPasswordForUserAccount: POST public/03/customers/user-accounts/request-new-passwords + record': a =>
        a.requestNewPasswordForUserAccountForTennant(record),
    }),

    ...through(DevicesAdapterService, {
      'registerInstallationUsingPOST: POST protected/03/devices + record': a => a.registerInstallation(record),
    }),
    ...directly(DevicesClient, {
      'PUT base/03/devices + record': c => c.registerInstallationUsingPUT(record, '03'),
    }),
  ])('%s', async (expected, call) => {
    // Has to come before `call()`, which takes its service from the TestBed of this app.
    const { store, backend } = startTestAppWithBackend();
    // Subscribing is what sets the request off. It is never answered, so this suite judges only
    // what goes out.
    call().subscribe();
    // expectOne looks at once and does not wait, so a request that leaves a little later would be
    // missed without this pause.
    await settle();

    // The condition accepts any request, so this also fails when the operation sends none or more
    // than one.
    const { request } = backend.expectOne(() => true);
    // Read from the session state, where calls through an adapter leave their operation name. When
    // nothing is recorded, the prefix with its colon is left out below.
    const recorded = store.selectSnapshot(SessionState.lastCalledService);
    // Cuts the deployment's own path, so "/valdoria/heltrava/protected/03/devices" becomes
    // "protected/03/devices". Addresses that start with "base/" do not contain it and stay as they
    // are. The query remains part of the text.
    const address = request.urlWithParams.replace('/valdoria/heltrava/', '');
    // Only a header set by the client itself counts: the type that HttpClient works out from a
    // body is added when a request is really sent and does not show here. The comparison is exact,
    // so a value with a charset would not count as JSON.
    const body = request.headers.get('Content-Type') === 'application/json' ? ' + record' : '';
    // Here too the value must match exactly; a missing header and a different one both give "any
    // answer".
    const answer = request.headers.get('Accept') === 'application/json' ? '' : ', any answer';
    // Comparing one text shows all differences of a request in a single failure. For
    // createSubmission the parts are the recorded name, "POST", "protected/03/submissions" and " +
    // record", with nothing added for the answer.
    expect(`${recorded ? `${recorded}: ` : ''}${request.method} ${address}${body}${answer}`).toBe(expected);
    // `toBe` asks for the very same object, so a copied or wrapped body fails;
    // createSubmissionForTenant, for example, must take the record out of its argument. Without a
    // JSON header the body has to be null, which catches a body sent without its type.
    expect(request.body).toBe(body ? record : null);
  });
});

// The backend may leave fields out or send a number where the app works with text. These cases pin
// down what the adapters hand on then, so that callers can rely on the shape.
describe('An answer with gaps', () => {
  // What a missing insured person is read as: all texts present but empty. The tariff case also
  // sends it, to show that it comes through unchanged.
  const person = { name: '', dateOfBirth: '', geschlecht: '' };

  // `sent` and `read` are unknown so that a row can hold data that would not fit the declared
  // models. `$what` in the title is filled from the row.
  it.each<{ what: string; call: () => Observable<unknown>; sent: unknown; read: unknown }>([
    {
      what: 'an ended contract without tariffs and consents',
      // The number 47 is read as the text '47'. Person number 0 is kept although it is falsy,
      // while the party without a number and the contract without one do not appear in the result.
      // The missing tariffs stay missing instead of becoming an empty list.
      call: () => TestBed.inject(HealthContractAdapterPrivateService).getAllContracts(),
      sent: [{ contractNumber: 47, insuredParties: [{ personNumber: 0 }, {}] }, { expired: true }],
      read: [{ contractNumber: '47', insuredParties: [{ personNumber: 0, insuredPerson: person }] }],
    },
    {
      what: 'a tariff without type and figures',
      // The conversion goes the other way here: the text '12.5' becomes the number 12.5. The
      // missing name turns into an empty text, and no further field is added to the tariff.
      call: () => TestBed.inject(HealthContractAdapterPrivateService).getAllContracts(),
      sent: [{ contractNumber: '47', insuredParties: [{ personNumber: 1, insuredPerson: person, tariffList: [{ payment: '12.5' }] }] }],
      read: [
        { contractNumber: '47', insuredParties: [{ personNumber: 1, insuredPerson: person, tariffList: [{ name: '', payment: 12.5 }] }] },
      ],
    },
    {
      what: 'a letter without a settlement',
      // Both numbers become texts, 7 to '7' and 123 to '123'. Subject, date, time and `vnr` were
      // not sent and are read as empty texts, while nothing in the result stands for the
      // settlement.
      call: () => TestBed.inject(DocumentAdapterPrivateService).readCustomerDocuments(),
      sent: [{ documentid: 7, ordnungsbegriff: 123 }],
      read: [{ documentid: '7', betreff: '', versanddatum: '', versandzeit: '', ordnungsbegriff: '123', vnr: '' }],
    },
    {
      what: 'a request about nobody',
      // `requestData` is not sent at all, yet the result has it with an empty `contractId`, so a
      // caller can reach into it without a check. No person is made up for it.
      call: () => TestBed.inject(ServiceRequestAdapterService).readServiceRequestsForTenant(),
      sent: [{ serviceRequestId: 7, status: 'RECEIVED' }],
      read: [{ serviceRequestId: '7', permissionId: '', requestDate: '', status: 'RECEIVED', requestData: { contractId: '' } }],
    },
  ])('reads as $what', async ({ call, sent, read }) => {
    const { backend } = startTestAppWithBackend();
    // firstValueFrom subscribes at once and so starts the request. The promise must not be awaited
    // yet: it settles only after the flush below, and waiting here would block the test until it
    // times out.
    const answer = firstValueFrom(call());
    await settle();
    // Delivers the incomplete data as a successful answer. The cast is there because flush does
    // not accept an unknown value.
    backend.expectOne(() => true).flush(sent as object);
    // `toStrictEqual` also tells a field set to undefined from one that is absent, so gaps that
    // are not filled must leave no key behind.
    expect(await answer).toStrictEqual(read);
  });
});
