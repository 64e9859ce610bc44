/*
 * Checks how shapes built from record, listOf, text and number turn a raw answer into what the app
 * works with. Missing required texts are filled in, convertible values are converted, and fields
 * that the shape does not list pass through. Rows that name no shape are read with person.
 */
import { Shape, listOf, number, record, text } from './answer-shape';

interface Person {
  id: number;
  name: string;
  /**
   * Not listed in the record below, so 'yes' is expected to come through unconverted.
   */
  isMember: boolean;
  address: { town: string };
  nickname?: string;
  age?: number;
  notes?: { words: string }[];
}

const note = record<{ words: string }>({ words: text });
const person = record<Person>(
  { id: number, name: text, address: record<Person['address']>({ town: text }) },
  { nickname: text, age: number, notes: listOf(note) },
);
/**
 * What the required texts turn into when nothing was sent; id is left out, as the rows give it.
 */
const EMPTY = { name: '', address: { town: '' } };

describe('What the app reads of an answer', () => {
  // '41.5' becomes 41.5, whereas 'old' and '' become undefined, not 0. With a key, listOf keeps
  // the entry whose id is 0 but drops those whose id is missing or unreadable.
  it.each<{ sent: unknown; read: unknown; shape?: Shape<unknown> }>([
    { sent: { id: 0 }, read: { id: 0, ...EMPTY } },
    {
      sent: { id: '7', name: 12, address: 'Berlin' },
      read: { ...EMPTY, id: 7, name: '12', address: expect.objectContaining({ town: '' }) },
    },
    { sent: { id: 1, isMember: 'yes', further: [null] }, read: { ...EMPTY, id: 1, isMember: 'yes', further: [null] } },
    { sent: { id: 1, nickname: 5, age: '41.5', notes: [{}] }, read: { ...EMPTY, id: 1, nickname: '5', age: 41.5, notes: [{ words: '' }] } },
    { sent: { id: 1, age: 'old', notes: 'none' }, read: { ...EMPTY, id: 1, age: undefined, notes: [] } },
    { sent: { id: 1, age: '' }, read: { ...EMPTY, id: 1, age: undefined } },
    { sent: [{ id: 0 }, { name: 'Nobody' }, 'x', { id: 'x' }], read: [{ id: 0, ...EMPTY }], shape: listOf(person, 'id') },
    { sent: [{ words: 'a' }, { words: '' }, {}], read: [{ words: 'a' }], shape: listOf(note, 'words') },
    { sent: ['a', 1, null], read: ['a', '1', ''], shape: listOf(text) },
  ])('of $sent is $read', ({ sent, read, shape = person }) => {
    // Copied beforehand to prove that a shape leaves the answer it reads unchanged.
    const before = structuredClone(sent);
    expect(shape(sent)).toEqual(read);
    expect(sent).toEqual(before);
  });
});
