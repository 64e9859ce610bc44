import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Renderer2,
  afterRenderEffect,
  computed,
  inject,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ButtonToast } from '../../core/messages/toast.model';
import { ToastList } from '../../core/messages/toast-list';
import { ToasterService } from '../../core/messages/toaster.service';
import { AcceptToastComponent } from './accept-toast.component';
import { PlainToastComponent } from './plain-toast.component';
import { YesNoToastComponent } from './yes-no-toast.component';

/** Shows the toasts of the whole app. It stands once in the frame of the app, beside the pages. */
@Component({
  selector: 'app-toast-outlet',
  imports: [AcceptToastComponent, PlainToastComponent, YesNoToastComponent],
  templateUrl: './toast-outlet.component.html',
  styleUrl: './toast-outlet.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToastOutletComponent {
  private readonly toastList = inject(ToastList);
  private readonly toaster = inject(ToasterService);
  private readonly eventEmitterService = inject(EventEmitterService);
  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');

  /** One or none. In a list each is an element of its own: the second click of a double click must not close the next one, too. */
  protected readonly plainToast = computed(() => {
    const toast = this.toastList.current();
    return toast?.kind === 'plain' ? [toast] : [];
  });

  private readonly buttonToast = computed(() => {
    const toast = this.toastList.current();
    return toast?.kind === 'plain' ? undefined : toast;
  });

  /** Stays while the dialog fades out. */
  protected readonly lastButtonToast = linkedSignal<ButtonToast | undefined, ButtonToast | undefined>({
    source: this.buttonToast,
    computation: (toast, previous) => toast ?? previous?.value,
  });

  constructor() {
    // Before the toolkit hears of the key, which would close the modal page or the alert below.
    const stop = inject(Renderer2).listen('window', 'keydown.escape', event => this.takeEscape(event), { capture: true });
    inject(DestroyRef).onDestroy(stop);

    // A modal dialog keeps the focus even from a modal page of the toolkit, and gives it back when it closes.
    afterRenderEffect(() => {
      const toast = this.buttonToast();
      const dialog = this.dialog().nativeElement;
      if (dialog.open) {
        dialog.close();
      }
      if (toast) {
        dialog.showModal();
        dialog.focus(); // on the question, not on the first button
      }
    });
  }

  /** Escape. The browser closes the dialog by itself. */
  protected abort(): void {
    this.eventEmitterService.emitYesNoToastAbort();
  }

  /**
   * Escape belongs to the toast on the screen. The browser closes a question by itself. A notice is closed here:
   * with the keyboard nobody leaves a modal page, so the close icon of a notice above it is out of reach.
   */
  private takeEscape(event: Event): void {
    if (this.toastList.current()) {
      event.stopPropagation();
    }
    this.toaster.closeActiveToast();
  }
}
