/*
 * Turns the chosen seats of a package into priced tickets and adds them up to a cart. Each
 * evening's seats are first priced at the regular rate, and the package price is then worked out
 * from that, so both amounts travel together on each ticket. The lines sum up the tickets and the
 * bill sums up the lines, which means that a change to a ticket's price reaches the total without
 * further steps.
 */
import { CartType } from '../../src/app/core/records/checkout.ts';
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type { CartLineItem, CartReservation, SeatReservation } from '../../src/app/core/records/index.ts';
import { placeOf } from '../booking/reservation-lines.ts';
import { priceTickets } from '../booking/reservation-prices.ts';
import { findDate } from '../catalogue/events.ts';
import type { Language } from '../season/language.ts';
import { inLanguage, localeOf } from '../season/language.ts';
import { CURRENCY, regularPrices } from '../season/price-lists.ts';
import type { PackageEvening, PackageSale } from './bookings.ts';
import { priceCategoryOf } from './bookings.ts';
import { priceInPackage } from './prices.ts';

/** The seats of an evening, at the prices of the package. */
export function ticketsOf(sale: PackageSale, evening: PackageEvening, language: Language): SeatReservation[] {
  const { state, account, offer, booking } = sale;
  const category = priceCategoryOf(offer, account);
  // Seats and persons are matched by position, so the order of both lists matters. With two seats
  // and one person, the second ticket has no assigned user; the same goes for an empty entry.
  const tickets = evening.seatIds.map((externalId, index) => {
    const userEmail = booking.persons[index];
    return {
      externalId,
      // Ignored: the seat's own category counts.
      ticketCategoryId: 0,
      priceRuleGroupId: regularPrices.id,
      assignedUser: userEmail ? { userEmail } : undefined,
    };
  });
  const date = findDate(state, evening.performanceId);
  const { seatReservations } = priceTickets(state, { language, account }, date, { tickets });
  // The spread has to come first, since the fields after it replace what the regular pricing
  // filled in. The regular price stays in defaultPriceBrutto, and a seat without one is priced
  // from 0.
  return seatReservations.map((seat) => ({
    ...seat,
    fee: undefined,
    feeInclusive: undefined,
    validPriceRuleGroups: undefined,
    priceRuleGroupLabel: inLanguage(category.name, language),
    executedPriceBrutto: priceInPackage(seat.defaultPriceBrutto ?? 0, category),
  }));
}

/** The bill for the whole package, with a line for each evening. */
export function billPackage(sale: PackageSale, language: Language): CartReservation {
  const { offer, booking } = sale;
  const reservationItems = booking.evenings.map((evening) => ({
    seatReservations: ticketsOf(sale, evening, language),
  }));
  // Relies on reservationItems having the same order and length as the evenings: the index picks
  // the tickets that were already priced above, so they are not priced twice.
  const lineItems = booking.evenings.map((evening, index) =>
    toLine(sale, evening, reservationItems[index].seatReservations, language),
  );
  const regular = sumOf(lineItems.map((line) => line.originalSalesPriceBruttoTotal));
  const price = sumOf(lineItems.map((line) => line.executedSalesPriceBruttoTotal));
  // The difference is negative when the package is cheaper: a regular sum of 100 and a package sum
  // of 80 give -20, and showPriceDifference is true. With equal sums it is 0 and stays hidden.
  return {
    bookingType: CartType.PACKAGE,
    packageId: offer.id,
    lineItems,
    reservationItems,
    shoppingCartAmount: regular,
    executedShoppingCartAmount: price,
    executedTicketPriceAmount: price,
    currency: CURRENCY,
    showPriceDifference: price < regular,
    priceDifference: roundToCents(price - regular),
  };
}

function toLine(
  { state }: PackageSale,
  { performanceId }: PackageEvening,
  tickets: SeatReservation[],
  language: Language,
): CartLineItem {
  const { start, production } = findDate(state, performanceId);
  // A ticket without a row is described by its category's name. Such tickets often share one text,
  // which the set below reduces to a single mention.
  const places = tickets.map((seat) => (seat.row ? placeOf(seat, language) : seat.ticketCategoryName));
  return {
    text1: `${tickets.length} × ${inLanguage(production.work.title, language)}`,
    text2: start.setLocale(localeOf(language)).toFormat('ccc, ff'),
    text3: [...new Set(places)].join('<br>'),
    originalSalesPriceBruttoTotal: sumOf(tickets.map(({ defaultPriceBrutto = 0 }) => defaultPriceBrutto)),
    executedSalesPriceBruttoTotal: sumOf(tickets.map(({ executedPriceBrutto = 0 }) => executedPriceBrutto)),
    currency: CURRENCY,
    showOriginal: false,
    showExecuted: true,
  };
}

/**
 * Rounds once, after adding, to clear away what binary fractions leave behind: 0.1 + 0.2 would
 * otherwise be 0.30000000000000004. An empty list starts from 0 and needs no special case.
 */
const sumOf = (amounts: number[]) => roundToCents(amounts.reduce((sum, amount) => sum + amount, 0));
