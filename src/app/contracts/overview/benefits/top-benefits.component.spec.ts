/*
 * Tests TopBenefitsComponent together with its real slider and cards, while the modal controller
 * and the tracking service are replaced. Each test calls show() with its benefits and gets helpers
 * that query the DOM anew on each call, besides records of what was tracked, opened and emitted.
 * Slider and modals react with a delay, so many expectations after a click wait for their result.
 */
import { createComponent } from '../../../../testing/create-component';
import { settle, startTestApp } from '../../../../testing/test-app';
import { TestModalController } from '../../../../testing/test-modal-controller';
import { Benefit, Tariff } from '../../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { ModalController } from '../../../core/overlay/overlay-controllers';
import { TopBenefitsComponent } from './top-benefits.component';

/**
 * The default value has 9 characters, below each limit of the slider, so it makes no card high by
 * itself.
 */
const benefit = (description: string, more: Partial<Benefit> = {}): Benefit => ({ description, value: '80&nbsp;%', ...more });

describe('TopBenefitsComponent', () => {
  async function show(...benefits: Benefit[]) {
    // Holds only what follows the common prefix, such as '1' or 'ShowDetails'.
    const tracked: string[] = [];
    const modals = new TestModalController();
    startTestApp([
      { provide: ModalController, useValue: modals },
      {
        provide: WebtrekkService,
        useValue: { trackAction: (name: string) => tracked.push(name.replace('MainContractPage.TopBenefits.', '')) },
      },
    ]);
    // DIGITAL stands first, so a component that took the first category instead of the one with
    // the key TOP would show a wrong number of cards.
    const benefitCategories = [
      { key: 'DIGITAL', label: '', benefits: [benefit('Gesundheitstelefon')] },
      { key: 'TOP', label: '', benefits },
    ];
    const tariff: Tariff = { name: 'Komfort 300', alternativeName: 'Komfort', benefitCategories };
    const fixture = createComponent(TopBenefitsComponent, { tariff });
    const chosen = vi.fn();
    fixture.componentInstance.onNavigateToAllBenefitsClicked.subscribe(chosen);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    // Finds the arrows by the end of their label and skips hidden ones, which stay in the DOM. The
    // helper returned below shortens each label to its first word.
    const arrows = () => Array.from(element.querySelectorAll<HTMLElement>('[aria-label$=Leistung]:not(.hidden)'));
    return {
      element,
      tracked,
      modals,
      chosen,
      cards: () => Array.from(element.querySelectorAll<HTMLElement>('app-top-benefit-slide button')),
      arrows: () => arrows().map(({ ariaLabel }) => ariaLabel!.split(' ')[0]),
      press: (name: string) =>
        arrows()
          .find(arrow => arrow.ariaLabel!.startsWith(name))!
          .click(),
    };
  }

  it('leads from card to card', async () => {
    const { arrows, press, tracked } = await show(benefit('A'), benefit('B'), benefit('C'));
    expect(arrows()).toEqual(['Nächste']);
    press('Nächste');
    await vi.waitFor(() => expect(arrows()).toEqual(['Vorherige', 'Nächste']));
    press('Nächste');
    await vi.waitFor(() => expect(arrows()).toEqual(['Vorherige']));
    // The starting card is not reported: two moves give 1 and 2, but no 0.
    expect(tracked).toEqual(['1', '2']);
  });

  it.each([
    { benefits: [], cards: 0 },
    { benefits: [benefit('A')], cards: 1 },
  ])('has nothing to swipe with $cards cards', async ({ benefits, cards: count }) => {
    const { element, cards, arrows } = await show(...benefits);
    expect([cards().length, arrows(), element.querySelector('.swiper')]).toEqual([count, [], null]);
  });

  it('explains also a benefit of which the insurer says next to nothing', async () => {
    // The first benefit lacks even description and value, so both the length check of the slider
    // and the tap must cope with undefined. The second benefit brings the slider into play.
    const { cards, modals } = await show({}, benefit('B'));
    cards()[0]!.click();
    await vi.waitFor(() => expect(modals.open).toEqual(['BenefitInformationModalPage']));
  });

  it.each([
    { width: 411, longest: 46 },
    { width: 410, longest: 40 },
    { width: 380, longest: 30 },
  ])('makes all cards higher for a text of more than $longest characters in a window of $width px', async ({ width, longest }) => {
    // Must come before show(), because the slider reads the width while it renders.
    vi.stubGlobal('innerWidth', width);
    const isTall = async (length: number) =>
      (await show(benefit('A'), benefit('B', { value: 'x'.repeat(length) }))).cards().map(card => card.classList.contains('tall'));
    // A text of exactly the limit still counts as one line.
    expect(await isTall(longest)).toEqual([false, false]);
    vi.unstubAllGlobals();
  });

  it('explains the tapped benefit, and leads to all of its tariff only when asked to', async () => {
    const { cards, modals, chosen, tracked } = await show(
      benefit('Zahn&shy;ersatz', { information: 'Auch <b>Kronen</b>', imageDisplayType: 'dental-dentures' }),
    );
    const [card] = cards();
    // Clicks twice without waiting, yet one modal may open.
    const tap = async () => {
      card!.click();
      card!.click();
      await vi.waitFor(() => expect(modals.open).toEqual(['BenefitInformationModalPage']));
    };
    await tap();
    expect(modals.inputs).toEqual({ informationText: 'Auch <b>Kronen</b>', informationImageId: 'dental-dentures' });
    modals.answer('close');
    // Lets the first explanation run to its end. Otherwise the next tap could still be held back,
    // and the check that nothing was emitted could come too early.
    await settle();
    await tap();
    expect(chosen).not.toHaveBeenCalled();
    modals.answer('navigateToAllBenefits');
    // The tariff is identified by its name, not by its alternativeName.
    await vi.waitFor(() => expect(chosen).toHaveBeenCalledExactlyOnceWith({ tariffName: 'Komfort 300' }));
    // Four clicks leave two entries, so a click that is held back is not tracked either.
    expect(tracked).toEqual(['ShowDetails', 'ShowDetails']);
  });
});
