/*
 * Runs the menu page with its real handler and store, while navigation, login, tracking and device
 * information are replaced by stubs. The start helper sets up a person, renders the page and
 * returns functions that read or press its buttons. Stubbed calls land in one shared list, so a
 * case can check which page was opened, with which selector and in which order. Other cases
 * compare the visible German texts, the open groups or the marked row.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { LoginHandlerService } from '../../backend/account/login-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetUserRoles } from '../../core/app-state/app.actions';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FeatureName } from '../../core/config/feature-toggles';
import { ButtonToast } from '../../core/messages/toast.model';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ToastList } from '../../core/messages/toast-list';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SetIsBrowser } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { SetAuthLevel, SetDateOfAccountDeletion, SetDistributionChannel, SetHealthContractsData } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { closeMenuGroups, markItemAsSelected } from '../../ui/side-menu/side-menu';
import { SideMenuService } from '../../ui/side-menu/side-menu.service';
import { MenuPageTopicHandlerService } from '../topics/menu-page-topic-handler.service';
import { MenuPage } from './menu.page';

/**
 * What a case changes about the person; setUser fills in whatever is left out.
 */
interface User {
  roles?: string[];
  level?: string;
  channel?: string;
  deletion?: string;
  isBrowser?: boolean;
  hasCompanyScheme?: boolean;
}

