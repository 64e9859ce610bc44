/**
 * Frames come also while a test fakes the time. The toolkit's elements ask once for a frame and wait for it: one that
 * never came would leave them blank in all later tests that share the window.
 */
const { setTimeout: wait, clearTimeout: stopWaiting } = globalThis;

window.requestAnimationFrame = callback => Number(wait(() => callback(performance.now()), 16));
window.cancelAnimationFrame = frame => stopWaiting(frame);

vi.setConfig({
  fakeTimers: {
    toFake: ['Date', 'performance', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'setImmediate', 'clearImmediate'],
  },
});

export {};
