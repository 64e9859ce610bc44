/*
 * Draws the dialog for one step of the tour: title, text, a dot for each step and the buttons to
 * go back, go on and close. It keeps no state of the tour. The step number and the count come in
 * as inputs and a click goes out as an event, so whoever creates the bubble decides what comes
 * next.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { IconComponent } from '../icon/icon.component';

/** What the guided tour says about one element. */
@Component({
  selector: 'app-tour-bubble',
  imports: [IconComponent],
  template: `
    <div class="bubble">
      <h2 id="tourTitle" class="globalFontMedium_20" [innerHTML]="title()"></h2>
      <button type="button" class="close" [attr.aria-label]="closeTour" (click)="closed.emit()"><app-icon name="x" /></button>
      <p id="tourText" class="globalFontRegular_17" [innerHTML]="text()"></p>
      <div class="ways">
        <button type="button" class="round" [class.hidden]="step() === 1" aria-label="zurück" (click)="backClicked.emit()">
          <app-icon name="arrow-left" [size]="20" />
        </button>
        <span class="dots" role="img" [attr.aria-label]="'Schritt ' + step() + ' von ' + steps().length">
          @for (number of steps(); track number) {
            <i [class.current]="number === step()"></i>
          }
        </span>
        @if (step() === steps().length) {
          <button type="button" class="forward globalFontMedium_17" (click)="forwardClicked.emit()">{{ doneButton() }}</button>
        } @else {
          <button type="button" class="forward round" aria-label="weiter" (click)="forwardClicked.emit()">
            <app-icon name="arrow-right" [size]="20" />
          </button>
        }
      </div>
    </div>
  `,
  styleUrl: './tour-bubble.component.css',
  host: { role: 'dialog', 'aria-modal': 'true', 'aria-labelledby': 'tourTitle', 'aria-describedby': 'tourText' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TourBubbleComponent {
  /**
   * Bound to innerHTML, so mark-up in it takes effect; Angular sanitizes it on the way.
   */
  readonly title = input.required<string>();
  readonly text = input.required<string>();
  readonly doneButton = input.required<string>();
  /** Counted from 1. */
  readonly step = input.required<number>();
  readonly stepCount = input.required<number>();

  /**
   * At step 1 the button stays in the template and only gets the class "hidden".
   */
  readonly backClicked = output<void>();
  /**
   * Emitted by the arrow and, at the last step, by the done button alike. The tour then finds no
   * later step and ends.
   */
  readonly forwardClicked = output<void>();
  readonly closed = output<void>();

  protected readonly closeTour = TEXTS.iconNames.closeTour;
  /**
   * The numbers 1 to stepCount, so that they compare directly with step: a count of 3 gives [1, 2,
   * 3], and step 3 marks the third dot and swaps the arrow for the done button.
   */
  protected readonly steps = computed(() => Array.from({ length: this.stepCount() }, (_, index) => index + 1));
}
