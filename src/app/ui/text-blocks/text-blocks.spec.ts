/*
 * Checks page title, headline and small text together on one test page. A single signal, extras,
 * switches the page between its bare and its full form: it turns on the illustration and the info
 * of the page title and at the same time puts the small text into a row. Each test starts a fresh
 * page in the form it needs.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NewHeadlineComponent } from './new-headline.component';
import { NewPagetitleComponent } from './new-pagetitle.component';
import { NewSmallTextComponent } from './new-small-text.component';

@Component({
  imports: [NewHeadlineComponent, NewPagetitleComponent, NewSmallTextComponent],
  template: `
    <app-new-pagetitle [hasIllustration]="extras()" [hasInfo]="extras()" text="Neue<br>Anmeldung" (onInfoClicked)="note()">
      <i></i>
    </app-new-pagetitle>
    <app-new-headline text="Ihre Tarife" />
    <app-new-headline aria-level="1" text="Mara Albrecht" />
    <app-new-small-text indented spaceAbove spaceBelow [pureText]="!extras()" text="11.03.2026" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class TextPage {
  readonly extras = signal(false);
  infoClicks = 0;
  note() {
    this.infoClicks++;
  }
}

describe('text blocks', () => {
  function start(extras: boolean) {
    const fixture = TestBed.createComponent(TextPage);
    // Set before the first change detection, so that the page is drawn in the wanted form from the
    // outset.
    fixture.componentInstance.extras.set(extras);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    return { element, page: fixture.componentInstance, find: (selector: string) => element.querySelector<HTMLElement>(selector) };
  }

  it('show the illustration and the info of a page title only when asked to', () => {
    const bare = start(false);
    expect([bare.find('h1')?.innerHTML, bare.find('i'), bare.find('button')]).toEqual(['Neue<br>Anmeldung', null, null]);
    const { page, find } = start(true);
    expect(find('i')).not.toBeNull();
    find('h1')!.click();
    find('button')!.click();
    // Heading and button were both clicked, so a count of 1 instead of 2 shows that not both reach
    // note().
    expect(page.infoClicks).toBe(1);
  });

  it('give a small text its space only inside a row', () => {
    // The page sets indented, spaceAbove and spaceBelow in both forms. Only pureText differs, and
    // with it the row that carries these classes.
    expect(start(false).find('app-new-small-text .indented')).toBeNull();
    expect(start(true).find('app-new-small-text .indented.space-above.space-below')?.textContent?.trim()).toBe('11.03.2026');
  });

  it('let a page say which headline is its title', () => {
    const headlines = start(false).element.querySelectorAll('[role=heading]');
    // The first headline names no level and gets 2, the second asks for 1. The h1 of the page
    // title has no role attribute, so the selector passes it by.
    expect([...headlines].map(headline => headline.getAttribute('aria-level'))).toEqual(['2', '1']);
  });
});
