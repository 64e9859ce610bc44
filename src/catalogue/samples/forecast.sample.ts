/*
 * Shows the processing time forecast above two buttons, one running the handler service's own
 * initialisation and the other dispatching a fixed delay to the store; the forecast gets no inputs
 * from this template.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { SetStateType, SetText } from '../../app/timeline/forecast/processing-time.actions';
import { ProcessingTimeHandlerService } from '../../app/timeline/forecast/processing-time-handler.service';
import { ProcessingTimeForecastComponent } from '../../app/timeline/forecast/processing-time-forecast.component';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';

@Component({
  selector: 'app-forecast-sample',
  imports: [IonContent, ProcessingTimeForecastComponent, SecondaryButtonComponent],
  template: `
    <ion-content>
      <div class="samples">
        <h1 class="globalFontMedium_26">Processing time</h1>
        <app-processing-time-forecast />
        <app-secondary-button label="As the insurer says" (onClickEvent)="handler.initializeProcessingTimeForecast()" />
        <app-secondary-button label="Delayed" (onClickEvent)="delay()" />
      </div>
    </ion-content>
  `,
  styles: `
    .samples {
      max-width: var(--app-width-component);
      margin: auto;
      padding: var(--app-space-16);
    }
    app-secondary-button {
      margin-top: var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ForecastSample {
  private readonly store = inject(Store);
  /**
   * Protected rather than private because the template calls it directly.
   */
  protected readonly handler = inject(ProcessingTimeHandlerService);

  /**
   * Sends the wording and the state type as two actions of one dispatch, the text ahead of
   * 'DELAYED'. Both are needed, since each action carries just one of the two values. The method
   * keeps nothing in the component, so calling it again simply sends the same pair.
   */
  protected delay(): void {
    this.store.dispatch([
      new SetText('Zurzeit etwa 15 Arbeitstage, weil uns sehr viele Rechnungen erreichen'),
      new SetStateType('DELAYED'),
    ]);
  }
}
