/*
 * Runs the guided tour service on a small page whose elements are visible, hidden or covered, and
 * checks which steps appear, how a tour can end and what it leaves behind. start() builds the
 * page, launches the tour without waiting for its end and returns helpers that read the bubble
 * from the document. Each outcome is judged by two things: the action that was tracked, and
 * whether the tour is still due in the store.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SetShowHowTo } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import './guided-tour'; // loaded here, so that no test waits for it
import { GuidedTourService } from './guided-tour.service';
import { TourStepDirective } from './tour-step.directive';
import { TourStepName } from './tour.model';

/**
 * The first welcomeStep sits in a hidden section, like a page that was left but is still in the
 * document, so the service must pass over it and take the second. The last two anchors are out of
 * reach in different ways: one is hidden itself, the other lies under aria-hidden.
 */
@Component({
  imports: [IonApp, TourStepDirective],
  template: `
    <ion-app>
      <section hidden><h1 appTourStep="welcomeStep" tourTitle="Eine verlassene Seite">Hallo</h1></section>
      <h1 appTourStep="welcomeStep" tourPosition="center" [tourTitle]="greeting">Hallo</h1>
      <button appTourStep="menuStep">Menü</button>
      <button appTourStep="submitButtonStep" tourPosition="top">Senden</button>
      <button appTourStep="healthPageTabStep" hidden>Gesundheit</button>
      <section aria-hidden="true"><button appTourStep="contractPageTabStep">Vertrag</button></section>
    </ion-app>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class TourPage {
  /**
   * The bold tag must survive in the title and the onerror handler must not.
   */
  protected readonly greeting = 'Guten <b>Tag</b>, Mara<img src="x" onerror="alert(1)">';
}

describe('guided tour', () => {
  async function start(steps: TourStepName[], isDue = () => true) {
    vi.spyOn(console, 'warn').mockReturnValue(); // the sanitiser tells of the handler
    // jsdom lays nothing out
    vi.spyOn(Element.prototype, 'getClientRects').mockImplementation(function (this: Element) {
      // The service counts an element as on the screen when it has at least one rectangle. Here
      // anything inside a hidden element gets none and everything else gets one.
      return (this.closest('[hidden]') ? [] : [new DOMRect()]) as unknown as DOMRectList;
    });
    vi.stubGlobal('matchMedia', () => ({ matches: true })); // without movement, the steps follow at once
    const trackAction = vi.fn();
    const { store } = startTestApp([{ provide: WebtrekkService, useValue: { trackAction } }]);
    // Makes the tour due first, so that a false at the end can only come from the tour itself.
    store.dispatch(new SetShowHowTo(true));
    const fixture = TestBed.createComponent(TourPage);
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();

    // Not awaited, because the promise settles only when the tour is over. It is returned inside
    // an object, since an async function that returned the promise itself would wait for it too.
    const ended = TestBed.inject(GuidedTourService).start(steps, { doneButton: 'fertig', isDue });
    const bubble = () => document.querySelector<HTMLElement>('[role=dialog]');
    return {
      ended,
      bubble,
      press: (name: string) =>
        [...bubble()!.querySelectorAll('button')].find(button => [button.ariaLabel, button.textContent].includes(name))!.click(),
      // Polls, because the bubble appears some time after start() or a press.
      shows: (title: string) => vi.waitUntil(() => bubble()?.querySelector('h2')?.textContent === title),
      isPageInert: () => document.querySelector('ion-app')!.hasAttribute('inert'),
      result: () => [trackAction.mock.calls.flat(), store.selectSnapshot(AppState.isShowHowTo)],
    };
  }

  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  it('leads forth and back through the steps that are on the screen, and tells on which it ended', async () => {
    // Of these four, healthPageTabStep is hidden and activateStep has no anchor on the page. Two
    // steps remain, so 'weiter' leads straight from the greeting to Senden.
    const tour = await start(['welcomeStep', 'healthPageTabStep', 'activateStep', 'submitButtonStep']);
    await tour.shows('Guten Tag, Mara');
    expect(tour.bubble()!.querySelector('h2')!.innerHTML).toBe('Guten <b>Tag</b>, Mara<img src="x">');
    expect(tour.isPageInert()).toBe(true);
    tour.press('weiter');
    await tour.shows('Senden');
    expect(tour.bubble()!.textContent).toContain('Sofort Dokumente ganz einfach');
    tour.press('zurück');
    await tour.shows('Guten Tag, Mara');
    tour.press('weiter');
    await tour.shows('Senden');
    tour.press('fertig');
    await tour.ended;
    expect(tour.result()).toEqual([['HowTo.submitButtonStep'], false]);
  });

  it.each<[string, (press: (name: string) => void) => unknown]>([
    ['its close button', press => press('Tour schließen')],
    ['the escape key', () => window.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }))],
    ['the back button of the phone', () => TestBed.inject(GuidedTourService).close()],
    ['a change of the page', () => TestBed.inject(Router).navigateByUrl('/')],
  ])('leaves nothing behind when %s ends it', async (_, end) => {
    // The bubble begins with Senden although the menu button stands earlier on the page: the order
    // comes from this list.
    const tour = await start(['submitButtonStep', 'menuStep']);
    await tour.shows('Senden');
    end(tour.press);
    await tour.ended;
    // False means that the service has let go of the tour, so a later back button is not taken for
    // it.
    expect(TestBed.inject(GuidedTourService).close()).toBe(false);
    // Leaving on the first of two steps counts as done too: that step is tracked and the tour is
    // no longer due.
    expect(tour.result()).toEqual([['HowTo.submitButtonStep'], false]);
    expect([tour.bubble(), tour.isPageInert(), document.querySelector('.driver-overlay')]).toEqual([null, false, null]);
  });

  it.each<{ when: string; steps: TourStepName[]; isDue?: () => boolean }>([
    { when: 'none of its steps is on the screen', steps: ['healthPageTabStep', 'activateStep'] },
    { when: 'the menu lies above them', steps: ['contractPageTabStep'] },
    { when: 'the user has gone on while it was loaded', steps: ['menuStep'], isDue: () => false },
  ])('stays due when $when', async ({ steps, isDue }) => {
    const tour = await start(steps, isDue);
    await tour.ended;
    // The service returns before it shows anything, so no action is tracked and the flag keeps the
    // true that start() gave it.
    expect(tour.result()).toEqual([[], true]);
  });
});
