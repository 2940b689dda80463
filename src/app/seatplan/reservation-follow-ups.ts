import type { Action } from '@ngrx/store';
import type {
  ApplicabilityFailReason,
  PerformanceId,
  PerformanceReservation,
  PerformanceReservationState,
  Promotion,
  PromotionId,
  SeatReservation,
} from '@app/core/records';
import { PromotionErrorCode, PromotionPosition } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PromotionActions } from '@app/store/prices/promotion.actions';
import { keyOfChoice, regularPrice } from './discounts';
import { removePromotionInfo } from './seat-reservation';

/** An answer of the back end to a price simulation, to a reservation, or to neither of the two. */
export interface ReservationAnswer {
  performanceId: PerformanceId;
  performanceReservation: PerformanceReservationState;
  /** The promotions that are known for the performance, whatever their quota. */
  promotions: Promotion[];
  /** A cheaper version of the same seats may be taken unasked. */
  checkForAlternatives: boolean;
  simulate?: boolean;
  reserve?: boolean;
}

/** What the app does next without being asked. Everything but "accept" sends seats again. */
export interface FollowUp {
  kind:
    | 'accept'
    | 'repeat'
    | 'take former prices'
    | 'take regular prices'
    | 'leave out new seats'
    | 'return to previous'
    | 'take alternative';
  reservation: PerformanceReservation;
}

/** A discount does not apply to the seat or to the reservation. */
export const isRefused = ({
  applicabilityFailReasons,
}: Pick<SeatReservation, 'applicabilityFailReasons'>): boolean => !!applicabilityFailReasons?.length;

/** The promotion has been booked as often as the performance allows. */
const isUsedUp = (reason: ApplicabilityFailReason) =>
  reason === PromotionErrorCode.TOO_MANY_EXECUTIONS_FOR_SEAT_LOAD ||
  reason === PromotionErrorCode.TOO_MANY_PERFORMANCE_EXECUTIONS;

/** The seat is in no reduced price group. It may have a promotion all the same. */
export const isAtDefaultPrice = ({ priceRuleGroupId, defaultPriceRuleGroupId }: SeatReservation): boolean =>
  priceRuleGroupId === defaultPriceRuleGroupId;

/** Undefined for one that nobody can pick: it comes from an offer that the app has taken by itself. */
export const pickedPromotionOf = ({ promotionId, promotionPosition }: SeatReservation) =>
  (promotionPosition !== PromotionPosition.HIDDEN && promotionId) || undefined;

/**
 * Whether the customer keeps every discount that they have picked. A promotion that the offer has as well may come from
 * an earlier one, which the app took for fewer seats.
 */
const leavesDiscounts = (offer: PerformanceReservation, { seatReservations }: PerformanceReservation) =>
  seatReservations.every(
    (seat) =>
      isAtDefaultPrice(seat) &&
      (!pickedPromotionOf(seat) ||
        offer.seatReservations.some(
          ({ externalId, promotionId }) => externalId === seat.externalId && promotionId === seat.promotionId,
        )),
  );

/**
 * `sent` is what the app has tried on its own since the user's last change: it does nothing twice, as that could go on for
 * ever.
 */
export function followUpOf(
  { selected, previous, alternatives }: PerformanceReservationState,
  { checkForAlternatives, simulate }: Pick<ReservationAnswer, 'checkForAlternatives' | 'simulate'>,
  sent: readonly FollowUp['kind'][] = [],
): FollowUp | undefined {
  if (!selected) return undefined;
  const isNext = ({ kind }: FollowUp) => !sent.includes(kind);
  if (selected.applicabilityFailReasons?.includes(PromotionErrorCode.EMPTY_PROMOTION_CODE)) {
    return [{ kind: 'repeat', reservation: selected } as const].find(isNext);
  }
  const hasFailed = isRefused(selected) || selected.seatReservations.some(isRefused);
  const retreat = hasFailed && giveWay(selected, previous, simulate).find(isNext);
  if (retreat) return retreat;
  if (hasFailed && previous) return undefined;

  const alternative = checkForAlternatives && alternatives.first();
  if (alternative && !selected.promotionId && leavesDiscounts(alternative, selected)) {
    const offer: FollowUp = { kind: 'take alternative', reservation: alternative };
    if (isNext(offer)) return offer;
  }
  return hasFailed ? undefined : { kind: 'accept', reservation: selected };
}

/**
 * What to send in place of refused seats, one after the other. The seats stay as long as their prices may be to blame, and
 * the newest discounts go first. One that only wants more tickets waits for them while seats are being chosen.
 */
