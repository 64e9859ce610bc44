import { TEXT_TABLE } from './text-table';

type Table = typeof TEXT_TABLE;
type Name<Record> = keyof Record & (string | number);

type TextKeysOf<Record> = {
  [Key in Name<Record>]: Record[Key] extends string
    ? `${Key}`
    : Record[Key] extends number | readonly unknown[]
      ? never
      : `${Key}.${TextKeysOf<Record[Key]>}`;
}[Name<Record>];

type SectionsOf<Record> = {
  [Key in Name<Record>]: Record[Key] extends string | number | readonly unknown[] ? never : `${Key}` | `${Key}.${SectionsOf<Record[Key]>}`;
}[Name<Record>];

/** The dotted key of every text, so that a wrong one is found by the compiler. */
export type TextKey = TextKeysOf<Table>;

/** The dotted key of every group of texts. */
export type TextSection = SectionsOf<Table>;

/** The keys of the texts in a group, without the group's own key. */
export type TextKeyIn<Section extends TextSection, Key = TextKey> = Key extends `${Section}.${infer Name}` ? Name : never;

declare const computed: unique symbol;
export type ComputedTextKey = string & { readonly [computed]: true };

/**
 * The key of a text that is chosen by a value known only at run time, such as a status code:
 * `computedTextKey('submissionEventInformation', event)`. A value without a text gives "__" and the value.
 */
export function computedTextKey(section: TextSection, name: string | number): ComputedTextKey {
  return `${section}.${name}` as ComputedTextKey;
}
