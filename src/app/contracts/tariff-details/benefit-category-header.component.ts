/*
 * Draws the heading of a benefit category as a button and reports taps on it. It keeps no state of
 * its own: whether the card is open comes in as an input and decides on the aria state, the font
 * and the caret. A tap merely emits an event, so nothing looks different here until the parent has
 * changed that input.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IconComponent } from '../../ui/icon/icon.component';

/** Opens and closes the card of a category. */
@Component({
  selector: 'app-benefit-category-header',
  imports: [IconComponent],
  template: `
    <h3>
      <button type="button" [attr.aria-expanded]="expanded()" (click)="headerClicked()">
        <span class="name" [class]="expanded() ? 'globalFontMedium_17' : 'globalFontRegular_17'" [innerHTML]="benefitCategoryName()"></span>
        @if (badge()) {
          <span class="badge globalFontBold_12" [innerHTML]="badge()"></span>
        }
        <app-icon
          role="img"
          [name]="expanded() ? 'caret-up' : 'caret-down'"
          [size]="20"
          [attr.aria-label]="expanded() ? 'close' : 'open'"
        />
      </button>
    </h3>
  `,
  styles: `
    h3 {
      margin: 0;
    }
    button {
      display: flex;
      gap: var(--app-space-16);
      align-items: center;
      width: 100%;
      min-height: 56px;
      padding: var(--app-space-8) var(--app-space-16);
      border-radius: var(--app-radius);
      background: none;
      color: var(--app-text-title);
      text-align: start;
    }
    button:focus-visible {
      outline-offset: -3px;
    }
    .name {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .badge {
      flex: none;
      max-width: 40%;
      padding-inline: var(--app-space-8);
      border-radius: var(--app-radius-pill);
      background: var(--app-success);
      color: var(--app-text-inverse);
    }
    app-icon {
      color: var(--app-text-lighter);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitCategoryHeaderComponent {
  /** Mark-up, as the badge is. */
  readonly benefitCategoryName = input.required<string>();
  /**
   * The empty default is falsy, and the template then leaves the badge out altogether.
   */
  readonly badge = input('');
  /**
   * The transform also accepts the bare attribute, which counts as true.
   */
  readonly expanded = input(false, { transform: booleanAttribute });
  /**
   * Carries no value: the listener knows which category this header belongs to.
   */
  readonly headerClickedEvent = output<void>();

  protected headerClicked(): void {
    this.headerClickedEvent.emit();
  }
}
