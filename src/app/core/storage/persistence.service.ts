import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '../../device/key-value-store';
import { Logger } from '../logging/logger';
import { WriteQueue } from './write-queue';

const PAUSE_BEFORE_REPETITION = 10_000;

export interface SortedRecord<T> {
  /** What the app can work with. */
  intact: T;
  damaged: unknown[];
}

/** Keeps values between runs of the app, each as JSON text under its key. */
@Injectable({ providedIn: 'root' })
export class PersistenceService {
  static readonly COMPONENT_NAME = 'PersistenceService';

  private readonly logger = inject(Logger);
  private readonly store = inject(KeyValueStore);
  private readonly writes = new WriteQueue();
  private damagedKeys: string[] = [];
  /** What the storage has not taken, by key: the newest text of each. */
  private readonly refused = new Map<string, string>();

  isReady(): Promise<void> {
    return this.store.ready();
  }

  async setItem(key: string, value: unknown): Promise<void> {
    this.logger.log(PersistenceService.COMPONENT_NAME, 'setItem', key);
    // Turned into text now: the value must be stored as it is at this moment.
    const text = JSON.stringify(value);
    return this.change(key, () => this.store.set(key, text));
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
    return this.change(key, () => this.store.remove(key));
  }

  /**
   * Saves a whole state, and tells whether that has succeeded. Nobody has to wait: memory keeps what cannot be
   * written, and the newest state is tried again until the storage takes it.
   */
  async saveState(key: string, state: unknown, stateName: string): Promise<boolean> {
    try {
      const text = JSON.stringify(state);
      await this.change(key, () => this.setOrRepeat(key, text, stateName));
      this.logger.log(stateName, `${stateName} saved successfully`);
      return true;
    } catch (error) {
      this.logger.log(stateName, `Error while saving ${stateName}`, error);
      return false;
    }
  }

  /** Completes when everything that was to be stored until now has been written, or refused. */
  async finishWrites(): Promise<void> {
    await this.writes.add(async () => {});
  }

  /** Whether the storage holds the newest state under this key, once the writes under way have ended. */
  async isWritten(key: string): Promise<boolean> {
    await this.finishWrites();
    return !this.refused.has(key);
  }

  /**
   * The stored record of a state, or nothing when none can be used. What cannot be used is put aside, so that the
   * app starts without it now and at the next start, and nothing is lost for good: a text that is no JSON record,
   * or the parts that `sort` finds damaged.
   */
  async loadState<T extends object>(key: string, stateName: string, sort?: (record: T) => SortedRecord<T>): Promise<T | undefined> {
    const text = await this.read(key);
    if (!text) {
      this.logger.log(stateName, `No ${stateName}Model present!`);
      return undefined;
    }
    const record = parseRecord<T>(text);
    if (!record) {
      await this.putAside(key, text, stateName);
      return undefined;
    }
    const { intact, damaged } = sort?.(record) ?? { intact: record, damaged: [] };
    if (damaged.length) {
      await this.putAside(key, JSON.stringify(damaged), stateName, intact);
    }
    return intact;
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

  private change(key: string, write: () => Promise<void>): Promise<void> {
    return this.writes.add(async () => {
      await write();
      this.refused.delete(key);
    });
  }

  private async setOrRepeat(key: string, text: string, stateName: string): Promise<void> {
    try {
      await this.store.set(key, text);
    } catch (error) {
      this.refused.set(key, text);
      setTimeout(() => void this.repeat(key, text, stateName), PAUSE_BEFORE_REPETITION);
      throw error;
    }
  }

  /** Whatever was written to the key meanwhile is newer. */
  private async repeat(key: string, text: string, stateName: string): Promise<void> {
    try {
      await this.writes.add(async () => {
        if (this.refused.get(key) === text) {
          await this.setOrRepeat(key, text, stateName);
          this.refused.delete(key);
        }
      });
    } catch (error) {
      this.logger.log(stateName, `${stateName} could still not be saved`, error);
    }
  }

  /** Beside what lies there from earlier. The rest of the record, if any, stays in its place. */
  private async putAside(key: string, damaged: string, stateName: string, rest?: object): Promise<void> {
    this.damagedKeys.push(key);
    this.logger.error(stateName, 'The stored entry is damaged and is put aside', key);
    try {
      const former = await this.read(keyOfDamaged(key));
      const all = former ? `${former}\n${damaged}` : damaged;
      await this.change(keyOfDamaged(key), () => this.setOrRepeat(keyOfDamaged(key), all, stateName));
      await (rest ? this.setItem(key, rest) : this.removeItem(key));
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
