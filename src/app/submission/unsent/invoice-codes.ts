import { TEXTS } from '../../core/texts/text-table';

/* The two codes on a clearing centre's invoice begin with "eA" and "eP"; the third character is the version. */

export const isEACode = (code: string) => code.startsWith('eA');
export const isEPCode = (code: string) => code.startsWith('eP');

/** Why a document that has these codes does not take this one, in words for the user. Nothing when it does. */
export function findCodeFault(code: string, { eACode, ePCode }: { eACode?: string; ePCode?: string } = {}): string | undefined {
  if (isEACode(code)) {
    return eACode && TEXTS.recordSubmission.duplicateEACode;
  }
  if (isEPCode(code)) {
    return ePCode && TEXTS.recordSubmission.duplicateEPCode;
  }
  return TEXTS.recordSubmission.wrongCode;
}

/** Empty when this version holds none. */
export function getEAInvoiceNumber(code: string | undefined): string {
  switch (code?.slice(0, 3)) {
    case 'eA2':
      return code!.slice(6, 10);
    case 'eA3':
      return code!.slice(6, 12);
    default:
      return '';
  }
}

export function getEPInvoiceNumber(code: string | undefined): string {
  switch (code?.slice(0, 3)) {
    case 'eP3':
      return code!.slice(3, 7);
    case 'eP4':
      return code!.slice(83);
    default:
      return '';
  }
}

interface EPVersion {
  /** A code of another length was not read completely. */
  length: number;
  /** What follows differs between two prints of one invoice. */
  lengthThatIdentifies: number;
  clearingCenterFrom: number;
}

const epVersions: Partial<Record<string, EPVersion>> = {
  eP2: { length: 83, lengthThatIdentifies: 79, clearingCenterFrom: 3 },
  eP3: { length: 97, lengthThatIdentifies: 83, clearingCenterFrom: 7 },
  eP4: { length: 89, lengthThatIdentifies: 79, clearingCenterFrom: 3 },
};

/** Nothing for a version that the insurer does not know, and for other codes. */
export const getEPVersion = (code: string | undefined) => epVersions[code?.slice(0, 3) ?? ''];

export function getEPClearingCenterId(code: string | undefined): string {
  const from = getEPVersion(code)?.clearingCenterFrom;
  return from === undefined ? '' : code!.slice(from, from + 4);
}

/** Whether two eP codes stand for the same invoice. */
export function isSameEPCode(one: string, other: string): boolean {
  const version = getEPVersion(one);
  return one === other || (!!version && one.slice(0, version.lengthThatIdentifies) === other.slice(0, version.lengthThatIdentifies));
}
