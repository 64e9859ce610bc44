/*
 * Wraps a telephone-type input field around a form control that the parent owns. The parent calls
 * isValid before sending; the errors are written to that shared control, and the field is then
 * told to show them and take the focus. Apart from that, opening the info makes room below the
 * field on iOS.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Store } from '@ngxs/store';
import { ValidationService } from '../../core/forms/validation.service';
import { SessionState } from '../../core/session-state/session.state';
import { InputItemComponent } from '../../ui/fields/input-item.component';

/** Asks for an insurance number and tells where to find it. */
@Component({
  selector: 'app-contract-number-input',
  imports: [InputItemComponent],
  template: `
    <app-input-item
      type="tel"
      inputmode="tel"
      infoicon
      infoLinecount="6"
      [id]="id()"
      [label]="label()"
      [control]="control()"
      [infoText]="infoText()"
      (infoToggled)="infoToggled($event)"
    />
    @if (isSpacerShown()) {
      <div class="spacer"></div>
    }
  `,
  styles: `
    /* On iOS the info would reach into the next field */
    .spacer {
      min-height: 50px;
    }
  `,
  host: { '[attr.id]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractNumberInputComponent {
  private readonly isIos = inject(Store).selectSignal(SessionState.isIos);
  private readonly validation = inject(ValidationService);
  /**
   * Available only once the view has been created, so isValid must not be called before that.
   */
  private readonly field = viewChild.required(InputItemComponent);

  /**
   * Passed on to the inner field. The host binding removes the attribute from this element, so
   * that the id does not occur twice in the document.
   */
  readonly id = input.required<string>();
  readonly label = input.required<string>();
  readonly infoText = input.required<string>();
  readonly control = input.required<FormControl<string>>();

  protected readonly isSpacerShown = signal(false);

  /** Asked before the form is sent. Leads the user back to a wrong number, below which stands what is wrong with it. */
  isValid(): boolean {
    const control = this.control();
    // The outcome is read from control.errors, so this must run before the check below.
    this.validation.validateContractnumberField(control);
    if (control.errors) {
      control.markAsTouched();
      this.field().handleError();
      this.field().setFocus();
    }
    return !control.errors;
  }

  protected infoToggled(isOpen: boolean): void {
    // Closing always removes the spacer; opening adds it on iOS only.
    this.isSpacerShown.set(isOpen && this.isIos());
  }
}
