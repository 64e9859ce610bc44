import { TestBed } from '@angular/core/testing';
import { startTestAppWithBackend } from '../../../testing/test-backend';
import { PartnerHandlerService } from './partner-handler.service';

describe('PartnerHandlerService', () => {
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
});
