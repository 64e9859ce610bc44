/*
 * Checks what the two buttons of the external link component set off, with the tracking and the
 * URL opener replaced by mocks. The same steps run twice, and only the way the mail is handled
 * differs: either the hidden mail anchor is followed or the parent gets an event.
 */
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { ExternalLinkComponent } from './external-link.component';

describe('ExternalLinkComponent', () => {
  it.each([
    { externalMailHandling: false, links: ['mailto:hilfe@partner.example?subject=Frage'], reports: 0 },
    { externalMailHandling: true, links: [], reports: 1 },
  ])('opens the web page, and a mail unless the page does: $externalMailHandling', async ({ externalMailHandling, links, reports }) => {
    const trackAction = vi.fn();
    const openInExternalBrowser = vi.fn(async () => {});
    startTestApp([
      { provide: WebtrekkService, useValue: { trackAction } },
      { provide: UrlOpenerService, useValue: { openInExternalBrowser } },
    ]);
    const mail = { showMailContact: true, externalMailHandling, mailAddress: 'hilfe@partner.example', mailSubject: 'Frage' };
    const fixture = createComponent(ExternalLinkComponent, { link: 'https://partner.example', trekkingId: 'Partner', ...mail });
    const onMail = vi.fn();
    fixture.componentInstance.onMailClickEvent.subscribe(onMail);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    const followed: string[] = [];
    // The component clicks this anchor from code. The listener notes the address and prevents the
    // default, so that the test environment does not try to follow a mailto link.
    element.querySelector('a')!.addEventListener('click', event => {
      event.preventDefault();
      followed.push((event.target as HTMLAnchorElement).href);
    });

    // The web button comes before the mail button in the document, and the order of the tracked
    // names below depends on that.
    element.querySelectorAll('button').forEach(button => button.click());
    expect(openInExternalBrowser.mock.calls).toEqual([['https://partner.example']]);
    expect(trackAction.mock.calls.flat()).toEqual(['ExternalLinkComponent.Partner', 'ExternalLinkComponent.Partner.mailClicked']);
    // Checked as a pair, since exactly one of the two ways may be taken in each run.
    expect([followed, onMail.mock.calls.length]).toEqual([links, reports]);
  });
});
