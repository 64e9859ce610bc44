/*
 * Runs the real logger and stage-config service against a mocked console and a mocked HTTP
 * backend. Each test starts with its own user configuration, logs on the four channels and looks
 * at which calls reached the console. The later tests answer the request for the settings file by
 * hand, which shows what waits for it and how often it is asked for.
 */
import { HttpErrorResponse, HttpHeaders, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/test-app';
import { CoreUserConfiguration, VALDORIA_CORE_USER_CONFIG } from './core-configuration';
import { LogLevel } from './log-level';
import { Logger } from './logger';
import { StageConfigService } from './stage-config.service';

const FILE = './environment.json';
const stageFile: CoreUserConfiguration = {
  logLevel: LogLevel.error,
  stageConfigLogLevelKey: 'stageLogLevel',
  runtimeEnvironmentUrl: FILE,
};

describe('logging', () => {
  function start(config: CoreUserConfiguration) {
    const printed: unknown[][] = [];
    for (const channel of ['log', 'info', 'warn', 'error'] as const) {
      // A recorded line is [channel, header, five styles, ...values], so the first logged value
      // stands at index 7.
      vi.spyOn(console, channel).mockImplementation((...values) => void printed.push([channel, ...values]));
    }
    // Only the user configuration is provided, so the complete one comes from the factory of its
    // token, defaults included.
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), { provide: VALDORIA_CORE_USER_CONFIG, useValue: config }],
    });
    return {
      logger: TestBed.inject(Logger),
      http: TestBed.inject(HttpTestingController),
      stageConfig: TestBed.inject(StageConfigService),
      printed,
      channels: () => printed.map(([channel]) => channel),
    };
  }

  const logOnEachChannel = (logger: Logger) =>
    Promise.all([logger.log('Test', 'a'), logger.info('Test', 'b'), logger.warn('Test', 'c'), logger.error('Test', 'd')]);

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it.each([
    { level: LogLevel.all, channels: ['log', 'info', 'warn', 'error'] },
    { level: undefined, channels: ['log', 'info', 'warn', 'error'] },
    { level: LogLevel.error, channels: ['error'] },
    { level: LogLevel.none, channels: [] },
  ])('prints $channels at the level $level', async ({ level, channels }) => {
    // The key is left out rather than set to undefined: an explicit undefined would replace the
    // default in the merge, and since no number is >= undefined, nothing would be printed.
    const app = start(level === undefined ? {} : { logLevel: level });
    await logOnEachChannel(app.logger);
    expect(app.channels()).toEqual(channels);
  });

  it('begins each line with the time and the name of the component', async () => {
    // Only Date is faked, so promises and timers keep running. Months count from zero, and the
    // one-digit hour, minute and second show the padding.
    vi.useFakeTimers({ now: new Date(2026, 11, 20, 9, 5, 7), toFake: ['Date'] });
    const { logger, printed } = start({});
    await logger.log('LogsState', 'saved', { count: 2 });
    const [, header, ...values] = printed[0]!;
    expect(String(header).replaceAll('%c', '')).toBe('[09:05:07|LogsState]');
    // Channel and header are already taken off, so the five styles are what is skipped here.
    expect(values.slice(5)).toEqual(['saved', { count: 2 }]);
  });

  it('prints of a failed call neither the headers nor the query', async () => {
    const { logger, printed } = start({});
    const headers = new HttpHeaders({ 'X-CSRF-TOKEN': 'secret' });
    await logger.log('Test', new HttpErrorResponse({ status: 500, url: 'https://insurer.example/x?key=secret', headers }));
    const [value] = printed[0]!.slice(7);
    expect(value).toContain('https://insurer.example/x');
    expect(value).not.toContain('secret');
  });

  // Level 1 is debug and lets all four channels through. A missing or null level is not a number,
  // so the logger falls back to none instead of to the configured error level.
  it.each([
    { file: { stageLogLevel: 1 }, channels: ['log', 'info', 'warn', 'error'] },
    { file: {}, channels: [] },
    { file: { stageLogLevel: null }, channels: [] },
  ])('takes the level from the stage settings $file', async ({ file, channels }) => {
    const { logger, http, channels: printedChannels } = start(stageFile);
    const lines = logOnEachChannel(logger);
    await settle();
    // The configured level would let the error line through at once; that nothing is printed shows
    // that the lines wait for the level in the file.
    expect(printedChannels()).toEqual([]);
    // expectOne fails on a second matching request, so this also proves that the four waiting
    // lines share one read.
    http.expectOne(FILE).flush(file);
    await lines;
    expect(printedChannels()).toEqual(channels);
  });

  it('prints nothing of the app, and asks only once, when the stage settings cannot be read', async () => {
    const { logger, http, printed } = start(stageFile);
    const lines = logOnEachChannel(logger);
    await settle();
    http.expectOne(FILE).flush('', { status: 404, statusText: 'Not Found' });
    await lines;
    // The rejected promise is kept by the service, so this second round fails on it without a new
    // request, which verify confirms.
    await logOnEachChannel(logger);
    http.verify();
    // The one line printed comes from the service through BaseLogger, whose level is the
    // configured error. The eight lines of the test itself are swallowed.
    expect(printed.map(line => line[7])).toEqual(['Something went wrong while retrieving the Configuration.']);
  });

  it('reads the stage settings once for all callers, unless a new read is forced', async () => {
    const { stageConfig, http } = start(stageFile);
    const first = stageConfig.getSettings();
    const second = stageConfig.getSettings();
    http.expectOne(FILE).flush({ stage: 'dev' });
    // The same object, not merely an equal one: both callers wait for one promise.
    expect(await first).toBe(await second);
    const forced = stageConfig.getSettings(true);
    http.expectOne(FILE).flush({ stage: 'test' });
    expect(await forced).toEqual({ stage: 'test' });
  });

  it('makes no request when no stage settings are configured', async () => {
    const { stageConfig, http } = start({ logLevel: LogLevel.none });
    // Level none silences the service's own report, but the call still rejects.
    await expect(stageConfig.getSettings()).rejects.toThrow('No URL specified in Configuration');
    http.verify();
  });
});
