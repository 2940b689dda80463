/*
 * Picks the captions and values of a ticket's details from its order and event, then drops what
 * the edition does not name or the data does not hold.
 */
import type { TicketColumn } from '@app/core/config/saleschannel-config';
import type { OrderItem, Ticket } from '@app/core/records';

interface Column {
  key: TicketColumn;
  /**
   * The last part of a translation key, which can differ from `key`: `order-number` has the
   * caption `ordernumber`.
   */
  caption: string;
  value?: string | number;
}

/** What an edition shows below the barcode, in rows of up to two. One without a value leaves the row to the other. */
export function ticketColumns(order: OrderItem, ticket: Ticket, shown: readonly TicketColumn[]): Column[][] {
  const { partnerName, partnerEmail } = order.eventItem.basicEventInfo;
  // Skips a missing name, so no stray space remains. With neither name the result is empty and the
  // column drops out below.
  const customer = [order.customerFirstName, order.customerLastName].filter(Boolean).join(' ');
  const rows: Column[][] = [
    [
      { key: 'host', caption: 'host', value: partnerName },
      { key: 'contact', caption: 'contact', value: partnerEmail },
    ],
    [
      { key: 'customer-name', caption: 'customer.name', value: customer },
      { key: 'customer-number', caption: 'customer.number', value: order.customerExternalId },
    ],
    [
      { key: 'order-number', caption: 'ordernumber', value: order.partnerOrderId },
      { key: 'ticket-number', caption: 'ticketnumber', value: ticket.ticketId },
    ],
  ];
  // Rows keep the order written above, whatever the order in `shown`. A row that loses both
  // columns disappears.
  return rows
    .map((row) => row.filter(({ key, value }) => shown.includes(key) && value))
    .filter((row) => row.length);
}
