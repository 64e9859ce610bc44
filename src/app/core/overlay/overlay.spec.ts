import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { UserLoggedOut } from '../session-state/session.actions';
import { DialogQueueService } from './dialog-queue.service';
import { LoadingService } from './loading.service';
import { ModalHandlerService } from './modal-handler.service';
import { AlertController } from './overlay-controllers';
import { provideIonic } from './provide-ionic';

describe('LoadingService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  function start() {
    const service = TestBed.inject(LoadingService);
    // Moves the clock on by `time` from where it stands, not from the start, and then reads the
    // state. Two calls in a row add up: 299 and then 1 look at the overlay after 300 ms.
    return { service, isShownAfter: (time: number) => (vi.advanceTimersByTime(time), service.isShown()) };
  }

  // `undefined` takes the default parameter of 3000. With a maximum of 100 the timer fires at 100
  // ms, finds 200 of the shortest 300 ms left, and hides the overlay at 300.
  it.each([
    { name: 'the usual maximum', maxTime: undefined, shownFor: 3000 },
    { name: 'its own maximum', maxTime: 50_000, shownFor: 50_000 },
    { name: 'at least 300 ms', maxTime: 100, shownFor: 300 },
  ])('closes by itself after $name', ({ maxTime, shownFor }) => {
    const { service, isShownAfter } = start();
    void service.presentLoading(maxTime);
    expect(isShownAfter(shownFor - 1)).toBe(true);
    expect(isShownAfter(1)).toBe(false);
  });

  // `null` does not trigger the default parameter; it becomes 0, for which no timer is set. After
  // so long a time nothing is left of the shortest 300 ms, so the dismissal hides the overlay
  // synchronously.
  it.each([null, 0])('stays until it is dismissed with the maximum %s', maxTime => {
    const { service, isShownAfter } = start();
    void service.presentLoading(maxTime);
    expect(isShownAfter(10_000_000)).toBe(true);
    void service.dismissLoading();
    expect(service.isShown()).toBe(false);
  });

  it('stays 300 ms even when dismissed at once', () => {
    const { service, isShownAfter } = start();
    void service.presentLoading();
    void service.dismissLoading();
    expect(isShownAfter(299)).toBe(true);
    expect(isShownAfter(1)).toBe(false);
  });

  // The second start clears the timer but keeps the first maximum, so its 50,000 is ignored. The
  // overlay ends at 900 + 1000 = 1900 ms.
  it('begins the maximum of the first start anew at a second one', () => {
    const { service, isShownAfter } = start();
    void service.presentLoading(1000);
    vi.advanceTimersByTime(900);
    void service.presentLoading(50_000);
    expect(isShownAfter(999)).toBe(true);
    expect(isShownAfter(1)).toBe(false);
  });

  // The dismissal leaves a timer for the rest of the 300 ms. The next start has to clear it, or it
  // would hide the overlay of the new step. As the dismissal has also forgotten the 1000, the new
  // 50,000 counts.
  it('is not closed by the step before when the next one starts at once', () => {
    const { service, isShownAfter } = start();
    void service.presentLoading(1000);
    void service.dismissLoading();
    void service.presentLoading(50_000);
    expect(isShownAfter(49_999)).toBe(true);
  });

  // The wait does not depend on the overlay having been shown: here it was never started. The
  // async variant of the timer call lets the promise callbacks run between the timers.
  it('waits 550 ms after closing when asked to', async () => {
    const { service } = start();
    const closed = vi.fn();
    void service.dismissLoading(true).then(closed);
    await vi.advanceTimersByTimeAsync(549);
    expect(closed).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(closed).toHaveBeenCalled();
  });

  it('covers an action after its delay, awaits it, and closes when it fails', async () => {
    const { service } = start();
    // Gets its real value when the action runs, so it must not be called before the delay of 1000
    // ms is over.
    let fail: (reason: Error) => void = () => {};
    const action = vi.fn(() => new Promise((_, reject) => (fail = reject)));
    const failure = vi.fn();
    void service.presentAndExecuteActionOnDismiss(2000, 1000, action).catch(failure);
    await vi.advanceTimersByTimeAsync(999);
    expect(action).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect([action.mock.calls.length, service.isShown()]).toEqual([1, true]);
    fail(new Error('no network'));
    await vi.advanceTimersByTimeAsync(0);
    // The action fails at 1000 ms, well past the shortest 300 and before the maximum of 2000, so
    // it is the failure that hides the overlay, at once. The error still reaches the caller.
    expect([failure.mock.calls.length, service.isShown()]).toEqual([1, false]);
  });

  // Here 0 means no overlay, whereas `presentLoading(0)` means one without an end. Without a delay
  // nothing is awaited before the action, so it has already returned when the next line looks.
  it('runs an action at once and without overlay when both times are 0', () => {
    const { service } = start();
    const action = vi.fn(() => service.isShown());
    void service.presentAndExecuteActionOnDismiss(0, 0, action);
    expect(action).toHaveReturnedWith(false);
  });
});

