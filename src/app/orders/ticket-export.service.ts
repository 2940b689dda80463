import { Injectable } from '@angular/core';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import type { OrderItem, Ticket } from '@app/core/records';

/** Hands tickets over to the phone: to its calendar, its wallet and its other apps. Follows. */
@Injectable({ providedIn: 'root' })
export class TicketExportService {
  /** Offers a calendar entry for the booked performance. */
  async openICal(orderItem: OrderItem): Promise<void> {
    await Promise.resolve(orderItem);
  }

  /** Puts a ticket into the phone's wallet. */
  async openPassbook(ticketId: Ticket['ticketId'], orderItem: OrderItem): Promise<void> {
    await Promise.resolve([ticketId, orderItem]);
  }

  /** Sends a ticket's files to somebody else, with a link that is made from the given object. */
  async share(
    ticketId: Ticket['ticketId'],
    orderItem: OrderItem,
    branchUniversalObject?: BranchUniversalObject,
  ): Promise<void> {
    await Promise.resolve([ticketId, orderItem, branchUniversalObject]);
  }
}
