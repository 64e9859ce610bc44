/*
 * Runs the three hint pages through one table of cases and compares what they hand to the
 * activation page. Each case opens a page with given roles and at most one feature switched off,
 * presses the button in the hint and checks the navigation with its state. Feature toggles and
 * store are the real ones; analytics, side menu and routing are stubs.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetUserRoles } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { WrongAuthLevelHealthPage } from '../../health/record/wrong-auth-level-health.page';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { WrongAuthLevelCertificatePage } from './wrong-auth-level-certificate.page';
import { WrongAuthLevelPage } from './wrong-auth-level.page';

describe('Pages in place of what needs an activated account', () => {
  type HintPage = typeof WrongAuthLevelPage | typeof WrongAuthLevelCertificatePage | typeof WrongAuthLevelHealthPage;

  // Returns the navigation spy and the button instead of clicking, so that each test does the
  // pressing itself.
  async function open(page: HintPage, { roles = ['PKV'], off = '' }) {
    const navigate = vi.fn();
    const { store } = startTestApp([
      provideIonic(),
      { provide: WebtrekkService, useValue: { trackPage: () => {}, trackAction: () => {} } },
      { provide: SideMenuService, useValue: { prepare: () => {} } },
      { provide: RoutingHandlerService, useValue: { navigate } },
    ]);
    // Roles and toggles are set before the page is created, so that it finds them from the start.
    store.dispatch(new SetUserRoles(roles));
    TestBed.inject(FeatureToggleService).disableRuntimeFeature(off);
    const fixture = TestBed.createComponent<unknown>(page);
    await fixture.whenStable();
    // Looks inside the action hint, since the header may have buttons of its own. The result is
    // null if the hint is missing, and the click in the test then fails.
    return { navigate, button: (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('app-action-hint button') };
  }

  // Both flags are spelled out, also the false one, because the state is compared as a whole.
  const toCertificates = { continueToCertificate: true, continueToCertificateDispatcher: false };
  const toMenu = { continueToCertificate: false, continueToCertificateDispatcher: true };

  // The consent flag follows the toggle hasEvk, as the first two cases show: with it switched off
  // the flag is false and the destination stays as it was. For certificates the role decides as
  // well: PKV goes to the certificates and BKV to the dispatcher, but BKV without changeBank goes
  // to the certificates again.
  it.each([
    { page: WrongAuthLevelPage, state: { continueToEvkConsent: true, continueToContract: true } },
    { page: WrongAuthLevelPage, off: 'hasEvk', state: { continueToEvkConsent: false, continueToContract: true } },
    { page: WrongAuthLevelHealthPage, state: { continueToEvkConsent: true, continueToEgaConsent: true } },
    { page: WrongAuthLevelCertificatePage, state: { continueToEvkConsent: true, ...toCertificates } },
    { page: WrongAuthLevelCertificatePage, roles: ['BKV'], state: { continueToEvkConsent: true, ...toMenu } },
    { page: WrongAuthLevelCertificatePage, roles: ['BKV'], off: 'changeBank', state: { continueToEvkConsent: true, ...toCertificates } },
  ])(
    'lead to the activation, and from there to where the user wanted to go: $page.COMPONENT_NAME $off $roles',
    async ({ page, state, ...more }) => {
      // What remains of the case after page and state are the roles and the feature to switch off;
      // open fills in a default for whatever is absent.
      const { navigate, button } = await open(page, more);
      button!.click();
      expect(navigate).toHaveBeenCalledExactlyOnceWith(['/enter-activation-code'], { replaceUrl: true, state });
    },
  );
});
