/*
 * Renders the health page under varying circumstances and checks which ways and offers appear,
 * where they lead and how a tap on the record is answered. The open helper turns the circumstances
 * into a tenant, features and store actions, and returns readers for the visible texts along with
 * a tap function. Tracking, routing and the opening of the record are faked and write into one
 * list, steps, so their order is checked, too. Coverage, sign-in and authentication level reach
 * the page through dispatched actions.
 */
import { TestBed } from '@angular/core/testing';
import { settle, startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetElectronicHealthRecordStatus } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG, Tenant, levelConfig } from '../../core/config/level-config';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { MessageState } from '../../core/messages/message.state';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { UserLoggedIn, UserLoggedOut } from '../../core/session-state/session.actions';
import { SetAuthLevel, SetDistributionChannel } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { MaintenanceHandlerService } from '../../shell/status-pages/maintenance-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { EgaHandlerService } from '../record/ega-handler.service';
import { HealthPage } from './health.page';

/**
 * Qarn and Brimsola are absent here because no feature toggle decides on them: the first depends
 * on the tenant, the second on the distribution channel.
 */
const ALL_FEATURES = ['terravine', 'drevon', 'melvara', 'lornaq', 'tzor', 'fepo'];
/**
 * The permission stands for the coverage, the parameter for an existing record. Only the way a tap
 * on the record takes depends on the latter.
 */
const fullCoverage = (electronicHealthRecord = false) =>
  new SetElectronicHealthRecordStatus({ electronicHealthPermission: true, electronicHealthRecord });
const supplementaryInsurance = new SetElectronicHealthRecordStatus({ electronicHealthPermission: false, electronicHealthRecord: false });

/**
 * Whatever is left out takes the defaults of open: tenant VALDORIA, all features, no further
 * actions, no maintenance, and a record that can be opened.
 */
interface Circumstances {
  tenant?: Tenant;
  features?: string[];
  actions?: object[];
  /** Outcome of the check behind an announced maintenance. */
  maintenance?: () => Promise<boolean>;
  canOpenRecordHere?: boolean;
}

