import type { Context } from 'hono';
import { Hono } from 'hono';
import type { PerformanceReservationResponse } from '../../src/app/core/records/index.ts';
import { findDate } from '../catalogue/events.ts';
import { membershipOptions } from '../season/memberships.ts';
import { MOST_TICKETS } from '../season/partners.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { ShowDate } from '../season/production.ts';
import { ticketCategories } from '../season/records/prices.ts';
import { Fault } from '../server/errors.ts';
import { flag, languageOf, optional, readBody, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findAccount } from '../server/state.ts';
import { checkOut } from './check-out.ts';
import type { Order } from './reservation-input.ts';
import { readOrderRequest } from './reservation-input.ts';
import type { Reservation } from './reservation-prices.ts';
import { isLeftToUs, priceOrder, withoutGaps } from './reservation-prices.ts';
import { bestSeats, holdSeats } from './seats.ts';

/** The box office: says what an order costs, and holds its seats until it is paid. */
export function reservationCalls(state: State): Hono {
  function price(c: Context, date: ShowDate, order: Order, previous?: Reservation) {
    if (withoutGaps(order.tickets).length > MOST_TICKETS) {
      throw new Fault(400, 'TOO_MANY_TICKETS', `You can book up to ${MOST_TICKETS} tickets.`);
    }
    const viewer = { language: languageOf(c), account: findAccount(state, c) };
    const selected = priceOrder(state, date, order, viewer, previous?.seatReservations);
    const { errors, executedPriceBrutto = 0, seatReservations } = selected;
    const alternatives = (date.suggestions ?? []).map(({ id: promotionId }) => {
      const tickets = seatReservations.map((seat) => ({
        ...seat,
        priceRuleGroupId: seat.defaultPriceRuleGroupId ?? seat.priceRuleGroupId,
        promotionId,
      }));
      return priceOrder(state, date, { ...order, tickets }, viewer);
    });
    return {
      selected,
      previous,
      alternatives: alternatives.filter(
        (other) => isFine(other) && (other.executedPriceBrutto ?? 0) < executedPriceBrutto,
      ),
      requiredSubscriptionOptions: errors && membershipOptions(date.membersOnly ?? [], viewer.language),
    } satisfies PerformanceReservationResponse;
  }

  /** Holds the seats, unless something is wrong with the order. */
  function reserve(c: Context, date: ShowDate, order: Order, previous?: Reservation) {
    const account = customerOf(state, c);
    if (!account.user.emailAddressConfirmed) {
      throw new Fault(400, 'REQUIRED_EMAILVERIFICATION_MISSING', 'Please confirm your e-mail address first.');
    }
    const answer = price(c, date, chooseSeats(c, date, order), previous);
    const { seatReservations: tickets } = answer.selected;
    if (isFine(answer.selected)) {
      holdSeats(
        state,
        date,
        account,
        tickets.map(({ externalId }) => externalId),
        order.quotaId,
      );
      account.reservations ??= new Map();
      account.reservations.delete(date.id);
      if (tickets.length) account.reservations.set(date.id, { ...order, tickets });
    }
    return answer;
  }

  /** People who leave one place to us sit together with their whole party. */
  function chooseSeats(c: Context, date: ShowDate, order: Order): Order {
    if (!order.tickets.some(isLeftToUs)) return order;
    const { quotaId, tickets } = order;
    const seats = bestSeats(
      state,
      date,
      { language: languageOf(c), account: findAccount(state, c), quotaId },
      tickets.map(({ ticketCategoryId }) => ticketCategoryId),
    );
    return {
      ...order,
      tickets: tickets.map((ticket, index) => ({ ...ticket, externalId: seats[index].id })),
    };
  }

  return new Hono()
    .get('/v2/reservation/performance/:id', (c) => {
      const query = readQuery(c);
      // Says how seats are about to be chosen. The order will tell as well.
      optional(flag, query, 'bestSeat');
      const quotaId = optional(wholeNumber, query, 'quotaId');
      const date = findDate(state, c.req.param('id'));
      const held = findAccount(state, c)?.reservations?.get(date.id);
      const order = held?.quotaId === quotaId ? held : undefined;
      return c.json<PerformanceReservationResponse>(price(c, date, order ?? { quotaId, tickets: [] }));
    })
    .post('/v2/reservation/performance/simulateprice', async (c) => {
      const { performanceId, order, previous, uuid } = readOrderRequest(await readBody(c));
      const answer = price(c, findDate(state, performanceId), order, previous);
      return c.json<PerformanceReservationResponse>({ ...answer, uuid });
    })
    .post('/v2/reservation/performance/reserve', async (c) => {
      const { performanceId, order, previous, uuid } = readOrderRequest(await readBody(c));
      const answer = reserve(c, findDate(state, performanceId), order, previous);
      return c.json<PerformanceReservationResponse>({ ...answer, uuid });
    })
    .get('/v2/reservation/performance/:id/isbookable', (c) =>
      c.json(checkOut(state, c, findDate(state, c.req.param('id')))),
    )
    .get('/v2/reservation/performance/simple/:id', (c) => {
      const date = findDate(state, c.req.param('id'));
      const [{ id: ticketCategoryId }] = ticketCategories(date.production.venue, languageOf(c));
      reserve(c, date, {
        tickets: [{ externalId: '0', ticketCategoryId, priceRuleGroupId: regularPrices.id }],
      });
      return c.json(checkOut(state, c, date));
    });
}

const isFine = ({ errors, seatReservations }: Reservation) =>
  !errors && !seatReservations.some(({ applicabilityFailReasons }) => applicabilityFailReasons);
