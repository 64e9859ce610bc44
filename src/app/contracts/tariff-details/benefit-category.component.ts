/*
 * Joins the header of a category with its list of benefits in an expandable card. Two states meet
 * here: whether the card is open belongs to the parent and is only requested through an event,
 * whereas the index of the benefit that shows its information is kept in this component. The list
 * below reports its toggles, and the new index flows back down to it.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, linkedSignal, output, signal } from '@angular/core';
import { BenefitCategory } from '../../backend/contracts/contracts.model';
import { ExpandableComponent } from '../../ui/expandable/expandable.component';
import { BenefitCategoryHeaderComponent } from './benefit-category-header.component';
import { BenefitListComponent } from './benefit-list.component';
import { InfoToggle } from './benefit.component';

/** A card with the benefits of one category. At most one of them shows its information. */
@Component({
  selector: 'app-benefit-category',
  imports: [BenefitCategoryHeaderComponent, BenefitListComponent, ExpandableComponent],
  template: `
    @let category = benefitCategory();
    <app-benefit-category-header
      [benefitCategoryName]="category.label"
      [badge]="category.badge ?? ''"
      [expanded]="expanded()"
      (headerClickedEvent)="toggleCategory(category.key)"
    />
    <!-- Closes at once: the card that opens is to be scrolled to, and must not go on moving. -->
    <app-expandable transitionFast [withTransition]="expanded()" [expanded]="expanded()">
      @if (wasExpanded()) {
        <app-benefit-list
          [benefits]="category.benefits"
          [currentlyOpenInfoIndex]="currentlyOpenInfoId()"
          (onToggleInfoEvent)="onToggleInfo($event)"
        />
      }
    </app-expandable>
  `,
  styles: `
    :host {
      display: block;
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
    }
    app-benefit-list {
      display: block;
      margin-inline: var(--app-space-16);
      border-top: 1px solid var(--app-border);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitCategoryComponent {
  readonly benefitCategory = input.required<BenefitCategory>();
  readonly expanded = input(false, { transform: booleanAttribute });
  readonly toggleCategoryCallbackEvent = output<string>();

  /** Until then its benefits cost no time: there may be many. */
  protected readonly wasExpanded = linkedSignal<boolean, boolean>({
    source: this.expanded,
    // Once true, it stays true. For an input going from false to true and back, the results are
    // false, true, true, so a closed card keeps its rendered list. At the first run there is no
    // former value.
    computation: (expanded, former) => expanded || !!former?.value,
  });
  /** -1 for none */
  protected readonly currentlyOpenInfoId = signal(-1);

  protected toggleCategory(key: string): void {
    // Reset at opening as well as at closing. The list stays rendered after the first opening, and
    // without this the card would open again with its old information showing.
    this.currentlyOpenInfoId.set(-1);
    this.toggleCategoryCallbackEvent.emit(key);
  }

  protected onToggleInfo({ index, showHide }: InfoToggle): void {
    // Storing one index closes the former information by itself: when 0 is open and 1 is to be
    // shown, the signal goes straight to 1.
    this.currentlyOpenInfoId.set(showHide ? index : -1);
  }
}
