import { Injectable, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';

/** Finds the words for what is wrong with a field. */
@Injectable({ providedIn: 'root' })
export class FieldErrorHelper {
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);

  /** Nobody is told of a mistake in a field that they have not left yet. */
  hasErrors(control: AbstractControl | undefined): control is AbstractControl {
    return !!control?.touched && control.invalid && !!control.errors;
  }

  /** The text for the first of several errors: those in `errorOrder` come first. */
  getErrorMessage({ errors }: AbstractControl, errorOrder: readonly string[]): string {
    const key = errorOrder.find(wanted => errors?.[wanted]) ?? Object.keys(errors ?? {})[0];
    return key ? this.errorMessageMapper.getErrorMessageFor(key) : '';
  }
}
