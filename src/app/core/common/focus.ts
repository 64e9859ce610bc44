import { nextPaint } from './helpers';

const FRAMES_UNTIL_ENABLED = 10;

/** What has the focus, also inside the toolkit's components. Nothing when nobody has it. */
export function focusedElement(): HTMLElement | undefined {
  let element = document.activeElement;
  while (element?.shadowRoot?.activeElement) {
    element = element.shadowRoot.activeElement;
  }
  return element instanceof HTMLElement && element !== document.body ? element : undefined;
}

/** Keyboard and screen reader go on at this text, which takes no focus by itself. */
export function focusText(text: HTMLElement | null | undefined): void {
  text?.setAttribute('tabindex', '-1');
  text?.focus({ preventScroll: true });
}

/** For somebody whose focus was lost with what was shut off or disabled. False when the element is not there any more. */
export function returnFocus(element: HTMLElement): boolean {
  const host = outermostHost(element);
  const isThere = host.isConnected && !host.closest('.ion-page-hidden');
  if (isThere && !focusedElement()) {
    element.focus({ preventScroll: true });
  }
  return isThere;
}

/** For a step during which the form is shut off: whoever was in it when the step began finds the focus there again. */
export async function keepFocus(step: () => Promise<void>): Promise<void> {
  const focused = focusedElement();
  try {
    await step();
  } finally {
    void returnFocusWhenEnabled(focused);
  }
}

/** For a button that was disabled while it had the focus, and which the toolkit takes some frames to enable. */
async function returnFocusWhenEnabled(element: HTMLElement | undefined): Promise<void> {
  for (let frame = 0; element && frame < FRAMES_UNTIL_ENABLED && !focusedElement(); frame++) {
    await nextPaint();
    returnFocus(element);
  }
}

/** The component of the toolkit around the element, or the element itself. */
export function outermostHost(element: Element): Element {
  const { host } = element.getRootNode() as Partial<ShadowRoot>;
  return host ? outermostHost(host) : element;
}
