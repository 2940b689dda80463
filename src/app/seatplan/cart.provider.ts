/*
 * Works out which store actions follow from a cart action, and at what price each seat is sold.
 * Single seats are looked up on the plan, priced, given their promotion and added to a reservation
 * or a package. Under a gap rule a change of seat or number leads to a whole new block instead,
 * and the held tickets pass their discounts on to it. A removal or a change of number comes back
 * as addFromSeatplan around the seed seat, so these methods call each other through the store.
 * State is read from the store at each call; the provider keeps none between calls.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import type {
  PackageId,
  PerformanceId,
  PriceGroup,
  PriceGroupId,
  PromotionId,
  QuotaId,
  Seat,
  SeatGapConfiguration,
  SeatId,
  SeatReservation,
  TicketCategoryId,
} from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { injectRead } from '@app/store/inject-read';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { isOtherDiscount, sizeOfBlock, takeBlock, ticketsToReplace } from './gap-block';
import { GapSeatsProvider } from './gap-seats.provider';
import { PromotionProvider } from './promotion.provider';
import { isAtDefaultPrice, pickedPromotionOf } from './reservation-follow-ups';
import { extractDataFromSeat, removePromotionInfo, withPrice, withPromotion } from './seat-reservation';
import { SeatplanProvider } from './seatplan.provider';

/**
 * The payload type of a cart action, looked up by the name of its creator, so that the handlers
 * follow the definitions of the actions.
 */
type CartAction<Member extends keyof typeof CartActions> = ReturnType<(typeof CartActions)[Member]>;

/** On what terms a seat is sold. */
interface Offer {
  performanceId: PerformanceId;
  packageId?: PackageId;
  /**
   * NO_QUOTA and a missing value are different inputs: packages are priced with the former, while
   * a missing one is passed on to the selectors as it is.
   */
  quotaId?: QuotaId;
  priceGroupId: PriceGroupId;
  /**
   * Null and undefined both sell the seat without a promotion.
   */
  promotionId?: PromotionId | null;
  /** Some promotions are for certain seats only. */
  seatId?: SeatId;
}

/**
 * A field left out means the seat's own price group, or no promotion.
 */
type Discount = Partial<Pick<Offer, 'priceGroupId' | 'promotionId'>>;

/** Turns chosen seats into seats of the reservation. */
@Injectable({ providedIn: 'root' })
export class CartProvider {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly rollbar = inject(rollbar);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly seatplanProvider = inject(SeatplanProvider);
  private readonly promotionProvider = inject(PromotionProvider);
  private readonly gapSeatsProvider = inject(GapSeatsProvider);
  private readonly seatColor = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.seatplan?.overrideSeatColor;

  /** Under a gap rule another number of tickets needs another block, around the same seat. */
  updateNumberOfTickets({
    performanceId,
    set,
    reserve,
    isBookable,
    givenBackSeatId,
  }: CartAction<'updateNumberOfTickets'>): Action[] {
    // An action with a set number merely corrects the count, as keepNumber does. Choosing a block
    // for it would fail again and send the next correction, without end. With no seed there is
    // nothing to choose seats around.
    const seatId = this.findSeed(performanceId);
    return set || !seatId
      ? []
      : [CartActions.addFromSeatplan({ performanceId, seatId, reserve, isBookable, givenBackSeatId })];
  }

  addFromSeatplan(action: CartAction<'addFromSeatplan'>): Action[] {
    const { performanceId, packageId, seatId, reset, reserve, isBookable } = action;
    // Finds nothing while the sector of the seat isn't loaded, so every path below has to cope
    // with a missing seat.
    const seat = this.seatplanProvider.getSeatById(seatId);
    // The rule belongs to the reservation of single tickets.
    const gapRule = packageId ? undefined : this.readGapRule(performanceId);
    // The number of tickets in the store has already changed by the time this runs. Under a gap
    // rule it must be set back if the seat is missing; for a single seat nothing has to be undone.
    if (!seat) return gapRule ? this.keepNumber(performanceId) : [];
    if (gapRule) return this.addBlock(action, seat, gapRule);
    return [
      SeatplanActions.addReservationToSector({ seatId, sectorId: seat.sectorId }),
      addItem(action, this.toSeatReservation(seat, action), { reset, reserve, isBookable }),
    ];
  }

