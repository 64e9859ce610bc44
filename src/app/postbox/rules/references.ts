/**
 * A reference number connects a received document with the submission or service request that it answers. It comes
 * with leading zeros or without them.
 */
export function withoutLeadingZeros(reference: string | null | undefined): string {
  return (reference ?? '').replace(/^0+/, '');
}

/** Tells whether a reference is one of these. An empty one matches nothing. */
export function isOneOf(references: readonly string[] | undefined): (reference: string | undefined) => boolean {
  const known = new Set(references?.map(withoutLeadingZeros));
  known.delete('');
  return reference => known.has(withoutLeadingZeros(reference));
}
