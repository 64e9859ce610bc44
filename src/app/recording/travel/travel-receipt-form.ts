import { FormControl, FormGroup, Validators } from '@angular/forms';
import { TravelReceiptData } from './travel-receipt.model';

export const TRAVEL_FORM_PATH = 'travelReceipt.travelReceiptDataForm';

function required<T>(value: T): FormControl<T> {
  return new FormControl(value, { nonNullable: true, validators: Validators.required });
}

/** For each page that asks about the journey. It has all fields: the store keeps only those of the form that was bound to it last. */
export function createTravelForm() {
  return new FormGroup({
    kindOfReceipt: required<TravelReceiptData['kindOfReceipt']>(''),
    travelStart: required(''),
    travelEnd: required(''),
    diagnosis: required(''),
    contractPersonSelected: new FormControl(false, { nonNullable: true }),
    contractNumber: required(''),
    treatedPerson: required(''),
  });
}