function giveWay(
  selected: PerformanceReservation,
  previous?: PerformanceReservation,
  isChoosing = false,
): FollowUp[] {
  const formerOf = ({ externalId }: SeatReservation) =>
    previous?.seatReservations.find((seat) => seat.externalId === externalId && !seat.gapSeat);
  const isWaiting = (seat: SeatReservation) =>
    isChoosing && wantsCompany(seat) && !isSameTicket(seat, formerOf(seat));
  const refused = selected.seatReservations.filter((seat) => isRefused(seat) && !isWaiting(seat));
  if (refused.isEmpty() && !(previous && isRefused(selected))) return [];

  const sell = (kind: FollowUp['kind'], price: (seat: SeatReservation) => SeatReservation): FollowUp[] => {
    const seatReservations = selected.seatReservations.map((seat) => {
      if (!refused.includes(seat)) return seat;
      const other = price(seat);
      return isSameTicket(seat, other) && !hasLostDiscount(seat) ? seat : other;
    });
    const hasChanged = !seatReservations.equals(selected.seatReservations);
    return hasChanged ? [{ kind, reservation: { ...selected, seatReservations } }] : [];
  };
  const rest = selected.seatReservations.filter((seat) => !refused.includes(seat) || formerOf(seat));
  // A gap rule lets no single seat out of its block.
  const canLeaveOut =
    previous && isChoosing && !selected.seatGapConfiguration && rest.size < selected.seatReservations.size;
  return [
    ...sell('take former prices', (seat) => formerOf(seat) ?? atRegularPrice(seat)),
    ...sell('take regular prices', atRegularPrice),
    ...(canLeaveOut
      ? [{ kind: 'leave out new seats', reservation: { ...selected, seatReservations: rest } } as const]
      : []),
    ...(previous ? [{ kind: 'return to previous', reservation: previous } as const] : []),
  ];
}

/** Whether both are for the same price and for the same person. */
const isSameTicket = (seat: SeatReservation, other?: SeatReservation) =>
  !!other &&
  keyOfChoice(seat) === keyOfChoice(other) &&
  seat.assignedUser?.userEmail === other.assignedUser?.userEmail;

/**
 * An answer may refuse a discount and take it away at once. The seat then has its regular price, and only needs to be sent
 * again. Only a companion seat is refused at any price.
 */
const hasLostDiscount = (seat: SeatReservation) =>
  !seat.promotionId &&
  isAtDefaultPrice(seat) &&
  !seat.applicabilityFailReasons?.includes('INSUFFICIENT_REQUIRED_SEATS');

const wantsCompany = (seat: SeatReservation) =>
  !!pickedPromotionOf(seat) && !!seat.applicabilityFailReasons?.every((code) => code.startsWith('TOO_FEW'));

const atRegularPrice = (seat: SeatReservation): SeatReservation => ({
  ...removePromotionInfo(seat),
  ...regularPrice(seat),
  priceRuleGroupLabel: undefined,
  promotionPosition: undefined,
  applicabilityFailReasons: undefined,
  assignedUser: undefined,
  executedPriceBrutto: seat.defaultPriceBrutto ?? seat.executedPriceBrutto,
});

/** A fetched reservation is only looked at: no seats are sent after it. */
export function toAction(
  { kind, reservation: performanceReservation }: FollowUp,
  { performanceId, simulate, reserve }: ReservationAnswer,
  uuid: string,
): Action | undefined {
  if (kind === 'accept') {
    return PerformanceReservationActions.setPreviousReservation({ performanceId, performanceReservation });
  }
  const checkForAlternatives = kind !== 'take alternative';
  const request = { performanceId, performanceReservation, checkForAlternatives, uuid };
  if (simulate) return PerformanceReservationActions.simulatePrice(request);
  if (!reserve) return undefined;
  return PerformanceReservationActions.reserve({
    ...request,
    isBookable: false,
    navigation: { redirectUrl: null },
  });
}

/** When the user's former seats come back, so does their number, where it decides how many are chosen next. */
export function restoreNumber(
  { kind, reservation: { seatReservations, seatGapConfiguration } }: FollowUp,
  performanceId: PerformanceId,
): Action[] {
  const set = seatReservations.count(({ gapSeat }) => !gapSeat);
  return kind === 'return to previous' && seatGapConfiguration && set
    ? [CartActions.updateNumberOfTickets({ performanceId, set })]
    : [];
}

/**
 * Appends actions that forget promotions which are over, and ask for those that the app doesn't know yet. Hidden ones are
 * asked for every time.
 */
export function updatePromotions(
  { selected, alternatives }: PerformanceReservationState,
  promotions: Promotion[],
  actions: Action[],
): Action[] {
  if (!selected) return actions;
  const { eventId } = selected;
  const performanceId = String(selected.performanceId);
  const known = new Set(promotions.map(({ id }) => id));
  const over = new Set<PromotionId>();

  for (const { promotionId, applicabilityFailReasons: reasons } of [...selected.seatReservations, selected]) {
    if (!promotionId || !reasons) continue;
    if (reasons.includes(PromotionErrorCode.PROMOTION_NOT_ACTIVE)) {
      over.add(promotionId);
      actions.push(EventsActions.removePromotionAndTriplets({ promotionId, eventId }));
    }
    if (reasons.some(isUsedUp)) {
      actions.push(
        EventsActions.removePerformancePromotionEventTriplet({ promotionId, eventId, performanceId }),
      );
    }
  }

  const promotionIds = new Set<PromotionId>();
  for (const reservation of [selected, ...alternatives]) {
    for (const { promotionId, promotionPosition } of [reservation, ...reservation.seatReservations]) {
      if (!promotionId || over.has(promotionId)) continue;
      if (promotionPosition === PromotionPosition.HIDDEN || !known.has(promotionId)) {
        promotionIds.add(promotionId);
      }
    }
  }
  if (promotionIds.size) {
    actions.push(PromotionActions.fetch({ performanceId, eventId, promotionIds: [...promotionIds] }));
  }
  return actions;
}
