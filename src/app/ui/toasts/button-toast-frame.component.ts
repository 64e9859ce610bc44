/*
 * Lays out the shared part of a button toast and projects the buttons of the surrounding component
 * below it. It takes no decision itself: the close icon only emits aborted, and the parent turns
 * that into an abort.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonToast } from '../../core/messages/toast.model';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../icon/icon.component';

/** Title, close icon and message, which all button toasts have, above the buttons placed inside. */
@Component({
  selector: 'app-button-toast-frame',
  imports: [IconComponent, UnbrokenPipe],
  template: `
    <header>
      @if (toast().title) {
        <h2 id="toastTitle" class="globalFontRegular_22" [innerHTML]="toast().title"></h2>
      }
      <button type="button" aria-label="schließen" (click)="aborted.emit()"><app-icon name="x" /></button>
    </header>
    @if (toast().message) {
      <div id="toastMessage" class="globalFontRegular_17" role="alert" aria-live="polite" [innerHTML]="toast().message | unbroken"></div>
    }
    <ng-content />
  `,
  styleUrl: './button-toast-frame.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ButtonToastFrameComponent {
  /**
   * The elements with the ids toastTitle and toastMessage exist only while their text is not
   * empty, so whatever refers to one of them must pick one that is there.
   */
  readonly toast = input.required<ButtonToast>();
  readonly aborted = output<void>();
}
