/*
 * Renders the info components with chosen inputs and checks the resulting DOM: icon columns,
 * frames, lists and typefaces. A small host page joins button and bubble through one signal, as a
 * real page has to. The last cases click through the parts of a navigation item and note which of
 * them make it emit.
 */
import { ChangeDetectionStrategy, Component, Type, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { createComponent } from '../../../testing/create-component';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { ImageNavigationItemComponent } from './image-navigation-item.component';
import { InfoBoxComponent } from './info-box.component';
import { InfoButtonComponent } from './info-button.component';
import { InfoPopupComponent } from './info-popup.component';
import { InfoTableLineComponent } from './info-table-line.component';

/**
 * Renders a component once and returns a finder for its DOM. The finder queries anew on each call,
 * so it also sees what later change detection adds or removes.
 */
function show<T>(component: Type<T>, inputs: Record<string, unknown> = {}) {
  const fixture = createComponent(component, inputs);
  fixture.detectChanges();
  const element: HTMLElement = fixture.nativeElement;
  return { fixture, element, find: (selector: string) => element.querySelector<HTMLElement>(selector) };
}

/**
 * Both children read the same signal and both report to the same toggle, so they cannot disagree
 * on whether the bubble is open.
 */
@Component({
  imports: [InfoButtonComponent, InfoPopupComponent],
  template: `
    <app-info-popup infoText="Krankenversicherung<br>Pflegeversicherung" [showHideInfo]="open()" (onToggleEvent)="toggle()" />
    <app-info-button [showHideInfo]="open()" (onToggleEvent)="toggle()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class InfoPage {
  readonly open = signal(false);
  toggle() {
    this.open.update(open => !open);
  }
}

describe('info components', () => {
  it('open a bubble by its button and close it by either', () => {
    const { fixture, find } = show(InfoPage);
    // Clicks, renders and returns the bubble's markup with the button's state. A closed bubble is
    // gone from the DOM, hence undefined instead of an empty string.
    const click = (selector: string) => {
      find(selector)!.click();
      fixture.detectChanges();
      return [find('.bubble')?.innerHTML, find('button')!.getAttribute('aria-expanded')];
    };
    const open = ['Krankenversicherung<br>Pflegeversicherung', 'true'];
    const closed = [undefined, 'false'];
    // Four clicks in a row share one fixture, so their order matters: the third only opens the
    // bubble again for the last one to close it by a click on itself.
    expect([click('button'), click('button'), click('button'), click('.bubble')]).toEqual([open, closed, open, closed]);
  });

  it.each([
    { type: 'normal', column: 1, icons: 1 },
    { type: 'noIcon', column: 0, icons: 0 },
    { type: 'unheardOf', column: 1, icons: 0 },
  ])('keep a column for the icon of a box of the type "$type"', ({ type, column, icons }) => {
    const { element } = show(InfoBoxComponent, { type, text: 'Freiwillig' });
    // An unknown type keeps its column but has no icon in it, which gives [1, 0]; "noIcon" gives
    // [0, 0].
    expect([element.querySelectorAll('.icon').length, element.querySelectorAll('app-icon').length]).toEqual([column, icons]);
  });

  it('frame every box of the sister brand, and another only when asked to', () => {
    expect([{}, { hasBorder: true }].map(inputs => !!show(InfoBoxComponent, inputs).find('.framed'))).toEqual([false, true]);
    // The test bed refuses new providers once a component has been created, so it must be reset
    // before the other tenant can be set.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: [{ provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant: 'OSTRELA' } }] });
    expect(show(InfoBoxComponent).find('.framed')).not.toBeNull();
  });

  it('show the items of a list in a box', () => {
    const { find } = show(InfoBoxComponent, { textIsUL: true, text: '<li>gute Beleuchtung</li><li>ruhige Hand</li>' });
    expect(find('ul')?.children).toHaveLength(2);
  });

  it('show a line of facts in a known type alone', () => {
    const texts = ['normaltext', 'okbox', 'unheardOf'].map(
      type => show(InfoTableLineComponent, { type, text: 'Gesendet' }).element.textContent,
    );
    // The unknown type finds no typeface, so no div is rendered and the text content stays empty.
    expect(texts).toEqual(['Gesendet', 'Gesendet', '']);
  });

  it.each([
    { type: 'CardNavigation', reported: ['entry', 'text', 'title'] },
    { type: 'LinkNavigation', reported: ['link'] },
    { type: 'unheardOf', reported: [] },
  ])('lead on by $reported of an entry of the type "$type"', ({ type, reported }) => {
    const { fixture, element, find } = show(ImageNavigationItemComponent, {
      type,
      title: 'Rücken',
      text: 'Übungen',
      linkText: 'Zum Programm',
    });
    const clicks: string[] = [];
    // Set before each click, so that the subscriber can record which target caused the event. A
    // target that emitted twice would appear twice in the list.
    let clicked = '';
    fixture.componentInstance.handleClick.subscribe(() => clicks.push(clicked));
    // Parts that a type does not render are null and are passed over by the optional call below.
    const targets = { entry: element, text: find('.row:last-child .grow div'), title: find('.title'), link: find('.link button') };
    Object.entries(targets).forEach(([name, target]) => {
      clicked = name;
      target?.click();
    });
    expect(clicks).toEqual(reported);
    // The host has a label of its own for the types without card navigation, here taken from the
    // title.
    expect(element.getAttribute('aria-label')).toBe(type === 'CardNavigation' ? null : 'Rücken');
  });
});
