/*
 * Dispatches synthetic clicks to check which second clicks `ignoreSecondClicksOnNewPages` lets
 * through. The mouse cases work on the global document and mark the second click with `detail` 2.
 * The touch cases send every tap with `detail` 1, so there only time, distance and the controls
 * that were hit can decide. A swallowed click shows in the result of `dispatchEvent`, which is
 * false once `preventDefault` has been called.
 */
import { ignoreSecondClicksOnNewPages } from './second-clicks';

describe('The second click of a double click', () => {
  it.each([
    { on: 'the same page', target: 'next', isHeard: true },
    { on: 'a page that has just opened', target: 'other', isHeard: false },
  ])('on $on is heard: $isHeard', ({ target, isHeard }) => {
    document.body.innerHTML = `
      <div class="ion-page"><button id="first"></button><button id="next"></button></div>
      <div class="ion-page"><button id="other"></button></div>
    `;
    ignoreSecondClicksOnNewPages(document);
    const heard: string[] = [];
    // The guard listens on the document in the capture phase and so runs before this listener; a
    // click it stops never reaches the body.
    document.body.addEventListener('click', ({ target: button }) => heard.push((button as HTMLElement).id));
    const click = (id: string, detail: number) =>
      document.getElementById(id)!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
    click('first', 1);
    expect(click(target, 2)).toBe(isHeard);
    // A new single click at the same target must be heard even if the one before was swallowed:
    // `other` gives ['first', 'other'], `next` gives ['first', 'next', 'next'].
    click(target, 1);
    expect(heard).toEqual(['first', ...(isHeard ? [target] : []), target]);
    document.body.innerHTML = '';
  });

  const button = '<button>Weiter</button>';
  const arrow = '<button aria-label="zurück"></button>';
  // Each row departs from a tap that would be swallowed: 400 ms later, 10 pixels away, in another
  // place. At 200 the distance is 100, beyond the 30 allowed, and 600 ms is beyond the 500. A
  // paragraph is no control, so the first tap there is not remembered.
  it.each([
    { tap: 'quickly at the same place', isHeard: false },
    { tap: 'at what has opened above the page', next: `<div role="dialog">${button}</div>`, isHeard: false },
    { tap: 'elsewhere', clientX: 200, isHeard: true },
    { tap: 'later', after: 600, isHeard: true },
    { tap: 'after it has hit nothing', first: '<p>Bitte warten</p>', isHeard: true },
    { tap: 'from arrow to arrow', first: arrow, next: `<div class="ion-page">${arrow}</div>`, isHeard: true },
  ])('a finger that taps $tap is heard: $isHeard', ({ first = button, next = `<div class="ion-page">${button}</div>`, ...second }) => {
    const { clientX = 110, after = 400, isHeard } = second;
    // A document of its own starts without the listeners that the mouse cases have left on the
    // global one.
    const screen = document.implementation.createHTMLDocument();
    screen.body.innerHTML = `<div class="ion-page">${first}</div>${next}`;
    ignoreSecondClicksOnNewPages(screen);
    const tap = (page: Element, x: number, timeStamp: number) => {
      const event = new PointerEvent('click', { bubbles: true, cancelable: true, detail: 1, pointerType: 'touch', clientX: x });
      // The constructor of an event takes no time stamp, so the value the guard compares is laid
      // over it.
      Object.defineProperty(event, 'timeStamp', { value: timeStamp });
      return page.firstElementChild!.dispatchEvent(event);
    };
    expect(tap(screen.body.firstElementChild!, 100, 10_000)).toBe(true);
    expect(tap(screen.body.lastElementChild!, clientX, 10_000 + after)).toBe(isHeard);
  });
});
