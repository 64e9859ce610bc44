import { Signal, computed } from '@angular/core';

let count = 0;

/** The element id of a field: the one that its page gives, else one of its own, since label and message need one. */
export function createFieldId(givenId: Signal<string | undefined>): Signal<string> {
  const ownId = `field-${++count}`;
  return computed(() => givenId() || ownId);
}
