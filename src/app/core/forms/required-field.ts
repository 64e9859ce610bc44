import { AsyncValidatorFn, FormControl, Validators } from '@angular/forms';

/** For a text that must be entered, and keep to a rule of the `ValidationService` if one is given. */
export function requiredField(rule?: AsyncValidatorFn): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: Validators.required, asyncValidators: rule });
}
