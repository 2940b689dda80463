import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import type { OrderItem, OrderItemId, QueryResult } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';

/** Orders and tickets of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class OrderProvider {
  private readonly api = inject(Api);
  private readonly storage = inject(StorageService);

  /** A page of the performances to come, or of those in the archive. */
  fetchOrderList$(page: {
    archive: boolean;
    offset: number;
    limit: number;
  }): Observable<QueryResult<OrderItem>> {
    return this.api.get<QueryResult<OrderItem>>('/order/mytickets', {
      params: page,
      withChannel: true,
      empty: EMPTY_PAGE,
    });
  }

  fetchOrderItem$(id: OrderItemId): Observable<OrderItem> {
    return this.api.get<OrderItem>(`/order/mytickets/${id}`);
  }

  /** Has the confirmation of an order sent again. */
  resendTickets$({ id }: OrderItem): Observable<unknown> {
    return this.api.post(`/order/mytickets/${id}/resend`, {}, { unread: true });
  }

  /** Keeps the orders on the device, for the next start and for places without a network. */
  async writeOrderListToStorage({ orderItems }: { orderItems: OrderItem[] }): Promise<void> {
    await this.storage.set(StorageKey.KEY_CURRENT_ORDERITEMLIST, JSON.stringify(orderItems));
  }

  /** Forgets the orders on the device, along with what earlier versions of the app left there. */
  async removeOrderListsFromStorage(): Promise<void> {
    // Both at once: what is written from now on belongs to the next customer, and stays.
    await Promise.all([
      this.storage.remove(StorageKey.KEY_ARCHIVE_ORDERITEMLIST),
      this.storage.remove(StorageKey.KEY_CURRENT_ORDERITEMLIST),
    ]);
  }
}
