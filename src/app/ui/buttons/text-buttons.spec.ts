/*
 * Tries the four text-like buttons together on one page, whose signals switch the pictures, the
 * reset of the pressed look and the whole list. Clicks end up as names in one list of events. Most
 * controls report at once; the link without line waits first, so its tests run on fake timers and
 * move the clock by hand.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { markItemAsSelected } from '../side-menu/side-menu';
import { LinkComponent } from './link.component';
import { NoLineLinkButtonComponent } from './no-line-link-button.component';
import { SelectionItemComponent } from './selection-item.component';
import { TertiaryButtonComponent } from './tertiary-button.component';

@Component({
  imports: [LinkComponent, NoLineLinkButtonComponent, SelectionItemComponent, TertiaryButtonComponent],
  template: `
    @if (open()) {
      <app-link [hasIcon]="pictures()" id="link" prefix="Noch Fragen?" label="Zur <b>Hilfe</b>" (onClickEvent)="note('link')">
        <i></i>
      </app-link>
      <app-link id="bare" label="Website." />
      <app-tertiary-button [hasIcon]="pictures()" id="tertiary" label="Weitere Seite" (onClickEvent)="note('tertiary')">
        <i></i>
      </app-tertiary-button>
      <app-tertiary-button disabled id="disabled" label="Weitere Seite" (onClickEvent)="note('disabled')" />
      <app-selection-item [hasIcon]="pictures()" itemId="item" label="Finanzamt" (onClickEvent)="note('item')">
        <i></i>
      </app-selection-item>
      <app-no-line-link-button
        [hasIcon]="pictures()"
        [resetClicked]="resetClicked()"
        id="noLine"
        size="small"
        extraClass="colouredText"
        extraClickedClass="leftPaddingClicked"
        label="Details"
        (onClickEvent)="note('noLine')"
      >
        <i></i>
      </app-no-line-link-button>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ListPage {
  /**
   * Turning it off destroys all the buttons, as leaving the page would.
   */
  readonly open = signal(true);
  /**
   * Does not reach "bare" and "disabled", which have no picture.
   */
  readonly pictures = signal(false);
  readonly resetClicked = signal(false);
  readonly events: string[] = [];
  note(event: string) {
    this.events.push(event);
  }
}

describe('text buttons', () => {
  function start() {
    const fixture = TestBed.createComponent(ListPage);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    const page = fixture.componentInstance;
    return { fixture, element, page, find: (selector: string) => element.querySelector<HTMLElement>(selector)! };
  }

  it('report a click on the control alone, and none while disabled', () => {
    const { element, page, find } = start();
    // Clicks travel upwards only, so one on the text around the button never reaches the button
    // inside.
    find('app-link')
      .querySelectorAll('span')
      .forEach(beside => beside.click());
    find('#disabled').click();
    expect(page.events).toEqual([]);
    // Just the inner buttons carry the ids; a host that kept its own would be a third match.
    expect(element.querySelectorAll('#link, #disabled')).toHaveLength(2);
    // Each target lies inside its button, so the click rises to it.
    ['#link b', '#tertiary span', '#item [aria-label=weiter]'].forEach(target => find(target).click());
    expect(page.events).toEqual(['link', 'tertiary', 'item']);
  });

  it('show a prefix only when there is one, and a picture only when asked to', () => {
    const { fixture, element, page } = start();
    const texts = [...element.querySelectorAll('app-link')].map(link => link.textContent);
    // The second link has no prefix and therefore no no-break space either.
    expect(texts).toEqual(['Noch Fragen?\u00a0Zur Hilfe', 'Website.']);
    expect(element.querySelectorAll('i')).toHaveLength(0);
    page.pictures.set(true);
    fixture.detectChanges();
    // One each for the link, the tertiary button, the row and the link without line. Their content
    // was given from the start, but is placed in the page only with `hasIcon`.
    expect(element.querySelectorAll('i')).toHaveLength(4);
  });

  it('let the menu mark the row of a list', () => {
    const { find } = start();
    // Finds the inner button, which gets its id from `itemId`.
    markItemAsSelected('#item');
    expect(find('.selectedMenuItem .label').textContent).toBe('Finanzamt');
  });

  describe('without line', () => {
    beforeEach(() => vi.useFakeTimers());
    afterEach(() => vi.useRealTimers());

    it.each([true, false])('report every click once its pressed look was seen, which goes only when asked to (%s)', async resetClicked => {
      const { fixture, page, find } = start();
      page.resetClicked.set(resetClicked);
      fixture.detectChanges();
      // Moves the clock on, renders, and gives the number of reports so far and whether the
      // pressed look is there.
      const after = async (milliseconds: number) => {
        await vi.advanceTimersByTimeAsync(milliseconds);
        fixture.detectChanges();
        return [page.events.length, find('#noLine').classList.contains('leftPaddingClicked')];
      };
      find('#noLine').click();
      expect(await after(60)).toEqual([0, true]);
      // The second click comes at 60 ms, while the first still waits. Each waits its own 100 ms,
      // so the reports come at 100 and 160 ms.
      find('#noLine').click();
      expect(await after(39)).toEqual([0, true]);
      expect(await after(1)).toEqual([1, true]);
      expect(await after(60)).toEqual([2, true]);
      // Now at 260 ms: with the reset, the first click took the look away at 200 ms and the second
      // does so again here. Without it nothing ever does.
      expect(await after(100)).toEqual([2, !resetClicked]);
    });

    it('report nothing when the page has changed meanwhile', async () => {
      const { fixture, page, find } = start();
      find('#noLine').click();
      // Comes within the 100 ms of waiting, after which `press` finds its component destroyed and
      // stops before it emits.
      page.open.set(false);
      fixture.detectChanges();
      // Longer than both pauses of a click together, so a late report would show.
      await vi.advanceTimersByTimeAsync(300);
      expect(page.events).toEqual([]);
    });
  });
});
