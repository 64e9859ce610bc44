/*
 * Messages by which other code changes the stored travel receipt; `TravelReceiptState` handles
 * each by setting some or all of its values.
 */
import { TravelReceiptData } from './travel-receipt.model';

export class ResetTravelReceiptDataForm {
  static readonly type = '[TRAVELRECEIPT]: ResetTravelReceiptDataForm';
}
/**
 * Sets the kind alone; contract, days and diagnosis stay as they are.
 */
export class SetKindOfReceipt {
  static readonly type = '[TRAVELRECEIPT]: SetKindOfReceipt';
  constructor(readonly kindOfReceipt: TravelReceiptData['kindOfReceipt']) {}
}
/** Empties the diagnosis; the days of the last journey stay. */
export class PreAllocateDataInTravelReceiptDataForm {
  static readonly type = '[TRAVELRECEIPT]: PreAllocateDataInTravelReceiptDataForm';
  constructor(
    readonly contractNumber: string,
    readonly name: string,
    readonly contractPersonSelected: boolean,
  ) {}
}