  /** The ticket that a tap on the seat adds. */
  offerSeat(performanceId: PerformanceId, seatId: SeatId): SeatReservation | undefined {
    // Sells the seat in the same way as a real tap, including the highlighted discount, but
    // returns the ticket without adding it. If prices are missing, it still dispatches a fetch for
    // them.
    const seat = this.seatplanProvider.getSeatById(seatId);
    return seat && this.toSeatReservation(seat, { performanceId });
  }

  addFromBestseat(action: CartAction<'addFromBestseat'>): Action[] {
    const { performanceId, packageId, ticketCategoryId, priceGroupId, promotionId } = action;
    // The quota named by the action goes first, then the one the user has selected.
    const quotaId = action.quotaId ?? this.read(QuotaSelectors.selectSelectedQuotaId(performanceId));
    // The box office picks the place later, so the sequential id stands in for the seat. For the
    // same reason the offer has no seat id, and no sector is marked.
    const seatReservation = {
      externalId: action.sequentialSeatId,
      ticketCategoryId,
      priceRuleGroupId: priceGroupId,
      promotionId,
    };
    const offer = { performanceId, packageId, quotaId, priceGroupId, promotionId };
    return [addItem(action, this.sell(seatReservation, offer))];
  }

  /**
   * Under a gap rule no seat can leave its block: a new block with one ticket less takes its place. Seats that the box
   * office chooses are in no block.
   */
  remove(action: CartAction<'remove'>): Action[] {
    const { performanceId, packageId, packageItemId, seatId, reserve, isBookable } = action;
    // All three must hold: a performance, a rule on its reservation, and seats chosen on the plan
    // now open. Otherwise the single seat is taken out.
    if (performanceId && this.readGapRule(performanceId) && this.isOnPlan(performanceId)) {
      // The action lowers the number in the store, and updateNumberOfTickets then asks for the
      // smaller block. The seat id travels along so that its ticket is the one dropped, and not
      // simply the last. Giving back A1 of A1 and A2 keeps the discount of A2.
      const change = { performanceId, increment: false, reserve, isBookable, givenBackSeatId: seatId };
      return [CartActions.updateNumberOfTickets(change)];
    }
    const actions: Action[] = [];
    // Compared with undefined, so that an item id of 0 still counts as an item.
    if (packageId && packageItemId !== undefined) {
      actions.push(PackageReservationActions.removeItem({ packageId, packageItemId, seatId }));
    } else if (performanceId) {
      actions.push(PerformanceReservationActions.removeItem({ performanceId, seatId, reserve, isBookable }));
    }
    // A seat from the box office, or one whose sector isn't loaded, has no mark on the plan to
    // take away.
    const seat = this.seatplanProvider.getSeatById(seatId);
    if (seat) actions.push(SeatplanActions.removeReservationFromSector({ seatId, sectorId: seat.sectorId }));
    return actions;
  }

  update({ performanceId, seatId, discounts, reserve, isBookable }: CartAction<'update'>): Action[] {
    const selected = this.read(PerformanceReservationSelectors.selectSelected(performanceId));
    // The reservation can be gone by the time a ticket is edited. The change is then dropped, and
    // the fetch brings the current state.
    if (!selected) {
      void this.errorProvider.presentErrorAlert('error-alert.try-again');
      const quotaId = this.read(QuotaSelectors.selectSelectedQuotaId(performanceId));
      return [PerformanceReservationActions.fetch({ performanceId, quotaId })];
    }
    const seat = selected.seatReservations.find(({ externalId }) => externalId === seatId);
    // A seat that has left the reservation in the meantime changes nothing.
    if (!seat) return [];
    // The old promotion is stripped first. If the new one doesn't apply to the seat, its fields
    // would otherwise stay next to the new price.
    const seatReservation = this.sell(
      { ...removePromotionInfo(seat), ...discounts },
      {
        performanceId,
        quotaId: selected.quotaId ?? NO_QUOTA,
        priceGroupId: discounts.priceRuleGroupId,
        promotionId: discounts.promotionId,
        seatId,
      },
    );
    return [
      PerformanceReservationActions.updateItem({ performanceId, seatReservation, reserve, isBookable }),
    ];
  }

