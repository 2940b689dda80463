/*
 * Fills a cart for tests through the app's own calls: start, login, reservation, then the payment
 * info. Start comes first because it replaces the cookie that the later calls send.
 */
import type { PaymentInfo, SeatReservation } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { openApp } from './open-app.ts';

const PATH = '/v2/reservation/performance';

/** The demo member with tickets in the best category, for which the box office finds the seats. */
export async function fillCart(
  performanceId: string,
  ticketCategoryId: number,
  choices: Partial<SeatReservation>[],
) {
  const app = openApp();
  await app.start();
  await app.send('POST', '/login', demoLogin);
  // The choice is spread last and so overrides the defaults: { priceRuleGroupId: 2 } as the second
  // entry keeps externalId "1".
  const seatReservations = choices.map((choice, index) => ({
    externalId: String(index),
    ticketCategoryId,
    priceRuleGroupId: 1,
    ...choice,
  }));
  const selected = { performanceId: Number(performanceId), seatReservations };
  await app.send('POST', `${PATH}/reserve`, { selected, uuid: 'any' });
  const checkOut = () => app.read<PaymentInfo>('GET', `${PATH}/${performanceId}/isbookable`);
  return { app, checkOut, paymentInfo: await checkOut() };
}
