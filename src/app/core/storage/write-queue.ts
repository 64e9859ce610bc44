/** Runs writes one after another, so that the last one asked for is the one that stays. */
export class WriteQueue {
  private last: Promise<unknown> = Promise.resolve();

  add<T>(write: () => Promise<T>): Promise<T> {
    const result = this.last.then(write, write);
    this.last = result;
    return result;
  }
}
