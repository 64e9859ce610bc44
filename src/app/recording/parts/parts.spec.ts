/*
 * Renders three of the small recording components and checks what reaches the DOM: texts, picture
 * attributes and the presence of a button. The first two tests are tables of cases, the last one
 * follows a click through to the opened info.
 */
import { Type } from '@angular/core';
import { createComponent } from '../../../testing/create-component';
import { ContractNumberTitleComponent } from './contract-number-title.component';
import { NewSubtitleLinkComponent } from './new-subtitle-link.component';
import { PersonInputRadioComponent } from './person-input-radio.component';

/**
 * The inputs are set before the first change detection, so the returned element already shows
 * them.
 */
function show(component: Type<unknown>, inputs: Record<string, unknown>): HTMLElement {
  const fixture = createComponent(component, inputs);
  fixture.detectChanges();
  return fixture.nativeElement;
}

// The second case has mark-up in the postfix: textContent drops the tags, while the non-breaking
// spaces on both sides of the link remain.
it.each([
  { inputs: { label: 'Hier' }, text: 'Hier' },
  { inputs: { prefix: 'Mehr', label: 'hier', postfix: 'und <b>dort</b>' }, text: 'Mehr\u00A0hier\u00A0und dort' },
])('a link in a subtitle reads "$text"', ({ inputs, text }) => {
  const link = show(NewSubtitleLinkComponent, inputs);
  expect([link.textContent, link.querySelector('button')?.textContent]).toEqual([text, inputs.label]);
});

// An unlisted sex has no picture but still the alternative text "alle".
it.each([
  { sex: '1', picture: 'man', alt: 'männlich' },
  { sex: '2', picture: 'woman', alt: 'weiblich' },
  { sex: 'x', picture: 'family', alt: 'alle' },
  { sex: '', picture: undefined, alt: 'alle' },
])('a person of the sex "$sex" has the picture $picture', ({ sex, picture, alt }) => {
  const image = show(PersonInputRadioComponent, { sex, name: 'Mara Albrecht' }).querySelector('img')!;
  // getAttribute returns the path as it was bound, whereas the src property would be resolved to a
  // full address. It is null when the attribute is absent.
  expect([image.getAttribute('src'), image.alt]).toEqual([picture ? `assets/pictures/people/${picture}.svg` : null, alt]);
});

it('the title of a contract has a button only for an info, which its page opens', () => {
  const inputs = { text: 'Zahnschutz', title: '412307856' };
  expect(show(ContractNumberTitleComponent, inputs).querySelector('button')).toBeNull();

  // Created without the helper, because the test needs the fixture to subscribe to the output and
  // to set an input later.
  const fixture = createComponent(ContractNumberTitleComponent, { ...inputs, infoText: 'Zahn Plus' });
  const toggled = vi.fn();
  fixture.componentInstance.toggleInfo.subscribe(toggled);
  fixture.detectChanges();
  const title: HTMLElement = fixture.nativeElement;
  title.querySelector('button')!.click();
  fixture.detectChanges();
  expect(toggled).toHaveBeenCalledOnce();
  // After the click the text is unchanged, which shows that the component does not open the info
  // by itself. Only the input set below does.
  expect(title.textContent.trim()).toBe('Zahnschutz 412307856');
  fixture.componentRef.setInput('showHideInfo', true);
  fixture.detectChanges();
  expect(title.textContent).toContain('Zahn Plus');
});
