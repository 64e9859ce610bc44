/*
 * Keeps values under string keys in one IndexedDB object store, behind an abstract class that lets
 * tests put another store in its place.
 */
import { Injectable } from '@angular/core';
import { createStore, del, get, keys, set } from 'idb-keyval';

/** Where the preview keeps what a phone would keep: it survives a reload. */
export abstract class PreviewStore {
  abstract get<T>(key: string): Promise<T | undefined>;
  abstract set(key: string, value: unknown): Promise<void>;
  abstract remove(key: string): Promise<void>;
  abstract keys(): Promise<string[]>;
}

/**
 * IndexedDB stores structured clones, so byte arrays and a CryptoKey come back as such, with no
 * conversion to text.
 */
@Injectable()
export class IndexedDbPreviewStore extends PreviewStore {
  private readonly store = createStore('heltravaPreview', 'phone');

  get<T>(key: string): Promise<T | undefined> {
    return get<T>(key, this.store);
  }
  set(key: string, value: unknown): Promise<void> {
    return set(key, value, this.store);
  }
  remove(key: string): Promise<void> {
    return del(key, this.store);
  }
  keys(): Promise<string[]> {
    return keys<string>(this.store);
  }
}
