/*
 * Walks a tree of form controls from the leaves up and validates each node by itself. With
 * onlySelf a node does not update its ancestors, which the walk reaches later anyway, so
 * validators run once per control.
 */
import { Injectable } from '@angular/core';
import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The direct children of a group or array; absent ones are skipped. */
export function childControls(control: AbstractControl): AbstractControl[] {
  if (control instanceof FormGroup || control instanceof FormArray) {
    return Object.values(control.controls as Record<string, AbstractControl | undefined>).filter(child => child !== undefined);
  }
  return [];
}

@Injectable({ providedIn: 'root' })
export class FormValidationHelper {
  touchAndValidateAllFields(control: AbstractControl): void {
    // Children go first because the status of a group is worked out from theirs.
    childControls(control).forEach(child => this.touchAndValidateAllFields(child));
    control.markAsTouched({ onlySelf: true });
    control.updateValueAndValidity({ onlySelf: true });
  }

  updateAllField(control: AbstractControl): void {
    childControls(control).forEach(child => this.updateAllField(child));
    control.updateValueAndValidity({ onlySelf: true });
  }
}
