/*
 * Shows one message as a box and decides at start where it comes from. In the static form the page
 * supplies the text, and look and modal form are fixed once. In the live form the box subscribes
 * to the message state, copies each message meant for the page into its own text, picks a look,
 * scrolls up and deletes the message from the state. The text therefore outlives the state entry
 * and stays until an empty message or another one replaces it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { prefersReducedMotion } from '../../core/common/helpers';
import { DeleteMessage } from '../../core/messages/message.actions';
import { MessageData } from '../../core/messages/message.model';
import { MessageState } from '../../core/messages/message.state';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../icon/icon.component';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

/**
 * Each word is also the CSS class of the box. Both error looks must begin with "error", since the
 * role for screen readers is derived from that.
 */
type Look = 'error' | 'error-on-photo' | 'information' | 'hint';

/** A scroll area of the UI toolkit. */
interface ScrollArea {
  scrollToTop(duration?: number): Promise<void>;
}

/**
 * In milliseconds, used unless the user prefers reduced motion.
 */
const SCROLL_DURATION = 500;

/**
 * A text box near the top of a page. The live form takes the messages that are meant for the page from the
 * message state; the static form shows the text that its page gives.
 */
@Component({
  selector: 'app-page-validation-message',
  imports: [FormInputRowContainerComponent, IconComponent, UnbrokenPipe],
  template: `
    <app-form-input-row-container
      [indented]="indented()"
      [spaceAbove]="spaceAbove()"
      [spaceBelow]="spaceBelow()"
      [margin15]="margin15()"
      [onAlternateBackgound]="onAlternateBackground()"
    >
      <div class="announcer" [class.in-modal]="fillsModal()" [attr.role]="isErrorLook() ? 'alert' : 'status'">
        @if (messageText()) {
          <div
            class="box globalFontMedium_17"
            [class]="look()"
            [class.clickable]="isClickable()"
            [attr.role]="isClickable() ? 'button' : null"
            [attr.tabindex]="isClickable() ? 0 : null"
            (click)="onClickEvent.emit()"
            (keydown.enter)="press($event)"
            (keydown.space)="press($event)"
          >
            <div class="text" [innerHTML]="messageText() | unbroken"></div>
            @if (isClickable()) {
              <app-icon name="caret-right" [size]="20" />
            }
          </div>
        }
      </div>
    </app-form-input-row-container>
  `,
  styles: `
    .announcer {
      width: 100%;
    }
    .box {
      display: flex;
      gap: var(--app-space-8);
      align-items: center;
      margin-bottom: var(--app-space-16);
      padding: 11px var(--app-space-8) 12px;
      border-radius: var(--app-radius-small);
      text-align: start;
    }
    .text {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .error {
      background: var(--app-error-tint);
      color: var(--app-error);
    }
    .error-on-photo {
      background: var(--app-photo-error);
      color: var(--app-photo-text);
    }
    .information {
      margin: 10px 0 25px;
      padding: 16px var(--app-space-8) 13px;
      background: var(--app-success-tint);
      color: var(--app-success);
    }
    .hint {
      background: var(--app-info-tint);
      color: var(--app-text);
    }
    .in-modal .box {
      background: none;
    }
    @media (min-width: 768px) {
      .announcer:not(.in-modal) {
        max-width: var(--app-width-frame);
      }
    }
    .clickable {
      cursor: pointer;
    }
    .clickable:focus-visible {
      outline: 3px solid var(--app-focus);
      outline-offset: 2px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageValidationMessageComponent implements OnInit {
  static readonly COMPONENT_NAME = 'PageValidationMessageComponent';

  private readonly store = inject(Store);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Read once in ngOnInit; a later change does not switch between the two forms.
   */
  readonly static = input(false, { transform: booleanAttribute });
  /**
   * A model and not a plain input, because the live form writes the text itself. An empty text
   * removes the box but keeps the announcer around it.
   */
  readonly messageText = model('');
  /**
   * Counts in the static form alone; in the live form the message says whether it is an error.
   */
  readonly isError = input(true, { transform: booleanAttribute });
  readonly inModal = input(false, { transform: booleanAttribute });
  /**
   * Matters for errors of the live form only, and is read when a message arrives.
   */
  readonly hasBackground = input(false, { transform: booleanAttribute });
  readonly isClickable = input(false, { transform: booleanAttribute });
  /**
   * The area can be given as an object here or by the id of an element below; with both, both are
   * scrolled.
   */
  readonly scrollToTopOf = input<ScrollArea>();
  readonly scrollToTopOfContentById = input<string>();
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(false, { transform: booleanAttribute });
  readonly margin15 = input(false, { transform: booleanAttribute });
  readonly onAlternateBackground = input(false, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();

  protected readonly look = signal<Look>('error');
  protected readonly fillsModal = signal(false);
  protected readonly isErrorLook = computed(() => this.look().startsWith('error'));

  /**
   * The inputs have their values only from here on; in the constructor static() would still give
   * its default.
   */
  ngOnInit(): void {
    if (this.static()) {
      // Fixed now: a later change of the flags does not turn an error into a hint before the user's eyes.
      this.look.set(this.isError() ? 'error' : 'hint');
      this.fillsModal.set(this.inModal());
      return;
    }
    // The state hands over its current value on subscribing, so a message sent before this page
    // opened is shown too.
    this.store
      .select(MessageState.messageData)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(message => this.takeMessage(message));
  }

  /** A link inside the text has keys of its own. */
  protected press(event: Event): void {
    // Keys pressed on a link bubble up to the box with the link as target, and must not count as a
    // press of the box.
    if (event.target === event.currentTarget) {
      // Otherwise the space key would also scroll the page.
      event.preventDefault();
      this.onClickEvent.emit();
    }
  }

  /**
   * Takes over a message and clears it from the state. Deleting makes the state emit again, this
   * time without a message, and the first check ends that round.
   */
  private takeMessage(message: MessageData | undefined): void {
    // Toasts and alerts are left in the state for whoever shows them. An empty text passes, since
    // it is the way to clear the box.
    if (message?.messageText === undefined || message.showAsToast || message.showAsAlert) {
      return;
    }
    this.messageText.set(message.messageText);
    // Clearing the box neither changes its look nor moves the page.
    if (message.messageText) {
      // With hasBackground set, an error gives "error-on-photo" and any other message still gives
      // "information".
      this.look.set(message.isError ? (this.hasBackground() ? 'error-on-photo' : 'error') : 'information');
      this.scrollToTop();
    }
    // Also done for an empty text. Without it, a box created later would show the old message
    // again.
    this.store.dispatch(new DeleteMessage());
  }

  private scrollToTop(): void {
    const duration = prefersReducedMotion() ? 0 : SCROLL_DURATION;
    void this.scrollToTopOf()?.scrollToTop(duration);
    const id = this.scrollToTopOfContentById();
    // The element may be missing, or be one without scrollToTop; in both cases the optional calls
    // do nothing.
    const area = id ? (document.getElementById(id) as (HTMLElement & Partial<ScrollArea>) | null) : undefined;
    void area?.scrollToTop?.(duration);
  }
}
