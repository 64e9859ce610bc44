/*
 * Connects the chip of a category with the popover in which its values are selected. A tap creates
 * the popover, registers it with the modal handler and waits until it has been dismissed. The
 * answer then goes two ways: as an action to the store and as an output to the parent. Navigation
 * and the end of the component close the popover too, but without an answer.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { filter } from 'rxjs';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { HidePageValidationMessage } from '../../../core/messages/message.actions';
import { ModalHandlerService } from '../../../core/overlay/modal-handler.service';
import { PopoverController } from '../../../core/overlay/overlay-controllers';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { SelectFilterEntries } from '../timeline-filter.actions';
import { FilterCategory } from '../timeline-filter.model';
import { FilterCategoryButtonComponent } from './filter-category-button.component';
import { FilterPopoverRole, filterPopover } from './select-filter-entries-modal.page';

/**
 * The word under which each answer is tracked. As a Record over all roles, it does not compile
 * until a new role has its word.
 */
const ANSWERS: Record<FilterPopoverRole, string> = { submitFilters: 'Select', clearFilters: 'Clear', closeProcess: 'Close' };

/** The chip of a category. A tap opens its values. */
@Component({
  selector: 'app-filter-category',
  imports: [FilterCategoryButtonComponent, TranslatePipe],
  template: `
    @if (category().type !== 'VBCustomer' || !suppressVBCustomer()) {
      <app-filter-category-button
        [label]="category().type | translate: 'filtercategory'"
        [active]="!!category().active"
        (onClickEvent)="showSelectEntriesModal()"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterCategoryComponent {
  static readonly COMPONENT_NAME = 'FilterCategoryComponent';

  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly popoverController = inject(PopoverController);
  private readonly modalHandler = inject(ModalHandlerService);
  /**
   * Holds the promise rather than the popover, so it is set before the first await and a second
   * tap finds it even during creation.
   */
  private popover?: Promise<HTMLIonPopoverElement>;

  readonly category = input.required<FilterCategory>();
  /** The customers of an adviser matter only while papers of customers are selected. */
  readonly suppressVBCustomer = input(true);
  readonly selectionOfCategoryChanged = output<FilterCategory>();

  constructor() {
    // The popover does not lie in this component's template, so it would outlive the component if
    // it were not closed here.
    inject(DestroyRef).onDestroy(() => this.closePopover());
  }

  protected async showSelectEntriesModal(): Promise<void> {
    if (this.popover) {
      return; // a second tap while it opens
    }
    this.track('openSelection');
    this.popover = this.popoverController.create(filterPopover(this.category()));
    const popover = await this.popover;
    this.modalHandler.pushModal(popover);
    // Ends with the popover; otherwise every opening would leave a further subscription behind.
    const leaving = this.router.events.pipe(filter(event => event instanceof NavigationStart)).subscribe(() => this.closePopover());
    await popover.present();
    // Goes on after the popover has closed, whoever closed it. The tidying below therefore runs
    // for navigation as well.
    const { role, data } = await popover.onDidDismiss<FilterCategory>();
    leaving.unsubscribe();
    this.modalHandler.popModal(popover);
    // From here on a tap can open the values again.
    this.popover = undefined;
    this.store.dispatch(new HidePageValidationMessage());
    // closePopover dismisses without data, so leaving the page neither tracks an answer nor
    // touches the selection.
    if (data) {
      this.react(role as FilterPopoverRole, data);
    }
  }

  private react(role: FilterPopoverRole, category: FilterCategory): void {
    this.track(ANSWERS[role]);
    // Closing is tracked, but the selection stays as it was.
    if (role === 'closeProcess') {
      return;
    }
    // Works on copies, so the category that came in is not altered. Of three values with one
    // ticked, submitFilters selects that one and the category becomes active; clearFilters unticks
    // all three, sends an empty list and makes it inactive.
    const entries = category.entries.map(entry => ({ ...entry, active: role === 'submitFilters' && !!entry.active }));
    const selected = entries.filter(({ active }) => active);
    this.store.dispatch(new SelectFilterEntries(category.type, selected));
    this.selectionOfCategoryChanged.emit({ ...category, active: selected.length > 0, entries });
  }

  private async closePopover(): Promise<void> {
    // Waits for a popover that is still being created and then dismisses it. Without one, the
    // optional call ends here.
    await (await this.popover)?.dismiss();
  }

  private track(action: string): void {
    this.webtrekk.trackAction(`FilterCategory.SelectFilterEntries.${action}.${this.category().type}`);
  }
}
