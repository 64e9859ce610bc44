// Checks that an interval begun in real time can be cleared while the time is faked.
describe('A test with a faked time', () => {
  it('can stop what began before it', async () => {
    const tick = vi.fn();
    const timer = setInterval(tick, 1);
    vi.useFakeTimers();
    clearInterval(timer);
    vi.useRealTimers();
    // Real time again: an interval still running would tick well within these 20 ms.
    await new Promise(resolve => setTimeout(resolve, 20));
    expect(tick).not.toHaveBeenCalled();
  });
});