  /** Adds what the seat costs in a price group, and in which others it could be had. */
  addAdditionalInfo({
    performanceId,
    packageId,
    seatReservation,
    priceGroupId,
    quotaId,
  }: Offer & { seatReservation: SeatReservation }): SeatReservation {
    const priceGroup = this.read(
      PricesSelectors.selectPriceGroupById(performanceId, priceGroupId, quotaId, packageId),
    );
    const defaultPriceGroup = this.read(
      PricesSelectors.selectDefaultPriceGroup(performanceId, quotaId, packageId),
    );
    // Both groups are needed, one for the price and one to compare it with. Without them the seat
    // is kept unpriced, so that the tap isn't lost.
    if (!priceGroup || !defaultPriceGroup) {
      this.rollbar.error('No price group found', {
        performanceId,
        seatReservation,
        hasPriceGroup: !!priceGroup,
        hasDefaultPriceGroup: !!defaultPriceGroup,
      });
      // Dispatched directly, because this method returns a seat and has no list of actions to add
      // to.
      this.store.dispatch(PricesActions.fetch({ performanceId, packageId, quotaId }));
      return seatReservation;
    }
    return withPrice(seatReservation, {
      priceGroup,
      defaultPriceGroup,
      validPriceGroups: this.getValidPriceGroups(
        performanceId,
        seatReservation.ticketCategoryId,
        quotaId,
        packageId,
      ),
      color: this.seatColor,
    });
  }

  /** The price groups that sell a ticket category. */
  getValidPriceGroups(
    performanceId: PerformanceId,
    ticketCategoryId: TicketCategoryId,
    quotaId?: QuotaId,
    packageId?: PackageId,
  ): PriceGroup[] {
    // A group counts if at least one of its prices is for the category. A group that sells
    // category 200 alone is left out for a seat of category 100.
    return this.read(
      PricesSelectors.selectAllPriceGroupsForPerformance(performanceId, quotaId, packageId),
    ).filter(({ ticketPrices }) => ticketPrices.some((price) => price.ticketCategoryId === ticketCategoryId));
  }

  /** A promotion that doesn't apply to the seat changes nothing. */
  addPromotionInfo({
    seatReservation,
    promotionId,
    performanceId,
    quotaId,
    seatId,
  }: Omit<Offer, 'priceGroupId'> & {
    seatReservation: SeatReservation;
    /**
     * Required here, unlike in Offer: sell calls this only when there is a promotion to apply.
     */
    promotionId: PromotionId;
  }): SeatReservation {
    const { ticketCategoryId } = seatReservation;
    // The provider is asked with the category, the quota and the seat, and no result means that
    // the promotion doesn't apply. The price group looked up below is then ignored.
    const promotion = this.promotionProvider.getPromotion({
      promotionId,
      performanceId,
      quotaId,
      ticketCategoryId,
      seatId,
    });
    const priceGroup = this.read(
      PricesSelectors.selectPromotionPriceGroup(performanceId, promotionId, quotaId),
    );
    return promotion ? withPromotion(seatReservation, promotion, priceGroup) : seatReservation;
  }

  /**
   * Callers that pass no discount sell at the highlighted one. A caller that passes an object,
   * even with empty fields, switches the highlight off, as replaceTicket does to keep a ticket's
   * own terms.
   */
  private toSeatReservation(
    seat: Seat,
    {
      performanceId,
      packageId,
      specialSeatType,
    }: Pick<CartAction<'addFromSeatplan'>, 'performanceId' | 'packageId' | 'specialSeatType'>,
    { priceGroupId, promotionId }: Discount = this.shownDiscount(performanceId),
  ): SeatReservation {
    // Packages are priced without a quota, whichever one the user has selected.
    const quotaId = packageId ? NO_QUOTA : this.read(QuotaSelectors.selectSelectedQuotaId(performanceId));
    // Not every price group sells every category.
    const priceGroup = this.getValidPriceGroups(
      performanceId,
      seat.ticketCategoryId,
      quotaId,
      packageId,
    ).find(({ id }) => id === priceGroupId);
    // A wanted group that doesn't sell the category was not found above, so the seat falls back to
    // its own group. With group 13 selling category 200 only, a seat of category 100 and group 10
    // is sold at 10.
    return this.sell(
      { ...extractDataFromSeat(seat), specialSeatType },
      {
        performanceId,
        packageId,
        quotaId,
        priceGroupId: priceGroup?.id ?? seat.priceGroupId,
        promotionId,
        seatId: seat.id,
      },
    );
  }

