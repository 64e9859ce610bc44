import { Injectable } from '@angular/core';
import { createStore, del, get, set } from 'idb-keyval';
import { KeyValueStore } from '../key-value-store';

@Injectable()
export class BrowserKeyValueStore extends KeyValueStore {
  // Made once: the database keeps to the first store that was asked for.
  private readonly store = createStore('__valdoriaHeltravaDB', '_heltravaState');

  async ready(): Promise<void> {
    await get('app', this.store);
  }
  get(key: string): Promise<string | undefined> {
    return get(key, this.store);
  }
  set(key: string, text: string): Promise<void> {
    return set(key, text, this.store);
  }
  remove(key: string): Promise<void> {
    return del(key, this.store);
  }
}
