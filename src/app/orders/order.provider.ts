import { inject, Injectable } from '@angular/core';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';

/** Orders and tickets of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class OrderProvider {
  private readonly storage = inject(StorageService);

  /** Forgets the orders on the device, along with what earlier versions of the app left there. */
  async removeOrderListsFromStorage(): Promise<void> {
    await this.storage.remove(StorageKey.KEY_ARCHIVE_ORDERITEMLIST);
    await this.storage.remove(StorageKey.KEY_CURRENT_ORDERITEMLIST);
  }
}
