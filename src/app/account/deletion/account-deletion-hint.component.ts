/*
 * Shows a hint with the remaining time while the store holds a date of deletion, and renders
 * nothing while that date is null. Date and number of days are read as signals, from which the
 * opening sentence is computed, so a change in the store changes the hint. Its button opens the
 * page on which the deletion can be withdrawn.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { TextProviderService } from '../../core/texts/text-provider.service';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { UserState } from '../../core/user-state/user.state';
import { MenuPageTopicHandlerService } from '../../menu/topics/menu-page-topic-handler.service';
import { ActionHintComponent } from '../../ui/action-hint/action-hint.component';

/** Tells people who have asked to delete their account how long it still exists, and lets them keep it. */
@Component({
  selector: 'app-account-deletion-hint',
  imports: [ActionHintComponent, TranslatePipe],
  template: `
    @if (date() !== null) {
      <app-action-hint
        id="somethingElse"
        [message]="timeLeft() + ('homePage.accountDeletion' | translate)"
        [actionButtonText]="'homePage.buttonAbortDelete' | translate"
        [showHideButton]="false"
        [showCloseButton]="false"
        [webtrekkCaller]="webtrekkCaller()"
        (actionButtonCallbackEvent)="topics.openUndeleteAccountPage()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* Takes no room, not even the margin that its page gives it */
    :host(:empty) {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountDeletionHintComponent {
  private readonly store = inject(Store);
  private readonly texts = inject(TextProviderService);
  protected readonly topics = inject(MenuPageTopicHandlerService);

  /** The page, for the names under which the use of the hint is counted */
  readonly webtrekkCaller = input.required<string>();

  /**
   * The template compares with null, so an empty string counts as a date and still shows the hint.
   */
  protected readonly date = this.store.selectSignal(UserState.dateOfAccountDeletion);
  private readonly days = this.store.selectSignal(UserState.daysUntilAccountDeletion);
  /** Empty once the day has passed. */
  protected readonly timeLeft = computed(() => (this.days() < 0 ? '' : this.describe(this.days(), this.date())));

  /**
   * Expects days of zero or more, since timeLeft sorts out negative numbers first.
   */
  private describe(days: number, date: string | null): string {
    // The number of days serves as index: 0 picks the title for today, 1 the one for tomorrow. 14
    // finds no entry, and the general title with number and date is taken.
    const sentence = (['accountDeletionTitleToday', 'accountDeletionTitleTomorrow'] as const)[days] ?? 'accountDeletionTitle';
    // The template joins this with another text, so a missing text must become an empty string, or
    // "undefined" would be read out in the hint.
    return this.texts.getText(`homePage.${sentence}`, { days, date }) ?? '';
  }
}