  /** The discount that the user has asked to see seats for. A price group of another quota doesn't count. */
  private shownDiscount(performanceId: PerformanceId): Discount {
    const { highlightSeatsWithPriceGroupId, highlightSeatsWithPromotionId } = this.read(
      CartSelectors.selectCartPreferences(performanceId),
    );
    const quotaId = this.read(QuotaSelectors.selectSelectedQuotaId(performanceId));
    // Searched among the groups of the selected quota, so a highlight left over from another quota
    // gives undefined.
    const priceGroupId = this.read(
      PricesSelectors.selectAllPriceGroupsForPerformance(performanceId, quotaId),
    ).find(({ id }) => id === highlightSeatsWithPriceGroupId)?.id;
    const promotion = this.read(PromotionSelectors.selectPromotionsForPerformance(performanceId)).find(
      ({ id }) => id === highlightSeatsWithPromotionId,
    );
    // Highlighting a promotion that isn't preselectable shows its seats but doesn't sell them at
    // it.
    return { priceGroupId, promotionId: promotion?.preselectable ? promotion.id : undefined };
  }

  /**
   * The price comes first, because the promotion is laid over the priced seat. If it doesn't
   * apply, the price of the group stands.
   */
  private sell(seatReservation: SeatReservation, { promotionId, ...offer }: Offer): SeatReservation {
    const priced = this.addAdditionalInfo({ seatReservation, ...offer });
    return promotionId ? this.addPromotionInfo({ seatReservation: priced, promotionId, ...offer }) : priced;
  }

  private addBlock(
    action: CartAction<'addFromSeatplan'>,
    seat: Seat,
    gapRule: SeatGapConfiguration,
  ): Action[] {
    const { performanceId } = action;
    const preferences = this.read(CartSelectors.selectCartPreferences(performanceId));
    // Three outcomes are told apart below: a refusal with a reason empties the reservation, no
    // usable seats keep the old block and its number, and seats replace the block.
    const answer = this.gapSeatsProvider.chooseSeats(
      performanceId,
      seat,
      sizeOfBlock(gapRule, preferences),
      gapRule.seatSelectionValidation,
    );
    if (answer?.errorMessage) return [PerformanceReservationActions.removeAllSeats({ performanceId })];
    const places = answer?.seats ?? [];
    // Gap seats stay free and are no tickets, so three places with one gap count as two.
    const size = places.filter(({ gapSeat }) => !gapSeat).length;
    if (!size) return this.keepNumber(performanceId);

    const held = this.heldTickets(performanceId);
    // A change of number comes in with the seed itself and so isn't a move, unless findSeed had to
    // fall back to another seat.
    const isMoved = action.seatId !== preferences.seedSeatId;
    // Moving the block while another discount is highlighted sells all of it at that discount. In
    // the other cases the held tickets keep theirs, less the one given back.
    const replaced =
      isMoved && isOtherDiscount(this.shownDiscount(performanceId), held)
        ? []
        : ticketsToReplace(held, size, action.givenBackSeatId);
    // Tickets are handed out in the order of the places, and gap seats take none. With tickets a
    // and b and the places sold, gap, sold, sold, the result is a, free, b and a new ticket. shift
    // empties the list, which is harmless to the store because heldTickets builds a new array at
    // each call.
    const block = places.map(({ seat: chosen, gapSeat }) => {
      const ticket = gapSeat ? undefined : replaced.shift();
      return {
        ...(ticket ? this.replaceTicket(ticket, chosen, action) : this.toSeatReservation(chosen, action)),
        gapSeat,
      };
    });
    return takeBlock(action, block, gapRule, preferences);
  }

