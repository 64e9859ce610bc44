/*
 * Holds what toasts with buttons share: the toast itself, the label for yes, and the reporting of
 * an abort or a yes through the event service. Subclasses supply the template that calls these
 * methods.
 */
import { Directive, computed, inject, input } from '@angular/core';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ButtonToast } from '../../core/messages/toast.model';
import { TEXTS } from '../../core/texts/text-table';

/** A toast that reports the user's answer; who asked acts on it. */
@Directive()
export abstract class ButtonToastBase {
  readonly toast = input.required<ButtonToast>();
  /**
   * An empty label falls back to the standard text too, which ?? would not do.
   */
  protected readonly yesLabel = computed(() => this.toast().yesButtonLabel || TEXTS.yesTitle);
  protected readonly eventEmitterService = inject(EventEmitterService);

  abort(): void {
    this.eventEmitterService.emitYesNoToastAbort();
  }

  ok(): void {
    this.eventEmitterService.emitYesNoToastOk();
  }
}
