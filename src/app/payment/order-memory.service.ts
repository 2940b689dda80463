import { inject, Injectable } from '@angular/core';
import type { OrderReminder } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';

/** Keeps the last order on the device. People can buy on a device that keeps nothing, too, so no failure is told. */
@Injectable({ providedIn: 'root' })
export class OrderMemoryService {
  private readonly storage = inject(StorageService);
  private lastChange = Promise.resolve();

  async read(): Promise<OrderReminder | undefined> {
    await this.lastChange;
    return this.readStorage();
  }

  /** One change after the other, as each begins with what the one before has left. */
  change(toNext: (last?: OrderReminder) => OrderReminder | undefined): Promise<void> {
    const key = StorageKey.KEY_ORDER_REMINDER;
    this.lastChange = this.lastChange
      .then(async () => {
        const last = await this.readStorage();
        const next = toNext(last);
        if (next !== last) await (next ? this.storage.set(key, next) : this.storage.remove(key));
      })
      .catch(() => undefined);
    return this.lastChange;
  }

  private readStorage(): Promise<OrderReminder | undefined> {
    return this.storage.get<OrderReminder>(StorageKey.KEY_ORDER_REMINDER).catch(() => undefined);
  }
}
