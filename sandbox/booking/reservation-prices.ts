import { NotBookableReason, PriceGroupType } from '../../src/app/core/records/enums.ts';
import type {
  PerformanceReservation,
  PriceGroup,
  Seat,
  SeatReservation,
  TicketCategoryId,
} from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships } from '../account/accounts.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { allPromotionsOf } from '../season/on-offer.ts';
import type { ShowDate } from '../season/production.ts';
import type { PromotionOffer } from '../season/promotions.ts';
import { toPriceGroups } from '../season/records/prices.ts';
import { notFound } from '../server/errors.ts';
import type { State } from '../server/state.ts';
import type { Order, Ticket } from './reservation-input.ts';
import { inCents, toLineItems } from './reservation-lines.ts';
import { seatsOf } from './seats.ts';

/** As the back end sends it. */
export type Reservation = PerformanceReservation<SeatReservation[]>;

/** The app only numbers the places that it leaves to the box office; the id of a seat has more to it. */
export const isLeftToUs = ({ externalId }: Ticket) => /^\d+$/.test(externalId);

/** Without the seats that only stay free beside the others. */
export const withoutGaps = <T extends { gapSeat?: boolean }>(seats: T[]): T[] =>
  seats.filter(({ gapSeat }) => !gapSeat);

/** What an order costs the one who asks. `granted` are the tickets of the last order that was fine. */
export function priceOrder(
  state: State,
  date: ShowDate,
  { quotaId, tickets, refusedContact }: Order,
  { language, account }: { language: Language; account?: Account },
  granted: SeatReservation[] = [],
): Reservation {
  const { production, membersOnly, needsConfiguration, requiredPromotions, seatGapConfiguration } = date;
  const held = activeMemberships(account);
  const offers = allPromotionsOf(date);
  const groups = toPriceGroups(date, language, held, offers).filter((group) => group.quotaId === quotaId);
  if (!groups.length) throw notFound(`The performance ${date.id} has no quota ${quotaId}.`);
  const seats = new Map(
    seatsOf(state, date, { language, account, quotaId }).map((seat) => [seat.id, seat] as const),
  );

  const seatReservations = tickets.map((ticket) => {
    const seat = seats.get(ticket.externalId);
    if (!seat && !isLeftToUs(ticket)) throw notFound(`There is no seat ${ticket.externalId}.`);
    const priced = priceTicket({ ...ticket, ...(seat && describe(seat, ticket)) }, groups);
    if (!ticket.promotionId) return priced;

    const offer = offers.find(({ id }) => id === ticket.promotionId);
    if (!offer) throw notFound(`The performance ${date.id} has no promotion ${ticket.promotionId}.`);
    const group = groups.find(({ promotionIds }) => promotionIds?.includes(offer.id));
    const price = priceIn(group, priced.ticketCategoryId);
    const reason = price ? refusalOf(offer, tickets) : 'NO_TICKETS';
    if (!reason) {
      return { ...priced, ...describeOffer(offer, language), executedPriceBrutto: price?.price };
    }
    // The app answers a refusal by taking back the last change. Someone who only adds or returns a ticket keeps the
    // change and loses the promotion.
    const hadIt = granted.some(
      ({ externalId, promotionId }) => externalId === ticket.externalId && promotionId === offer.id,
    );
    return hadIt
      ? { ...priced, promotionId: undefined }
      : { ...priced, promotionLabel: inLanguage(offer.label, language), applicabilityFailReasons: [reason] };
  });

  const lineItems = toLineItems(withoutGaps(seatReservations), language);
  return {
    // One for each customer and date.
    id: Number(`${account?.user.id ?? ''}${date.id}`),
    performanceId: date.id,
    eventId: production.id,
    quotaId,
    seatReservations,
    executedPriceBrutto: inCents(
      lineItems.reduce((sum, { executedSalesPriceBruttoTotal }) => sum + executedSalesPriceBruttoTotal, 0),
    ),
    currency: groups[0].currency,
    freeSeating: production.venue.freeSeating ?? false,
    seatGapConfiguration,
    requiredPromotions: requiredPromotions?.map(({ id, label }) => ({
      id,
      promotionLabel: inLanguage(label, language),
    })),
    errors:
      membersOnly && !membersOnly.some((id) => held.includes(id))
        ? [NotBookableReason.SUBSCRIPTION_REQUIRED]
        : undefined,
    needsConfiguration: needsConfiguration ?? false,
    refusedContact,
    lineItems,
  };
}

const describe = (seat: Seat, ticket: Ticket) => ({
  sectorId: seat.sectorId,
  sectorName: seat.sectorName,
  number: seat.seatNumber,
  row: seat.row === '-' ? undefined : seat.row,
  rowTicketLabelType: seat.rowTicketLabelType,
  comment: seat.comment,
  ticketCategoryId: seat.ticketCategoryId,
  // Beside a wheelchair or in one: the buyer says it.
  specialSeatType: ticket.specialSeatType ?? seat.specialSeatType,
});

function priceTicket(ticket: SeatReservation, groups: PriceGroup[]): SeatReservation {
  const valid = groups.filter(
    ({ type, ...group }) =>
      type !== PriceGroupType.PromotionPriceGroup && priceIn(group, ticket.ticketCategoryId),
  );
  const chosen = valid.find(({ id }) => id === ticket.priceRuleGroupId);
  const usual = valid.find(({ defaultPriceGroup }) => defaultPriceGroup);
  const price = priceIn(chosen, ticket.ticketCategoryId);
  const usualPrice = priceIn(usual, ticket.ticketCategoryId);
  if (!usual || !price || !usualPrice) {
    throw notFound(
      `The price group ${ticket.priceRuleGroupId} has no seats of the category ${ticket.ticketCategoryId}.`,
    );
  }
  return {
    ...ticket,
    ticketCategoryName: price.ticketCategory,
    defaultPriceRuleGroupId: usual.id,
    priceRuleGroupLabel: chosen === usual ? undefined : price.priceGroupLabel,
    validPriceRuleGroups: valid,
    executedPriceBrutto: price.price,
    defaultPriceBrutto: usualPrice.price,
    fee: price.fee,
    feeInclusive: price.feeInclusive,
    currency: price.currency,
    color: usualPrice.color,
  };
}

const priceIn = (group: Pick<PriceGroup, 'ticketPrices'> | undefined, categoryId: TicketCategoryId) =>
  group?.ticketPrices.find(({ ticketCategoryId }) => ticketCategoryId === categoryId);

const describeOffer = ({ label, position, reminder }: PromotionOffer, language: Language) => ({
  promotionLabel: inLanguage(label, language),
  promotionPosition: position,
  promotionSelectionInfoPosition: reminder?.position,
  promotionSelectionInfoLabel: reminder && inLanguage(reminder.text, language),
});

function refusalOf({ id, refusal }: PromotionOffer, tickets: Ticket[]) {
  const all = withoutGaps(tickets);
  return refusal?.(all.length, all.filter(({ promotionId }) => promotionId === id).length) || undefined;
}
