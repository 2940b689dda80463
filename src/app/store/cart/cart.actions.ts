import { createAction, props } from '@ngrx/store';
import type {
  PackageId,
  PackageItemId,
  PerformanceId,
  PriceGroupId,
  PromotionId,
  QuotaId,
  SeatId,
  SpecialSeatType,
  TicketCategoryId,
} from '@app/core/records';

/** Either the new number, or one ticket more (true) or less (false). */
type NumberOfTicketsChange = { set: number; increment?: never } | { increment: boolean; set?: never };

export const CartActions = {
  toggle: createAction('[Cart] Toggle'),
  /** With `reset` the seat replaces those chosen before. */
  addFromSeatplan: createAction(
    '[Cart] Add Item Seatplan',
    props<{
      performanceId: PerformanceId;
      seatId: SeatId;
      packageId?: PackageId;
      packageItemId?: PackageItemId;
      reset?: boolean;
      specialSeatType?: SpecialSeatType;
    }>(),
  ),
  addFromBestseat: createAction(
    '[Cart] Add Item Bestseat',
    props<{
      performanceId: PerformanceId;
      sequentialSeatId: string;
      ticketCategoryId: TicketCategoryId;
      priceGroupId: PriceGroupId;
      promotionId?: PromotionId;
      quotaId?: QuotaId;
      packageId?: PackageId;
      packageItemId?: PackageItemId;
    }>(),
  ),
  /** A seat of a package item has no performance id. `reserve` sends the changed reservation at once. */
  remove: createAction(
    '[Cart] Remove Item',
    props<{
      performanceId: PerformanceId | null;
      seatId: SeatId;
      reserve: boolean;
      isBookable: boolean;
      packageId?: PackageId;
      packageItemId?: PackageItemId;
    }>(),
  ),
  update: createAction(
    '[Cart] Update Item',
    props<{
      performanceId: PerformanceId;
      seatId: SeatId;
      discounts: { priceRuleGroupId: PriceGroupId; promotionId: PromotionId | null };
      reserve: boolean;
      isBookable: boolean;
    }>(),
  ),
  updateNumberOfTickets: createAction(
    '[Cart] Update Number of People',
    props<{ performanceId: PerformanceId } & NumberOfTicketsChange>(),
  ),
  setMaxTicketInCart: createAction(
    '[Cart] Set Max Ticket Number',
    props<{ performanceId: PerformanceId; maxTicketsInCart: number }>(),
  ),
};
