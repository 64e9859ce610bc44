import { prepareZXingModule } from 'zxing-wasm/reader';
import { BrowserScanOperations } from './browser-scan-operations';
import type { ScanOperations } from './scan-operations';
import type { ScanAnswer, ScanOrder } from './scan-worker-client';

// The code reader would load its program from a foreign server unless told otherwise.
prepareZXingModule({ overrides: { locateFile: (file: string) => new URL(`/${file}`, self.location.origin).href } });

const operations: ScanOperations = new BrowserScanOperations();
let running: Promise<void> = Promise.resolve();

/** One after the other: a photo alone takes some hundred megabytes while it is worked on. */
self.onmessage = ({ data }: MessageEvent<ScanOrder>) => {
  running = running.then(async () => self.postMessage(await carryOut(data)));
};

async function carryOut({ id, operation, values }: ScanOrder): Promise<ScanAnswer> {
  try {
    const carry = operations[operation] as (...values: unknown[]) => Promise<unknown>;
    return { id, result: await carry.apply(operations, values) };
  } catch (error) {
    return { id, failure: error instanceof Error ? error.message : String(error) };
  }
}
