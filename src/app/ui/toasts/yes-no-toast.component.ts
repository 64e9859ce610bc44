/*
 * Shows a question with two buttons, or a notice whose only control is the close icon of the
 * frame. Which answer gets the primary button in the first row depends on yesButtonIsDefault. Each
 * press is reported through the event service, as ok, cancel or abort, and never handled here.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { ButtonRowContainerComponent } from '../buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../buttons/primary-button.component';
import { SecondaryButtonComponent } from '../buttons/secondary-button.component';
import { ButtonToastBase } from './button-toast-base';
import { ButtonToastFrameComponent } from './button-toast-frame.component';

/** A question with two answers, or a notice with the close icon only. */
@Component({
  selector: '[pink-toast-component]',
  imports: [ButtonRowContainerComponent, ButtonToastFrameComponent, PrimaryButtonComponent, SecondaryButtonComponent],
  template: `
    <app-button-toast-frame [toast]="toast()" (aborted)="abort()">
      @if (toast().kind === 'question') {
        <app-button-row-container type="first">
          <app-primary-button [label]="yesIsDefault() ? yesLabel() : noLabel()" (onClickEvent)="yesIsDefault() ? ok() : cancel()" />
        </app-button-row-container>
        <app-button-row-container type="last">
          <app-secondary-button [label]="yesIsDefault() ? noLabel() : yesLabel()" (onClickEvent)="yesIsDefault() ? cancel() : ok()" />
        </app-button-row-container>
      }
    </app-button-toast-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class YesNoToastComponent extends ButtonToastBase {
  /**
   * Label and handler of both buttons hang on this one value and must switch together. With false
   * and the labels Löschen and Behalten, the primary button reads Behalten and calls cancel(), the
   * secondary reads Löschen and calls ok().
   */
  protected readonly yesIsDefault = computed(() => this.toast().yesButtonIsDefault);
  protected readonly noLabel = computed(() => this.toast().noButtonLabel || TEXTS.noTitle);

  /**
   * The answer no, which is distinct from abort(): closing with the icon gives no answer at all.
   */
  cancel(): void {
    this.eventEmitterService.emitYesNoToastCancel();
  }
}
