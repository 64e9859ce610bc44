/*
 * Checks that the flag alone decides whether a message box is rendered, and that markup in the
 * text is kept.
 */
import { createComponent } from '../../../testing/create-component';
import { FieldValidationMessageComponent } from './field-validation-message.component';

describe('FieldValidationMessageComponent', () => {
  it.each([
    { inputs: { errorMsg: 'falsch' }, shown: null },
    { inputs: { errorMsg: '<b>falsch</b>', hasError: true }, shown: '<b>falsch</b>' },
    { inputs: { hasError: true }, shown: '' },
  ])('shows $shown with $inputs', async ({ inputs, shown }) => {
    const fixture = createComponent(FieldValidationMessageComponent, inputs);
    await fixture.whenStable();
    const box = (fixture.nativeElement as HTMLElement).querySelector('.box');
    // Null means that there is no box, while an empty string means a box without text.
    expect(box && box.innerHTML).toBe(shown);
  });
});
