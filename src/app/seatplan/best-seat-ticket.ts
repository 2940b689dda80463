import type { PriceGroupId, PromotionId, TicketCategoryId } from '@app/core/records';

/** A ticket without a seat: the box office chooses the best that is left. */
export interface BestSeatTicket {
  ticketCategoryId: TicketCategoryId;
  priceGroupId: PriceGroupId;
  promotionId?: PromotionId;
}
