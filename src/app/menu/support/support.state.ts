import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { FormState, untouchedForm, withValues } from '../../core/forms/form-state.model';
import { ClearForm, PreAllocateEmailAndContractNumber, SetContactScope } from './support.actions';

/** A message to the insurer while it is being written. */
export interface ContactForm {
  concern: string;
  /** The part of the app that it is about. */
  contactScope: string;
  mobileNumber: string;
  email: string;
  /** One or several */
  contractNumber: string;
  /** The user agrees that the app's log goes with it. */
  sendLogs: boolean;
}

export interface SupportStateModel {
  contactForm: FormState<ContactForm>;
}

type Context = StateContext<SupportStateModel>;

const EMPTY: SupportStateModel = {
  contactForm: untouchedForm({ concern: '', contactScope: '', mobileNumber: '', email: '', contractNumber: '', sendLogs: false }),
};

/** Who leaves the contact form by its back button finds the message again. */
@State<SupportStateModel>({ name: 'support', defaults: EMPTY })
@Injectable()
export class SupportState {
  static readonly COMPONENT_NAME = 'SupportState';

  @Selector() static contactForm(state: SupportStateModel) {
    return state.contactForm;
  }
  @Selector() static contactFormModel(state: SupportStateModel) {
    return state.contactForm.model;
  }

  @Action(ClearForm) clear(context: Context) {
    context.setState(EMPTY);
  }
  @Action(PreAllocateEmailAndContractNumber)
  presetPerson(context: Context, { eMail, contractNumber }: PreAllocateEmailAndContractNumber) {
    this.fill(context, { email: eMail, contractNumber });
  }
  @Action(SetContactScope) setScope(context: Context, { contactScope }: SetContactScope) {
    this.fill(context, { contactScope });
  }

  private fill(context: Context, values: Partial<ContactForm>): void {
    context.patchState({ contactForm: withValues(context.getState().contactForm, values) });
  }
}
