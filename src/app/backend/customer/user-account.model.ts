/** Who the customer is, as the contract has it. The date of birth is "DD.MM.YYYY". */
export interface UserAccountCreationCheckRequest {
  contractNumber: string;
  dateOfBirth: string;
  firstName: string;
  lastName: string;
}

export interface UserAccountCreationRequest extends UserAccountCreationCheckRequest {
  /** E-mail address. */
  userName: string;
  password: string;
  deviceId: string;
}

export interface NewPasswordRequest extends UserAccountCreationCheckRequest {
  email: string;
}

export interface UserAccountChangeRequest {
  /** False withdraws the mark. */
  markForDeletion: boolean;
  email: string;
}
