/** The id of the menu that slides in from the end edge. */
export const APP_MENU_ID = 'appMenu';

/** The menu page's own control for closing its groups. */
export const CLOSE_GROUPS_BUTTON_ID = 'hiddenCloseGroupButton';

const MARK = 'selectedMenuItem';
const AUTO_CLEAR_AFTER = 500;

/**
 * Marks one entry of the side menu, or of another list that uses the mark, as the one that was chosen; all others lose
 * it. The empty selector only takes marks away, an absent one leaves them alone.
 */
export function markItemAsSelected(selector: string | undefined, autoClear = false): void {
  if (selector === undefined) {
    return;
  }
  document.querySelectorAll(`.${MARK}`).forEach(item => item.classList.remove(MARK));
  if (selector) {
    document.querySelector(selector)?.classList.add(MARK);
    if (autoClear) {
      setTimeout(() => markItemAsSelected(''), AUTO_CLEAR_AFTER);
    }
  }
}

export function closeMenuGroups(): void {
  document.getElementById(CLOSE_GROUPS_BUTTON_ID)?.click();
}
