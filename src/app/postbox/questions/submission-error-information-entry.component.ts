/*
 * Joins the header and the content of one question and owns the state that decides whether it is
 * open. The header reports a tap, the entry changes its own signal, and both header and expandable
 * part follow from it.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { ExpandableComponent } from '../../ui/expandable/expandable.component';
import { SubmissionErrorViewBean } from '../views/view-beans.model';
import { ReceiptErrorContentComponent } from './receipt-error-content.component';
import { ReceiptErrorHeaderComponent } from './receipt-error-header.component';

/** One question of the insurer. It opens and closes without regard to the others. */
@Component({
  selector: 'app-submission-error-information-entry',
  imports: [ExpandableComponent, ReceiptErrorContentComponent, ReceiptErrorHeaderComponent],
  template: `
    @let error = submissionErrorViewBean();
    <app-receipt-error-header-component
      [submissionErrorViewBean]="error"
      [isExpanded]="isExpanded()"
      (headerClickedEvent)="toggleReceipt(error.errorId)"
    />
    <app-expandable withTransition transitionFast [expanded]="isExpanded()">
      <app-receipt-error-content-component [submissionErrorViewBean]="error" />
    </app-expandable>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionErrorInformationEntryComponent {
  static readonly COMPONENT_NAME = 'SubmissionErrorInformationEntryComponent';

  readonly submissionErrorViewBean = input.required<SubmissionErrorViewBean>();
  /** How the entry begins: "all" and the id of its question mean open, everything else closed. */
  readonly expandedReceipt = input('all');

  /**
   * Can be written locally, yet starts again from the input whenever that changes. A parent that
   * altered the input later would override what the user has opened.
   */
  private readonly expanded = linkedSignal(() => this.expandedReceipt());
  /**
   * With errorId E2, "all" is open, a tap sets "" and closes it, and the next tap sets "E2" and
   * opens it again. A refreshed view bean with the same id leaves this unchanged.
   */
  protected readonly isExpanded = computed(() => ['all', this.submissionErrorViewBean().errorId].includes(this.expanded()));

  protected toggleReceipt(errorId: string): void {
    this.expanded.set(this.isExpanded() ? '' : errorId);
  }
}
