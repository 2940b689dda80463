import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { OrderItem, QueryResult } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';

/** Orders and tickets of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class OrderProvider {
  private readonly http = inject(HttpClient);
  private readonly storage = inject(StorageService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** A page of the performances to come, or of those in the archive. */
  fetchOrderList$(page: {
    archive: boolean;
    offset: number;
    limit: number;
  }): Observable<QueryResult<OrderItem>> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.get<QueryResult<OrderItem>>(`${BASE_API_URL}/order/mytickets`, {
      params: { ...page, salesChannelKey: SALESCHANNEL },
    });
  }

  /** Keeps the orders on the device, for the next start and for places without a network. */
  async writeOrderListToStorage({ orderItems }: { orderItems: OrderItem[] }): Promise<void> {
    await this.storage.set(StorageKey.KEY_CURRENT_ORDERITEMLIST, JSON.stringify(orderItems));
  }

  /** Forgets the orders on the device, along with what earlier versions of the app left there. */
  async removeOrderListsFromStorage(): Promise<void> {
    await this.storage.remove(StorageKey.KEY_ARCHIVE_ORDERITEMLIST);
    await this.storage.remove(StorageKey.KEY_CURRENT_ORDERITEMLIST);
  }
}
