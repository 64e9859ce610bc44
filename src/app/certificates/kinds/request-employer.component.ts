/*
 * Draws one checkbox row with an expandable area below it that holds an optional info box and a
 * date field. The tick and the date live in the form group handed in as certificate, while the
 * area opens and closes by the separate isSelected input. The parent therefore has to listen to
 * checkboxEvent and pass the new state back. It can also call handleError to make the date field
 * show its error.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output, viewChild } from '@angular/core';
import { formatDate } from '../../core/common/dates';
import { ExpandableComponent } from '../../ui/expandable/expandable.component';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { CertificateForm } from '../certificate-forms';
import { RequestInputDateComponent } from '../parts/request-input-date.component';
import { RequestInsuranceSelectorComponent } from '../parts/request-insurance-selector.component';

export interface EmployerCertificateTexts {
  name: string;
  /**
   * If empty, the whole info box is left out, and infoText with it.
   */
  infoTitle: string;
  infoText: string;
  dateText: string;
  /** What is asked for: a "date" or a "year". */
  type: string;
}

/** One of the employer's certificates. What it needs to know is asked for as soon as it is ticked. */
@Component({
  selector: 'app-request-employer',
  imports: [ExpandableComponent, InfoBoxComponent, RequestInputDateComponent, RequestInsuranceSelectorComponent],
  template: `
    <app-request-insurance-selector
      [hasIcon]="false"
      [text]="texts().name"
      [control]="certificate().controls.selected"
      [isLast]="isLast() || isSelected()"
      (onChangeEvent)="checkboxEvent.emit()"
    />
    <app-expandable withTransition transitionFast [expanded]="isSelected()">
      <div class="fields" role="group" [attr.aria-label]="texts().name">
        @if (texts().infoTitle) {
          <app-info-box [indented]="false" [title]="texts().infoTitle" [text]="texts().infoText" />
        }
        <app-request-input-date
          [text]="texts().dateText"
          [type]="texts().type"
          [date]="certificate().controls.date"
          [minDate]="lastYear"
          [maxDate]="nextYear"
          [defaultDateString]="newYear"
        />
      </div>
      @if (!isLast()) {
        <div class="strip"></div>
      }
    </app-expandable>
  `,
  styles: `
    :host {
      display: block;
    }
    .fields {
      padding: 4px 16px 8px;
    }
    .strip {
      height: 8px;
      background: var(--app-surface-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestEmployerComponent {
  readonly texts = input.required<EmployerCertificateTexts>();
  readonly certificate = input.required<CertificateForm>();
  /**
   * While this is true the checkbox row is drawn as the last one, because the fields follow it
   * directly.
   */
  readonly isSelected = input(false, { transform: booleanAttribute });
  /** Of its contract. */
  readonly isLast = input(false, { transform: booleanAttribute });
  readonly checkboxEvent = output<void>();

  /**
   * On 15.06.2025 this gives 16.06.2024, and nextYear gives 15.06.2026. Both are fixed when the
   * component is created.
   */
  protected readonly lastYear = getDay(-1, 1);
  protected readonly nextYear = getDay(1);
  /**
   * Never before lastYear: even on 31.12.2025 that limit is 01.01.2025, the same day.
   */
  protected readonly newYear = `01.01.${new Date().getFullYear()}`;
  /**
   * The date field is created even while the area is collapsed, so the query finds it once the
   * view exists. Reading it earlier throws.
   */
  private readonly dateRow = viewChild.required(RequestInputDateComponent);

  handleError(): void {
    this.dateRow().handleFieldError();
  }
}

/** So many years and days from today. */
function getDay(years: number, days = 0): string {
  // Date carries overflowing days on: 29.02.2024 plus one year becomes 01.03.2025.
  const today = new Date();
  return formatDate(new Date(today.getFullYear() + years, today.getMonth(), today.getDate() + days), 'DD.MM.YYYY');
}
