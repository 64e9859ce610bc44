/*
 * Tests Camera against a faked browser: permission, video frames and the end of a look each happen
 * only when the test says so. That makes it possible to stop the camera at awkward moments, such
 * as before the user has answered or in the middle of a look. Whether the camera is off is read
 * from the track's `readyState`.
 */
import { Camera } from './camera';

/** A track of a camera that is on until it is stopped. */
const createTrack = (capabilities = {}) => {
  const track = {
    readyState: 'live',
    getCapabilities: () => capabilities,
    applyConstraints: vi.fn(async () => undefined),
    stop: () => void (track.readyState = 'ended'),
  };
  return track;
};

describe('Camera', () => {
  const frames: (() => void)[] = [];
  // Empties the list before calling, so a callback that asks for another frame waits for the next
  // `showFrame`.
  const showFrame = () => frames.splice(0).forEach(show => show());
  // A timer runs after the pending promise steps, so the camera's awaits have moved on by then.
  const settle = () => new Promise(resolve => setTimeout(resolve));
  let track: ReturnType<typeof createTrack>;
  let allow: () => void;
  let video: HTMLVideoElement;

  beforeEach(() => {
    frames.length = 0;
    track = createTrack({ torch: true });
    const allowed = new Promise<void>(resolve => (allow = resolve));
    // Reads `track` only when permission is given, so a test can put another track in its place
    // before a second start.
    const getUserMedia = () => allowed.then(() => ({ getVideoTracks: () => [track] }));
    vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
    vi.stubGlobal('createImageBitmap', async () => ({}));
    const requestVideoFrameCallback = (show: () => void) => frames.push(show);
    video = { play: async () => undefined, paused: false, requestVideoFrameCallback } as unknown as HTMLVideoElement;
  });

  afterEach(() => vi.unstubAllGlobals());

  it('goes off when its screen was left before the user allowed it', async () => {
    const camera = new Camera();
    const started = camera.start(video, true);
    // Stopped while the permission is still open; the track that arrives afterwards must be ended
    // as well.
    camera.stop();
    allow();
    await started;
    expect(track.readyState).toBe('ended');
    expect(camera.state()).toBe('missing');
  });

  it('starts with its light as the settings wish, and goes off when it is stopped', async () => {
    const camera = new Camera();
    allow();
    await camera.start(video, true);
    expect([camera.state(), camera.light()]).toEqual(['running', true]);
    camera.stop();
    expect(track.readyState).toBe('ended');
  });

  it('goes off when it cannot be shown, and can be asked for once more', async () => {
    const camera = new Camera();
    allow();
    await camera.start({ ...video, play: () => Promise.reject(new Error('NotAllowedError')) } as unknown as HTMLVideoElement, false);
    expect([track.readyState, camera.state()]).toEqual(['ended', 'missing']);
    // This track has no torch, so the light is undefined although the start asks for it.
    track = createTrack();
    await camera.start(video, true);
    expect([track.readyState, camera.state(), camera.light()]).toEqual(['live', 'running', undefined]);
  });

  it('hands over one frame at a time, and none after it was stopped', async () => {
    const camera = new Camera();
    allow();
    await camera.start(video, false);
    let finishLook = () => {};
    const look = vi.fn(() => new Promise<void>(resolve => (finishLook = resolve)));
    const watching = camera.watch(look);
    showFrame();
    await settle();
    // The first look is still unfinished, so this frame must not lead to a second one.
    showFrame();
    await settle();
    expect(look).toHaveBeenCalledTimes(1);
    finishLook();
    await settle();
    showFrame();
    await settle();
    expect(look).toHaveBeenCalledTimes(2);
    camera.stop();
    // `watch` can only end once the look that was running at the stop is finished.
    finishLook();
    await watching;
    expect(look).toHaveBeenCalledTimes(2);
  });
});
