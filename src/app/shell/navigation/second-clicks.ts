/** Browsers do not count slow taps as one double tap. */
const LONGEST_DOUBLE_TAP = 500;
const WIDTH_OF_FINGER = 30;

interface Click {
  event: MouseEvent;
  /** The page, or the question, card or notice above it */
  place: Element | null;
  control: Element | null;
}

/** Who taps the back arrow of one page and then that of the next means both. `BackNavigation` ignores a tap that comes too early. */
const isArrowBack = ({ control }: Click) => control?.getAttribute('aria-label') === 'zurück';

/** A touch reports each tap as a first one, and the same finger comes down at nearly the same place. */
function isSecondTap(click: Click, last: Click): boolean {
  const { event } = click;
  return (
    event instanceof PointerEvent &&
    event.pointerType === 'touch' &&
    event.timeStamp - last.event.timeStamp < LONGEST_DOUBLE_TAP &&
    Math.hypot(event.clientX - last.event.clientX, event.clientY - last.event.clientY) < WIDTH_OF_FINGER &&
    !(isArrowBack(click) && isArrowBack(last))
  );
}

/**
 * Many people double-click whatever they want to open. The second click must not hit what the first one has brought:
 * another page, or a card above it. Nor what a notice has covered that the first one has closed.
 */
export function ignoreSecondClicksOnNewPages(document: Document): void {
  let last: Click | undefined;
  const take = (event: MouseEvent) => {
    const target = event.target instanceof Element ? event.target : undefined;
    const click: Click = {
      event,
      place: target?.closest('app-plain-toast, [role=dialog], .ion-page') ?? null,
      control: target?.closest('button, a, input, label, [role=button], app-plain-toast') ?? null,
    };
    if (last && last.place !== click.place && (event.detail > 1 || isSecondTap(click, last))) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    // A click beside all buttons and links has opened nothing that the next click could hit by mistake.
    if (click.control) {
      last = click;
    }
  };
  document.addEventListener('click', take, { capture: true });
}
