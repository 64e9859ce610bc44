import { keepTogether } from './unbroken.pipe';

describe('keepTogether', () => {
  it.each([
    ['<b>innerhalb von 30 Minuten</b> ein', '<b>innerhalb von [30 Minuten]</b> ein'],
    ['Dokumente mit 4,3 MB, etwa 5 Arbeitstage', 'Dokumente mit [4,3 MB], etwa [5 Arbeitstage]'],
    ['an unseren Support - 030-23125-101.', 'an unseren [Support -] [030-23125-101].'],
    ['+49 30 23125-300<br/>24 Stunden täglich', '[+49 30 23125-300]<br/>[24 Stunden] täglich'],
    ['"Hilfe" -> "Allgemein"', '"Hilfe" [->] "Allgemein"'],
    ['<a href="tel:030-23125-101">Anruf</a>', '<a href="tel:030-23125-101">Anruf</a>'],
    ['am 02.03.2026 für 412307856', 'am 02.03.2026 für 412307856'],
  ])('keeps together in "%s" what belongs together, once', (markup, expected) => {
    const kept = expected.replaceAll('[', '<span class="unbroken">').replaceAll(']', '</span>');
    expect(keepTogether(markup)).toBe(kept);
    expect(keepTogether(kept)).toBe(kept);
  });
});
