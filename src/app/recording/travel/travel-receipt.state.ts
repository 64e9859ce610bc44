/*
 * Holds the travel receipt's form in the shape the form plugin binds to, so values arrive in two
 * ways: from a bound form and from the actions handled here. Every handler goes through
 * `setValues`, which replaces the named values and keeps the others. Pages read the result through
 * the two selectors.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { untouchedForm, withValues } from '../../core/forms/form-state.model';
import * as Travel from './travel-receipt.actions';
import { TravelReceiptData, TravelReceiptStateModel } from './travel-receipt.model';

type Context = StateContext<TravelReceiptStateModel>;

/**
 * Both the initial state and the target of a reset, so it has to name every field: one left out
 * would survive the reset.
 */
const NO_DATA: TravelReceiptData = {
  kindOfReceipt: '',
  travelStart: '',
  travelEnd: '',
  diagnosis: '',
  contractPersonSelected: false,
  contractNumber: '',
  treatedPerson: '',
};

/** What the insurer has to know of an invoice from abroad; it travels as a document of its own. */
@State<TravelReceiptStateModel>({ name: 'travelReceipt', defaults: { travelReceiptDataForm: untouchedForm(NO_DATA) } })
@Injectable()
export class TravelReceiptState {
  static readonly COMPONENT_NAME = 'TravelReceiptState';

  @Selector() static travelReceiptDataForm(state: TravelReceiptStateModel) {
    return state.travelReceiptDataForm;
  }
  @Selector() static travelReceiptDataFormModel(state: TravelReceiptStateModel) {
    return state.travelReceiptDataForm.model;
  }

  @Action(Travel.ResetTravelReceiptDataForm) reset(context: Context) {
    this.setValues(context, NO_DATA);
  }
  @Action(Travel.SetKindOfReceipt) setKindOfReceipt(context: Context, { kindOfReceipt }: Travel.SetKindOfReceipt) {
    this.setValues(context, { kindOfReceipt });
  }
  @Action(Travel.PreAllocateDataInTravelReceiptDataForm)
  preAllocate(context: Context, { contractNumber, name, contractPersonSelected }: Travel.PreAllocateDataInTravelReceiptDataForm) {
    // Kind and days are not named and therefore stay. The action's `name` is stored as
    // `treatedPerson`.
    this.setValues(context, { contractPersonSelected, contractNumber, treatedPerson: name, diagnosis: '' });
  }

  /**
   * Builds on the state of the moment, so two actions in a row add up: a kind set first is still
   * there after `preAllocate`.
   */
  private setValues(context: Context, values: Partial<TravelReceiptData>): void {
    context.patchState({ travelReceiptDataForm: withValues(context.getState().travelReceiptDataForm, values) });
  }
}
