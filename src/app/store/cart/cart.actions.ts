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

/** Under a gap rule a ticket that is given back leaves another block behind, without the discount of that ticket. */
interface GivenBack {
  givenBackSeatId?: SeatId;
}

/** `reserve` sends the changed reservation at once, `isBookable` asks afterwards whether it can be paid. */
interface Checkout {
  reserve?: boolean;
  isBookable?: boolean;
}

export const CartActions = {
  toggle: createAction('[Cart] Toggle'),
  /** With `reset` the seat replaces those chosen before. */
  addFromSeatplan: createAction(
    '[Cart] Add Item Seatplan',
    props<
      Checkout &
        GivenBack & {
          performanceId: PerformanceId;
          seatId: SeatId;
          packageId?: PackageId;
          packageItemId?: PackageItemId;
          reset?: boolean;
          specialSeatType?: SpecialSeatType;
        }
    >(),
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
  /** A seat of a package item has no performance id. */
  remove: createAction(
    '[Cart] Remove Item',
    props<
      Required<Checkout> & {
        performanceId: PerformanceId | null;
        seatId: SeatId;
        packageId?: PackageId;
        packageItemId?: PackageItemId;
      }
    >(),
  ),
  update: createAction(
    '[Cart] Update Item',
    props<
      Required<Checkout> & {
        performanceId: PerformanceId;
        seatId: SeatId;
        discounts: { priceRuleGroupId: PriceGroupId; promotionId: PromotionId | null };
      }
    >(),
  ),
  updateNumberOfTickets: createAction(
    '[Cart] Update Number of People',
    props<Checkout & GivenBack & NumberOfTicketsChange & { performanceId: PerformanceId }>(),
  ),
  setMaxTicketInCart: createAction(
    '[Cart] Set Max Ticket Number',
    props<{ performanceId: PerformanceId; maxTicketsInCart: number }>(),
  ),
};
