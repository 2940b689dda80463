import type { Context } from 'hono';
import { CartType, PaymentProcessingType } from '../../src/app/core/records/enums.ts';
import type { PaymentInfo } from '../../src/app/core/records/index.ts';
import { findDate } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { partnerOf } from '../season/partners.ts';
import { Fault } from '../server/errors.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { withoutGaps } from './reservation-input.ts';
import { inCents } from './reservation-lines.ts';
import { priceTickets } from './reservation-prices.ts';

/** What lies in the customer's cart, ready to be paid. */
export function checkOut(state: State, c: Context): PaymentInfo {
  const account = customerOf(state, c);
  if (!account.cart?.performanceId) throw new Fault(400, 'EMPTYCART', 'There is nothing in your cart.');
  const date = findDate(state, account.cart.performanceId);
  const selection = account.reservations?.get(date.id);
  if (!selection) throw new Fault(400, 'INVALIDRESERVATION', 'Please choose your tickets first.');
  const { phone, address } = account.user;
  if (partnerOf(date.production).wantsAddress && !(phone && address)) {
    throw new Fault(400, 'MISSING_REQUIRED_CUSTOMER_VALUES', 'The organiser needs to know more about you.');
  }
  const reservation = priceTickets(state, c, date, selection);
  const { currency = '', executedPriceBrutto, lineItems, requiredPromotions } = reservation;
  const seatReservations = withoutGaps(reservation.seatReservations);
  const required = requiredPromotions?.map(({ id }) => id);
  if (
    required &&
    !seatReservations.every(({ promotionId }) => promotionId && required.includes(promotionId))
  ) {
    throw new Fault(400, 'REQUIRED_PROMOTION_MISSING', 'Some of the tickets need a promotion.');
  }

  const fees = lineItems.flatMap((line) => line.fees ?? []).reduce((sum, { value }) => sum + value, 0);
  return {
    paymentProcessingTypes: [
      { type: PaymentProcessingType.StripeCC, storable: true },
      { type: PaymentProcessingType.PP },
    ],
    preferredPaymentProcessingType: PaymentProcessingType.StripeCC,
    reservationKey: String(reservation.id),
    currency,
    reservation: {
      bookingType: CartType.MULTI_ITEM,
      lineItems,
      shoppingCartAmount: inCents(
        lineItems.reduce((sum, line) => sum + line.originalSalesPriceBruttoTotal, 0),
      ),
      executedShoppingCartAmount: executedPriceBrutto,
      executedTicketPriceAmount: inCents(executedPriceBrutto - fees),
      currency,
      showPriceDifference: false,
      reservationItems: [{ seatReservations }],
    },
    existingCreditCardInfos: account.cards ?? [],
    existingCredits: [],
    selectedCredits: [],
    newsletterSend: false,
    numberOfTickets: seatReservations.length,
    eventInfo: personalItems(state, c, { additional: true })(date),
  };
}