describe('HealthPage', () => {
  async function open(circumstances: Circumstances = {}) {
    const { tenant = 'VALDORIA', features = ALL_FEATURES, actions = [], canOpenRecordHere = true } = circumstances;
    const steps: string[] = [];
    // Only the tenant differs from the usual configuration. The error mapper hands the message of
    // an error through, so a test can look for its own words in the message state.
    const { store } = startTestApp([
      provideIonic(),
      { provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } },
      { provide: FeatureToggleService, useValue: { featureEnabled: (name: string) => features.includes(name) } },
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => steps.push(name) } },
      { provide: ErrorMessageMapperService, useValue: { getErrorMessageFor: ({ message }: Error) => message } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate: async ([route]: string[]) => steps.push(route!) } },
      { provide: MaintenanceHandlerService, useValue: { checkEgaMaintenanceError: circumstances.maintenance ?? (async () => false) } },
      {
        provide: EgaHandlerService,
        useValue: { canOpenRecordHere: async () => canOpenRecordHere, startElectronicHealthRecord: async () => steps.push('record') },
      },
    ]);
    // The login comes first, so that a logout among the actions still takes effect. All of them
    // are dispatched before the page is created, and its first rendering already reflects them.
    store.dispatch([new UserLoggedIn(), ...actions]);
    const fixture = TestBed.createComponent(HealthPage);
    const page: HTMLElement = fixture.nativeElement;
    await fixture.whenStable();
    const textsOf = (selector: string) => [...page.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
    return {
      store,
      steps,
      fixture,
      // Reads both forms of the navigation, the card with three buttons and the card with one way,
      // so a test can tell which of them is shown.
      ways: () => textsOf('app-triple-navigation-card button, app-single-navigation-card .title'),
      offers: () => textsOf('app-new-headline, app-image-navigation-card .title'),
      tap: async (text: string) => {
        // Takes the first button that contains the text. If there is none, the click throws and
        // the test fails here.
        [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes(text))!.click();
        await settle();
      },
    };
  }

  // The missing space in the second text is right: textContent adds none where only markup
  // separates two words.
  const three = ['Gesundheits-Akte', 'MedizinischeBeratung', 'Gesundheits-Programme'];
  // The number contains word joiners, U+2060, which are invisible and forbid a line break. Typed
  // without them, it would not match.
  const phone = ['Valdoria Gesundheitstelefon', '030-\u206023125-\u2060400'];
  // The first entry is the headline, which the offers reader collects together with the card
  // titles.
  const everybodys = ['Gesundheitsangebote', 'Qarn', 'terravine', 'Valdoria Drevon'];

  it('follows the coverage, also when it is told late, and leaves out until then what depends on it', async () => {
    // Only the timeout functions are faked. Promises go on as usual, so the waiting inside open
    // can still finish.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    try {
      const { store, ways, offers } = await open();
      // While the coverage is awaited, neither navigation card is shown, and the offers from
      // Melvara onwards are held back.
      expect([ways(), offers()]).toEqual([[], everybodys]);
      vi.advanceTimersByTime(3000);
      TestBed.tick();
      // After three seconds the page stops waiting and shows what holds without full coverage: the
      // phone card, and the last three offers without Melvara.
      expect([ways(), offers()]).toEqual([phone, [...everybodys, 'Lornaq', 'Tzor', 'Fepo']]);
      store.dispatch(fullCoverage());
      TestBed.tick();
      // Full coverage told later still counts: the three ways replace the phone card, and Melvara
      // takes its place before Lornaq.
      expect([ways(), offers()]).toEqual([three, [...everybodys, 'MELVARA', 'Lornaq', 'Tzor', 'Fepo']]);
      store.dispatch(supplementaryInsurance);
      TestBed.tick();
      expect(ways()).toEqual(phone);
    } finally {
      // Stands in finally so that a failed expectation does not leave faked timers to the tests
      // that follow.
      vi.useRealTimers();
    }
  });

  // The OSTRELA cases show that headline and offers are decided separately. Lornaq never calls for
  // the headline, and Terravine does so only with full coverage. So Terravine appears alone in the
  // third case and below the headline in the fourth, while Melvara is left out of the third for
  // want of full coverage.
  it.each<{ circumstances: Circumstances; expected: string[] }>([
    {
      circumstances: { features: [], actions: [new SetDistributionChannel('E')] },
      expected: ['Gesundheitsangebote', 'Qarn', 'Valdoria Brimsola'],
    },
    { circumstances: { tenant: 'OSTRELA', features: ['lornaq'] }, expected: ['Lornaq'] },
    { circumstances: { tenant: 'OSTRELA', features: ['terravine', 'melvara'] }, expected: ['terravine'] },
    {
      circumstances: { tenant: 'OSTRELA', features: ['terravine'], actions: [fullCoverage()] },
      expected: ['Gesundheitsangebote', 'terravine'],
    },
  ])('offers $expected', async ({ circumstances, expected }) => {
    // Supplementary insurance is dispatched first so that the coverage is known and nothing waits
    // for a timer. A case with full coverage overrides it, as its action comes later.
    const { offers } = await open({ ...circumstances, actions: [supplementaryInsurance, ...(circumstances.actions ?? [])] });
    expect(offers()).toEqual(expected);
  });

  it('leads to each service, and counts it', async () => {
    // Full coverage, the exclusive channel and all features together make the ten targets visible
    // at once. Routing is faked, so the page stays open from one tap to the next.
    const { steps, tap } = await open({ actions: [fullCoverage(), new SetDistributionChannel('E')] });
    for (const name of ['Beratung', 'Programme', 'Qarn', 'Brimsola', 'terravine', 'Drevon', 'MELVARA', 'Lornaq', 'Tzor', 'Fepo']) {
      await tap(name);
    }
    expect(steps.filter(step => step.startsWith('/tabs/health/'))).toEqual(
      ['consultation', 'programs', 'qarn', 'brimsola', 'terravine', 'drevon', 'melvara', 'lornaq', 'tzor', 'fepo'].map(
        page => `/tabs/health/${page}`,
      ),
    );
    // Ten taps give ten tracked names of this form. The routes in the same list do not match the
    // pattern.
    expect(steps.filter(step => /^HealthPage\.Start\w+Page$/.test(step))).toHaveLength(10);
  });

  // The record opens only with authentication level 2, an existing record and a place that can
  // open it. The last condition is asked on that way alone, so a person without a record reaches
  // the onboarding even where it is false. A maintenance stops the way after the tap has been
  // tracked, whereas a signed-out person is sent to the login before anything is tracked.
  it.each<{ who: string; circumstances: Circumstances; expected: string[] }>([
    {
      who: 'an activated person with a record',
      circumstances: { actions: [new SetAuthLevel('2'), fullCoverage(true)] },
      expected: ['HealthPage.StartEga', 'record'],
    },
    {
      who: 'the same in the web mailbox',
      circumstances: { actions: [new SetAuthLevel('2'), fullCoverage(true)], canOpenRecordHere: false },
      expected: ['HealthPage.StartEga'],
    },
    {
      who: 'a person without a record',
      circumstances: { actions: [new SetAuthLevel('2'), fullCoverage()], canOpenRecordHere: false },
      expected: ['HealthPage.StartEgaRegistration', '/tabs/health/ega-onboarding'],
    },
    {
      who: 'a person who is not activated',
      circumstances: { actions: [new SetAuthLevel('1'), fullCoverage(true)] },
      expected: ['HealthPage.StartEgaRegistration', '/tabs/health/ega-onboarding'],
    },
    {
      who: 'anybody during a maintenance',
      circumstances: { actions: [fullCoverage()], maintenance: async () => true },
      expected: ['HealthPage.StartEgaRegistration'],
    },
    {
      who: 'a person who is signed out, behind the record',
      circumstances: { actions: [new SetAuthLevel('2'), fullCoverage(true), new UserLoggedOut()] },
      expected: ['/login'],
    },
  ])('answers a tap on the record by $who', async ({ circumstances, expected }) => {
    const { steps, tap } = await open(circumstances);
    await tap('Akte');
    expect(steps).toEqual(expected);
  });

  it('goes to the record once, however often it is tapped, and says when the way there is not known', async () => {
    // Replaced whenever the maintenance check is called, so the test decides when the check ends
    // and how: an Error rejects it, a boolean resolves it.
    let answer = (_: boolean | Error) => {};
    const maintenance = () =>
      new Promise<boolean>((resolve, reject) => (answer = value => (value instanceof Error ? reject(value) : resolve(value))));
    const { store, steps, tap } = await open({ actions: [fullCoverage()], maintenance });
    await tap('Akte');
    // The first check is still pending, so enterRecord finds a way that is not aborted and
    // returns. That is why the name is tracked once for two taps.
    await tap('Akte');
    answer(new Error('Keine Verbindung'));
    await settle();
    expect(steps.splice(0)).toEqual(['HealthPage.StartEgaRegistration']);
    expect(store.selectSnapshot(MessageState.messageData)).toMatchObject({ messageText: 'Keine Verbindung', toastType: 'Error' });
    // The failure has ended the first way, and enterRecord has cleared it in its finally block.
    // This tap therefore counts as a new wish, is tracked again and starts a new check.
    await tap('Akte');
    answer(false);
    // Several awaits lie between the answer and the navigation, so the expectation is repeated
    // until it holds.
    await vi.waitFor(() => expect(steps).toEqual(['HealthPage.StartEgaRegistration', '/tabs/health/ega-onboarding']));
  });
});