  /** Passes a ticket's discount and its holder on to another seat, as far as the discount applies there. */
  private replaceTicket(
    ticket: SeatReservation,
    seat: Seat,
    action: CartAction<'addFromSeatplan'>,
  ): SeatReservation {
    const promotionId = pickedPromotionOf(ticket);
    // A ticket at the default price takes the group of its new seat, since that seat may be in
    // another category. A chosen price group is passed on and dropped if it doesn't sell there.
    const sold = this.toSeatReservation(seat, action, {
      priceGroupId: isAtDefaultPrice(ticket) ? undefined : ticket.priceRuleGroupId,
      promotionId,
    });
    const { contact, refusedContact, assignedUser } = ticket;
    // Contact and assigned user move along only if the promotion comes out the same on the new
    // seat. If it doesn't apply there, the ticket starts without a holder.
    return sold.promotionId === promotionId ? { ...sold, contact, refusedContact, assignedUser } : sold;
  }

  /** Sets the number of people back to that of the tickets, when no seats could be chosen for another one. */
  private keepNumber(performanceId: PerformanceId): Action[] {
    // With no tickets held there is no number to go back to. Otherwise the set field makes
    // updateNumberOfTickets return nothing, which ends the round.
    const set = this.heldTickets(performanceId).length;
    return set ? [CartActions.updateNumberOfTickets({ performanceId, set })] : [];
  }

  private heldTickets(performanceId: PerformanceId): SeatReservation[] {
    return this.heldSeats(performanceId).filter(({ gapSeat }) => !gapSeat);
  }

  private heldSeats(performanceId: PerformanceId): SeatReservation[] {
    // Copies the seats into an array, which is empty when there is no reservation.
    return [...(this.read(PerformanceReservationSelectors.selectSeatReservations(performanceId)) ?? [])];
  }

  /** The seat that others are chosen around. A block that was refused may have taken it along. */
  private findSeed(performanceId: PerformanceId): SeatId | undefined {
    const { seedSeatId } = this.read(CartSelectors.selectCartPreferences(performanceId));
    // Gap seats count as held too, since the tapped seat may have ended up as the free one of its
    // block.
    const isHeld = this.heldSeats(performanceId).some(({ externalId }) => externalId === seedSeatId);
    const [first] = this.heldTickets(performanceId);
    // If the seed is no longer held, the first ticket takes its place. While nothing is held, the
    // seed stays as it is, and without a seed the answer is undefined even if tickets are held.
    return seedSeatId && !isHeld && first ? first.externalId : seedSeatId;
  }

  /** Whether the seats were chosen on the open plan. Their sector may still be loading. */
  private isOnPlan(performanceId: PerformanceId): boolean {
    // Compares the performance of the plan instead of looking up the seats, so it also holds
    // before they have loaded. Box-office tickets leave no seed and give false.
    return (
      !!this.findSeed(performanceId) && this.read(SeatplanSelectors.selectPerformanceId) === performanceId
    );
  }

  private readGapRule(performanceId: PerformanceId): SeatGapConfiguration | undefined {
    return this.read(PerformanceReservationSelectors.selectSelected(performanceId))?.seatGapConfiguration;
  }
}

function addItem(
  { performanceId, packageId, packageItemId }: CartAction<'addFromSeatplan' | 'addFromBestseat'>,
  seatReservation: SeatReservation,
  options?: Pick<CartAction<'addFromSeatplan'>, 'reset' | 'reserve' | 'isBookable'>,
): Action {
  // Both package ids are needed to reach the package. The reset, reserve and bookability options
  // apply to the performance reservation alone and aren't passed to a package.
  return packageId && packageItemId !== undefined
    ? PackageReservationActions.addItem({ packageId, packageItemId, seatReservation })
    : PerformanceReservationActions.addItem({
        performanceId,
        seatReservations: [seatReservation],
        ...options,
      });
}
