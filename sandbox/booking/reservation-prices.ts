/*
 * Works out what a selection of tickets costs on one date. priceTickets collects the price groups
 * of the quota, the promotions and the seats, then sends the tickets through priceTicket, which
 * starts from the list price and puts a promotion on top if it holds. The bill and the total are
 * made from the result. Nothing is stored here: unknown quotas, seats, promotions and prices
 * throw, while a promotion that doesn't hold is only noted on the ticket.
 */
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type {
  CartLineItem,
  PriceGroup,
  PromotionId,
  Seat,
  SeatReservation,
  SubscriptionId,
  TicketCategoryId,
} from '../../src/app/core/records/index.ts';
import { PriceGroupType } from '../../src/app/core/records/price.ts';
import { PromotionPosition } from '../../src/app/core/records/promotion.ts';
import { NotBookableReason } from '../../src/app/core/records/refusals.ts';
import { activeMemberships } from '../account/accounts.ts';
import { contactForm } from '../account/contacts.ts';
import { customerValuesForm } from '../account/customer-values.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { allPromotionsOf } from '../season/on-offer.ts';
import type { ShowDate } from '../season/production.ts';
import type { PromotionOffer } from '../season/promotions.ts';
import { toPriceGroups } from '../season/records/prices.ts';
import { notFound } from '../server/errors.ts';
import type { State } from '../server/state.ts';
import { describeHolder } from './companions.ts';
import type { Reservation, Selection, Ticket } from './reservation-input.ts';
import { withoutGaps } from './reservation-input.ts';
import { toLineItems } from './reservation-lines.ts';
import type { Viewer } from './seats.ts';
import { seatsOf } from './seats.ts';

/**
 * The total and the lines are declared as required here, so callers can compare totals without
 * checking for undefined.
 */
interface PricedReservation extends Reservation {
  executedPriceBrutto: number;
  lineItems: CartLineItem[];
}

/** What decides the price of a ticket, beside the ticket. */
interface Sale {
  language: Language;
  /**
   * Already narrowed to the quota of the selection, so a price from another quota can't be picked
   * by its id.
   */
  groups: PriceGroup[];
  offers: PromotionOffer[];
  /** All that are bought together. */
  tickets: Ticket[];
}

/** Whether the box office is to choose the seat: the app then sends one or two digits, which are no seat's id. */
export const isLeftToUs = ({ externalId }: Pick<Ticket, 'externalId'>) => /^\d{1,2}$/.test(externalId);

/** What the tickets cost somebody, and what stands in the way of booking them. */
export function priceTickets(
  state: State,
  { language, account }: Viewer,
  date: ShowDate,
  { quotaId, tickets, refusedContact }: Selection,
): PricedReservation {
  const { production } = date;
  const memberships = activeMemberships(account);
  const offers = allPromotionsOf(date);
  // Promotions are looked up in these groups too, so one without a group in this quota ends up
  // without a price.
  const groups = toPriceGroups(date, language, memberships, offers).filter(
    (group) => group.quotaId === quotaId,
  );
  if (!groups.length) throw notFound(`The performance ${date.id} has no quota ${quotaId}.`);

  // Keyed by seat id, which is what a ticket sends as externalId. An id that isn't among the seats
  // of this quota finds nothing, and priceTicket then throws.
  const seats = new Map(
    seatsOf(state, date, { language, account, quotaId }).map((seat) => [seat.id, seat] as const),
  );
  // Without a promotion, or with an unknown one, no membership is asked of the holder.
  const describe = (email: string, promotionId?: PromotionId | null) => {
    const needed = offers.find(({ id }) => id === promotionId)?.holders ?? [];
    return describeHolder(state, account, email, needed, language);
  };
  const sale: Sale = { language, groups, offers, tickets };
  const seatReservations = tickets.map((ticket) => ({
    ...priceTicket(sale, ticket, seats.get(ticket.externalId)),
    assignedUser: ticket.assignedUser && describe(ticket.assignedUser.userEmail, ticket.promotionId),
  }));
  // Gap seats stay in seatReservations but not on the bill. As the total is the sum of the lines,
  // they cost nothing.
  const lineItems = toLineItems(withoutGaps(seatReservations), language);
  return {
    // One for each customer and date.
    id: Number(`${account?.user.id ?? ''}${date.id}`),
    performanceId: Number(date.id),
    eventId: production.id,
    quotaId,
    seatReservations,
    lineItems,
    executedPriceBrutto: roundToCents(
      lineItems.reduce((sum, { executedSalesPriceBruttoTotal }) => sum + executedSalesPriceBruttoTotal, 0),
    ),
    currency: groups[0].currency,
    freeSeating: production.venue.freeSeating ?? false,
    ...rulesOf(date, language, memberships),
    refusedContact,
  };
}

/** What the date asks of its buyers. */
function rulesOf(date: ShowDate, language: Language, memberships: SubscriptionId[]): Partial<Reservation> {
  const { membersOnly, requiredPromotions, needsConfiguration = false, seatGapConfiguration } = date;
  const { asksForContact } = date;
  // A date without membersOnly is open to everybody. Otherwise one of the listed memberships is
  // enough. The outcome is reported as an error beside the prices instead of being thrown, so the
  // buyer still sees what the tickets would cost.
  const isForOthers = membersOnly && !membersOnly.some((id) => memberships.includes(id));
  return {
    errors: isForOthers ? [NotBookableReason.SUBSCRIPTION_REQUIRED] : undefined,
    requiredPromotions: requiredPromotions?.map(({ id, label }) => ({
      id,
      promotionLabel: inLanguage(label, language),
    })),
    needsConfiguration,
    seatGapConfiguration,
    contactForm:
      asksForContact === 'everybody'
        ? contactForm(language)
        : asksForContact && { ...customerValuesForm(language), perTicket: false, optional: true },
  };
}

