/*
 * Checks what the feedback handler makes of the stored form and what it hands to the backend
 * adapter. `start` fills a test store with device, e-mail, form and, if wanted, contracts, and
 * replaces the adapter by a fake. Some tests look at the feedback that is built, others at the one
 * that is sent. The last one covers failures and needs fake timers, which are reset after each
 * test.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of, throwError } from 'rxjs';
import { UpdateFormValue, withNgxsFormPlugin } from '@ngxs/form-plugin';
import { phoneForSupport, phoneInformation } from '../../../testing/phone-information';
import { startTestApp } from '../../../testing/test-app';
import { AppFeedbackAdapterService } from '../../backend/app-support/app-feedback-adapter.service';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { SetDeviceId, SetEMailAndUserClearName } from '../../core/app-state/app.actions';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetHealthContractsData } from '../../core/user-state/user.actions';
import { AppFeedbackHandlerService } from './app-feedback-handler.service';
import { Feedback } from './feedback.state';

const E_MAIL = 'mara@example.org';
/**
 * One contract has expired on purpose: the contact data is expected to list both numbers.
 */
const CONTRACTS: HealthContract[] = [
  { contractNumber: '123', expired: false },
  { contractNumber: '456', expired: true },
];

describe('AppFeedbackHandlerService', () => {
  afterEach(() => vi.useRealTimers());

  // Leaving out `contracts` is not the same as an empty list: the store is then never told of
  // contracts at all.
  function start({ allowContact = false, feedbackScore = 10, contracts }: Partial<Feedback> & { contracts?: HealthContract[] }) {
    const createAppFeedback = vi.fn(() => of<unknown>({}));
    const { store } = startTestApp([
      withNgxsFormPlugin(),
      { provide: DeviceInfoWrapperService, useValue: phoneInformation },
      { provide: AppFeedbackAdapterService, useValue: { createAppFeedback } },
    ]);
    // The spaces, angle brackets and line break in the text show that it is passed on unchanged,
    // neither trimmed nor escaped.
    const value = { feedbackScore, feedbackText: ' Sehr <gut>\n', feedbackScope: 'Postfach', allowContact };
    store.dispatch([
      new SetDeviceId('d1'),
      new SetEMailAndUserClearName(E_MAIL),
      new UpdateFormValue({ path: 'feedback.feedbackForm', value }),
      ...(contracts ? [new SetHealthContractsData(contracts)] : []),
    ]);
    return { service: TestBed.inject(AppFeedbackHandlerService), createAppFeedback };
  }

  it('tells nothing of the person without consent', async () => {
    // E-mail and contracts are in the store, so the empty `contactData` comes from the missing
    // consent and not from missing data.
    const { service, createAppFeedback } = start({ contracts: CONTRACTS });
    await service.sendAppFeedback(true);
    expect(createAppFeedback).toHaveBeenCalledExactlyOnceWith({
      ...phoneForSupport,
      allowContact: false,
      contactData: '',
      feedbackScope: 'Postfach',
      feedbackScore: '10',
      feedbackText: ' Sehr <gut>\n',
    });
  });

  // An empty list still gives the line for the contract numbers, with nothing after its label.
  // Unknown contracts leave out that line and the line break before it.
  it.each([
    { contracts: CONTRACTS, contactData: `E-Mail: ${E_MAIL}\nVertragsnummer(n): 123,456\n` },
    { contracts: [], contactData: `E-Mail: ${E_MAIL}\nVertragsnummer(n): \n` },
    { contracts: undefined, contactData: `E-Mail: ${E_MAIL}` },
  ])('tells with consent how the person can be reached: $contactData', async ({ contracts, contactData }) => {
    const { service } = start({ allowContact: true, contracts });
    expect(await service.createAppFeedback(true)).toMatchObject({
      appClientConfiguration: { ...phoneForSupport.appClientConfiguration, deviceId: 'd1' },
      contactData,
    });
  });

  // Scores are sent as text of two digits: 9 becomes `09`, while the 10 of the first test stays
  // `10`.
  it.each([
    [1, '01'],
    [9, '09'],
  ])('sends the score %i as "%s"', async (feedbackScore, sent) => {
    // With `false` the details of the phone are left out. `toEqual` would fail if they were there.
    const feedback = await start({ feedbackScore }).service.createAppFeedback(false);
    expect(feedback).toEqual({
      allowContact: false,
      contactData: '',
      feedbackScope: 'Postfach',
      feedbackScore: sent,
      feedbackText: ' Sehr <gut>\n',
    });
  });

  it('leaves a failure to the page, and a missing answer too', async () => {
    vi.useFakeTimers();
    const { service, createAppFeedback } = start({});
    createAppFeedback.mockReturnValueOnce(throwError(() => '150'));
    await expect(service.sendAppFeedback(true)).rejects.toBe('150');
    // `NEVER` neither emits nor completes, so only the handler's own time limit can end the wait.
    createAppFeedback.mockReturnValueOnce(NEVER);
    // The expectation is attached before the clock moves. Otherwise the promise would reject with
    // nobody listening, which the test run reports as an error.
    const failure = expect(service.sendAppFeedback(true)).rejects.toThrow('TIMEOUT');
    await vi.advanceTimersByTimeAsync(30_000);
    await failure;
    // Two attempts, two calls: a failure is not repeated by the handler.
    expect(createAppFeedback).toHaveBeenCalledTimes(2);
  });
});
