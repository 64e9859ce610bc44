/*
 * Runs the slider with its real slides, mostly on records from the text table, and checks what
 * taps, links and swipes lead to. A shared helper renders the component with mocked tracking and
 * URL opener and collects the emitted clicks. The tests pick cards by their position, so
 * reordering the slides of these pages in the text table can break them.
 */
import { By } from '@angular/platform-browser';
import { createComponent } from '../../../testing/create-component';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { CardSliderComponent } from '../../ui/card-slider/card-slider.component';
import { SlideClick, SlideImageType } from './info-slide.component';
import { InfoSliderComponent } from './info-slider.component';

const { infoSlidersForBrimsolaPage, infoSlidersForDrevonPage, infoSlidersForFepoPage, infoSlidersForQarnPage } = TEXTS.infoSliders;

describe('InfoSliderComponent', () => {
  // Takes plain objects, so that a test can also pass a card with just a few fields.
  async function show(infoModels: object[], imageType: SlideImageType = 'normal') {
    const trackAction = vi.fn();
    const openInExternalBrowser = vi.fn(async () => {});
    startTestApp([
      { provide: WebtrekkService, useValue: { trackAction } },
      { provide: UrlOpenerService, useValue: { openInExternalBrowser } },
    ]);
    const fixture = createComponent(InfoSliderComponent, { infoModels, imageType, label: 'Mehr', webtrekkCaller: 'SomePage' });
    const clicks: SlideClick[] = [];
    // Subscribed before the first tap, since an output does not repeat earlier events to a late
    // subscriber.
    fixture.componentInstance.onShowInformationClick.subscribe(click => clicks.push(click));
    await fixture.whenStable();
    const cards = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('app-info-slide')];
    return { fixture, cards, clicks, trackAction, openInExternalBrowser };
  }

  it('reports the network that was tapped, by its number', async () => {
    const { cards, clicks } = await show(infoSlidersForBrimsolaPage);
    const [ordinary, networks] = [cards[0]!, cards.at(-1)!];
    ordinary.click();
    // Expected to emit nothing: on a card with three networks only the icons count, as a tap
    // beside them names no network.
    networks.click();
    ['Facebook', 'Instagram', 'YouTube'].forEach(name => networks.querySelector<HTMLElement>(`[aria-label=${name}]`)!.click());
    // Five taps give four events. Those on the icons also bubble up to the card, which adds no
    // second event.
    expect(clicks).toEqual([{ slideId: '' }, ...[1, 2, 3].map(data => ({ slideId: 'socialmedia-3', data }))]);
  });

  it('takes a tap anywhere on a card with one network, and its button for the keyboard', async () => {
    const { cards, clicks } = await show(infoSlidersForDrevonPage);
    cards.at(-1)!.click();
    cards.at(-1)!.querySelector('button')!.click();
    // One event per tap: the click on the button bubbles up to the card, and the card is what
    // reports it.
    expect(clicks).toEqual(Array(2).fill({ slideId: 'socialmedia-1', data: 1 }));
  });

  it('opens the link of a card outside the app', async () => {
    const { cards, openInExternalBrowser } = await show(infoSlidersForFepoPage, 'picture');
    cards[1]!.querySelector('button')!.click();
    // Repeats the check until it holds or time runs out, so the call need not come in the same
    // turn as the click.
    await vi.waitFor(() => expect(openInExternalBrowser.mock.calls).toEqual([[infoSlidersForFepoPage[1]!.linkURL]]));
  });

  it('shows of a card only what it has to say', async () => {
    const { cards } = await show([infoSlidersForQarnPage[3]!, { slideId: '', text: 'Nur Text', additionalText: 'nie' }]);
    // The selector returns matches in document order, so the expected lists also fix the order of
    // headline, text and bullet points.
    const shown = cards.map(card => [...card.querySelectorAll('h3, .text, li')].map(({ textContent }) => textContent.trim()));
    expect(shown).toEqual([
      [
        'Online-Arztpraxis',
        expect.stringMatching(/über unseren Partner Kalvido$/),
        'Arztgespräche per Video',
        'Rezepte',
        'Krankschreibungen',
      ],
      ['Nur Text'],
    ]);
  });

  it('counts the cards that were swiped away', async () => {
    const { fixture, trackAction } = await show(infoSlidersForQarnPage);
    const slider = fixture.debugElement.query(By.directive(CardSliderComponent)).componentInstance as CardSliderComponent;
    // Emits the output of the inner slider directly, as no real swipe is made here. Index 0 after
    // 1 covers the wrap-around.
    [1, 0].forEach(index => slider.slideDidChange.emit(index));
    // The name holds the card before the new one. With five cards, index 1 gives (1 + 5 - 1) % 5 =
    // 0, and index 0 gives (0 + 5 - 1) % 5 = 4, the last card.
    expect(trackAction.mock.calls.flat()).toEqual(['SomePage.slide.0', 'SomePage.slide.4']);
  });
});
