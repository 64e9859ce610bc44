/*
 * Drives `IdleDetection` with a faked clock and real DOM events, and compares the order of what it
 * emits. With 900 s of idle time and a last period of 1 s, the timeout is due 901 s after the last
 * input.
 */
import { IdleDetection } from './idle-detection';

describe('IdleDetection', () => {
  function watch() {
    const idle = new IdleDetection();
    const events: string[] = [];
    idle.idleStart.subscribe(() => events.push('start'));
    idle.idleEnd.subscribe(() => events.push('end'));
    idle.timeout.subscribe(() => events.push('timeout'));
    idle.configure(900, 1);
    idle.watch();
    return { idle, events };
  }
  const input = () => document.dispatchEvent(new Event('keydown'));

  // Fakes `Date` along with the timers, and must come before `watch()`, which reads the clock and
  // sets the first timer.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('times out once, 901 s after the last input', () => {
    const { events } = watch();
    vi.advanceTimersByTime(500_000);
    input();
    // The input came at 500 s, so idleness begins at 1400 s; this stops one millisecond short of
    // it.
    vi.advanceTimersByTime(899_999);
    expect(events).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(events).toEqual(['start']);
    vi.advanceTimersByTime(1000);
    // The timeout has removed the listeners, so this input neither ends the idleness nor starts a
    // new count.
    input();
    vi.advanceTimersByTime(2_000_000);
    expect(events).toEqual(['start', 'timeout']);
  });

  it('begins anew after an input in the last second', () => {
    const { events } = watch();
    vi.advanceTimersByTime(900_500);
    input();
    vi.advanceTimersByTime(899_000);
    expect(events).toEqual(['start', 'end']);
  });

  it.each([
    ['is on the screen again', 'visibilitychange'],
    ['is woken by a tap, which does not count as use', 'touchstart'],
  ])('times out at once when a phone that has slept %s', (_, event) => {
    const { events } = watch();
    // Moves the clock by an hour without running any timer, as sleep does. The event alone has to
    // reveal the lost time, and `start` is skipped.
    vi.setSystemTime(Date.now() + 3_600_000);
    document.dispatchEvent(new Event(event));
    expect(events).toEqual(['timeout']);
  });

  it('stays silent when stopped', () => {
    const { idle, events } = watch();
    idle.stop();
    vi.advanceTimersByTime(2_000_000);
    expect(events).toEqual([]);
  });
});
