/* The two codes on a clearing centre's invoice begin with "eA" and "eP"; the third character is the version. */

export const isEACode = (code: string) => code.startsWith('eA');
export const isEPCode = (code: string) => code.startsWith('eP');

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
