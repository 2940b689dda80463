/*
 * Puts the families of calls together into one Hono app over a given state. A request passes the
 * body limit, then the settling of orders, lotteries and requests, and then reaches the handler
 * that matches it. On the way back the answer gets its cache header. Errors thrown on the way end
 * in `answerError`. Hono runs what matches in the order of registration, so the middleware has to
 * come before the families and the catch-all after them.
 */
import { Hono } from 'hono';
import { artistCalls } from '../account/artists.ts';
import { contactCalls } from '../account/contacts.ts';
import { customerCalls } from '../account/customers.ts';
import { deviceCalls } from '../account/devices.ts';
import { privacyCalls } from '../account/privacy.ts';
import { registrationCalls } from '../account/registrations.ts';
import { saleschannelCalls } from '../account/saleschannels.ts';
import { sessionCalls } from '../account/sessions.ts';
import { cardCalls } from '../booking/cards.ts';
import { contributionCalls } from '../booking/contributions.ts';
import { settleOrders } from '../booking/order-run.ts';
import { orderCalls } from '../booking/orders.ts';
import { paymentCalls } from '../booking/payments.ts';
import { priceCalls } from '../booking/prices.ts';
import { promotionCalls } from '../booking/promotions.ts';
import { reservationCalls } from '../booking/reservations.ts';
import { seatplanCalls } from '../booking/seatplans.ts';
import { creditCalls } from '../booking/special-codes.ts';
import { ticketWalletCalls } from '../booking/ticket-wallet.ts';
import { ticketCalls } from '../booking/tickets.ts';
import { voucherCalls } from '../booking/vouchers.ts';
import { eventCalls } from '../catalogue/events.ts';
import { favouriteCalls } from '../catalogue/favourites.ts';
import { hostCalls } from '../catalogue/hosts.ts';
import { partnerCalls } from '../catalogue/partners.ts';
import { performanceAlertCalls } from '../catalogue/performance-alerts.ts';
import { searchCalls } from '../catalogue/search.ts';
import { deepLinkCalls } from '../community/deep-links.ts';
import { friendCalls } from '../community/friends.ts';
import { messageCalls } from '../community/messages.ts';
import { otherUserCalls } from '../community/other-users.ts';
import { permissionCalls } from '../community/permissions.ts';
import { ratingCalls } from '../community/ratings.ts';
import { queryItemCalls } from '../content/query-items.ts';
import { settleLotteries } from '../lottery/draws.ts';
import { preOrderCalls } from '../lottery/pre-orders.ts';
import { settleRequests } from '../memberships/membership-requests.ts';
import { subscriptionCalls } from '../memberships/subscriptions.ts';
import { packageCalls } from '../packages/packages.ts';
import { packageReservationCalls } from '../packages/reservations.ts';
import { answerError, Fault } from './errors.ts';
import { limitBody } from './limit-body.ts';
import type { State } from './state.ts';

/** The REST calls. A new family gets a file of its own and a line here. */
export function api(state: State): Hono {
  // Each call of `api` builds a new app, but apps that are given the same state object work on the
  // same data.
  const calls = new Hono();
  // `route` takes the handlers of a family into this app, so a family without an error handler of
  // its own falls back on this one.
  calls.onError(answerError);
  // `limitBody` stands first, so a request that it ends never gets as far as the settling.
  calls.use(limitBody, async (c, next) => {
    // What is due gets settled when a request comes in, before its handler reads the state.
    // Nothing awaits these three, so they have to do their work synchronously. If one throws, the
    // handler isn't reached.
    settleOrders(state);
    settleLotteries(state);
    settleRequests(state);
    await next();
    // This has to follow `next()`, so that it is set on the finished answer and replaces a value
    // that a handler chose. Hono turns an error thrown in a handler into an answer before `next()`
    // returns, so refusals from the families get the header too.
    c.header('Cache-Control', 'no-store');
  });
  // If two families took the same method and path, the one listed first would answer. A family
  // that isn't listed has its calls end in the 404 below.
  for (const family of [
    sessionCalls(state),
    registrationCalls(state),
    contactCalls(state),
    customerCalls(state),
    privacyCalls(state),
    artistCalls(state),
    deviceCalls(state),
    eventCalls(state),
    favouriteCalls(state),
    friendCalls(state),
    hostCalls(state),
    performanceAlertCalls(state),
    permissionCalls(state),
    priceCalls(state),
    promotionCalls(state),
    ratingCalls(state),
    searchCalls(state),
    saleschannelCalls(),
    seatplanCalls(state),
    cardCalls(state),
    contributionCalls(state),
    creditCalls(state),
    deepLinkCalls(state),
    messageCalls(state),
    orderCalls(state),
    otherUserCalls(state),
    packageCalls(state),
    packageReservationCalls(state),
    partnerCalls(),
    paymentCalls(state),
    preOrderCalls(state),
    queryItemCalls(state),
    reservationCalls(state),
    subscriptionCalls(state),
    ticketCalls(state),
    ticketWalletCalls(state),
    voucherCalls(state),
  ]) {
    // Mounted at '/', the paths stay as the family wrote them: the tests ask for '/login', without
    // the '/api' that `writeAnswers` expects in front. `route` copies the handlers that exist at
    // this moment, so a family must be complete when it is returned.
    calls.route('/', family);
  }
  // Matches every method and path, so it must stay last. A known path with a method that no family
  // registered ends here too, as a 404 and not a 405. Throwing a `Fault` lets `answerError` write
  // this refusal like the others: 'GET /nothing/here' gives 404 with the label NOTFOUND.
  calls.all('*', (c) => {
    throw new Fault(404, 'NOTFOUND', `There is no call ${c.req.method} ${c.req.path}.`);
  });
  return calls;
}
