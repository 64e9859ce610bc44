/*
 * Builds the four required controls of an identity check. The validators are taken off the
 * service, so they must work without being called on it.
 */
import { requiredField } from '../../core/forms/required-field';
import { ValidationService } from '../../core/forms/validation.service';

/** With which a customer proves who they are. */
export function identityFields({ validateDateOfBirth, validateContractnumber }: ValidationService) {
  return {
    firstName: requiredField(),
    lastName: requiredField(),
    dateOfBirth: requiredField(validateDateOfBirth),
    insuranceNumber: requiredField(validateContractnumber),
  };
}
