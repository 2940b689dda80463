/*
 * Serves the calls for pricing, reserving and paying for the tickets of a date. answer prices a
 * selection and looks for cheaper suggestions without changing anything. reserve builds on it, and
 * holds the seats if the result has no errors. payFor puts a date into the cart and hands over to
 * checkOut. What is held lives in the account's reservations, keyed by date, so a customer has one
 * reservation for each date.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type { PaymentInfo, PerformanceReservationResponse } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { toPreOrder } from '../lottery/to-pre-order.ts';
import { findMembershipSale } from '../season/membership-sales.ts';
import { membershipOptions } from '../season/memberships.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import { endOfSale } from '../season/records/performances.ts';
import { ticketCategories } from '../season/records/prices.ts';
import { Fault } from '../server/errors.ts';
import { flag, languageOf, optional, readBody, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findAccount } from '../server/state.ts';
import { checkOut } from './check-out.ts';
import type { Reservation, Selection } from './reservation-input.ts';
import { readReservationRequest } from './reservation-input.ts';
import { isLeftToUs, priceTickets } from './reservation-prices.ts';
import { bestSeats, holdSeats, viewerOf } from './seats.ts';

/** The box office: says what tickets cost, and holds their seats until they are paid. */
export function reservationCalls(state: State): Hono {
  function answer(c: Context, date: ShowDate, selection: Selection, previous?: Reservation) {
    const selected = priceTickets(state, viewerOf(state, c), date, selection);
    const { errors, executedPriceBrutto, seatReservations } = selected;
    // Each suggested promotion is tried on all the tickets at once, as if the buyer had chosen it.
    // Tickets go back to their default price group first, so that a reduced group chosen earlier
    // doesn't stay on them. Only suggestions that hold and are strictly cheaper are returned, so
    // one that has been accepted isn't offered again.
    const suggestions = (date.suggestions ?? []).map(({ id: promotionId }) => {
      const tickets = seatReservations.map((seat) => ({
        ...seat,
        priceRuleGroupId: seat.defaultPriceRuleGroupId ?? seat.priceRuleGroupId,
        promotionId,
        // A suggested price is worked out without the names of the ticket holders.
        assignedUser: undefined,
      }));
      return priceTickets(state, viewerOf(state, c), date, { ...selection, tickets });
    });
    return {
      selected,
      previous,
      alternatives: suggestions.filter(
        (other) => isFine(other) && other.executedPriceBrutto < executedPriceBrutto,
      ),
      requiredSubscriptionOptions: errors && membershipOptions(date.membersOnly ?? [], languageOf(c)),
    } satisfies PerformanceReservationResponse;
  }

  /** Holds the wanted seats, unless something stands in the way of booking them. */
  function reserve(c: Context, date: ShowDate, wanted: Selection, previous?: Reservation) {
    const account = customerOf(state, c);
    // Comes before the other checks, so nobody with an unconfirmed address gets as far as holding
    // seats.
    if (!account.user.emailAddressConfirmed) {
      throw new Fault(400, 'REQUIRED_EMAILVERIFICATION_MISSING', 'Please confirm your e-mail address first.');
    }
    // Seats that are held already can still be changed and paid.
    if (wanted.tickets.length && !account.reservations?.has(date.id) && !isOnSale(date, account)) {
      throw new Fault(400, 'NOTBOOKABLE', 'This evening has no tickets at the moment.');
    }
    // Placeholders have to become real seats before pricing: promotions may depend on the seat,
    // and only real ids can be held.
    const selection = seatEverybody(c, date, wanted);
    const reservation = answer(c, date, selection, previous);
    const { seatReservations: tickets } = reservation.selected;
    // If a promotion doesn't hold or a membership is missing, nothing is held. The priced answer
    // is still returned, with the reasons in it.
    if (isFine(reservation.selected)) {
      const seatIds = tickets.map(({ externalId }) => externalId);
      // Must come before the reservation is stored. If one of the seats is taken this throws, and
      // the account keeps what it had.
      holdSeats(state, date, account, seatIds, selection.quotaId);
      account.reservations ??= new Map();
      // Stores the priced tickets rather than the wanted ones, so they contain the chosen seats
      // and what is known about them.
      if (tickets.length) account.reservations.set(date.id, { ...selection, tickets });
    }
    return reservation;
  }

  /** If a place is left to the box office, it chooses new seats for the whole party, side by side. */
  function seatEverybody(c: Context, date: ShowDate, selection: Selection): Selection {
    const { quotaId, tickets } = selection;
    // One placeholder is enough to seat everybody anew, including those who had named a seat.
    if (!tickets.some(isLeftToUs)) return selection;
    const viewer = { ...viewerOf(state, c), quotaId };
    // Same order as the tickets, because the seats are matched to them by index below.
    const categories = tickets.map(({ ticketCategoryId }) => ticketCategoryId);
    const seats = bestSeats(state, date, viewer, categories);
    return {
      ...selection,
      tickets: tickets.map((ticket, index) => ({ ...ticket, externalId: seats[index].id })),
    };
  }

  /** The seats of a winner are kept already. Their reservation bears the number of the lottery entry. */
  function findWon(c: Context, id?: number): Reservation | undefined {
    const account = customerOf(state, c);
    // Without an id no entry matches, and the request is treated as an ordinary reservation.
    const entry = account.lotteryEntries?.find((each) => each.id === id);
    return entry && toPreOrder(state, c, account)(entry).performanceReservation;
  }

  /** Puts the tickets of this date into the cart, in place of another date's, if they can be paid. */
  function payFor(c: Context, { id: performanceId }: ShowDate): PaymentInfo {
    const account = customerOf(state, c);
    const { cart } = account;
    // A cart that is for this date already is kept as it is, with whatever else it contains. Only
    // another date's is replaced.
    if (cart?.performanceId !== performanceId) account.cart = { performanceId };
    try {
      return checkOut(state, c);
    } catch (fault) {
      // Asking whether a date can be paid mustn't cost the customer the cart they had, so a
      // refusal puts it back.
      account.cart = cart;
      throw fault;
    }
  }

  /** Undefined when the date is an evening, and not a membership on sale. */
  function payForMembership(c: Context): PaymentInfo | undefined {
    const performanceId = c.req.param('id') ?? '';
    const sale = findMembershipSale(performanceId);
    if (!sale) return undefined;
    const account = customerOf(state, c);
    // Checked before the cart is touched, so this refusal leaves the cart alone.
    if (sale.onlyFor && !activeMemberships(account).includes(sale.onlyFor.id)) {
      throw new Fault(400, 'USER_IS_MISSING_SUBSCRIPTION', 'Another membership comes before this one.');
    }
    account.cart = { performanceId, membership: sale };
    return checkOut(state, c);
  }

  return new Hono()
    .get('/v2/reservation/performance/:id', (c) => {
      const query = readQuery(c);
      // Tells how seats are going to be chosen, which the tickets show as well.
      optional(flag, query, 'bestSeat');
      const quotaId = optional(wholeNumber, query, 'quotaId');
      const date = findDate(state, c.req.param('id'));
      const held = findAccount(state, c)?.reservations?.get(date.id);
      // A reservation is shown only to a request for the same quota. Any other gets an empty
      // selection, which still brings the rules of the date but no tickets.
      const selection = held?.quotaId === quotaId ? held : undefined;
      return c.json<PerformanceReservationResponse>(answer(c, date, selection ?? { quotaId, tickets: [] }));
    })
    .post('/v2/reservation/performance/simulateprice', async (c) => {
      const { performanceId, selection, previous, uuid } = readReservationRequest(await readBody(c));
      const reservation = answer(c, findDate(state, performanceId), selection, previous);
      return c.json<PerformanceReservationResponse>({ ...reservation, uuid });
    })
    .post('/v2/reservation/performance/reserve', async (c) => {
      const { id, performanceId, selection, previous, uuid } = readReservationRequest(await readBody(c));
      // Looked up before reserving, because a winner's seats needn't be held again and the evening
      // needn't be on sale.
      const won = findWon(c, id);
      if (won) return c.json<PerformanceReservationResponse>({ selected: won, alternatives: [], uuid });
      const reservation = reserve(c, findDate(state, performanceId), selection, previous);
      return c.json<PerformanceReservationResponse>({ ...reservation, uuid });
    })
    .get('/v2/reservation/performance/:id/isbookable', (c) =>
      c.json<PaymentInfo>(payFor(c, findDate(state, c.req.param('id')))),
    )
    .get('/v2/reservation/performance/:id/isbookable/:reservationId', (c) => {
      const preOrderId = wholeNumber(c.req.param(), 'reservationId');
      const account = customerOf(state, c);
      // The cart names the pre-order instead of a date, and checkOut goes by that.
      account.cart = { preOrderId };
      return c.json<PaymentInfo>(checkOut(state, c));
    })
    .get('/v2/reservation/performance/simple/:id', (c) => {
      // The same path serves memberships and evenings, so the id is looked up among the membership
      // sales first.
      const membership = payForMembership(c);
      if (membership) return c.json<PaymentInfo>(membership);
      const date = findDate(state, c.req.param('id'));
      const [{ id: ticketCategoryId }] = ticketCategories(date.production.venue, languageOf(c));
      // One ticket at the regular price in the venue's first category. The id "0" leaves the seat
      // to the box office, and the reservation must exist before payFor can check it out.
      reserve(c, date, {
        tickets: [{ externalId: '0', ticketCategoryId, priceRuleGroupId: regularPrices.id }],
      });
      return c.json<PaymentInfo>(payFor(c, date));
    });
}

/** Some members can book earlier. */
function isOnSale(date: ShowDate, account: Account): boolean {
  // The earliest start that applies to the customer decides. If the general sale starts next week
  // but membership 11 could book from yesterday, its members can buy today and others can't.
  // Memberships without a date of their own add nothing to the list.
  const { onSaleFrom, membersFrom } = date;
  const starts = [onSaleFrom, ...activeMemberships(account).flatMap((id) => membersFrom?.[id] ?? [])];
  const now = Date.now();
  return endOfSale(date).toMillis() > now && starts.some((start) => start.toMillis() <= now);
}

/**
 * Goes by whether a list is there and not by its length, so "nothing wrong" has to be undefined:
 * an empty list would count as a refusal.
 */
const isFine = ({ errors, seatReservations }: Reservation) =>
  !errors && !seatReservations.some(({ applicabilityFailReasons }) => applicabilityFailReasons);
