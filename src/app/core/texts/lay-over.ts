/** A table with the entries of another one laid over it, lists position by position. */
type LaidOver<Table, Upper> = Upper extends string | undefined
  ? string
  : Table extends readonly (infer Entry)[]
    ? Upper extends readonly (infer UpperEntry)[]
      ? LaidOver<Entry, UpperEntry>[]
      : never
    : {
        /**
         * A key of both sides is merged further down; a key of one side keeps its type.
         */
        [Key in keyof Table | keyof Upper]: Key extends keyof Upper
          ? Key extends keyof Table
            ? LaidOver<Table[Key], Upper[Key]>
            : Upper[Key]
          : Key extends keyof Table
            ? Table[Key]
            : never;
      };

export function layOver<Table extends object, Upper extends object>(table: Table, upper: Upper): LaidOver<Table, Upper> {
  // A copy, so that the table stays unchanged. For lists the keys are positions: `['x']` over
  // `['a', 'b']` gives `['x', 'b']`.
  const result = Object.assign(Array.isArray(table) ? [] : {}, table) as Record<string, unknown>;
  for (const [key, value] of Object.entries(upper)) {
    const below = result[key];
    // Unless both sides are objects, the upper value replaces the lower one whole.
    result[key] = isRecord(below) && isRecord(value) ? layOver(below, value) : value;
  }
  return result as LaidOver<Table, Upper>;
}

/**
 * Lists count too, which lets them be merged; `null` needs its own check because its `typeof` is
 * also 'object'.
 */
function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
