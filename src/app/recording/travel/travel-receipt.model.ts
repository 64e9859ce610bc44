import { FormState } from '../../core/forms/form-state.model';

export const INVOICE_TYPE_NONE = '';
export const INVOICE_TYPE_TRAVEL = '1';
export const INVOICE_TYPE_OTHER = '2';

export interface TravelReceiptData {
  /** Empty until it is chosen. */
  kindOfReceipt: '' | '1' | '2';
  /** "DD.MM.YYYY" */
  travelStart: string;
  travelEnd: string;
  diagnosis: string;
  /** Contract and person were chosen before and are not asked for again. */
  contractPersonSelected: boolean;
  contractNumber: string;
  treatedPerson: string;
}

export interface TravelReceiptStateModel {
  travelReceiptDataForm: FormState<TravelReceiptData>;
}
