export const PASSWORD_PATTERN = /^(?=.*\d)(?=.*[a-z])(?=.*[A-Z]).{8,}$/;
export const UPPER_AND_LOWER_CASE_PATTERN = /^(?=.*[a-z])(?=.*[A-Z]).*$/;
export const DIGIT_PATTERN = /^(?=.*\d).*$/;
/** Five or more equal characters in a row. */
export const REPEATED_CHARACTER_PATTERN = /(.)\1{4,}/;
/** Group 4 is the number proper, without the prefix of three digits. */
export const CONTRACT_NUMBER_PATTERN = /^(([\d]{3}){0,1})([/]{0,1})([\d]{8,9})$/;
export const TAN_PATTERN = /^[\d]{5}\d$/;
export const ACTIVATION_CODE_PATTERN = /^[\d]{7}\d$/;

const WORD = '[^<>()[\\]\\\\.,;:@"\\s]+';
const LOCAL_PART = `(?:${WORD}(?:\\.${WORD})*|".+")`;
const ADDRESS = '\\[\\d{1,3}(?:\\.\\d{1,3}){3}\\]';
const DOMAIN = `(?:${ADDRESS}|(?:[a-z\\d-]+\\.)+[a-z]{2,})`;
export const EMAIL_PATTERN = new RegExp(`^${LOCAL_PART}@${DOMAIN}$`, 'i');
