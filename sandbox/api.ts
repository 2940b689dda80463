/*
 * Puts the REST calls together into one Hono app. A request passes the size limit and the cache
 * header first, then reaches the family that has its path, and ends in a 404 if none has. The
 * families that are given the state share that one object, so what one call changes the others
 * see. Faults from all of them are turned into answers by answerError.
 */
import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { artistCalls } from './artists.ts';
import { customerCalls } from './customers.ts';
import { deepLinkCalls } from './deep-links.ts';
import { deviceCalls } from './devices.ts';
import { answerError, Fault } from './errors.ts';
import { eventCalls } from './events.ts';
import { favouriteCalls } from './favourites.ts';
import { friendCalls } from './friends.ts';
import { hostCalls } from './hosts.ts';
import { messageCalls } from './messages.ts';
import { orderCalls } from './orders.ts';
import { partnerCalls } from './partners.ts';
import { paymentCalls } from './payments.ts';
import { privacyCalls } from './privacy.ts';
import { performanceAlertCalls } from './performance-alerts.ts';
import { promotionCalls } from './promotions.ts';
import { queryItemCalls } from './query-items.ts';
import { registrationCalls } from './registrations.ts';
import { saleschannelCalls } from './saleschannels.ts';
import { sessionCalls } from './sessions.ts';
import { searchCalls } from './search.ts';
import type { State } from './state.ts';
import { subscriptionCalls } from './subscriptions.ts';

/**
 * In bytes, as bodyLimit counts: 32 of these are 33,554,432.
 */
const MEGABYTE = 1024 * 1024;

/** The REST calls. A new family gets a file of its own and a line here. */
export function api(state: State): Hono {
  const calls = new Hono();
  calls.onError(answerError);
  // Registered before the families, because Hono runs handlers in the order of registration.
  calls.use(
    bodyLimit({
      // A phone's photo as a PNG in base64 is large.
      maxSize: 32 * MEGABYTE,
      // Thrown, not returned, so that answerError gives it the same form as other faults.
      onError: () => {
        throw new Fault(413, 'VALIDATIONERROR', 'The body is too large.');
      },
    }),
    async (c, next) => {
      // The header is set after the call has run, on the answer that it produced.
      await next();
      c.header('Cache-Control', 'no-store');
    },
  );
  // Each family brings its full paths, hence the mount at the root. If two had the same path, the
  // earlier one would answer.
  for (const family of [
    sessionCalls(state),
    registrationCalls(state),
    customerCalls(state),
    privacyCalls(state),
    artistCalls(state),
    deviceCalls(state),
    eventCalls(state),
    favouriteCalls(state),
    friendCalls(state),
    hostCalls(state),
    performanceAlertCalls(state),
    promotionCalls(),
    searchCalls(state),
    saleschannelCalls(),
    deepLinkCalls(state),
    messageCalls(),
    orderCalls(state),
    partnerCalls(),
    paymentCalls(state),
    queryItemCalls(state),
    subscriptionCalls(state),
  ]) {
    calls.route('/', family);
  }
  // Has to stay last: placed earlier, it would catch the calls of the families after it.
  calls.all('*', (c) => {
    throw new Fault(404, 'NOTFOUND', `There is no call ${c.req.method} ${c.req.path}.`);
  });
  return calls;
}
