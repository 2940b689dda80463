import { Hono } from 'hono';
import type { PerformanceAlert, PerformanceAlertCustomerItem } from '../../src/app/core/records/index.ts';
import { PerformanceAlertType } from '../../src/app/core/records/performance-alert.ts';
import { flag, listOf, numericId, oneOf, optional, readBody, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf, customerOf } from '../server/state.ts';
import { findProduction, nextDate } from './events.ts';
import { personalItems } from './personal-events.ts';

/** Alerts for seats or a promotion that become available. Together with the favourites they make up the wish list. */
export function performanceAlertCalls(state: State): Hono {
  return new Hono()
    .get('/performancealert/client', (c) => {
      const account = accountOf(state, c);
      const { favourites = [], alerts = [] } = account;
      const eventIds = new Set([...favourites, ...alerts.map(({ eventId }) => eventId)]);
      const toItem = personalItems(state, c, { additional: true, performanceinfo: true });
      const wishes = [...eventIds].map((id): PerformanceAlertCustomerItem => ({
        event: toItem(nextDate(findProduction(state, id))),
        performanceAlerts: alerts.filter(({ eventId }) => eventId === id),
        favourite: favourites.includes(id),
      }));
      return c.json(wishes);
    })
    .get('/performancealert/client/:id', (c) => {
      const { alerts = [] } = accountOf(state, c);
      const { id } = findProduction(state, wholeNumber(c.req.param(), 'id'));
      return c.json(alerts.filter(({ eventId }) => eventId === id));
    })
    .post('/performancealert/client/:id', async (c) => {
      const account = customerOf(state, c);
      const { id } = findProduction(state, wholeNumber(c.req.param(), 'id'));
      const body = await readBody(c);
      const alert: PerformanceAlert = {
        eventId: id,
        alertType: oneOf(PerformanceAlertType)(body, 'alertType'),
        anyPerformance: flag(body, 'anyPerformance'),
        performanceIds: optional(listOf(numericId), body, 'performanceIds') ?? [],
        promotionTagLabel: optional(text, body, 'promotionTagLabel') ?? '',
      };
      // The request holds the whole choice for this event; an empty one ends the alert.
      const others = account.alerts?.filter(({ eventId }) => eventId !== id) ?? [];
      const isWanted = alert.anyPerformance || alert.performanceIds?.length;
      account.alerts = isWanted ? [...others, alert] : others;
      return isWanted ? c.json(alert) : c.body(null, 204);
    });
}
