/*
 * Checks that a topic only reports clicks and that its look follows the inputs the page sets. The
 * helper start renders it with a title and an answer, and returns show for changing inputs later,
 * together with readers for the arrow and the open state.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { FaqTopicComponent } from './faq-topic.component';

describe('FaqTopicComponent', () => {
  async function start(inputs: Record<string, boolean>) {
    startTestApp();
    const fixture = TestBed.createComponent(FaqTopicComponent);
    const clicked = vi.fn();
    fixture.componentInstance.toggleCategoryCallbackEvent.subscribe(clicked);
    const show = async (changes: Record<string, unknown>) => {
      // setInput also marks the OnPush component for checking; a plain assignment would not.
      Object.entries(changes).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
      await fixture.whenStable();
    };
    await show({ title: 'Wie lange?', text: '<p>Zwei Tage</p>', ...inputs });
    const topic: HTMLElement = fixture.nativeElement;
    return {
      show,
      clicked,
      button: topic.querySelector('button')!,
      arrow: () => topic.querySelector('app-icon')?.getAttribute('aria-label'),
      // The expandable carries inert exactly while it is closed.
      isOpen: () => !topic.querySelector('app-expandable')!.hasAttribute('inert'),
    };
  }

  it('reports a click by its title and leaves the opening to the page', async () => {
    const { show, clicked, button, arrow, isOpen } = await start({});
    button.click();
    expect(clicked).toHaveBeenCalledExactlyOnceWith('Wie lange?');
    expect([isOpen(), arrow(), button.ariaExpanded]).toEqual([false, 'Details zeigen', 'false']);
    await show({ expanded: true });
    expect([isOpen(), arrow(), button.ariaExpanded]).toEqual([true, 'Details verbergen', 'true']);
  });

  it('is a plain row without the arrow', async () => {
    const { clicked, button, arrow, isOpen } = await start({ expanded: true, showToggleIcon: false });
    button.click();
    expect(clicked).toHaveBeenCalledOnce();
    // Although expanded is true, the answer stays closed without the arrow, and aria-expanded is
    // removed rather than set to false.
    expect([isOpen(), arrow(), button.ariaExpanded]).toEqual([false, undefined, null]);
  });
});
