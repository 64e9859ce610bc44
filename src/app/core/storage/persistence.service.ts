import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '../../device/key-value-store';
import { Logger } from '../logging/logger';
import { WriteQueue } from './write-queue';

/** Keeps values between runs of the app, each as JSON text under its key. */
@Injectable({ providedIn: 'root' })
export class PersistenceService {
  static readonly COMPONENT_NAME = 'PersistenceService';

  private readonly logger = inject(Logger);
  private readonly store = inject(KeyValueStore);
  private readonly writes = new WriteQueue();
  private damagedKeys: string[] = [];

  isReady(): Promise<void> {
    return this.store.ready();
  }

  async setItem(key: string, value: unknown): Promise<void> {
    this.logger.log(PersistenceService.COMPONENT_NAME, 'setItem', key);
    // Turned into text now: the value must be stored as it is at this moment.
    const text = JSON.stringify(value);
    return this.writes.add(() => this.store.set(key, text));
  }

  async getItem<T>(key: string): Promise<T | undefined> {
    this.logger.log(PersistenceService.COMPONENT_NAME, 'getItem', key);
    const text = await this.read(key);
    if (!text) {
      this.logger.log(PersistenceService.COMPONENT_NAME, 'read item is not valid');
      return undefined;
    }
    return JSON.parse(text) as T;
  }

  async hasItem(key: string): Promise<boolean> {
    this.logger.log(PersistenceService.COMPONENT_NAME, 'hasItem', key);
    return !!(await this.read(key));
  }

  /** Whether a text that was no record is put aside, since this run or an earlier one. */
  hasDamagedItem(key: string): Promise<boolean> {
    return this.hasItem(keyOfDamaged(key));
  }

  removeItem(key: string): Promise<void> {
    this.logger.log(PersistenceService.COMPONENT_NAME, 'removeItem', key);
    return this.writes.add(() => this.store.remove(key));
  }

  /**
   * Saves a whole state without waiting for the write. What cannot be written is only logged: the state in
   * memory keeps the change, and the next save writes it.
   */
  saveState(key: string, state: unknown, stateName: string): void {
    this.setItem(key, state).then(
      () => this.logger.log(stateName, `${stateName} saved successfully`),
      error => this.logger.log(stateName, `Error while saving ${stateName}`, error),
    );
  }

  /**
   * The stored record of a state, or nothing when none can be used. A text that is no JSON record is put
   * aside, so that the app starts with defaults now and at the next start, and nothing is lost for good.
   */
  async loadState<T extends object>(key: string, stateName: string): Promise<T | undefined> {
    const text = await this.read(key);
    if (!text) {
      this.logger.log(stateName, `No ${stateName}Model present!`);
      return undefined;
    }
    const record = parseRecord<T>(text);
    if (!record) {
      await this.putAside(key, text, stateName);
    }
    return record;
  }

  /** Keys whose entries were put aside since the last call. */
  takeDamagedKeys(): string[] {
    const keys = this.damagedKeys;
    this.damagedKeys = [];
    return keys;
  }

  /** Behind the writes under way: start-up may run again right after a change. */
  private read(key: string): Promise<string | undefined> {
    return this.writes.add(() => this.store.get(key));
  }

  private async putAside(key: string, text: string, stateName: string): Promise<void> {
    this.damagedKeys.push(key);
    this.logger.error(stateName, 'The stored entry is damaged and is put aside', key);
    try {
      await this.writes.add(() => this.store.set(keyOfDamaged(key), text));
      await this.removeItem(key);
    } catch (error) {
      this.logger.error(stateName, 'Error while putting the damaged entry aside', error);
    }
  }
}

const keyOfDamaged = (key: string) => `${key}.damaged`;

function parseRecord<T extends object>(text: string): T | undefined {
  try {
    const record: unknown = JSON.parse(text);
    return typeof record === 'object' && record !== null && !Array.isArray(record) ? (record as T) : undefined;
  } catch {
    return undefined;
  }
}
