import { ChangeDetectionStrategy, Component, ElementRef, OnInit, booleanAttribute, inject, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { ModalController } from '../../core/overlay/overlay-controllers';
import { TEXTS } from '../../core/texts/text-table';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { focusTitle } from '../focus-title';

/**
 * The frame of the modal pages through which a capture run leads. Whoever opened the page acts on the role with which
 * it is dismissed; "closeProcess" is the one of the close button.
 */
@Component({
  selector: 'app-capture-modal',
  imports: [IonContent, TextHeaderComponent],
  template: `
    <app-text-header
      headerType="CLOSABLE_HEADER"
      [pageTitle]="headerTitle()"
      [positionClass]="card() ? 'positionPopUp' : ''"
      (closeButtonClickedEvent)="closeProcess()"
    />
    <ion-content [class.card]="card()"><ng-content /></ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-content {
      --padding-top: 24px;
      --padding-bottom: calc(24px + var(--ion-safe-area-bottom, 0px));
      --padding-start: 16px;
      --padding-end: 16px;
    }
    .card {
      --padding-top: 0;
      --padding-bottom: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CaptureModalComponent implements OnInit {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly modalController = inject(ModalController);
  private readonly toaster = inject(ToasterService);
  private readonly webtrekk = inject(WebtrekkService);

  /** The page's name, under which its use is counted. */
  readonly name = input.required<string>();
  readonly headerTitle = input<string>(TEXTS.recordSubmission.pageTitle);
  /** The page does not fill the window. */
  readonly card = input(false, { transform: booleanAttribute });
  /** For pages on which nothing that was recorded is at stake. */
  readonly closesAtOnce = input(false, { transform: booleanAttribute });
  /** Asked, when the close button is pressed, what to tell the run beside its role. */
  readonly closeData = input<() => unknown>(() => undefined);

  private readonly content = viewChild.required(IonContent);

  ngOnInit(): void {
    this.webtrekk.trackPage(this.name());
    // Else a screen reader would begin with the header, which is the same on every page of the run.
    this.element.closest('ion-modal')?.addEventListener('ionModalDidPresent', () => focusTitle(this.element), { once: true });
  }

  scrollToTop(duration?: number): Promise<void> {
    return this.content().scrollToTop(duration);
  }

  protected closeProcess(): void {
    if (this.closesAtOnce()) {
      this.leave();
    } else if (!this.toaster.closeActiveToastWithYesNoButtons()) {
      this.askWhetherToLeave();
    }
  }

  private askWhetherToLeave(): void {
    this.toaster.presentToastWithYesNoButtons(
      TEXTS.recordSubmission.abortQuestionHeader,
      TEXTS.recordSubmission.abortQuestionText,
      this.name(),
      () => this.leave(),
      () => undefined,
    );
  }

  private leave(): void {
    void this.modalController.dismiss(this.closeData()(), 'closeProcess');
  }
}
