import { isSet } from '../../core/common/helpers';

/** Makes of what the insurer has sent what the app reads: with a gap in an answer a line is missing, not the page. */
export type Shape<Value> = (sent: unknown) => Value;

type OptionalName<Value> = { [Name in keyof Value]-?: undefined extends Value[Name] ? Name : never }[keyof Value];
/** Flags stay as they were sent. */
type AtLeast<Value> = {
  [Name in Exclude<keyof Value, OptionalName<Value>> as Value[Name] extends boolean ? never : Name]: Shape<Value[Name]>;
};
type IfGiven<Value> = { [Name in OptionalName<Value>]?: Shape<NonNullable<Value[Name]>> };

/** A missing one is empty. Where it names one of several values, it may be one that the app does not know. */
export const text = <Value extends string>(sent: unknown) =>
  (typeof sent === 'string' || typeof sent === 'number' ? String(sent) : '') as Value;

/** For keys and for fields that may be missing: what is no number is missing, as a 0 would be a claim. */
export const number = (sent: unknown) => {
  const value = typeof sent === 'string' && sent.trim() ? Number(sent) : sent;
  return (Number.isFinite(value) ? value : undefined) as number;
};

/** Without its key an entry is left out: nobody could ask for more of it. */
export const listOf =
  <Entry>(shape: Shape<Entry>, key?: keyof Entry): Shape<Entry[]> =>
  sent => {
    const entries = Array.isArray(sent) ? sent.map(entry => shape(entry)) : [];
    return key ? entries.filter(entry => isSet(entry[key]) && entry[key] !== '') : entries;
  };

/** A missing record has all that it has `atLeast`. Other fields stay missing, which the app tells from empty. */
export function record<Value extends object>(atLeast: AtLeast<Value>, ifGiven: IfGiven<Value> = {}): Shape<Value> {
  const shapes = Object.entries<Shape<unknown>>({ ...atLeast, ...ifGiven });
  return sent => {
    const values: Record<string, unknown> = { ...Object(sent) };
    for (const [name, shape] of shapes) {
      if (name in atLeast || isSet(values[name])) {
        values[name] = shape(values[name]);
      }
    }
    return values as Value;
  };
}
