import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { BackArrowComponent } from '../../login/back-arrow.component';

/** Tells in the header of a step how far the registration has come, and leads back to the step before. */
@Component({
  selector: 'app-process-indicator',
  imports: [BackArrowComponent],
  template: `
    @if (index() > 1) {
      <app-back-arrow />
    }
    <div class="line" aria-hidden="true" [style.--done.%]="progress[index()]">
      @for (step of steps; track step) {
        <i [class.finished]="step < index()" [class.selected]="step === index()"></i>
      }
    </div>
    <h1 class="globalFontRegular_14" [class]="'step-' + index()">
      <span class="for-screen-readers">Schritt {{ index() }} von {{ steps.length }}: </span><span [innerHTML]="stepname()"></span>
    </h1>
  `,
  styleUrl: './process-indicator.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProcessIndicatorComponent {
  readonly index = input.required<1 | 2 | 3 | 4>();
  /** Mark-up. */
  readonly stepname = input.required<string>();

  protected readonly steps = [1, 2, 3, 4];
  /** Of the line, in percent. */
  protected readonly progress = { 1: 0, 2: 33, 3: 67, 4: 100 };
}
