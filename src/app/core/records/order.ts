import type { Html } from './common';
import type { EventItem } from './event';
import type { OrderId, OrderItemId } from './ids';
import type { RowTicketLabelType } from './seatplan';

export interface TicketInfo {
  /** "PUBLICTRANSPORTTICKET" marks the ticket for the way to the venue. */
  type?: string;
  info: string;
}

export interface Ticket {
  ticketId: string;
  cancelled: boolean;
  /** A whole image address (data URL); absent for a ticket without a barcode. */
  barcodeBase64?: string;
  ticketCategory?: string;
  sectionName?: string;
  row?: string | number;
  seat?: string | number;
  seatComment?: string;
  rowTicketLabelType?: RowTicketLabelType;
  freeSeating?: boolean;
  additionalSectionInfo?: string;
  ticketComment?: Html;
  reductionLabel?: string;
  reductionTicketInfo?: Html;
  ticketInfos?: TicketInfo[];
  ticketPrice?: number;
  /** Holds the currency's code, whatever its name says. */
  currencySymbol?: string;
  usedPriceGroup?: string;
  showPriceOnTicket?: boolean;
  /** The ticket is issued to a named person. */
  assignedTicket?: boolean;
  assignedCustomerFirstName?: string;
  assignedCustomerLastName?: string;
}

/** One booked performance of an order. */
export interface OrderItem {
  id: OrderItemId;
  orderId: OrderId;
  /** The order number at the organiser's own ticketing. */
  partnerOrderId?: string | number;
  eventItem: EventItem;
  tickets: Ticket[];
  ticketCount: number;
  customerFirstName?: string;
  customerLastName?: string;
  customerExternalId?: string;
  deliveryOptionPrintActive?: boolean;
  deliveryOptionPhoneActive?: boolean;
  deliveryOptionBoxOfficeActive?: boolean;
  deliveryOptionExternalWalletActive?: boolean;
  /** Replaces the app's own text for this kind of delivery. */
  commentDeliveryOptionPrint?: string;
  commentDeliveryOptionPhone?: string;
  commentDeliveryOptionBoxOffice?: string;
  commentDeliveryOptionExternalWallet?: string;
}

export interface Order {
  orderItems?: OrderItem[];
}

export interface ShareableFile {
  url: string;
  name: string;
}

/** The files that show a ticket to somebody else. */
export interface TicketShareables {
  files: ShareableFile[];
}

/** One of the two lists of booked performances: those to come, or those of the past. */
export interface OrderListState {
  fetching: boolean;
  hasOrders: boolean;
  orderList: OrderItem[];
  offset: number;
  limit: number;
  fetchedAll: boolean;
}

export const ETicketWalletType = { TrueTicket: 'TRUE_TICKET' } as const;
export type ETicketWalletType = (typeof ETicketWalletType)[keyof typeof ETicketWalletType];
