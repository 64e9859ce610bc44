/*
 * Checks which person and contract line come out of the labels of a paper, with and without the
 * naming of an adviser's customer. Each row gives labels as plain texts, which are wrapped into
 * label objects before the call.
 */
import { describeOwner } from './paper-owner';

describe('whom papers are about', () => {
  // The bare first label marks the papers as a customer's; the others carry the customer's name
  // after '_' and the number after '#'.
  const customer = ['Fremdeinreichung', 'VBEinreichung_Ida Berg', 'VBEinreichung#0077'];

  // The customer is named when both the flag and the marking label are there. If either is
  // missing, the first person name stands as it is, even with its prefix.
  it.each([
    { labels: ['Zusatzversicherung', '000123', 'Mara Berg', 'Foto'], lines: ['Mara Berg', 'Zusatzversicherung (123)'] },
    { labels: ['000123', 'Mara Berg', 'Emil Berg'], lines: ['Mara Berg', '123'] },
    { labels: ['Zusatzversicherung'], lines: ['', ''] },
    { labels: undefined, lines: ['', ''] },
    { labels: customer, withAdviser: true, lines: ['Ida Berg', '0077 Fremdeinreichung'] },
    { labels: [...customer, 'VBEinreichung_Jan Berg'], withAdviser: true, lines: ['Jan Berg', '0077 Fremdeinreichung'] },
    { labels: ['Fremdeinreichung', '000123'], withAdviser: true, lines: ['Fremdeinreichung', '123'] },
    { labels: ['VBEinreichung_Ida Berg'], withAdviser: true, lines: ['VBEinreichung_Ida Berg', ''] },
    { labels: ['000123', ...customer], lines: ['Fremdeinreichung', '123'] },
  ])('labels $labels, with adviser: $withAdviser', ({ labels, withAdviser = false, lines }) => {
    const { personLine, contractLine } = describeOwner(
      labels?.map(labelText => ({ labelText })),
      withAdviser,
    );
    expect([personLine, contractLine]).toEqual(lines);
  });
});
