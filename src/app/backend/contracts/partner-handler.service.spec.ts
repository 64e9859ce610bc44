/*
 * Runs the partner service against a test backend that holds each request until the test answers
 * it. That lets the cases check how names are joined, when address requests are shared, and how
 * long a change may wait.
 */
import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { PartnerHandlerService, createPartnerKey } from './partner-handler.service';

const ADDRESS = { strasse: 'Seestr. 1', plz: '20095', ort: 'Hamburg', laenderkennzeichen: 'D' };
/**
 * Number 0 gives the role VN and no person number.
 */
const KEY = createPartnerKey('A', 0);

describe('PartnerHandlerService', () => {
  // Missing and empty parts are both dropped before joining, so `adelstitel: ''` leaves no double
  // space in "Dr. Berg".
  it.each([
    { name: { doktortitel: 'Dr.', vorname: 'Anna', adelstitel: 'von', nachname: 'Berg' }, full: 'Dr. Anna von Berg', short: 'Anna Berg' },
    { name: { doktortitel: 'Dr.', adelstitel: '', nachname: 'Berg' }, full: 'Dr. Berg', short: 'Berg' },
    { name: { vorname: 'Anna' }, full: 'Anna', short: 'Anna' },
    { name: {}, full: '', short: '' },
  ])('writes "$full" with and "$short" without titles', ({ name, full, short }) => {
    startTestAppWithBackend();
    const service = TestBed.inject(PartnerHandlerService);
    expect([service.createNameString(name), service.createContractNameString(name)]).toEqual([full, short]);
  });

  it('asks once for an address that two pages wait for, and again when it has come', async () => {
    const { backend } = startTestAppWithBackend();
    const service = TestBed.inject(PartnerHandlerService);
    // Both calls come before the answer, so the second finds the first one's entry; `expectOne`
    // would fail on two requests.
    const answers = [service.getAddress(KEY), service.getAddress(KEY)];
    backend.expectOne({ method: 'GET' }).flush(ADDRESS);
    expect(await Promise.all(answers)).toEqual([ADDRESS, ADDRESS]);
    // The entry is deleted once the answer has come, so this call sends a new request.
    void service.getAddress(KEY);
    backend.expectOne({ method: 'GET' });
  });

  it.each([
    { what: 'address', change: (service: PartnerHandlerService) => service.changeAddress(ADDRESS, KEY, 'Anna Berg') },
    { what: 'name', change: (service: PartnerHandlerService) => service.changeName({ vorname: 'Anna', nachname: 'Berg' }, KEY) },
  ])('waits for a new $what that the insurer accepts after most of a minute', async ({ change }) => {
    // Faked before the change starts, so that its time limit runs on the same clock that is
    // advanced by 59 seconds below.
    vi.useFakeTimers();
    const { backend } = startTestAppWithBackend();
    const changed = change(TestBed.inject(PartnerHandlerService)).then(() => 'accepted');
    const request = backend.expectOne({ method: 'POST' });
    await vi.advanceTimersByTimeAsync(59_000);
    request.flush({});
    vi.useRealTimers();
    expect(await changed).toBe('accepted');
  });
});
