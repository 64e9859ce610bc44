/** An explicit null counts as existing. */
export function isDefined<T>(value: T | undefined): value is T {
  return value !== undefined;
}

export function isSet<T>(value: T | null | undefined): value is T {
  return value !== undefined && value !== null;
}

export function isUnset(value: unknown): value is null | undefined {
  return value === undefined || value === null;
}

export function sleep(milliseconds: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, milliseconds));
}

/** Until what has just changed is in sight. A page in the background draws nothing and does not wait for long. */
export function nextPaint(): Promise<void> {
  const painted = new Promise<void>(resolve => requestAnimationFrame(() => setTimeout(resolve)));
  return Promise.race([painted, sleep(100)]);
}

/** For plain text such as file names. Mark-up that is shown goes through the sanitiser instead. */
export function stripTags(text: string): string {
  return text.replace(/<[^>]+>/g, '');
}

/** Some people get sick from things that move on their own. */
export function prefersReducedMotion(): boolean {
  return globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches === true;
}

export function toHex(bytes: Uint8Array): string {
  return Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('');
}
