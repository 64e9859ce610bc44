/*
 * Lets the user choose values of one category in a popover. The entries are copied into a signal,
 * each press or date change replaces entries in that copy, and every way out hands the copy to the
 * opener together with a role. Nothing is written to the filter state here: the opener has to look
 * at the role to know whether the copy counts. A period is checked before it is submitted, and a
 * failed check keeps the popover open.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input, linkedSignal } from '@angular/core';
import type { PopoverOptions } from '@ionic/angular';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../../core/analytics/webtrekk.service';
import { HidePageValidationMessage, ShowMessageAsPageValidation } from '../../../core/messages/message.actions';
import { plainText } from '../../../core/texts/markup';
import { TEXTS } from '../../../core/texts/text-table';
import { TranslatePipe } from '../../../core/texts/translate.pipe';
import { PrimaryButtonComponent } from '../../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../../ui/buttons/secondary-button.component';
import { IconComponent } from '../../../ui/icon/icon.component';
import { InfoBoxComponent } from '../../../ui/info/info-box.component';
import { PageValidationMessageComponent } from '../../../ui/messages/page-validation-message.component';
import { NewHeadlineComponent } from '../../../ui/text-blocks/new-headline.component';
import { FilterCategory, FilterEntry } from '../timeline-filter.model';
import { TimelineFilterService } from '../timeline-filter.service';
import { FilterButtonComponent } from './filter-button.component';
import { FilterIntervalComponent } from './filter-interval.component';
import { FilterLabelsService } from './filter-labels.service';

/** How the user has left the selection. */
export type FilterPopoverRole = 'submitFilters' | 'clearFilters' | 'closeProcess';

/** Values that exclude each other. */
const OPPOSITES: Partial<Record<string, string>> = {
  read: 'unread',
  unread: 'read',
  failed: 'userinteraction',
  userinteraction: 'failed',
};

/**
 * Builds the options for opening the page below. The keys of `componentProps` have to match its
 * input names. A click on the backdrop does not close the popover, so the user leaves through a
 * button or the escape key, and the opener gets a role. Only the choice of persons comes with a
 * hint.
 */
export function filterPopover(filterCategory: FilterCategory): PopoverOptions {
  const { type } = filterCategory;
  const { InsuredPerson: hintText, TitleInsuredPerson: hintTitle } = TEXTS.filterselectHint;
  return {
    component: SelectFilterEntriesModalPage,
    componentProps: { filterCategory, ...(type === 'InsuredPerson' ? { hintTitle, hintText } : {}) },
    cssClass: 'filterSelect',
    mode: 'md',
    size: 'auto',
    animated: false,
    backdropDismiss: false,
    htmlAttributes: { role: 'dialog', 'aria-label': plainText(TEXTS.filterselect[type]) },
  };
}

/** The values of one category. Only what is saved counts: until then the user works on a copy. */
@Component({
  selector: 'app-select-filter-entries-modal',
  imports: [
    FilterButtonComponent,
    FilterIntervalComponent,
    IconComponent,
    InfoBoxComponent,
    NewHeadlineComponent,
    PageValidationMessageComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './select-filter-entries-modal.page.html',
  styleUrl: './select-filter-entries-modal.page.css',
  host: { '(document:keydown.escape)': 'closeProcess()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectFilterEntriesModalPage {
  static readonly COMPONENT_NAME = 'SelectFilterEntriesModalPage';

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly filterService = inject(TimelineFilterService);
  protected readonly labels = inject(FilterLabelsService);

  /**
   * A new category replaces the working copy, and with it whatever was not saved.
   */
  readonly filterCategory = input.required<FilterCategory>();
  readonly hintTitle = input('');
  readonly hintText = input('');

  /** Whoever saves a period wants it, also the one that was proposed. */
  protected readonly entries = linkedSignal(() =>
    this.filterCategory().entries.map((entry): FilterEntry => ({ ...entry, active: entry.type === 'Interval' || entry.active })),
  );

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(SelectFilterEntriesModalPage.COMPONENT_NAME);
  }

  /**
   * The entry must be an object from the current `entries()`, as it is found by identity.
   * Switching on also switches off what it excludes; switching off touches nothing else. With
   * "read" active, pressing "unread" leaves only "unread" of the two.
   */
  protected setFilterEntryActive(changed: FilterEntry): void {
    const active = !changed.active;
    this.entries.update(entries =>
      entries.map(entry =>
        entry === changed ? { ...entry, active } : active && exclude(changed, entry) ? { ...entry, active: false } : entry,
      ),
    );
  }

  /**
   * Goes by index, because each change puts a new object in the place of the old one.
   */
  protected setFilterInterval({ date, entryIndex }: { date: string; entryIndex: number }): void {
    this.entries.update(entries => entries.map((entry, index) => (index === entryIndex ? { ...entry, value: date, active: true } : entry)));
  }

  protected submitFilters(event: Event): void {
    // Keeps the browser from sending the form itself, which would reload the page.
    event.preventDefault();
    // The message stays up and the popover open until the period is accepted. Other categories
    // have nothing to check.
    if (this.filterCategory().type === 'Interval' && !this.acceptInterval()) {
      return;
    }
    this.store.dispatch(new HidePageValidationMessage());
    this.dismiss('submitFilters');
  }

  /**
   * The entries are passed on as they are, so it is the role that tells the opener to clear them.
   */
  protected clearFilters(): void {
    this.dismiss('clearFilters');
  }

  protected closeProcess(): void {
    this.dismiss('closeProcess');
  }

  /**
   * Relies on a period category having exactly one entry. The correction gets a copy and hands its
   * result back through that object, so the one inside the signal is not altered unnoticed.
   * Setting the copy afterwards makes the corrected period the one that is dismissed with.
   */
  private acceptInterval(): boolean {
    const interval = { ...this.entries()[0]! };
    const error = this.errorOf(interval.value);
    if (error) {
      this.store.dispatch(new ShowMessageAsPageValidation(error, true));
      return false;
    }
    this.filterService.fixIntervalIfNecessary(interval);
    this.entries.set([interval]);
    return true;
  }

  /**
   * The first failing check decides the message, and the order of the two days comes last.
   * "15.03.2024 bis 20.02.2024" has two usable dates and fails only there.
   */
  private errorOf(interval: string): string | undefined {
    if (!this.filterService.isIntervalStartOk(interval)) {
      return 'validateFilterDateTooNew';
    }
    if (!this.filterService.isIntervalEndOk(interval)) {
      return 'validateFilterDateTooEarly';
    }
    return this.filterService.isIntervalOk(interval) ? undefined : 'validateFilterDatesOverlap';
  }

  /**
   * The popover is found from the page's own element, so the page closes the one it sits in.
   * Outside a popover nothing happens.
   */
  private dismiss(role: FilterPopoverRole): void {
    const filterCategory: FilterCategory = { ...this.filterCategory(), entries: this.entries() };
    void this.element.closest('ion-popover')?.dismiss(filterCategory, role);
  }
}

/** The customer without a name stands for all of them. */
function exclude({ type, value }: FilterEntry, other: FilterEntry): boolean {
  // '' and "Ida" exclude each other, "Ida" and "Emil" do not. A state without an opposite excludes
  // nothing, and neither do values of other categories.
  return type === 'VBCustomer' ? !value !== !other.value : type === 'EntryState' && OPPOSITES[value] === other.value;
}
