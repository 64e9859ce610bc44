import { createStore, del, get, keys, set, UseStore } from 'idb-keyval';
import type { DetectionResult } from './border/grade';
import type { PackedPage } from './formats/tiff';
import type { Corners } from './image/picture';

export interface StoredPage {
  pageId: string;
  original: Blob;
  document: Blob;
  preview: Blob;
  corners: Corners;
  detectionResult: DetectionResult;
  /** The black and white page as it stands in a TIFF or PDF: files are then only joined. */
  packed?: PackedPage;
}

/** Where the kit keeps its pages until the app removes them. */
export abstract class PageStore {
  abstract get(pageId: string): Promise<StoredPage | undefined>;
  /** Completes when the page is safely stored. */
  abstract set(page: StoredPage): Promise<void>;
  abstract remove(pageId: string): Promise<void>;
  abstract pageIds(): Promise<string[]>;
}

/** A database of its own: the deletion of cached pictures at each login does not reach it. */
export class BrowserPageStore extends PageStore {
  private opened?: UseStore;

  private get pages(): UseStore {
    return (this.opened ??= createStore('scanned-pages', 'pages'));
  }

  get(pageId: string): Promise<StoredPage | undefined> {
    return get(pageId, this.pages);
  }

  set(page: StoredPage): Promise<void> {
    return set(page.pageId, page, this.pages);
  }

  remove(pageId: string): Promise<void> {
    return del(pageId, this.pages);
  }

  pageIds(): Promise<string[]> {
    return keys(this.pages);
  }
}
