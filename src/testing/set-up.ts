/**
 * Frames come also while a test fakes the time. The toolkit's elements ask once for a frame and wait for it: one that
 * never came would leave them blank in all later tests that share the window.
 */
const { setTimeout: wait, clearTimeout: stopWaiting } = globalThis;

// The last ones may come when the window is gone: nothing is drawn then, and nothing may fail.
const draw = (callback: FrameRequestCallback) => 'document' in globalThis && callback(performance.now());
window.requestAnimationFrame = callback => Number(wait(() => draw(callback), 16));
window.cancelAnimationFrame = frame => stopWaiting(frame);

// What a test waits for comes late on a busy machine. Only a test that fails waits to the end.
const PATIENCE = 20_000;
const { waitFor, waitUntil } = vi;
vi.waitFor = (check, options = PATIENCE) => waitFor(check, options);
vi.waitUntil = (check, options = PATIENCE) => waitUntil(check, options);

vi.setConfig({
  testTimeout: 30_000,
  hookTimeout: 30_000,
  fakeTimers: {
    // What began before a test faked the time can still be stopped.
    shouldClearNativeTimers: true,
    toFake: ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'setImmediate', 'clearImmediate'],
  },
});

export {};
