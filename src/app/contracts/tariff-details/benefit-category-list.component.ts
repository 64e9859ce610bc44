/*
 * Lists the benefit categories of a tariff as cards and holds the key of the open one. A tapped
 * card sends its key up, toggleCategory changes the signal, and the cards redraw from it. As there
 * is a single key, opening one card closes the other. Afterwards the place to scroll to is
 * emitted; the scrolling itself is left to the listener.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, computed, inject, input, output, signal } from '@angular/core';
import { Tariff } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { sleep } from '../../core/common/helpers';
import { BenefitCategoryComponent } from './benefit-category.component';

/** Until the cards have their places. */
const TIME_TO_OPEN = 100;

/** In pixels from the top of the page's content. */
export interface ScrollPoint {
  yOffset: number;
}

/** The benefits of a tariff on cards, of which one is open at most. The top benefits stand in the overview. */
@Component({
  selector: 'app-benefit-category-list',
  imports: [BenefitCategoryComponent],
  template: `
    @if (hasCategoriesToDisplay()) {
      <div id="benefitCategoryList">
        @for (category of categories(); track $index) {
          <app-benefit-category
            [id]="'benefitCategory_' + category.key"
            [benefitCategory]="category"
            [expanded]="category.key === expandedCategory()"
            (toggleCategoryCallbackEvent)="toggleCategory($event)"
          />
        }
      </div>
    }
  `,
  styles: `
    div {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitCategoryListComponent {
  static readonly COMPONENT_NAME = 'BenefitCategoryListComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly tariff = input.required<Tariff>();
  readonly scrollToPointEvent = output<ScrollPoint>();

  /**
   * A missing list counts as empty. Of the keys TOP, A and DIGITAL, the last two remain, in their
   * order.
   */
  protected readonly categories = computed(() => (this.tariff().benefitCategories ?? []).filter(({ key }) => key !== 'TOP'));
  protected readonly hasCategoriesToDisplay = computed(() => this.categories().length > 0);
  /** Its key. */
  protected readonly expandedCategory = signal<string | undefined>('DIGITAL');

  protected async toggleCategory(key: string): Promise<void> {
    // A tap on the open card closes it. That is not tracked, and it needs no pause, because the
    // top of the list does not depend on which of its cards is open.
    if (this.expandedCategory() === key) {
      this.expandedCategory.set(undefined);
      this.scrollTo('benefitCategoryList');
      return;
    }
    this.expandedCategory.set(key);
    this.webtrekk.trackAction(`${BenefitCategoryListComponent.COMPONENT_NAME}.openAkkordeon.${key}`);
    // A card above that closes at the same time moves this one up. Measured at once, its offset
    // could still include the height of the old card.
    await sleep(TIME_TO_OPEN);
    this.scrollTo(`benefitCategory_${key}`);
  }

  private scrollTo(id: string): void {
    // Comparing the ids as strings spares escaping: a key may contain characters that have a
    // meaning in a CSS selector.
    const element = Array.from(this.host.querySelectorAll<HTMLElement>('[id]')).find(each => each.id === id);
    // Nobody listens any more when the page has been left meanwhile.
    if (element && !this.destroyRef.destroyed) {
      // The offset counts from the nearest positioned ancestor, so positioning an element in
      // between changes the number.
      this.scrollToPointEvent.emit({ yOffset: element.offsetTop });
    }
  }
}
