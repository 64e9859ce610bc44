let count = 0;

/** An element id for a field to which its page gives none: label and message need one. */
export function createFieldId(): string {
  return `field-${++count}`;
}