describe('MenuPage', () => {
  async function start({ user = {}, off = [] }: { user?: User; off?: FeatureName[] } = {}) {
    // One list for the stubs together, since separate ones could not show the order between them.
    const steps: string[] = [];
    // Makes a stub that notes its name and, if given, its first argument, as in "openImprint
    // #itemImprint". The entry is added during the call itself, before any await, so it can be
    // checked right after a click.
    const step = (name: string) => async (argument?: string) => void steps.push(argument ? `${name} ${argument}` : name);
    // Just the pages that the cases below open. A case that presses another entry has to add its
    // page here first.
    const openPage = [
      'ChangePassword',
      'ManageDigitalConsent',
      'ManageDseConsent',
      'ManageDigitalConsentDispatcher',
      'Contact',
      'ContactForm',
    ];
    // Turns "Contact" into a function openContactPage that records itself under that name.
    const topics = Object.fromEntries(
      [...openPage.map(name => `open${name}Page`), 'openImprint', 'openVersionPopUp'].map(name => [name, step(name)]),
    );
    const { store } = startTestApp([
      provideHttpClient(),
      {
        provide: MenuPageTopicHandlerService,
        useValue: { ...topics, closeMenuOverlay: step('closeMenuOverlay') },
      },
      { provide: RoutingHandlerService, useValue: { logoutUser: step('ask') } },
      { provide: LoginHandlerService, useValue: { checkVersionAndMaintenanceBeforeLogin: step('check version') } },
      { provide: WebtrekkService, useValue: { trackAction: step('track'), trackPage: () => {} } },
      { provide: DeviceInfoWrapperService, useValue: { getDeviceModel: () => 'NOT_AVAILABLE' } },
    ]);
    // Has to happen before the page is created, because the handler reads its toggles once, when
    // it is constructed.
    off.forEach(name => TestBed.inject(FeatureToggleService).disableRuntimeFeature(name));
    // The default is a private customer at level 2, on a phone, without a deletion date or company
    // scheme. Each call sets all six values, so nothing of an earlier person is left when a case
    // calls it again.
    const setUser = ({ roles = ['PKV'], level = '2', channel = 'D', deletion, isBrowser = false, hasCompanyScheme = false }: User) =>
      store.dispatch([
        new SetUserRoles(roles),
        new SetAuthLevel(level),
        new SetDistributionChannel(channel),
        new SetDateOfAccountDeletion(deletion ?? null),
        new SetIsBrowser(isBrowser),
        new SetHealthContractsData([{ contractNumber: '1', bkvContract: hasCompanyScheme }]),
      ]);
    setUser(user);
    const fixture = TestBed.createComponent(MenuPage);
    const page: HTMLElement = fixture.nativeElement;
    document.body.append(page);
    await fixture.whenStable();
    const buttons = () => Array.from(page.querySelectorAll<HTMLElement>('app-menu-divider button, app-menu-item button'));
    const texts = () => buttons().map(button => button.textContent!.trim());
    // Needs the exact text: if no button has it, the click throws and the case fails. The click
    // happens before the first await, so a caller who does not await yet can look at the page in
    // between.
    const press = async (text: string) => {
      buttons()
        .find(button => button.textContent!.trim() === text)!
        .click();
      await fixture.whenStable();
    };
    // Rows that are not toggles carry no aria-expanded and so never count as open.
    const openGroups = () =>
      buttons()
        .filter(({ ariaExpanded }) => ariaExpanded === 'true')
        .map(({ id }) => id);
    return { store, fixture, page, steps, setUser, texts, press, openGroups };
  }

  // In the order of the handler's table, since the comparison is sensitive to order.
  const account = [
    'E-Mail-Adresse ändern',
    'Passwort ändern',
    'Einwilligungen verwalten',
    'Weitere Einstellungen',
    'Benutzerkonto löschen',
  ];
  const support = ['FAQ', 'Valdoria Service-Hotline', 'App-Support', 'Ihr Vermögensberater', 'Kundenfeedback'];
  // Leaves the order of the remaining texts as it was.
  const without = (texts: string[], ...missing: string[]) => texts.filter(text => !missing.includes(text));

  // The one who is leaving shows several rules at once: the date hides the consents and swaps
  // deletion for reactivation, and the disabled toggle removes the advisor although channel E
  // would show him.
  it.each<{ name: string; user: User; off?: FeatureName[]; shown: string[] }>([
    { name: 'a private customer', user: {}, shown: [...account, ...without(support, 'Ihr Vermögensberater')] },
    {
      name: 'one who has not entered the activation code',
      user: { level: '1', channel: 'B' },
      shown: [...without(account, 'Einwilligungen verwalten'), ...without(support, 'Ihr Vermögensberater')],
    },
    {
      name: 'a company-scheme customer with an advisor',
      user: { roles: ['BKV'], level: '1', channel: 'E' },
      shown: [...account, ...support],
    },
    {
      name: 'one who is leaving',
      user: { deletion: '31.12.2026', channel: 'E' },
      off: ['distributionPartnerInfo', 'feedback'],
      shown: [
        ...without(account, 'Einwilligungen verwalten', 'Benutzerkonto löschen'),
        'Benutzerkonto reaktivieren',
        ...without(support, 'Ihr Vermögensberater', 'Kundenfeedback'),
      ],
    },
    {
      name: 'a browser without submissions by advisors',
      user: { isBrowser: true },
      off: ['vBSubmission'],
      shown: [...without(account, 'Weitere Einstellungen'), ...without(support, 'Ihr Vermögensberater')],
    },
  ])('has the entries for $name, also when the person signs in later', async ({ user, off, shown }) => {
    // Starts with the default person and changes to the case's person afterwards, so the entries
    // are right only if the signals carry the change into the finished page.
    const { page, setUser, fixture, texts } = await start({ off });
    setUser(user);
    await fixture.whenStable();
    // The three group headers and the logout button match the same query and are taken out here.
    const entries = without(texts(), 'Benutzerkonto', 'Hilfe & Kontakt', 'Sonstiges', 'Abmelden');
    expect(entries).toEqual([...shown, 'Rechtliche Informationen', 'Impressum', 'Versionsnummer']);
    // The partner's logo has to appear and disappear together with the partner entry.
    expect(page.querySelector('app-zelv-logo') !== null).toBe(shown.includes('Ihr Vermögensberater'));
  });

  it('has at most one group open, and none after it was closed from outside', async () => {
    const { fixture, press, openGroups, steps } = await start();
    await press('Benutzerkonto');
    await press('Hilfe & Kontakt');
    expect(openGroups()).toEqual(['supportGroupId']);
    // A second press on an open header asks for the closed state.
    await press('Hilfe & Kontakt');
    expect(openGroups()).toEqual([]);
    await press('Sonstiges');
    // The shared function from the side menu module, not the page's own method of the same name.
    closeMenuGroups();
    await fixture.whenStable();
    expect(openGroups()).toEqual([]);
    // Entries stay in the page while their group is closed, so they can be pressed without opening
    // it.
    await press('Passwort ändern');
    await press('Impressum');
    expect(steps).toEqual(['openChangePasswordPage #itemChangePassword', 'openImprint #itemImprint']);
  });

  // PKV at level 2 without a company contract is private only; BKV at level 1 is company scheme
  // only; with both roles the dispatcher lets the person choose.
  it.each<{ user: User; opens: string }>([
    { user: { roles: ['PKV'] }, opens: 'openManageDigitalConsentPage' },
    { user: { roles: ['BKV'], level: '1' }, opens: 'openManageDseConsentPage' },
    { user: { roles: ['PKV', 'BKV'], hasCompanyScheme: true }, opens: 'openManageDigitalConsentDispatcherPage' },
  ])('leads to the consents that $user may have given', async ({ user, opens }) => {
    const { press, steps } = await start({ user });
    await press('Einwilligungen verwalten');
    expect(steps).toEqual([`${opens} #itemChangeDigitalConsent`]);
  });

  // The last case leaves the question without an answer, after which neither a topic nor a page
  // may follow.
  it.each([
    { answer: 'Vertrag', topic: 'contractDontAsk', opens: ['openContactPage #itemInsuranceHotline'] },
    { answer: 'App', topic: 'appSupport', opens: ['openContactFormPage #itemAppSupport'] },
    { answer: undefined, topic: undefined, opens: [] },
  ])('asks those who need support what it is about: $answer', async ({ answer, topic, opens }) => {
    const { store, press, steps } = await start();
    await press('App-Support');
    const question = TestBed.inject(ToastList).current() as ButtonToast;
    expect(question.title).toBe('Wozu haben Sie eine Frage?');
    const events = TestBed.inject(EventEmitterService);
    // Comparing with the labels tests them too: with a different label the case would end in the
    // abort branch and miss its expected page.
    if (answer === question.yesButtonLabel) {
      events.emitYesNoToastOk();
    } else if (answer === question.noButtonLabel) {
      events.emitYesNoToastCancel();
    } else {
      events.emitYesNoToastAbort();
    }
    expect(steps).toEqual(opens);
    expect(store.selectSnapshot(SessionState.selectedSupportTopic)?.id).toBe(topic);
  });

  it.each(['App-Support', 'Versionsnummer', 'Abmelden'])('gives up a page that is still on its way for "%s"', async text => {
    const { press } = await start();
    // Stands for a page chosen earlier that has not opened yet; the returned function tells
    // whether it is still wanted.
    const isWanted = TestBed.inject(SideMenuService).choose();
    await press(text);
    expect(isWanted()).toBe(false);
  });

  it('asks before it signs the person out, and checks the version meanwhile', async () => {
    const { page, press, steps } = await start();
    // Marks another row first, to show that the mark moves instead of being added.
    markItemAsSelected('#itemSetup');
    // Not awaited yet, because the mark is only there while the logout is running.
    const pressed = press('Abmelden');
    expect(Array.from(page.querySelectorAll('.selectedMenuItem'), ({ id }) => id)).toEqual(['logoutButtonId']);
    await pressed;
    expect(steps).toEqual(['track MenuPage.Logout', 'ask', 'check version']);
    expect(page.querySelector('.selectedMenuItem')).toBeNull();
  });

  it.each([
    { model: 'Pixel 7 Pro', inset: '10px' },
    { model: 'Pixel 8', inset: '0px' },
  ])('starts $inset lower on a $model, which tells its model only after the start', async ({ model, inset }) => {
    const { fixture } = await start();
    // During the start the stub answered NOT_AVAILABLE; the model becomes known only now, so a
    // value worked out at creation would miss it.
    vi.spyOn(TestBed.inject(DeviceInfoWrapperService), 'getDeviceModel').mockReturnValue(model);
    // Called by hand, since no menu opens here that would trigger it.
    fixture.componentInstance.ionViewWillEnter();
    expect(document.documentElement.style.getPropertyValue('--notch-inset-top')).toBe(inset);
  });
});
