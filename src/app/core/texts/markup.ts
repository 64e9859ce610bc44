/**
 * How mark-up reaches the screen:
 *
 * - Texts of the table, error texts and contents are mark-up. Screens show them with `[innerHTML]`, which removes
 *   everything dangerous, and nothing in the app bypasses that.
 * - Whatever a user, the backend, a file or an error says (names, e-mail addresses, file names, error values) is
 *   plain text. `{{ }}` shows it as it is. Before it is joined with mark-up it is escaped, once: `getText` does so
 *   with its parameters, other code calls `escapeMarkup`.
 * - Where mark-up is needed as plain text (`aria-label`, `alt`, a file name, a mail's subject), use `plainText`.
 */
export function escapeMarkup(text: string): string {
  return text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
}

/** For a text that does not say itself what it is about. */
export function underTitle(title: string, text: string): string {
  return `<b>${title}</b><br/>${text}`;
}

/** Marks a parameter of `getText` that is mark-up itself and has to keep its tags, such as an editor's text. */
export class Markup {
  constructor(readonly html: string) {}
}

/** The words of a piece of mark-up, without tags and soft hyphens. */
export function plainText(markup: string): string {
  const words = new DOMParser().parseFromString(markup.replace(/<br\s*\/?>/gi, ' '), 'text/html').body.textContent;
  return words.replaceAll('\u00AD', '');
}
