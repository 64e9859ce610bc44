import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ToastType } from '../../core/messages/message.model';
import { PlainToast } from '../../core/messages/toast.model';
import { ToastList } from '../../core/messages/toast-list';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../icon/icon.component';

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
  protected readonly classes = computed(() => `${CLASS_OF_TYPE[this.toast().type]} ${this.toast().position}`);
  private readonly toastList = inject(ToastList);

  protected close(): void {
    this.toastList.remove(this.toast());
  }
}
