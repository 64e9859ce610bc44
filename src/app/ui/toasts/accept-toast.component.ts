import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { EventEmitterService } from '../../core/messages/event-emitter.service';
import { ButtonToast } from '../../core/messages/toast.model';
import { TEXTS } from '../../core/texts/text-table';
import { ButtonRowContainerComponent } from '../buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../buttons/primary-button.component';
import { ButtonToastFrameComponent } from './button-toast-frame.component';

/** A notice that the user confirms. */
@Component({
  selector: '[pink-toast-1-component]',
  imports: [ButtonRowContainerComponent, ButtonToastFrameComponent, PrimaryButtonComponent],
  template: `
    <app-button-toast-frame [toast]="toast()" (aborted)="abort()">
      <app-button-row-container>
        <app-primary-button [label]="label()" (onClickEvent)="ok()" />
      </app-button-row-container>
    </app-button-toast-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AcceptToastComponent {
  readonly toast = input.required<ButtonToast>();
  protected readonly label = computed(() => this.toast().yesButtonLabel || TEXTS.yesTitle);
  private readonly eventEmitterService = inject(EventEmitterService);

  abort(): void {
    this.eventEmitterService.emitYesNoToastAbort();
  }

  ok(): void {
    this.eventEmitterService.emitYesNoToastOk();
  }
}
