/*
 * Renders a question button above an expandable answer and leaves the decision to open it to the
 * page. A click emits the title, the page answers by changing expanded, and the topic then waits
 * for the new state to be painted and for its animations to end before it scrolls itself into
 * view. The computed open drives the font, the arrow, aria-expanded and the answer alike.
 */
import { ChangeDetectionStrategy, Component, ElementRef, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { nextPaint, prefersReducedMotion } from '../../core/common/helpers';
import { Logger } from '../../core/logging/logger';
import { TEXTS } from '../../core/texts/text-table';
import { IconComponent } from '../icon/icon.component';
import { ExpandableComponent } from './expandable.component';

/**
 * A question with its answer. It does not open itself: the page keeps the title of the open one. Without the arrow it
 * is a plain row that only reports clicks.
 */
@Component({
  selector: 'app-faq-topic',
  imports: [ExpandableComponent, IconComponent],
  template: `
    <h2>
      <button
        type="button"
        [class]="open() ? 'globalFontMedium_17' : 'globalFontRegular_17'"
        [attr.aria-expanded]="showToggleIcon() ? open() : null"
        (click)="toggle()"
      >
        <span [innerHTML]="title()"></span>
        @if (showToggleIcon()) {
          <app-icon
            role="img"
            [name]="open() ? 'caret-up' : 'caret-down'"
            [size]="20"
            [attr.aria-label]="open() ? names.hideDetails : names.showDetails"
          />
        }
      </button>
    </h2>
    <app-expandable withTransition transitionFast [expanded]="open()">
      <div class="answer globalFontRegular_17" [innerHTML]="text()"></div>
    </app-expandable>
  `,
  styleUrl: './faq-topic.component.css',
  host: { '[class.first]': 'isFirst()', '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FaqTopicComponent {
  static readonly COMPONENT_NAME = 'FaqTopicComponent';

  private readonly logger = inject(Logger);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isFirst = input(false, { transform: booleanAttribute });
  readonly expanded = input(false, { transform: booleanAttribute });
  /**
   * Shown as HTML and emitted unchanged, so topics with equal titles cannot be told apart by the
   * event.
   */
  readonly title = input('');
  readonly text = input('');
  readonly showToggleIcon = input(true, { transform: booleanAttribute });
  readonly toggleCategoryCallbackEvent = output<string>();

  protected readonly names = TEXTS.iconNames;
  /**
   * Without the arrow this stays false, even when expanded is true.
   */
  protected readonly open = computed(() => this.expanded() && this.showToggleIcon());

  protected async toggle(): Promise<void> {
    this.logger.log(FaqTopicComponent.COMPONENT_NAME, 'toggle', this.title());
    this.toggleCategoryCallbackEvent.emit(this.title());
    // The new value of expanded arrives only with the next change detection, so open and the
    // animations cannot be read right after the emit.
    await nextPaint();
    await this.keepInSight();
  }

  /** The page may have closed a long answer above, which takes this question out of the window. */
  private async keepInSight(): Promise<void> {
    // With subtree the animations of elements inside the topic count too.
    const movements = this.host.getAnimations?.({ subtree: true }) ?? [];
    // The promise finished rejects when an animation is cancelled; allSettled goes on all the
    // same.
    await Promise.allSettled(movements.map(({ finished }) => finished));
    // Read after the waiting, so a question that was closed by the click is not scrolled to.
    if (this.open()) {
      this.host.scrollIntoView?.({ block: 'nearest', behavior: prefersReducedMotion() ? 'instant' : 'smooth' });
    }
  }
}
