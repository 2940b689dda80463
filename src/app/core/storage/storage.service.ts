import { Injectable } from '@angular/core';
import type { UseStore } from 'idb-keyval';
import { clear, createStore, del, entries, get, set } from 'idb-keyval';
import { StorageKey } from './storage-key';

/**
 * The device's key-value storage. It serialises nothing: most keys hold JSON text, written and read by their owners.
 * Until `init` has run, reading gives undefined and writing does nothing.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private store?: UseStore;

  /** Opens the storage and hands over everything in it. */
  async init(): Promise<Record<string, unknown>> {
    const useValues = createStore('ticketing', 'values');
    this.store = (mode, use) =>
      useValues(mode, (values) => {
        const result = use(values);
        // WebKit keeps a page that is left as it stands. A transaction that is open there would block the storage for good.
        values.transaction.commit();
        return result;
      });
    await this.migrateDB();
    return Object.fromEntries(await entries<string, unknown>(this.store));
  }

  async get<T>(key: string): Promise<T | undefined> {
    return this.store && get<T>(key, this.store);
  }

  async set(key: string, value: unknown): Promise<void> {
    if (this.store) await set(key, value, this.store);
  }

  async remove(key: string): Promise<void> {
    if (this.store) await del(key, this.store);
  }

  async clear(): Promise<void> {
    if (this.store) await clear(this.store);
  }

  /** Deletes the archive of past orders, which is no longer kept on the device. */
  async migrateDB(): Promise<void> {
    await this.remove(StorageKey.KEY_ARCHIVE_ORDERITEMLIST);
  }
}
