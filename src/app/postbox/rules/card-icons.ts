/** The icon for each class name that the entry rules give. A name that is not listed shows no icon. */
type IconNames = Record<string, string | undefined>;

const ANSWERS: IconNames = {
  insurancePolicyIcon: 'shield-check-duotone',
  taxOfficeIcon: 'coins-duotone',
  abroadIcon: 'globe-hemisphere-west-duotone',
  employerIcon: 'briefcase-duotone',
  universityIcon: 'graduation-cap-duotone',
  valdoriaCardIcon: 'credit-card-duotone',
};

export const SUBMISSION_ICONS: IconNames = {
  submissionIcon: 'files-duotone',
  vBSubmissionIcon: 'envelope-simple-duotone',
};

export const SERVICE_REQUEST_ICONS: IconNames = {
  ...ANSWERS,
  addressIcon: 'mailbox-duotone',
  nameIcon: 'user-duotone',
};

export const DOCUMENT_ICONS: IconNames = {
  ...ANSWERS,
  certificateIcon: 'shield-check-duotone',
  contractIcon: 'files-duotone',
  settlementIcon: 'receipt-duotone',
};
