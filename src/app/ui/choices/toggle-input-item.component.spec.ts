/*
 * Tests the toggle through its rendered DOM, with tracking and link opening replaced by stubs. The
 * stubs and the change output write into one shared list, so a single comparison checks both what
 * happened and in which order. Each test begins with a control that is switched on.
 */
import { FormControl } from '@angular/forms';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SetIsAndroid, SetIsBrowser, SetIsIos } from '../../core/session-state/session.actions';
import { ToggleInputItem } from './toggle-input-item.component';

describe('ToggleInputItem', () => {
  async function start(inputs: Record<string, unknown>, platform?: object) {
    const steps: string[] = [];
    const { store } = startTestApp([
      { provide: WebtrekkService, useValue: { trackAction: (name: string) => steps.push(name) } },
      { provide: UrlOpenerService, useValue: { openInInternalBrowser: async (url: string) => steps.push(url) } },
    ]);
    // Has to come before the component is created, because the toggle takes a snapshot of the
    // platform once, when it is constructed.
    if (platform) {
      store.dispatch(platform);
    }
    const control = new FormControl(true);
    const fixture = createComponent(ToggleInputItem, { control, ...inputs });
    // Reads the control at the moment of the event, which proves that the new value is already in
    // it when the page hears of the change.
    fixture.componentInstance.onChangeEvent.subscribe(() => steps.push(`now ${control.value}`));
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    return {
      steps,
      element,
      toggle: element.querySelector('input')!,
      // Gives undefined if there is no message element and '' if it is there but empty.
      message: () => element.querySelector('app-field-validation-message')?.textContent.trim(),
      set: async (value: boolean) => {
        control.setValue(value);
        await fixture.whenStable();
      },
      // Clicks whichever comes first in the document: the label if there is one, else the bare
      // input.
      tap: async () => {
        element.querySelector<HTMLElement>('label, input')!.click();
        await fixture.whenStable();
      },
    };
  }

  it('reports what the user does, not what the page fills in', async () => {
    const { steps, message, set, tap } = await start({ label: 'Ich akzeptiere', isMandatory: true, errorMessage: 'Bitte akzeptieren' });
    await set(false);
    // The page itself switched off a mandatory toggle: no event and no message.
    expect([steps, message()]).toEqual([[], '']);
    await tap();
    await tap();
    // The control was false, so the first tap gives true and the second false. Only the second one
    // leaves the mandatory toggle off and brings the message.
    expect([steps, message()]).toEqual([['now true', 'now false'], 'Bitte akzeptieren']);
    await set(true);
    // Still two steps: switching on by code removes the message without reporting a change.
    expect([steps.length, message()]).toEqual([2, '']);
  });

  it('opens the legal text and stays as it is', async () => {
    const { steps, element, toggle } = await start({
      label: 'Ich akzeptiere die',
      linkText: 'Bedingungen',
      linkURL: 'https://valdoria.example/terms',
      webtrekkCaller: 'ConsentAppPage',
    });
    element.querySelector('a')!.click();
    // No waiting is needed, since both stubs record their call synchronously within the click.
    expect(steps).toEqual(['ConsentAppPage.ToggleInputItem.LegalLink', 'https://valdoria.example/terms']);
    expect(toggle.checked).toBe(true);
  });

  it.each([
    { platform: new SetIsAndroid(true), look: 'androidToggle' },
    { platform: new SetIsBrowser(true), look: 'androidToggle' },
    { platform: new SetIsIos(true), look: 'iosToggle' },
  ])('is a bare switch in the look $look without a label', async ({ platform, look }) => {
    // Link, mandatory flag and message are passed on purpose: without a label none of them may
    // show, even after the tap has switched off.
    const { element, toggle, steps, tap } = await start({ linkText: 'Bedingungen', isMandatory: true, errorMessage: 'Fehler' }, platform);
    await tap();
    expect([toggle.className, element.textContent, steps]).toEqual([expect.stringContaining(look), '', ['now false']]);
  });
});
