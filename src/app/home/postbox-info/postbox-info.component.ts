/*
 * Derives the card from signals of the store and two inputs. Progress comes first: until the lists
 * have been read once, the card is either loading or offers another attempt; after that, counters
 * and the offer of activation decide what is shown. Both having been read and having failed are
 * remembered, so later progress doesn't take the card back. Taps leave as outputs, and the only
 * action sent to the store asks for failed lists to be read again.
 */
import { ChangeDetectionStrategy, Component, Signal, booleanAttribute, computed, inject, input, linkedSignal, output } from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { map, timer } from 'rxjs';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { DocumentsState } from '../../postbox/lists/documents.state';
import { postboxProgress } from '../../postbox/lists/list-progress';
import { ReadFailedListsAgain } from '../../postbox/entries/timeline-entries.actions';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { PostboxInfoAction } from '../../postbox/entries/timeline-view.model';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';

const texts = TEXTS.postboxInfo;
const LONGEST_WAIT_FOR_HEIGHT = 3000;

/** What has once been shown stays, also when a list is read again or the level of sign-in rises. */
const onceTrue = (source: Signal<boolean>) =>
  linkedSignal<boolean, boolean>({ source, computation: (isTrue, former) => isTrue || !!former?.value });

/** Sums up the timeline in up to three counters, and offers the electronic postbox to those who do not use it yet. */
@Component({
  selector: 'app-postbox-info',
  imports: [IconComponent, NgTemplateOutlet, TertiaryButtonComponent],
  templateUrl: './postbox-info.component.html',
  styleUrl: './postbox-info.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PostboxInfoComponent {
  static readonly COMPONENT_NAME = 'PostboxInfoComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);

  /** Nothing as long as that is not known. */
  readonly postboxActivated = input<boolean>();
  readonly postboxActivatable = input(false, { transform: booleanAttribute });
  /** What the timeline is to show */
  readonly handleClick = output<PostboxInfoAction>();
  readonly handlePostboxActivation = output<void>();

  /**
   * Used by position: 0 questions, 1 unread changes of state, 2 unread documents, 3 the total.
   */
  private readonly numbers = this.store.selectSignal(TimelineViewModelState.getNumberOfErrorsAndUnreadDocuments);
  private readonly documents = this.store.selectSignal(DocumentsState.documents);
  private readonly dateOfAccountDeletion = this.store.selectSignal(UserState.dateOfAccountDeletion);

  private readonly progress = this.store.selectSignal(postboxProgress);
  private readonly isRead = onceTrue(computed(() => this.progress() === 'read'));
  private readonly hasFailed = onceTrue(computed(() => this.progress() === 'failed'));
  /**
   * Lists that are loaded again after a first success bring no placeholder back.
   */
  protected readonly timelineIsLoading = computed(() => !this.isRead() && this.progress() === 'loading');
  /**
   * The failure is remembered, so the button stays during the next attempt and goes only when the
   * lists have been read.
   */
  protected readonly canReadAgain = computed(() => !this.isRead() && this.hasFailed());
  /**
   * Turns true 3000 milliseconds after the card is created. toSignal ends the timer together with
   * the component.
   */
  private readonly hasTakenLong = toSignal(timer(LONGEST_WAIT_FOR_HEIGHT).pipe(map(() => true)), { initialValue: false });

  /**
   * Null means that no deletion is planned; any date withdraws the offer.
   */
  private readonly mayUsePostbox = computed(() => this.postboxActivatable() && this.dateOfAccountDeletion() === null);
  /**
   * The input has three states: `false` leads to the offer, `true` to none, and undefined keeps
   * the question open in `mayStillOfferActivation`.
   */
  protected readonly offersActivation = computed(() => this.mayUsePostbox() && this.postboxActivated() === false);
  private readonly mayStillOfferActivation = computed(() => this.mayUsePostbox() && this.postboxActivated() === undefined);
  /** The card has found its height, and what stands below it its place. Nobody waits long for that. */
  readonly isSettled = computed(() => (this.isRead() && !this.mayStillOfferActivation()) || this.hasFailed() || this.hasTakenLong());
  protected readonly hasDocuments = computed(() => this.documents().length > 0);
  /**
   * The inbox is the third column, also for accounts that can't use the postbox but have
   * documents.
   */
  protected readonly columnCount = computed(() => (this.mayUsePostbox() || this.hasDocuments() ? 3 : 2));
  /**
   * With nothing new and nothing to offer the card stays closed, even after reading.
   */
  protected readonly expanded = computed(() => this.isRead() && (this.numbers()[3] > 0 || this.offersActivation()));

  protected readonly subtitle = computed(() => {
    // This text also results while loading, when the card shows no subtitle.
    if (!this.isRead()) {
      return texts.subtitleFailed;
    }
    const totalCount = this.numbers()[3];
    // 0 and 1 pick their own text. A higher total, such as 4, finds nothing in the array and falls
    // back to the plural.
    return [texts.subtitleNone, texts.subtitleSg][totalCount] ?? texts.subtitlePl;
  });
  protected readonly inbox = computed(() => {
    const count = this.numbers()[2];
    // Zero takes the plural words too, as in the other two counters.
    return { count, label: count === 1 ? texts.unreadDocumentCount : texts.unreadDocumentsCount };
  });
  protected readonly questions = computed(() => {
    const count = this.numbers()[0];
    return { count, label: count === 1 ? texts.errorCount : texts.errorsCount };
  });
  protected readonly stateChanges = computed(() => {
    const count = this.numbers()[1];
    return { count, label: count === 1 ? texts.unreadStateChangeCount : texts.unreadStateChangesCount };
  });
  protected readonly texts = texts;
  protected readonly readAgain = TEXTS.timeline.readAgain;

  /**
   * Nothing is awaited here; the outcome arrives through `progress`.
   */
  protected readFailedListsAgain(): void {
    this.store.dispatch(new ReadFailedListsAgain());
  }

  /**
   * The card only counts the tap and passes it on; activation itself is up to the parent.
   */
  protected activatePostbox(): void {
    this.webtrekk.trackAction(`${PostboxInfoComponent.COMPONENT_NAME}.activatePostbox`);
    this.handlePostboxActivation.emit();
  }
}
