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
});
