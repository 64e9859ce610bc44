/*
 * Draws a single plain toast and removes it from the shared toast list when it is clicked. Its
 * colour class follows from the type of the toast, its position class from the current URL and the
 * state of the menu. Both are computed from signals, so a toast that is already showing moves when
 * the user navigates or opens the menu.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngxs/store';
import { ToastType } from '../../core/messages/message.model';
import { ToastList } from '../../core/messages/toast-list';
import { PlainToast } from '../../core/messages/toast.model';
import { followCurrentUrl } from '../../core/navigation/current-url';
import { SessionState } from '../../core/session-state/session.state';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../icon/icon.component';

/**
 * Typed as a Record over ToastType, so a new type does not compile until it has a class here.
 */
const CLASS_OF_TYPE: Record<ToastType, string> = {
  Success: 'toast-success',
  SuccessPermanent: 'toast-successPermanent',
  Error: 'toast-error',
  Alert: 'toast-alert',
  Info: 'toast-info',
};

/** A short notice. A tap anywhere on it closes it. */
@Component({
  selector: 'app-plain-toast',
  imports: [IconComponent, UnbrokenPipe],
  host: { '[class]': 'classes()', '(click)': 'close()' },
  template: `
    <div class="text globalFontRegular_17">
      @if (toast().title) {
        <p class="globalFontMedium_17" [innerHTML]="toast().title"></p>
      }
      <p [innerHTML]="toast().message | unbroken"></p>
    </div>
    <button type="button" aria-label="schließen"><app-icon name="x" [size]="20" /></button>
  `,
  styleUrl: './plain-toast.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlainToastComponent {
  readonly toast = input.required<PlainToast>();
  private readonly toastList = inject(ToastList);
  private readonly url = followCurrentUrl();
  private readonly isMenuOpen = inject(Store).selectSignal(SessionState.isMenuOpen);
  /** Beside the tab bar it stands in the middle of the page, elsewhere in that of the window. */
  private readonly position = computed(() =>
    this.url()?.startsWith('/tabs/') && !this.isMenuOpen() ? 'toast-top-center' : 'toast-top-center-no-tab',
  );
  /**
   * An Error at /tabs/home with the menu closed gets 'toast-error toast-top-center'. With the menu
   * open, or while no URL is known, the second class is toast-top-center-no-tab.
   */
  protected readonly classes = computed(() => `${CLASS_OF_TYPE[this.toast().type]} ${this.position()}`);

  /**
   * Bound to the click on the host. The button in the template has no handler of its own, because
   * its click bubbles up to here.
   */
  protected close(): void {
    this.toastList.remove(this.toast());
  }
}
