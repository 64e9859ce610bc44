/*
 * Shows a title, an explanatory text and two buttons for a submission that stayed on the device,
 * and leaves the work to its parent. The texts are keys that the translate pipe resolves in the
 * template. A click on either button only emits an event without a value, so the parent has to
 * know which submission is meant and has to do the sending or deleting itself.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { PrimaryButtonComponent } from '../../ui/buttons/primary-button.component';
import { SecondaryButtonComponent } from '../../ui/buttons/secondary-button.component';
import { NewPagetitleComponent } from '../../ui/text-blocks/new-pagetitle.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';

/** What to do with documents that could not be sent. */
@Component({
  selector: 'app-unsent-submission-header',
  imports: [
    ButtonRowContainerComponent,
    NewPagetitleComponent,
    NewTextComponent,
    PrimaryButtonComponent,
    SecondaryButtonComponent,
    TranslatePipe,
  ],
  template: `
    <app-new-pagetitle indented [text]="'submissionOverview.unsentReceiptTitle' | translate" />
    <app-new-text indented centered [text]="'submissionOverview.unsentReceiptText' | translate" />
    <app-button-row-container type="first" indented>
      <app-primary-button
        id="sendSubmissionButtonId"
        [label]="'submissionOverview.resend' | translate"
        (onClickEvent)="sendSubmissionEvent.emit()"
      />
    </app-button-row-container>
    <app-button-row-container type="last" indented>
      <app-secondary-button
        id="deleteSubmissionButtonId"
        [label]="'submissionOverview.delete' | translate"
        (onClickEvent)="deleteSubmissionEvent.emit()"
      />
    </app-button-row-container>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnsentSubmissionHeaderComponent {
  /**
   * Emitted at every click, as nothing here disables the button while a sending is under way.
   */
  readonly sendSubmissionEvent = output<void>();
  /**
   * Emitted without asking the user to confirm.
   */
  readonly deleteSubmissionEvent = output<void>();
}
