/*
 * Checks the small shared tools one by one: value tests, dates, ids, the guard against overlapping
 * runs, the unsubscribing decorator and the preloading of pages. The date tests use local time,
 * and one sets its own time zone, so the environment is restored after each of them.
 */
import { Directive, OnDestroy } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom, lastValueFrom, of, throwError, toArray } from 'rxjs';
import { AutoUnsubscribe } from './auto-unsubscribe';
import { formatDate, parseDate, sortableTime } from './dates';
import { isDefined, isSet, isUnset, stripTags } from './helpers';
import { IdGeneratorService } from './id-generator.service';
import { IdlePreloadingStrategy } from './idle-preloading-strategy';
import { oneAtATime } from './one-at-a-time';

describe('helpers', () => {
  it('counts null as existing, but not as set', () => {
    expect([undefined, null, 0, ''].map(isDefined)).toEqual([false, true, true, true]);
    expect([undefined, null, 0, ''].map(isSet)).toEqual([false, false, true, true]);
    expect([undefined, null, 0, ''].map(isUnset)).toEqual([true, true, false, false]);
  });

  // A tag needs at least one character between its brackets.
  it('strips tags, but not an empty pair of brackets', () => {
    expect(stripTags('a<b>c</b>d')).toBe('acd');
    expect(stripTags('a<>b')).toBe('a<>b');
  });
});

describe('dates', () => {
  afterEach(() => void vi.unstubAllEnvs());

  // Months of the Date constructor count from 0, so 2 is March. The undefined cases are a 29
  // February outside a leap year, month 13, hour 24, text after the date and wrong separators:
  // none may roll over to a neighbouring date.
  it.each([
    ['05.03.2026-09:05:07', 'DD.MM.YYYY-HH:mm:ss', new Date(2026, 2, 5, 9, 5, 7)],
    ['2024-02-29', 'YYYY-MM-DD', new Date(2024, 1, 29)],
    ['29.02.2023', 'DD.MM.YYYY', undefined],
    ['01.13.2023', 'DD.MM.YYYY', undefined],
    ['01.01.2023-24:00', 'DD.MM.YYYY-HH:mm', undefined],
    ['01.01.2023 and more', 'DD.MM.YYYY', undefined],
    ['01x01x2023', 'DD.MM.YYYY', undefined],
  ])('reads %s as %s', (text, format, date) => expect(parseDate(text, format)).toEqual(date));

  // Sorting the reversed list shows that the keys compare as text in order of time: 01.04.2024
  // comes after 05.03.2024 despite its smaller day. Unreadable text comes first, and a missing
  // time counts as midnight.
  it('puts points in time into their order, whatever is missing at their end', () => {
    const inOrder = [
      'unknown',
      '31.12.2023-23:59:59',
      '05.03.2024',
      '05.03.2024-00:00:01',
      '05.03.2024-10:15',
      '05.03.2024-10:15:01',
      '01.04.2024',
    ];
    expect([...inOrder].reverse().sort((one, other) => sortableTime(one).localeCompare(sortableTime(other)))).toEqual(inOrder);
    expect(sortableTime('05.03.2024')).toBe(sortableTime('05.03.2024-00:00:00'));
  });

  it('reads a day that has no midnight, because summer time begins then', () => {
    vi.stubEnv('TZ', 'Europe/Vienna');
    const day = parseDate('06.04.1980', 'DD.MM.YYYY');
    // Makes sure that the time zone is in force: clocks went from 0:00 to 1:00 that day, so the
    // local day begins at 1. A check for hour 0 would reject this valid date.
    expect(new Date(1980, 3, 6).getHours()).toBe(1);
    expect(day && formatDate(day, 'YYYY-MM-DD')).toBe('1980-04-06');
  });

  it('keeps years before 1900 and writes all digits', () => {
    // The Date constructor takes the years 0 to 99 as 1900 to 1999, so 95 would become 1995
    // without special care.
    expect(parseDate('01.01.0095', 'DD.MM.YYYY')?.getFullYear()).toBe(95);
    expect(formatDate(new Date(2026, 2, 5, 9, 5, 7, 8), 'DD.MM.YYYY-HH:mm:ss.SSS')).toBe('05.03.2026-09:05:07.008');
  });
});

