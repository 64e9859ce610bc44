/*
 * Checks which blanks and hyphens `keepTogether` makes unbreakable and which it leaves.
 */
import { keepTogether } from './unbroken.pipe';

describe('keepTogether', () => {
  // In the expected texts "_" stands for a no-break space and "*" for a word joiner, both
  // invisible otherwise. Tags stay untouched, so the number in `href` can still be dialled.
  it.each([
    ['<b>innerhalb von 30 Minuten</b> ein', '<b>innerhalb von 30_Minuten</b> ein'],
    ['Dokumente mit 4,3 MB, etwa 5 Arbeitstage', 'Dokumente mit 4,3_MB, etwa 5_Arbeitstage'],
    ['an unseren Support - 030-23125-101.', 'an unseren Support - 030-*23125-*101.'],
    ['+49 30 23125-300<br/>24 Stunden täglich', '+49_30_23125-*300<br/>24_Stunden täglich'],
    ['<a href="tel:030-23125-101">Anruf</a>', '<a href="tel:030-23125-101">Anruf</a>'],
    ['"Hilfe zur App" -> "Allgemein"', '"Hilfe zur App" -*> "Allgemein"'],
    ['am 02.03.2026 für 412307856', 'am 02.03.2026 für 412307856'],
  ])('keeps together in "%s" what belongs together, once', (text, expected) => {
    const kept = expected.replaceAll('_', '\u00a0').replaceAll('*', '\u2060');
    expect(keepTogether(text)).toBe(kept);
    // Running it twice must add nothing.
    expect(keepTogether(kept)).toBe(kept);
  });
});
