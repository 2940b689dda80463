/**
 * Ids as the back end sends them. Performance and seat ids are texts, all others numbers; the two never compare
 * equal, so a route parameter is converted once, by the page that reads it.
 */
export type PerformanceId = string;
export type SeatId = string;

export type EventId = number;
export type PromotionId = number;
export type QuotaId = number;
export type TicketCategoryId = number;
export type PriceGroupId = number;
export type HostId = number;
export type PackageId = number;
export type PackageItemId = number;
export type QueryItemId = number;
export type RegionId = number;
export type SubscriptionId = number;
export type UserId = number;
export type PartnerId = number;
export type OrderId = number;
export type OrderItemId = number;
export type SectorId = number;
export type PreOrderId = number;
export type CreditId = number;
export type MessageId = number;

/** Stands for the seats outside every quota. */
export const NO_QUOTA: QuotaId = -1;
