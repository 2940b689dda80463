/*
 * Turns the request to pay a cart into an Order, or throws at the first thing that doesn't match.
 * What the app sends is only compared: price, credits and known cards are taken from the server's
 * own data. Nothing is stored or started here, so the caller has to put the order into the state
 * and run it.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { amountToPayWithCredits } from '../../src/app/core/records/helpers/credits.ts';
import type { CreditCard, PaymentInfo } from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import type { Account } from '../account/accounts.ts';
import { Fault, invalid, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { flag, languageOf, listOf, oneOf, optional, record, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { outcomeOf } from './card-outcomes.ts';
import { checkOut } from './check-out.ts';
import type { Order } from './order-run.ts';
import { BOOKED, contentOf, ordersOf } from './order-run.ts';

const { StripeCC, CC, Sofort, StripeSofort, None } = PaymentProcessingType;

/** Refuses an order unless its cart, price, credits and card are the customer's: it would cost real money. */
export function readOrder(state: State, c: Context, body: Fields): Order {
  const account = customerOf(state, c);
  const paymentInfo = checkOut(state, c);
  if (text(body, 'reservationKey') !== paymentInfo.reservationKey) {
    throw new Fault(400, 'INVALIDITEM', 'This cart is no longer yours.');
  }
  const paymentProcessingType = oneOf(PaymentProcessingType)(body, 'paymentProcessingType');
  // A cart that costs nothing may go without a payment method. Any other cart needs one of those
  // that were offered for it.
  const isFree = !paymentInfo.reservation.executedShoppingCartAmount;
  if (
    !(isFree && paymentProcessingType === None) &&
    !paymentInfo.paymentProcessingTypes.some(({ type }) => type === paymentProcessingType)
  ) {
    throw invalid(`This cart can't be paid by ${paymentProcessingType}.`);
  }
  // The credits have to be known before the price, as they lower it.
  const credits = readCredits(body, paymentInfo);
  const totalAmount = amountToPayWithCredits(paymentInfo.reservation, credits);
  // The comparison is strict, so an amount sent as text is refused as well. A cart of 350 with a
  // credit of 62.5 has to arrive as 287.5.
  if (body['totalAmount'] !== totalAmount || body['currency'] !== paymentInfo.currency) {
    throw new Fault(400, 'PRICELISTOUTDATED', `This cart costs ${totalAmount} ${paymentInfo.currency}.`);
  }

  const isCard = [StripeCC, CC].some((type) => type === paymentProcessingType);
  // When credits cover everything, neither a card nor a country is asked for.
  const card = totalAmount && isCard ? readCard(state, account, body) : undefined;
  const needsCountry = [Sofort, StripeSofort].some((type) => type === paymentProcessingType);
  const country = optional(text, body, 'selectedSofortBankingCountry');
  if (totalAmount && needsCountry && !paymentInfo.sofortBankingCountries?.includes(country ?? '')) {
    throw new Fault(400, 'missing', 'Please choose the country of your bank.');
  }
  // The id counts on from the orders in the state, so this order must be stored before the next
  // one is read. The content is kept to find out later, when the customer agrees at a provider,
  // whether the cart is still the same. The end is settled now, from the card, though the order
  // only gets there with time.
  return {
    id: 7002 + state.orders.size,
    account,
    language: languageOf(c),
    paymentInfo,
    content: contentOf(account),
    totalAmount,
    creditIds: credits.map(({ id }) => id),
    paymentProcessingType,
    card,
    transactionId: `payment_${randomUUID()}`,
    end: outcomeOf(card).end ?? BOOKED,
  };
}

function readCredits(body: Fields, { existingCredits = [], reservation }: PaymentInfo) {
  // As a set, a credit that is named twice counts once. Otherwise the comparison of the sizes
  // below would refuse it.
  const ids = new Set(listOf(record)(body, 'selectedCredits').map((credit) => wholeNumber(credit, 'id')));
  const credits = existingCredits.filter(
    ({ id, minimumPayment = 0 }) => ids.has(id) && minimumPayment <= reservation.executedTicketPriceAmount,
  );
  // A credit that is unknown and one whose minimum payment isn't reached get the same answer.
  if (credits.length < ids.size) throw notFound('You can’t spend all of these credits.');
  return credits;
}

/**
 * A card that was just entered comes along whole. Later it is known from the orders that it has been used for, and by its id
 * where the app was told no token.
 */
function readCard(state: State, account: Account, body: Fields): CreditCard {
  const card = optional(record, body, 'creditCardInfo');
  if (!card) throw new Fault(400, 'missing', 'Please choose a card.');
  if (optional(flag, card, 'newCreditcard')) {
    return {
      pseudocardpan: text(card, 'pseudocardpan'),
      truncatedcardpan: text(card, 'truncatedcardpan'),
      paymentType: optional(text, card, 'paymentType'),
      expirationDate: optional(text, card, 'expirationDate'),
      paymentProcessingType: oneOf(PaymentProcessingType)(body, 'paymentProcessingType'),
      saveCreditCard: optional(flag, card, 'saveCreditCard'),
    };
  }
  // Orders that failed count too, so a customer can try again with the card they have just
  // entered. Orders without a card add nothing.
  const used = ordersOf(state, account).flatMap((order) => order.card ?? []);
  const token = optional(text, card, 'pseudocardpan');
  // The token goes first, and an id is only required where there is none.
  const cardId = token ? undefined : wholeNumber(card, 'id');
  const known = [...(account.cards ?? []), ...used].find(({ id, pseudocardpan }) =>
    token ? pseudocardpan === token : id === cardId,
  );
  // What is returned is the card as the server knows it, not the details in the request.
  if (!known) throw notFound('You have no such card.');
  return known;
}
