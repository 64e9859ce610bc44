import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ButtonRowContainerComponent } from '../buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../buttons/primary-button.component';
import { ButtonToastBase } from './button-toast-base';
import { ButtonToastFrameComponent } from './button-toast-frame.component';

/** A notice that the user confirms. */
@Component({
  selector: '[pink-toast-1-component]',
  imports: [ButtonRowContainerComponent, ButtonToastFrameComponent, PrimaryButtonComponent],
  template: `
    <app-button-toast-frame [toast]="toast()" (aborted)="abort()">
      <app-button-row-container>
        <app-primary-button [label]="yesLabel()" (onClickEvent)="ok()" />
      </app-button-row-container>
    </app-button-toast-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AcceptToastComponent extends ButtonToastBase {}
