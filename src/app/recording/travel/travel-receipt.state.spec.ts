/*
 * Follows one travel receipt into the next, through the real store, to show which values outlive
 * the preparation of a new one and that a reset clears them all.
 */
import { startTestApp } from '../../../testing/test-app';
import { PreAllocateDataInTravelReceiptDataForm, ResetTravelReceiptDataForm, SetKindOfReceipt } from './travel-receipt.actions';
import { TravelReceiptState } from './travel-receipt.state';

it('keeps kind and days of the journey for the next travel receipt, but not its diagnosis', () => {
  const { store } = startTestApp();
  const form = () => store.selectSnapshot(TravelReceiptState.travelReceiptDataForm);
  const untouched = form();
  const journey = { travelStart: '01.03.2026', travelEnd: '14.03.2026' };
  const travelReceiptDataForm = { ...untouched, model: { ...untouched.model, ...journey, diagnosis: 'Grippe' } };
  // `reset` replaces the whole state, so the other slices are spread back in. Days and diagnosis
  // are planted this way, as no action sets them.
  store.reset({ ...store.snapshot(), travelReceipt: { travelReceiptDataForm } });

  store.dispatch(new SetKindOfReceipt('1'));
  store.dispatch(new PreAllocateDataInTravelReceiptDataForm('12345678', 'Mara Albrecht', true));
  expect(form().model).toEqual({
    ...journey,
    kindOfReceipt: '1',
    diagnosis: '',
    contractPersonSelected: true,
    contractNumber: '12345678',
    treatedPerson: 'Mara Albrecht',
  });

  // Days and kind go as well, back to the very form of the start.
  store.dispatch(new ResetTravelReceiptDataForm());
  expect(form()).toEqual(untouched);
});
