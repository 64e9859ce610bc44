import type { Animation } from '@ionic/angular';
import { AnimationController } from '@ionic/angular/animation-controller';

interface PageChange {
  direction?: 'forward' | 'back';
  enteringEl: HTMLElement;
  leavingEl?: HTMLElement;
}

const DURATION = 300;

// Pages are told apart by the id of their first scroll area.
const VERTICAL_PAGES = ['appMenuPageId', 'enterActivationCodePageId'];
const MENU_SUB_PAGES = [
  'setupPageId',
  'changePasswordPageId',
  'changeUsernamePageId',
  'manageDigitalConsentPageId',
  'manageDseConsentPageId',
  'contactPageId',
  'contactFormPageId',
  'faqPageId',
  'topicSelectionPageId',
];

const createAnimation = () => new AnimationController().create();

let animate = true;

/** The next page change, whichever it is, shows no movement. */
export function skipNextPageTransition(): void {
  animate = false;
}

export function isNextPageChangeSeen(): boolean {
  return animate;
}

/** Nobody can read it any more, nor what lies above it, not even while it moves out. Another page must take its place. */
export function hidePresentPage(): void {
  const pages = document.querySelectorAll('#main-content > .ion-page, ion-modal, ion-popover');
  pages.forEach(page => page.classList.add('signed-out'));
}

/** One of the two pages moves, the other keeps its place. */
export function createPageTransition(_base: HTMLElement, { direction, enteringEl, leavingEl }: PageChange): Animation {
  if (!animate) {
    animate = true;
    return createAnimation();
  }
  const entering = createAnimation().addElement(pageIn(enteringEl)).duration(DURATION).fill('both').beforeRemoveClass('ion-page-invisible');
  const leaving = createAnimation().duration(DURATION);
  if (leavingEl) {
    leaving.addElement(pageIn(leavingEl));
  }
  const isBack = direction === 'back';
  const axis = isVertical(isBack, kindOf(enteringEl), leavingEl && kindOf(leavingEl)) ? 'translateY' : 'translateX';
  const [inPlace, outside] = [`${axis}(0px)`, `${axis}(100%)`];
  if (isBack) {
    leaving.fromTo('transform', inPlace, outside);
  } else {
    entering.fromTo('transform', outside, inPlace);
  }
  return createAnimation().addAnimation([entering, leaving]);
}

/** The outlet may hand over the frame around a page. */
function pageIn(element: HTMLElement): HTMLElement {
  const isPage = element.classList.contains('ion-page');
  return (!isPage && element.querySelector<HTMLElement>(':scope > .ion-page, :scope > ion-nav, :scope > ion-tabs')) || element;
}

function kindOf(element: HTMLElement): 'vertical' | 'menu' | undefined {
  const id = pageIn(element).querySelector('ion-content')?.id ?? '';
  return VERTICAL_PAGES.includes(id) ? 'vertical' : MENU_SUB_PAGES.includes(id) ? 'menu' : undefined;
}

function isVertical(isBack: boolean, entering?: string, leaving?: string): boolean {
  const isVerticalPage = (isBack ? leaving : entering) === 'vertical';
  return isVerticalPage || (leaving === 'menu' && !entering) || (entering === 'menu' && !leaving);
}
