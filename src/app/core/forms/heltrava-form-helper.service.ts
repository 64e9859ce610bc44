import { Injectable, inject } from '@angular/core';
import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { FormValidationHelper, childControls } from './form-validation-helper';

@Injectable({ providedIn: 'root' })
export class HeltravaFormHelperService {
  static readonly COMPONENT_NAME = 'HeltravaFormHelperService';

  private readonly formValidationHelper = inject(FormValidationHelper);

  /** Asked before a form's data are sent: shows every error, and answers whether there is none. */
  checkValidityOfForm(form: AbstractControl): boolean {
    this.formValidationHelper.touchAndValidateAllFields(form);
    if (form.invalid) {
      this.resetAllValues(form);
    }
    return form.valid;
  }

  /** Gives each invalid field its value once more, so that its validators run and its listeners hear of it. */
  resetAllValues(control: AbstractControl): void {
    this.forEachField(control, field => {
      if (field.invalid) {
        field.setValue(field.value);
      }
    });
  }

  clearAllValues(control: AbstractControl): void {
    this.forEachField(control, field => field.setValue(null));
  }

  private forEachField(control: AbstractControl, change: (field: AbstractControl) => void): void {
    if (control instanceof FormGroup || control instanceof FormArray) {
      childControls(control).forEach(child => this.forEachField(child, change));
    } else {
      change(control);
    }
  }
}
