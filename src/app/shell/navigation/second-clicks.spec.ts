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
    document.body.addEventListener('click', ({ target: button }) => heard.push((button as HTMLElement).id));
    const click = (id: string, detail: number) =>
      document.getElementById(id)!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
    click('first', 1);
    expect(click(target, 2)).toBe(isHeard);
    click(target, 1);
    expect(heard).toEqual(['first', ...(isHeard ? [target] : []), target]);
    document.body.innerHTML = '';
  });

  it.each([
    { tap: 'quickly at the same place', at: { clientX: 110 }, after: 400, isHeard: false },
    { tap: 'elsewhere', at: { clientX: 200 }, after: 400, isHeard: true },
    { tap: 'later', at: { clientX: 110 }, after: 600, isHeard: true },
  ])('a finger that taps $tap is heard: $isHeard', ({ at, after, isHeard }) => {
    const screen = document.implementation.createHTMLDocument();
    screen.body.innerHTML = `<button class="ion-page"></button><button class="ion-page"></button>`;
    ignoreSecondClicksOnNewPages(screen);
    const tap = (page: number, clientX: number, timeStamp: number) => {
      const event = new PointerEvent('click', { bubbles: true, cancelable: true, detail: 1, pointerType: 'touch', clientX });
      Object.defineProperty(event, 'timeStamp', { value: timeStamp });
      return screen.querySelectorAll('button')[page]!.dispatchEvent(event);
    };
    expect(tap(0, 100, 10_000)).toBe(true);
    expect(tap(1, at.clientX, 10_000 + after)).toBe(isHeard);
  });
});
