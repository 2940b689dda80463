import type { Context } from 'hono';
import { CartType } from '../../src/app/core/records/checkout.ts';
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type {
  CartLineItem,
  CartReservation,
  ContributionRequest,
  PackageId,
  PerformanceId,
  PreOrderId,
  SeatReservation,
  VoucherReservationItem,
} from '../../src/app/core/records/index.ts';
import { findDate } from '../catalogue/events.ts';
import type { Donation } from '../season/donations.ts';
import { donations } from '../season/donations.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { MembershipSale } from '../season/membership-sales.ts';
import { CURRENCY } from '../season/price-lists.ts';
import { codePromotions } from '../season/special-codes.ts';
import { notFound } from '../server/errors.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { withoutGaps } from './reservation-input.ts';
import { toLineItems } from './reservation-lines.ts';
import { priceTickets } from './reservation-prices.ts';
import { viewerOf } from './seats.ts';

/** What a customer is about to pay. The tickets themselves lie in the account's reservations. */
export interface Cart {
  /** The date whose tickets are paid. A donation may be paid without any. */
  performanceId?: PerformanceId;
  contribution?: ContributionRequest;
  /** Always lies in a cart of its own, and so does a membership. */
  voucher?: VoucherReservationItem;
  membership?: MembershipSale;
  /** The lottery entry that has won the tickets. */
  preOrderId?: PreOrderId;
  /** The package that is paid. Its tickets are in the account's `packageBookings`. */
  packageId?: PackageId;
}

/** The bill for what lies in the cart now. */
export function priceCart(state: State, c: Context): CartReservation {
  const { cart = {}, reservations } = customerOf(state, c);
  const { performanceId, contribution } = cart;
  const selection = performanceId && reservations?.get(performanceId);
  const tickets = selection
    ? priceTickets(state, viewerOf(state, c), findDate(state, performanceId), selection).seatReservations
    : [];
  return addUp(withoutGaps(tickets), contribution, languageOf(c));
}

/** Credits may pay for the tickets, but neither for their fees nor for a donation. */
export function addUp(
  tickets: SeatReservation[],
  contribution: ContributionRequest | undefined,
  language: Language,
): CartReservation {
  const withCode = tickets.filter(({ promotionId }) => codePromotions.some(({ id }) => id === promotionId));
  const withoutCode = tickets.filter((ticket) => !withCode.includes(ticket));
  // What a code saves is told in one sum, below the full prices.
  const reducedLines = toLineItems(withCode, language).map((line) => ({
    ...line,
    text2: undefined,
    showOriginal: true,
    showExecuted: false,
  }));
  const ticketLines = [...toLineItems(withoutCode, language), ...reducedLines];
  const lineItems = [...ticketLines, ...(contribution ? [toDonationLine(contribution, language)] : [])];
  const fees = ticketLines.flatMap((line) => line.fees ?? []).map(({ value }) => value);
  return {
    bookingType: CartType.MULTI_ITEM,
    lineItems,
    shoppingCartAmount: originalPrice(lineItems),
    executedShoppingCartAmount: priceToPay(lineItems),
    executedTicketPriceAmount: roundToCents(priceToPay(ticketLines) - sumOf(fees)),
    currency: CURRENCY,
    showPriceDifference: withCode.length > 0,
    promotionLabel: withCode[0]?.promotionLabel ?? undefined,
    priceDifference: roundToCents(priceToPay(reducedLines) - originalPrice(reducedLines)),
    contributionItems: contribution && [
      {
        contributionOptionId: contribution.contributionOptionId,
        executedSalesPriceBrutto: contribution.amount,
      },
    ],
    reservationItems: tickets.length ? [{ seatReservations: tickets }] : [],
  };
}

/** The bill for a single thing. Credits can't pay for it. */
export const billItem = (bookingType: CartType, label: string, price: number): CartReservation => ({
  bookingType,
  lineItems: [
    {
      text1: label,
      originalSalesPriceBruttoTotal: price,
      executedSalesPriceBruttoTotal: price,
      currency: CURRENCY,
      showOriginal: false,
      showExecuted: true,
    },
  ],
  shoppingCartAmount: price,
  executedShoppingCartAmount: price,
  executedTicketPriceAmount: 0,
  currency: CURRENCY,
  showPriceDifference: false,
});

export function findDonation(wanted: number): Donation {
  const donation = donations.find(({ id }) => id === wanted);
  if (!donation) throw notFound(`There is no donation ${wanted}.`);
  return donation;
}

const toDonationLine = (
  { contributionOptionId, amount }: ContributionRequest,
  language: Language,
): CartLineItem => ({
  text1: inLanguage(findDonation(contributionOptionId).title, language),
  text2: inLanguage({ de: 'Deine Spende', en: 'Your donation' }, language),
  originalSalesPriceBruttoTotal: amount,
  executedSalesPriceBruttoTotal: amount,
  currency: CURRENCY,
  showOriginal: false,
  showExecuted: true,
});

const originalPrice = (lines: CartLineItem[]) =>
  sumOf(lines.map((line) => line.originalSalesPriceBruttoTotal));
const priceToPay = (lines: CartLineItem[]) => sumOf(lines.map((line) => line.executedSalesPriceBruttoTotal));
const sumOf = (amounts: number[]) => roundToCents(amounts.reduce((sum, amount) => sum + amount, 0));
