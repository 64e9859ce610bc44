/*
 * Checks which element gets the focus when a page is in sight beside a hidden one: the marked
 * button, or the heading when no button is marked.
 */
import { giveFocusBack, takeOffMark } from './former-focus';

describe('The focus of somebody who comes back', () => {
  function frameWith(content: string): HTMLElement {
    const frame = document.createElement('div');
    frame.innerHTML = content;
    frame.addEventListener('focusin', takeOffMark);
    document.body.append(frame);
    // Nothing is laid out here.
    frame.querySelectorAll<HTMLElement>('*').forEach(element => {
      // Elements within something hidden report no rectangles, the others one, so the two can be
      // told apart.
      element.getClientRects = () => (element.closest('[hidden]') ? [] : [{}]) as unknown as DOMRectList;
    });
    return frame;
  }

  // Comes first in the frame with a heading and a mark of its own, so simply taking the first
  // match would pick the wrong page.
  const hidden = '<div hidden><h1>Postfach</h1><button ion-last-focus="true">Karte</button></div>';
  it.each([
    { page: '<h1>Einreichung</h1><button>Zurück</button><button ion-last-focus="true">Rückfragen</button>', focused: 'Rückfragen' },
    { page: '<h1>Einreichung</h1><button>Zurück</button>', focused: 'Einreichung' },
  ])('is on "$focused" of the page in sight, which stays in the order of the Tab key', ({ page, focused }) => {
    const frame = frameWith(hidden + page);
    giveFocusBack(frame);
    expect(document.activeElement?.textContent).toBe(focused);
    expect(frame.querySelectorAll('button[tabindex], :scope > [ion-last-focus]')).toHaveLength(0);
    frame.remove();
  });
});