describe('IdGeneratorService', () => {
  it('makes ids of 64 hexadecimal digits that differ', () => {
    const ids = Array.from({ length: 50 }, () => TestBed.inject(IdGeneratorService).generate());
    expect(ids.every(id => /^[0-9a-f]{64}$/.test(id))).toBe(true);
    expect(new Set(ids).size).toBe(50);
  });
});

describe('oneAtATime', () => {
  it('leaves out what begins before the first has ended, and takes the next also after a failure', async () => {
    const run = oneAtATime();
    const answer = new Subject<string>();
    const first = run(() => firstValueFrom(answer));
    const second = vi.fn(async () => 'second');
    // The second call is answered with undefined at once, without calling its function, while the
    // first still waits for the subject.
    expect([await run(second), run.isRunning()]).toEqual([undefined, true]);
    answer.error(new Error('no network'));
    await expect(first).rejects.toThrow('no network');
    // The entries are evaluated from left to right, so isRunning is asked before the third run
    // begins.
    expect([second.mock.calls.length, run.isRunning(), await run(async () => 'third')]).toEqual([0, false, 'third']);
  });
});

describe('AutoUnsubscribe', () => {
  afterEach(() => vi.restoreAllMocks());

  // Decorators apply in the order of the fields, and each wraps the method made by the one before.
  // So the own hook runs first, then list, then single; a field without a value is passed over.
  it('ends one subscription or a list with gaps after the own hook, with its arguments and result', () => {
    const steps: string[] = [];
    const subscription = (name: string) => ({ unsubscribe: () => void steps.push(name) });
    @Directive()
    class Page implements OnDestroy {
      @AutoUnsubscribe() list = [subscription('first'), undefined, subscription('second')];
      @AutoUnsubscribe() single = subscription('single');
      @AutoUnsubscribe() empty?: { unsubscribe: () => void };
      ngOnDestroy(reason?: string) {
        steps.push(`own ${reason}`);
        return 'result';
      }
    }
    expect(new Page().ngOnDestroy('closed')).toBe('result');
    expect(steps).toEqual(['own closed', 'first', 'second', 'single']);
  });

  it('warns when the class has no such method, and makes it', () => {
    // The warning comes when the class is defined, so the spy has to be in place before it.
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const unsubscribe = vi.fn();
    class Page {
      @AutoUnsubscribe('leave') field = { unsubscribe };
    }
    (new Page() as unknown as { leave: () => void }).leave();
    expect(warn).toHaveBeenCalledWith('@AutoUnsubscribe:', 'leave', expect.any(String));
    expect(unsubscribe).toHaveBeenCalledOnce();
  });
});

describe('IdlePreloadingStrategy', () => {
  it('passes on what a page loads, and a failure as an ordinary value', async () => {
    const strategy = TestBed.inject(IdlePreloadingStrategy);
    const failure = new Error('no network');
    expect(await lastValueFrom(strategy.preload({}, () => of(1, 2)).pipe(toArray()))).toEqual([1, 2]);
    expect(await firstValueFrom(strategy.preload({}, () => throwError(() => failure)))).toBe(failure);
  });

  it('tries nothing without a network', async () => {
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    const load = vi.fn(() => of(1));
    // lastValueFrom rejects when a stream ends without a value; the default makes the empty stream
    // of the offline case count as a normal end.
    await lastValueFrom(TestBed.inject(IdlePreloadingStrategy).preload({}, load), { defaultValue: undefined });
    expect(load).not.toHaveBeenCalled();
    onLine.mockRestore();
  });
});
