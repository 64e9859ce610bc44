import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  TemplateRef,
  afterNextRender,
  computed,
  contentChild,
  inject,
  input,
  signal,
} from '@angular/core';
import { RowLayout, RowRange, VirtualRow, layOutRows, rowsBetween } from './virtual-rows';

/** Rows this far outside the view are there already when they are scrolled into it, or reached with the keyboard. */
const MARGIN = 600;

const isSameRange = (one: RowRange, other: RowRange) => one.start === other.start && one.end === other.end;

/**
 * A list of any length, of which only what is near the view is in the page. The heights must be exact: they alone tell
 * where a row is. The item that has the keyboard focus stays however far it is scrolled away.
 *
 * ```html
 * <app-virtual-list [items]="letters()" [layout]="layout">
 *   <ng-template #header let-month><h2>{{ month }}</h2></ng-template>
 *   <ng-template #item let-letter><app-letter [letter]="letter" /></ng-template>
 * </app-virtual-list>
 * ```
 */
@Component({
  selector: 'app-virtual-list',
  imports: [NgTemplateOutlet],
  template: `
    @for (row of rows(); track row.key) {
      <div
        role="listitem"
        tabindex="-1"
        [attr.aria-setsize]="items().length"
        [attr.aria-posinset]="row.index + 1"
        [style.height.px]="row.height"
        [style.transform]="'translateY(' + row.top + 'px)'"
        (focusin)="focusedKey.set(row.key)"
        (focusout)="focusedKey.set(undefined)"
      >
        @if (row.header !== undefined && headerTemplate()) {
          <ng-container *ngTemplateOutlet="headerTemplate()!; context: { $implicit: row.header }" />
        }
        <ng-container *ngTemplateOutlet="itemTemplate(); context: { $implicit: row.item }" />
      </div>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    div {
      position: absolute;
      inset: 0 0 auto;
      contain: layout style;
    }
  `,
  host: { '[attr.role]': "items().length ? 'list' : null", '[style.height.px]': 'height()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VirtualListComponent<Item, Header> {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  readonly items = input.required<readonly Item[]>();
  readonly layout = input.required<RowLayout<Item, Header>>();

  protected readonly itemTemplate = contentChild.required<TemplateRef<{ $implicit: Item }>>('item');
  protected readonly headerTemplate = contentChild<TemplateRef<{ $implicit: Header }>>('header');

  /** What the user sees, in pixels from the top of the list. Until it is measured, a screenful from the top on. */
  private readonly view = signal({ top: 0, bottom: window.innerHeight });
  private scrollArea?: Element;
  protected readonly focusedKey = signal<string | undefined>(undefined);

  private readonly allRows = computed(() => layOutRows(this.items(), this.layout()));
  protected readonly height = computed(() => {
    const last = this.allRows().at(-1);
    return last ? last.top + last.height : 0;
  });
  private readonly range = computed(() => rowsBetween(this.allRows(), this.view().top - MARGIN, this.view().bottom + MARGIN), {
    equal: isSameRange,
  });
  protected readonly rows = computed((): VirtualRow<Item, Header>[] => {
    const { start, end } = this.range();
    const rows = this.allRows().slice(start, end);
    const focusedKey = this.focusedKey();
    const focused = focusedKey === undefined ? undefined : this.allRows().find(({ key }) => key === focusedKey);
    if (!focused || rows.includes(focused)) {
      return rows;
    }
    return focused.index < start ? [focused, ...rows] : [...rows, focused];
  });

  constructor() {
    afterNextRender(async () => {
      this.scrollArea = await this.element.closest('ion-content')?.getScrollElement();
      if (this.scrollArea && !this.destroyRef.destroyed) {
        this.followScrollArea(this.scrollArea);
      }
    });
  }

  /** Scrolls to the item unless the user sees it already. With the focus, keyboard and screen reader go on from there. */
  reveal(item: Item, withFocus = false): void {
    const row = this.allRows().find(row => row.item === item);
    if (row && this.scrollArea) {
      this.measure();
      const { top, bottom } = this.view();
      if (row.top < top || row.top + row.height > bottom) {
        this.scrollArea.scrollTop += row.top - top;
      }
      if (withFocus) {
        // The row must be drawn before it can take the focus.
        this.focusedKey.set(row.key);
        afterNextRender(() => this.elementOf(row)?.focus({ preventScroll: true }), { injector: this.injector });
      }
    }
  }

  private elementOf({ index }: VirtualRow<Item, Header>): HTMLElement | null {
    return this.element.querySelector(`:scope > [aria-posinset="${index + 1}"]`);
  }

  private followScrollArea(area: Element): void {
    const measure = () => this.measure();
    const sizes = new ResizeObserver(measure);
    sizes.observe(area);
    sizes.observe(this.element);
    area.addEventListener('scroll', measure, { passive: true });
    this.destroyRef.onDestroy(() => {
      sizes.disconnect();
      area.removeEventListener('scroll', measure);
    });
  }

  private measure(): void {
    const area = this.scrollArea!;
    // A page behind another one has no size. It is shown again as it was.
    if (area.clientHeight > 0) {
      const top = area.getBoundingClientRect().top - this.element.getBoundingClientRect().top;
      this.view.set({ top, bottom: top + area.clientHeight });
    }
  }
}