describe('ModalHandlerService', () => {
  function start() {
    const handler = TestBed.inject(ModalHandlerService);
    const closed: unknown[] = [];
    // Records the call and gives true, since `push` returns the new length. It does not call
    // `popModal` as a real dismissal handler would; the tests do that themselves.
    const modal = (name: string) => ({ dismiss: async (data?: unknown, role?: string) => closed.push([name, data, role]) > 0 });
    return { handler, closed, modal };
  }

  it('closes the topmost modal, which its own handler takes off', () => {
    const { handler, closed, modal } = start();
    expect(handler.closeTopmostModal()).toBe(false);
    // Taking something off an empty stack must do nothing.
    handler.popModal();
    handler.pushModal(modal('below'));
    handler.pushModal(modal('top'));
    expect(handler.closeTopmostModal()).toBe(true);
    expect(closed).toEqual([['top', undefined, 'backButtonClicked']]);
    handler.popModal();
    handler.closeTopmostModal();
    expect(closed.at(-1)).toEqual(['below', undefined, 'backButtonClicked']);
  });

  it('closes all from top to bottom and keeps the one that opened afterwards', () => {
    const { handler, closed, modal } = start();
    const [first, next] = [modal('first'), modal('next')];
    [first, modal('second'), modal('third')].forEach(each => handler.pushModal(each));
    expect(handler.closeAllModals()).toBe(true);
    expect(closed.map(([name]: any) => name)).toEqual(['third', 'second', 'first']);
    expect(handler.closeAllModals()).toBe(false);
    handler.pushModal(next);
    // The late handler of a modal that `closeAllModals` has already dropped. It names its own
    // modal, which is no longer in the list; without the argument it would take off `next`.
    handler.popModal(first);
    expect(handler.closeTopmostModal()).toBe(true);
    expect(closed.at(-1)).toEqual(['next', undefined, 'backButtonClicked']);
  });
});

it('shows the page to screen readers again when two dialogs close at the same time', async () => {
  startTestApp([provideIonic()]);
  const page = document.body.appendChild(document.createElement('ion-router-outlet'));
  const controller = TestBed.inject(AlertController);
  // Calls `create` directly, because `showInTurn` would hold the second alert back until the first
  // has closed.
  const alerts = [await controller.create({ message: 'Erster' }), await controller.create({ message: 'Zweiter' })];
  for (const alert of alerts) await alert.present();
  expect(page.ariaHidden).toBe('true');
  await Promise.all(alerts.map(alert => alert.dismiss()));
  expect(page.ariaHidden).toBeNull();
  page.remove();
});

describe('DialogQueueService', () => {
  function start() {
    const { store } = startTestApp();
    const queue = TestBed.inject(DialogQueueService);
    const open: string[] = [];
    const closers = new Map<string, () => void>();
    // Gives a function that opens the dialog, as the queue expects. The name leaves `open` before
    // the promise that the queue awaits is done, so a closed dialog is gone from the list when the
    // next one opens.
    const dialog = (name: string) => () => {
      open.push(name);
      return new Promise<void>(resolve => closers.set(name, resolve)).then(() => void open.splice(open.indexOf(name), 1));
    };
    const close = async (name: string) => {
      // Works for a dialog that has been opened; one that still waits has no closer yet.
      closers.get(name)!();
      await settle();
      return [...open];
    };
    return { store, queue, open, dialog, close };
  }

  // The count goes from 1 to 2 with the question. Closing the notice brings it back to 1, which
  // still holds the error back; it opens when the question closes and the count is 0.
  it('lets dialogs wait for each other, but not one that the user has asked for', async () => {
    const { queue, open, dialog, close } = start();
    const closed = vi.fn();
    void queue.showInTurn(dialog('notice')).then(closed);
    void queue.showInTurn(dialog('error'));
    void queue.showAtOnce(dialog('question'));
    expect(open).toEqual(['notice', 'question']);
    expect(await close('notice')).toEqual(['question']);
    expect(closed).toHaveBeenCalled();
    expect(await close('question')).toEqual(['error']);
    expect(await close('error')).toEqual([]);
    expect(queue.isAnyOpen()).toBe(false);
  });

  it('goes on after one that could not be opened', async () => {
    const { queue, open, dialog } = start();
    // The expectation is attached at once, so that the rejection is handled when it comes. Until
    // then the failing dialog counts as open, and `next` has to wait.
    const failure = expect(queue.showInTurn(() => Promise.reject(new Error('not loaded')))).rejects.toThrow('not loaded');
    void queue.showInTurn(dialog('next'));
    await failure;
    expect(open).toEqual(['next']);
  });

  it('shows nobody what waited for a person who has signed out', async () => {
    const { store, queue, dialog, close } = start();
    void queue.showInTurn(dialog('notice'));
    const waiting = queue.showInTurn(dialog('error'));
    store.dispatch(new UserLoggedOut());
    void queue.showInTurn(dialog('of the next visit'));
    // The error is skipped without raising the count, so the same loop goes on to the third
    // dialog, which was queued after the logout.
    expect(await close('notice')).toEqual(['of the next visit']);
    // A skipped dialog must still settle its promise, or its caller would wait for ever.
    await waiting;
  });
});
