import { UserAccountCreationCheckRequest } from '../../backend/customer/user-account.model';
import { SetUserClearName } from '../../core/app-state/app.actions';
import { formatDate, parseDate } from '../../core/common/dates';
import { CONTRACT_NUMBER_PATTERN } from '../../core/forms/validation-patterns';
import { SetNameOfUser } from '../../core/user-state/user.actions';

/** What a customer types to prove who they are. */
interface TypedIdentity {
  insuranceNumber: string;
  firstName: string;
  lastName: string;
  dateOfBirth: string;
}

/** So the customer is called until the insurer tells the name. */
export function actionsForTypedName({ firstName, lastName }: Pick<TypedIdentity, 'firstName' | 'lastName'>) {
  const names = [firstName.trim(), lastName.trim()] as const;
  const fullName = names.join(' ');
  return [new SetNameOfUser(...names, fullName), new SetUserClearName(fullName)];
}

/** The same as the customer service compares it. */
export function createIdentity({ insuranceNumber, firstName, lastName, dateOfBirth }: TypedIdentity): UserAccountCreationCheckRequest {
  return {
    contractNumber: formatInsuranceNumber(insuranceNumber),
    dateOfBirth: getFormatedUserDateOfBirth(dateOfBirth),
    firstName: firstName.trim(),
    lastName: lastName.trim(),
  };
}

/** The contract number proper: letters print a prefix of three digits before it. */
export function formatInsuranceNumber(insuranceNumber: string): string {
  const text = insuranceNumber.replace(/\s/g, '');
  return CONTRACT_NUMBER_PATTERN.exec(text)?.[4] ?? text;
}

/** "DD.MM.YYYY", also of a date that the device's picker has written. */
export function getFormatedUserDateOfBirth(dateOfBirth: string): string {
  const text = dateOfBirth.trim();
  const date = parseDate(text, 'DD.MM.YYYY') ?? parseDate(text, 'YYYY-MM-DD');
  return date ? formatDate(date, 'DD.MM.YYYY') : text;
}
