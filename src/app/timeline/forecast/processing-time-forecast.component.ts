/*
 * Shows the current processing time as a button and opens the explanation in a modal. Text and
 * state come from the store as signals, so the line follows later changes, unlike the page that it
 * opens. A click runs through `oneAtATime` into `open`, which tracks it, creates the modal,
 * registers it with the handler and presents it. The modal is taken off the handler again when it
 * is dismissed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { ModalHandlerService } from '../../core/overlay/modal-handler.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { TEXTS } from '../../core/texts/text-table';
import { IconComponent } from '../../ui/icon/icon.component';
import { ProcessingForecastPage } from './processing-forecast.page';
import { ProcessingTimeState } from './processing-time.state';

/** The line above the timeline that tells how long the insurer takes at present. It opens the explanation. */
@Component({
  selector: 'app-processing-time-forecast',
  imports: [IconComponent],
  template: `
    <button type="button" (click)="openForcastModal()">
      <app-icon class="hourglass" name="hourglass-medium-duotone" [size]="45" [class]="stateType() === 'DELAYED' ? 'delayed' : 'normal'" />
      <span class="text">
        <span class="title globalFontBold_14" [innerHTML]="title"></span>
        @if (text(); as text) {
          <span class="globalFontRegular_14" [innerHTML]="text"></span>
        }
      </span>
      <app-icon class="info" name="info" />
    </button>
  `,
  styleUrl: './processing-time-forecast.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProcessingTimeForecastComponent {
  /**
   * Also the first part of the name under which the click is tracked, so changing it changes the
   * recorded action.
   */
  static readonly COMPONENT_NAME = 'ProcessingTimeForecastComponent';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly modalController = inject(ModalController);
  private readonly modalHandler = inject(ModalHandlerService);

  /**
   * Serves twice: as the visible title and as the label of the modal for screen readers.
   */
  protected readonly title = TEXTS.homePage.processingForecastTitle;
  protected readonly text = this.store.selectSignal(ProcessingTimeState.text);
  protected readonly stateType = this.store.selectSignal(ProcessingTimeState.stateType);

  /**
   * Belongs to the component and not to the single click, since clicks can only be held apart if
   * they share it.
   */
  private readonly oneAtATime = oneAtATime();

  /**
   * Passes a function and not a running promise, so that `oneAtATime` decides whether and when
   * `open` starts.
   */
  async openForcastModal(): Promise<void> {
    await this.oneAtATime(() => this.open());
  }

  private async open(): Promise<void> {
    this.webtrekk.trackAction(`${ProcessingTimeForecastComponent.COMPONENT_NAME}.Forecast`);
    // Only creates the modal; nothing is visible until `present`. If this fails, no visit is
    // logged and nothing is registered.
    const modal = await this.modalController.create({
      component: ProcessingForecastPage,
      cssClass: 'full-height',
      animated: false,
      htmlAttributes: { 'aria-label': this.title },
    });
    this.store.dispatch(new AddLogStatement('VISITED_PAGE', ProcessingForecastPage.COMPONENT_NAME));
    // Registered before it is shown, so the handler already knows the modal while it appears.
    this.modalHandler.pushModal(modal);
    // Set up before `present`, so that no dismissal is missed, however early. It is not awaited:
    // otherwise `open` would last until the user closes the explanation.
    void modal.onDidDismiss().then(() => this.modalHandler.popModal(modal));
    // Awaited, so the run inside `oneAtATime` ends when the modal is on the screen and not before.
    await modal.present();
  }
}
