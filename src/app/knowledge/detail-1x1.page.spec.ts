/*
 * Opens the article page with texts as editors write them, and checks where the button leads, when
 * there is none, and how markers and tables come out. Navigating, going back and opening the
 * recording don't happen but are written into one list of steps. Tracked names and the selected
 * tab are compared as well.
 */
import { provideHttpClient } from '@angular/common/http';
import { openModalPage } from '../../testing/modal-page';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import { provideIonic } from '../core/overlay/provide-ionic';
import { Set1x1PageCalledFrom, SetSelectedContentFor1x1 } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { RecordingOpenerService } from '../shell/navigation/recording-opener.service';
import { RoutingHandlerService } from '../shell/navigation/routing-handler.service';
import { SideMenuService } from '../ui/side-menu/side-menu.service';
import { Detail1x1Page } from './detail-1x1.page';

describe('Detail1x1Page', () => {
  async function open(text: string, { actions = [] as object[], canSubmit = true } = {}) {
    // One list for all three ways out, so a test also notices when more than one is taken.
    const steps: string[] = [];
    const page = await openModalPage(Detail1x1Page, {
      providers: [
        provideIonic(),
        provideHttpClient(),
        { provide: SideMenuService, useValue: { prepare: () => {} } },
        { provide: FeatureToggleService, useValue: { featureEnabled: () => canSubmit } },
        { provide: RecordingOpenerService, useValue: { open: async () => steps.push('record') } },
        {
          provide: RoutingHandlerService,
          useValue: { navigate: async ([url]: string[]) => steps.push(url!), navigateBack: async () => steps.push('back') },
        },
      ],
      // The article has to be in the store before the page is created, because the page reads it
      // while its fields are set. Further actions of a test follow in the same dispatch.
      before: store =>
        store.dispatch([
          new SetSelectedContentFor1x1({ title: 'Artikel', text, contentId: '1', suppressable: true, backgroundImage: '' }),
          ...actions,
        ]),
    });
    return { ...page, steps, text: () => page.element.querySelector('.text')! };
  }

  // The mixed case and the leading space show that the word is normalised before it is looked up.
  // A word that isn't known, such as 'ANDERSWO', leads back and is not tracked.
  it.each([
    { to: 'Versicherungsschutz', tracked: ['MainContractPage'], leadsTo: '/tabs/contract/contract-person-selection' },
    { to: 'BESCHEINIGUNGEN', tracked: ['RequestCertificate'], leadsTo: '/tabs/contract/request-certificate' },
    { to: 'GESUNDHEIT', tracked: ['HealthPage'], leadsTo: '/tabs/health', tab: '/tabs/health' },
    { to: ' gesundheitsprogramme', tracked: ['HealthPrograms'], leadsTo: '/tabs/health/programs', tab: '/tabs/health' },
    { to: 'einreichen', tracked: ['StartSubmission'], leadsTo: 'record' },
    { to: 'ANDERSWO', tracked: [], leadsTo: 'back' },
  ])('leads with "$to" to $leadsTo', async ({ to, tracked, leadsTo, tab = '' }) => {
    // A button marker holds label and destination, parted by a bar.
    const page = await open(`<p>Text</p><p><<<Weiter|${to}>>></p>`);
    await page.press('Weiter');
    // The tap starts an asynchronous method, so the step is waited for.
    await vi.waitFor(() => expect(page.steps).toEqual([leadsTo]));
    expect(page.tracked).toEqual(tracked.map(name => `Detail1x1Page.${name}`));
    // Destinations without a tab of their own leave the selected tab at ''.
    expect(page.store.selectSnapshot(SessionState.selectedTabPage)).toBe(tab);
    // The marker is taken out of the text completely, label included.
    expect(page.text().textContent).toBe('Text');
  });

  it.each([
    { where: 'above the recording', circumstances: { actions: [new Set1x1PageCalledFrom('/record-submission')] } },
    { where: 'where nothing can be submitted', circumstances: { canSubmit: false } },
  ])('has no button to the recording $where', async ({ circumstances }) => {
    // Both cases use the word for the recording; with `canSubmit` left at true and no overlay, the
    // button would be there.
    expect((await open('<p><<<Weiter|EINREICHEN>>></p>', circumstances)).buttons()).not.toContain('Weiter');
  });

  it('shows no signs of markers that editors have not ended', async () => {
    // The first box and the button lack their end, while the last box has one and must not be
    // given a second. The plain paragraph between them must stay outside both.
    const { text, buttons } = await open('<p>!!!Notfall|Rufen Sie die 112.</p><p>Text</p><p><<<Weiter|GESUNDHEIT</p><p>!!!A|b!!!</p>');
    expect(Array.from(text().querySelectorAll('.infoTitle, .infoText'), ({ textContent }) => textContent)).toEqual([
      'Notfall',
      'Rufen Sie die 112.',
      'A',
      'b',
    ]);
    // None of the signs that make up a marker may be left for the reader to see.
    expect(text().textContent).not.toMatch(/[!<>|]/);
    expect(buttons()).toContain('Weiter');
  });

  it('lets the keys move a table that is wider than the page', async () => {
    const { text } = await open('<table><tr><td>A</td></tr></table>');
    // A tabIndex of 0 lets the frame take the focus, which it needs before the arrow keys can
    // scroll it.
    expect(text().querySelector<HTMLElement>('[role=region]')).toMatchObject({ tabIndex: 0, ariaLabel: 'Tabelle' });
    // The table sits directly inside the frame and keeps its class.
    expect(text().querySelector('[role=region] > .cmsTableClass')?.textContent).toBe('A');
  });
});
