import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { ContactHandlerService } from './contact-handler.service';

describe('ContactHandlerService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('greets by the hour', () => {
    startTestApp();
    const greetings = [0, 1, 4, 5, 10, 11, 17, 18, 23].map(hour => {
      vi.setSystemTime(new Date(2027, 0, 1, hour, 59));
      return TestBed.inject(ContactHandlerService).getWelcomeMessage();
    });
    const [morning, day, evening] = ['Guten Morgen, ', 'Guten Tag, ', 'Guten Abend, '];
    expect(greetings).toEqual([evening, day, day, morning, morning, day, day, evening, evening]);
  });

  it('changes the greeting of an open page with the clock', () => {
    startTestApp();
    vi.setSystemTime(new Date(2027, 0, 1, 10, 59, 30));
    const greeting = TestBed.runInInjectionContext(() => TestBed.inject(ContactHandlerService).followWelcomeMessage());
    expect(greeting()).toContain('Morgen');
    vi.advanceTimersByTime(60_000);
    expect(greeting()).toContain('Tag');
  });
});
