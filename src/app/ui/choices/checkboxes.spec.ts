/*
 * Mounts a page with a plain checkbox and a consent checkbox, clicks on real elements and compares
 * the events and control values that follow. The page collects the events of both in one list,
 * which the tests read or empty between steps. Analytics is replaced by spies, while the notice
 * about the group opens as a real popover that has to be awaited.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { Actions, ofActionDispatched } from '@ngxs/store';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { PopoverController } from '../../core/overlay/overlay-controllers';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { DeleteEyecatcher } from '../../notices/eyecatchers.actions';
import { CheckboxChange, CheckboxItem } from './checkbox-item.component';
import { ConsentCheckboxItem } from './consent-checkbox-item.component';

@Component({
  imports: [CheckboxItem, ConsentCheckboxItem],
  template: `
    <app-checkbox-item label="<i>Logdaten</i> mitsenden, <a href='#more'>mehr</a>" [control]="logs" (onChangeEvent)="note($event)" />
    @if (isOpen()) {
      <app-consent-checkbox-item
        userDataTitle="Meine E-Mail-Adresse:"
        valdoriaGroupLinkText="Über die Gruppe"
        valdoriaGroupTitle="Die <b>Gruppe</b>"
        valdoriaGroupText="Wer dazu gehört"
        webtrekkCaller="ConsentNpsPage"
        [consentText1]="consentText()"
        [control]="consent"
        (onChangeEvent)="events.push('consent')"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ConsentPage {
  readonly logs = new FormControl(false);
  readonly consent = new FormControl(false);
  readonly consentText = signal('Ich stimme zu');
  /**
   * Set to false, this destroys the consent checkbox while the page itself stays, as when a user
   * leaves it with a notice open.
   */
  readonly isOpen = signal(true);
  readonly events: unknown[] = [];
  /**
   * Stores the reported state beside the value the control has at that moment, which shows that
   * the control is already up to date when the event arrives.
   */
  note(change?: CheckboxChange) {
    this.events.push([change?.detail.checked, this.logs.value]);
  }
}

describe('checkboxes', () => {
  async function start() {
    const trackAction = vi.fn();
    startTestApp([provideIonic({ useSetInputAPI: true }), { provide: WebtrekkService, useValue: { trackAction, trackPage: vi.fn() } }]);
    const fixture = TestBed.createComponent(ConsentPage);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    const find = <T extends HTMLElement>(selector: string) => element.querySelector<T>(selector)!;
    // The popover is built asynchronously, so this polls until the heading of the notice is inside
    // an ion-popover. Until then the expression is undefined or null, which keeps the polling
    // going.
    const openNotice = async () => {
      find('app-consent-checkbox-item button').click();
      return vi.waitUntil(() => document.querySelector<HTMLElement>('app-eyecatcher-modal h2')?.closest('ion-popover'));
    };
    return { fixture, page: fixture.componentInstance, element, find, openNotice, trackAction };
  }

  it('report the new state, and once more when the label was tapped', async () => {
    const { page, find } = await start();
    find('input').click();
    // A click on the box itself is reported once, because the host handler reacts only to clicks
    // within the label text. Emptying the list with splice lets the next expectation see new
    // events alone.
    expect(page.events.splice(0)).toEqual([[true, true]]);
    // The tag inside the label counts as label text. The handler stops the browser's own toggling,
    // clicks the box, which reports false, and then emits once more without a state.
    find('i').click();
    expect(page.events.splice(0)).toEqual([
      [false, false],
      [undefined, false],
    ]);
    find('a').click(); // leads on
    expect([page.events, page.logs.value]).toEqual([[], false]);
  });

  it('show only the rows of a consent that have a text', async () => {
    const { fixture, page, element, find } = await start();
    expect(element.querySelectorAll('app-consent-checkbox-item .block > *')).toHaveLength(3);
    find('app-consent-checkbox-item .text').click();
    // Unlike the plain checkbox, a tap on this text leads to a single event.
    expect([page.events, page.consent.value]).toEqual([['consent'], true]);
    page.consentText.set('');
    await fixture.whenStable();
    // Without its text the checkbox goes too, not just the label beside it.
    expect(element.querySelector('app-consent-checkbox-item input')).toBeNull();
  });

  it('explain the group in a notice, which changes nothing and closes with its page', async () => {
    const { fixture, page, openNotice, trackAction } = await start();
    const deleted: string[] = [];
    // Subscribed before the notice opens, since the action stream does not repeat what was
    // dispatched earlier.
    TestBed.inject(Actions)
      .pipe(ofActionDispatched(DeleteEyecatcher))
      .subscribe(({ id }) => deleted.push(id));
    const notice = await openNotice();
    // The title is given with mark-up, but the accessible name has to be plain text.
    expect(notice!.getAttribute('aria-label')).toBe('Die Gruppe');
    expect(notice!.textContent).toContain('Wer dazu gehört');
    notice!.querySelector('button')!.click();
    // Closing is asynchronous too; without this wait the action might not have been dispatched
    // when the list is compared.
    await vi.waitUntil(async () => !(await TestBed.inject(PopoverController).getTop()));
    expect([deleted, page.consent.value, page.events]).toEqual([['idConsentCheckboxValdoria'], false, []]);
    expect(trackAction.mock.calls).toEqual([['ConsentNpsPage.ConsentCheckboxItem.LegalLink']]);

    await openNotice();
    page.isOpen.set(false);
    await fixture.whenStable();
    // This wait is itself the check: if the popover outlives the checkbox that opened it, the
    // polling times out and the test fails.
    await vi.waitUntil(async () => !(await TestBed.inject(PopoverController).getTop()));
  });
});
