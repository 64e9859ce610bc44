/*
 * Draws a slider from 1 to 10 with its numbers above, working directly on a form control owned by
 * the parent. Each movement changes that control, is written to FeedbackState and is announced to
 * the parent. The highlighted number, the style variable and the spoken value all derive from one
 * signal that follows the control.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngxs/store';
import { followControl } from '../../ui/form-field/follow-control';
import { SetNPSInFeedbackForm } from './feedback.actions';

/** A question that is answered on a scale from 1 to 10. */
@Component({
  selector: 'app-net-promoter',
  imports: [ReactiveFormsModule],
  template: `
    <label for="feedbackScoreId" class="globalFontRegular_17" [innerHTML]="scaleTitle()"></label>
    <ol class="globalFontRegular_16" aria-hidden="true">
      @for (score of scoreList; track score) {
        <li [class.chosen]="score === currentScore()">{{ score }}</li>
      }
    </ol>
    <input
      type="range"
      id="feedbackScoreId"
      min="1"
      max="10"
      step="1"
      aria-describedby="feedbackLegendId"
      [formControl]="control()"
      [style.--score]="currentScore()"
      [attr.aria-valuetext]="currentScore() + ' von 10'"
      (input)="scoreChanged()"
    />
    <div id="feedbackLegendId" class="legend globalFontRegular_14">
      <span [innerHTML]="minLegend()"></span>
      <span [innerHTML]="maxLegend()"></span>
    </div>
  `,
  styleUrl: './net-promoter.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NetPromoterComponent {
  private readonly store = inject(Store);

  readonly control = input.required<FormControl<number>>();
  readonly scaleTitle = input('');
  readonly minLegend = input('');
  readonly maxLegend = input('');
  readonly onChangeEvent = output<void>();

  /**
   * Has to cover the same range as min and max of the slider, otherwise some scores would have no
   * number to highlight.
   */
  protected readonly scoreList = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
  /**
   * Follows the control and not the slider's event, so a score set from outside, as by a reset, is
   * highlighted as well.
   */
  protected readonly currentScore = followControl(this.control, ({ value }) => value as number);

  /**
   * Angular's range accessor puts a number into the control, so '3' on the slider is dispatched as
   * 3. Dispatching here brings the score into the store without depending on when the form plugin
   * copies the form.
   */
  protected scoreChanged(): void {
    this.store.dispatch(new SetNPSInFeedbackForm(this.control().value));
    this.onChangeEvent.emit();
  }
}
