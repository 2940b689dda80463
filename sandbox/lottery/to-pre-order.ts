/*
 * Turns lottery entries into the records that the app receives. toPreOrder first gathers what
 * depends on the request and the account, then returns a function for single entries, so a whole
 * list shares one language and one set of bookings. It changes nothing in the entry.
 */
import type { Context } from 'hono';
import type { PreOrder } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { bookingsOf, toOrderItem } from '../booking/bookings.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { toPreOrderPrice, usualTerms } from '../season/lotteries.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { MINUTES_TO_DRAW, MINUTES_TO_PAY } from './draws.ts';
import type { LotteryEntry } from './entries.ts';
import { isSettled } from './entries.ts';
import { wonSeats } from './won-seats.ts';

const toIso = (time: number) => new Date(time).toISOString();

export function toPreOrder(state: State, c: Context, account: Account): (entry: LotteryEntry) => PreOrder {
  const language = languageOf(c);
  const describe = personalItems(state, c, { additional: true, details: true });
  const describeOrder = toOrderItem(state, c, account);
  // Read once, when the function is made. An entry paid after that would be shown without its
  // order.
  const bookings = bookingsOf(state, account);

  return (entry) => {
    const { id, date, status, accessibilityRequest, card, drawnAt, dueAt, seats, orderId } = entry;
    // Nothing is found before payment, as orderId is still undefined, and the order is then left
    // out below.
    const booking = bookings.find((each) => each.id === orderId);
    const eventId = date.production.id;
    // The reservation bears the id of the entry, which is also the id that a winner books the
    // seats with. It is there only once seats have been drawn.
    return {
      id,
      eventId,
      performanceId: date.id,
      preOrderTypeId: (date.lottery?.terms ?? usualTerms).id,
      status,
      expired: isSettled(entry),
      event: describe(date),
      order: booking && { orderItems: [describeOrder(booking)] },
      performanceReservation: seats && {
        id,
        performanceId: Number(date.id),
        eventId,
        seatReservations: wonSeats(state, account, entry, language),
      },
      processingDate: toIso(drawnAt),
      minutesBetweenProcessing: date.lottery?.outcome ? undefined : MINUTES_TO_DRAW,
      paymentDueDate: dueAt ? toIso(dueAt) : undefined,
      minutesWaitingForUser: MINUTES_TO_PAY,
      items: entry.items.map((price) => ({
        ...toPreOrderPrice(price, language),
        selectedPriceBrutto: price.price,
      })),
      providedCreditCard: card,
      accessibilityRequest,
    };
  };
}
