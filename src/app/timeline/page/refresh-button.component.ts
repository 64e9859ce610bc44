/*
 * Offers a button that asks for the timeline to be loaded anew, and shows while that goes on. It
 * loads nothing itself: a click sets `isAsked` and emits, and the loading state then comes back
 * from the store. On a phone the button is clipped, not removed, so it can still take the focus,
 * which brings it into sight.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { IconComponent } from '../../ui/icon/icon.component';

/** For all who can't pull the page down. On a phone only keyboard and screen reader find it. */
@Component({
  selector: 'app-refresh-button',
  imports: [IconComponent],
  template: `
    <button type="button" class="globalFontRegular_14" [class.busy]="isBusy()" (click)="isAsked.set(true); onClickEvent.emit()">
      <app-icon name="arrow-clockwise" [size]="20" />
      {{ label }}
    </button>
    <span class="for-screen-readers" role="status">{{ isBusy() ? loading : '' }}</span>
  `,
  styles: `
    :host {
      text-align: end;
    }
    button {
      display: inline-flex;
      align-items: center;
      gap: 8px;
      min-height: 44px;
      margin: 8px -8px 0;
      padding-inline: 8px;
      border-radius: var(--app-radius);
      background: var(--app-surface);
      color: var(--app-link);
    }
    .busy {
      animation: var(--app-motion-placeholder);
    }
    :host(.on-phone) {
      position: absolute;
      inset: 0 0 auto;
      z-index: 1;
    }
    :host(.on-phone:not(:focus-within)) {
      clip-path: inset(50%);
      pointer-events: none;
    }
    :host(.on-phone) button {
      box-shadow: var(--app-shadow-floating);
    }
  `,
  host: { '[class.on-phone]': '!isBrowser' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RefreshButtonComponent {
  private readonly store = inject(Store);

  readonly onClickEvent = output<void>();

  protected readonly isBrowser = this.store.selectSnapshot(SessionState.isBrowser);
  protected readonly label = TEXTS.timeline.pullingText;
  protected readonly loading = TEXTS.timeline.loading;
  /**
   * Set by the first click and not taken back. From then on loads started elsewhere make the
   * button busy, too.
   */
  protected readonly isAsked = signal(false);
  private readonly isLoading = this.store.selectSignal(TimelineViewModelState.isLoading);
  /**
   * Both are needed: the load at the start of the page must not animate a button nobody has
   * pressed. The text for screen readers follows the same value.
   */
  protected readonly isBusy = computed(() => this.isAsked() && this.isLoading());
}