function priceTicket(sale: Sale, ticket: Ticket, seat?: Seat): SeatReservation {
  // A ticket without a seat passes only if its id is a placeholder such as "0" or "12".
  if (!seat && !isLeftToUs(ticket)) throw notFound(`There is no seat ${ticket.externalId}.`);
  // The seat is spread last, so its own category replaces the one that was sent, and a buyer can't
  // get a dear seat at the price of a cheaper category. A placeholder has no seat, and keeps the
  // category it came with.
  const regular = atListPrice(sale, { ...ticket, ...(seat && describeSeat(seat, ticket)) });
  if (!ticket.promotionId) return regular;

  const offer = sale.offers.find(({ id }) => id === ticket.promotionId);
  if (!offer) throw notFound(`There is no promotion ${ticket.promotionId} for this performance.`);
  const group = sale.groups.find(({ promotionIds }) => promotionIds?.includes(offer.id));
  // No price is found if the seat is outside the promotion's allocations, if the promotion has no
  // group in this quota, or if its group has no price for the category. All three are reported as
  // NO_TICKETS.
  const price = holdsFor(offer, seat) ? priceIn(group, regular.ticketCategoryId) : undefined;
  const refusal = price ? refusalOf(offer, sale.tickets) : 'NO_TICKETS';
  // Only the executed price changes. The default price stays, which is how the bill knows that it
  // has a higher price to show beside it.
  if (!refusal) {
    return { ...regular, ...describeOffer(offer, sale.language), executedPriceBrutto: price?.price };
  }
  // Nobody has asked for a hidden promotion, so no reason is given when it no longer applies.
  return offer.position === PromotionPosition.HIDDEN
    ? { ...regular, promotionId: undefined }
    : {
        ...regular,
        promotionLabel: inLanguage(offer.label, sale.language),
        applicabilityFailReasons: [refusal],
      };
}

function atListPrice({ groups }: Sale, ticket: SeatReservation): SeatReservation {
  const { ticketCategoryId, priceRuleGroupId } = ticket;
  // Promotion groups can't be chosen by priceRuleGroupId alone, as that would give the reduced
  // price without asking whether the promotion holds.
  const choices = groups.filter(
    (group) => group.type !== PriceGroupType.PromotionPriceGroup && priceIn(group, ticketCategoryId),
  );
  const usual = choices.find(({ defaultPriceGroup }) => defaultPriceGroup);
  const chosen = choices.find(({ id }) => id === priceRuleGroupId);
  // The usual price is kept for comparison, and the chosen one is what gets charged. For a ticket
  // in the default group both are the same.
  const [usualPrice, price] = [usual, chosen].map((group) => priceIn(group, ticketCategoryId));
  // The default group must have a price for the category even when another group is chosen,
  // because defaultPriceBrutto and the colour come from it.
  if (!usual || !usualPrice || !price) {
    throw notFound(`The category ${ticketCategoryId} has no price in the group ${priceRuleGroupId}.`);
  }
  return {
    ...ticket,
    ticketCategoryName: price.ticketCategory,
    defaultPriceRuleGroupId: usual.id,
    priceRuleGroupLabel: chosen === usual ? undefined : price.priceGroupLabel,
    validPriceRuleGroups: choices,
    executedPriceBrutto: price.price,
    defaultPriceBrutto: usualPrice.price,
    fee: price.fee,
    feeInclusive: price.feeInclusive,
    currency: price.currency,
    color: usualPrice.color,
  };
}

const priceIn = (group: PriceGroup | undefined, categoryId: TicketCategoryId) =>
  group?.ticketPrices.find(({ ticketCategoryId }) => ticketCategoryId === categoryId);

/**
 * A promotion without allocations holds for any seat. One that has them needs a known seat, so it
 * doesn't hold for a place that is still left to the box office.
 */
const holdsFor = ({ allocationIds }: PromotionOffer, seat?: Seat) =>
  !allocationIds || allocationIds.some((id) => seat?.seatAllocationIds?.includes(id));

/**
 * The promotion judges the whole purchase and not the single ticket: with three tickets, one of
 * them at this promotion, it is asked with (3, 1). Gap seats count in neither number. A promotion
 * without a refusal function has no such conditions.
 */
function refusalOf({ id, refusal }: PromotionOffer, tickets: Ticket[]) {
  const all = withoutGaps(tickets);
  return refusal?.(all.length, all.filter(({ promotionId }) => promotionId === id).length);
}

/**
 * A row of "-" stands for no row. It becomes undefined here, and toLineItems then names no place
 * for the seat.
 */
const describeSeat = (seat: Seat, ticket: Ticket) => ({
  sectorId: seat.sectorId,
  sectorName: seat.sectorName,
  number: seat.seatNumber,
  row: seat.row === '-' ? undefined : seat.row,
  rowTicketLabelType: seat.rowTicketLabelType,
  comment: seat.comment,
  ticketCategoryId: seat.ticketCategoryId,
  // Where a place is for a wheelchair or for a companion, the buyer says which.
  specialSeatType: ticket.specialSeatType ?? seat.specialSeatType,
});

const describeOffer = ({ label, position, reminder }: PromotionOffer, language: Language) => ({
  promotionLabel: inLanguage(label, language),
  promotionPosition: position,
  promotionSelectionInfoPosition: reminder?.position,
  promotionSelectionInfoLabel: reminder && inLanguage(reminder.text, language),
});
