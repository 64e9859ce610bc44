/*
 * Checks that ScanWorkerClient matches answers to callers and recovers from a broken worker,
 * without starting a real one. FakeWorker records its instances and the orders posted to them, and
 * the tests then play the worker's part by calling the handlers that the client has set.
 */
import { ScanWorkerClient } from './scan-worker-client';

class FakeWorker {
  static readonly all: FakeWorker[] = [];
  readonly orders: { id: number; operation: string }[] = [];
  onmessage?: (event: { data: unknown }) => void;
  onerror?: (event: { message: string }) => void;
  terminate = vi.fn();

  constructor() {
    FakeWorker.all.push(this);
  }

  postMessage(order: { id: number; operation: string }): void {
    this.orders.push(order);
  }
}

describe('ScanWorkerClient', () => {
  beforeEach(() => {
    // The list is static and outlives a test; emptied here, index 0 is again the first worker of
    // the running test.
    FakeWorker.all.length = 0;
    vi.stubGlobal('Worker', FakeWorker);
    // The client checks values with `instanceof ImageBitmap`, which throws if no such class
    // exists.
    vi.stubGlobal('ImageBitmap', class {});
  });

  afterEach(() => vi.unstubAllGlobals());

  it('gives each answer to the one who asked', async () => {
    const client = new ScanWorkerClient();
    const [first, second] = [client.readCodes(new Blob()), client.readCodes(new Blob())];
    const worker = FakeWorker.all[0]!;
    const [one, two] = worker.orders;
    // The second order is answered first, so matching by order of arrival instead of by id would
    // fail here.
    worker.onmessage!({ data: { id: two!.id, failure: 'The picture cannot be read' } });
    worker.onmessage!({ data: { id: one!.id, result: ['code'] } });
    expect(await first).toEqual(['code']);
    await expect(second).rejects.toMatchObject({ message: 'errorScanningDocument', cause: 'The picture cannot be read' });
  });

  it('fails what was running when the worker breaks down, and starts a new one for the next order', async () => {
    const client = new ScanWorkerClient();
    const lost = client.readCodes(new Blob());
    FakeWorker.all[0]!.onerror!({ message: 'Out of memory' });
    await expect(lost).rejects.toMatchObject({ cause: 'Out of memory' });
    const next = client.readCodes(new Blob());
    FakeWorker.all[1]!.onmessage!({ data: { id: FakeWorker.all[1]!.orders[0]!.id, result: [] } });
    expect(await next).toEqual([]);
    expect(FakeWorker.all[0]!.terminate).toHaveBeenCalled();
  });
});
