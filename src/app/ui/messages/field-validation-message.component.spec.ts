import { TestBed } from '@angular/core/testing';
import { FieldValidationMessageComponent } from './field-validation-message.component';

describe('FieldValidationMessageComponent', () => {
  it.each([
    { inputs: { errorMsg: 'falsch' }, shown: null },
    { inputs: { errorMsg: '<b>falsch</b>', hasError: true }, shown: '<b>falsch</b>' },
    { inputs: { hasError: true }, shown: '' },
  ])('shows $shown with $inputs', async ({ inputs, shown }) => {
    const fixture = TestBed.createComponent(FieldValidationMessageComponent);
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    const box = (fixture.nativeElement as HTMLElement).querySelector('.box');
    expect(box && box.innerHTML).toBe(shown);
  });
});
