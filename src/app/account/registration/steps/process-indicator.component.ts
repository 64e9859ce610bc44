import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { RoutingHandlerService } from '../../../shell/navigation/routing-handler.service';
import { IconComponent } from '../../../ui/icon/icon.component';

/** Tells in the header of a step how far the registration has come, and leads back to the step before. */
@Component({
  selector: 'app-process-indicator',
  imports: [IconComponent],
  template: `
    @if (index() > 1) {
      <button type="button" aria-label="zurück" (click)="routingHandler.navigateBack()">
        <app-icon name="arrow-left" [size]="26" />
      </button>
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
  protected readonly routingHandler = inject(RoutingHandlerService);

  readonly index = input.required<1 | 2 | 3 | 4>();
  /** Mark-up. */
  readonly stepname = input.required<string>();

  protected readonly steps = [1, 2, 3, 4];
  /** Of the line, in percent. */
  protected readonly progress = { 1: 0, 2: 33, 3: 67, 4: 100 };
}
