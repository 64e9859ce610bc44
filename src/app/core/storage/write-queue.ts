/** Runs storage operations one after another: the last write asked for stays, and a read sees the writes before it. */
export class WriteQueue {
  private last: Promise<unknown> = Promise.resolve();

  add<T>(operation: () => Promise<T>): Promise<T> {
    const result = this.last.then(operation, operation);
    this.last = result;
    return result;
  }
}
