/*
 * Turns each call for work on pictures into a numbered message to a web worker, and settles the
 * caller's promise when the answer with the same number comes back. The public methods all pass
 * through `order`, which notes the promise in `waiting`; `settle` takes it out again. When the
 * worker breaks down, `giveUp` rejects whatever is still noted and drops the worker, and the next
 * order starts another.
 */
import type { Demands } from './border/grade';
import type { PackedPage } from './formats/tiff';
import type { Corners } from './image/picture';
import { scanFailure } from './scan-failure';
import type { CleanPage, PictureSettings, ScanOperations, Sight, StraightPage } from './scan-operations';
import type { ScannedCode } from './scanner-kit';

export interface ScanOrder {
  id: number;
  operation: keyof ScanOperations;
  values: unknown[];
}

/**
 * An absent `failure` marks success, so `result` may itself be undefined.
 */
export interface ScanAnswer {
  id: number;
  result?: unknown;
  failure?: string;
}

interface Waiting {
  resolve: (result: unknown) => void;
  reject: (error: Error) => void;
}

type Result<Name extends keyof ScanOperations> = Awaited<ReturnType<ScanOperations[Name]>>;

/** Hands the work on pictures to a worker, so that the screen never stands still. */
export class ScanWorkerClient implements ScanOperations {
  private worker?: Worker;
  /**
   * Counts on when the worker is replaced, so an id is not given out twice by one client.
   */
  private lastId = 0;
  private readonly waiting = new Map<number, Waiting>();

  look(picture: Blob | ImageBitmap, demands: Demands): Promise<Sight> {
    return this.order('look', picture, demands);
  }

  straighten(photo: Blob, corners: Corners, settings: PictureSettings): Promise<StraightPage> {
    return this.order('straighten', photo, corners, settings);
  }

  toBlackAndWhite(photo: Blob, corners: Corners, settings: PictureSettings): Promise<CleanPage> {
    return this.order('toBlackAndWhite', photo, corners, settings);
  }

  readCodes(picture: Blob | ImageBitmap): Promise<ScannedCode[]> {
    return this.order('readCodes', picture);
  }

  writePdf(pages: PackedPage[]): Promise<Uint8Array> {
    return this.order('writePdf', pages);
  }

  private order<Name extends keyof ScanOperations>(operation: Name, ...values: Parameters<ScanOperations[Name]>): Promise<Result<Name>> {
    const id = ++this.lastId;
    const worker = (this.worker ??= this.start());
    return new Promise((resolve, reject) => {
      this.waiting.set(id, { resolve: result => resolve(result as Result<Name>), reject });
      const order: ScanOrder = { id, operation, values };
      // Bitmaps are transferred, not copied: the caller's frame can no longer be used after this.
      // Only bitmaps that are arguments themselves are found, not ones nested inside a value.
      worker.postMessage(
        order,
        values.filter(value => value instanceof ImageBitmap),
      );
    });
  }

  private start(): Worker {
    const worker = new Worker(new URL('./scan.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data }: MessageEvent<ScanAnswer>) => this.settle(data);
    // An error event can come without a message, for instance when the worker's script fails to
    // load.
    worker.onerror = event => this.giveUp(event.message || 'The scanner could not be started');
    return worker;
  }

  private settle({ id, result, failure }: ScanAnswer): void {
    const waiting = this.waiting.get(id);
    this.waiting.delete(id);
    if (failure === undefined) waiting?.resolve(result);
    else waiting?.reject(scanFailure(failure));
  }

  /** A worker that broke down answers nothing any more; the next order starts a new one. */
  private giveUp(message: string): void {
    this.worker?.terminate();
    this.worker = undefined;
    // Copied before the map is cleared, as the callers are rejected only after the client is ready
    // for new orders.
    const waiting = [...this.waiting.values()];
    this.waiting.clear();
    waiting.forEach(({ reject }) => reject(scanFailure(message)));
  }
}
