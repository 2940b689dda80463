import { Hono } from 'hono';
import { SeatplanType, SeatStatus } from '../../src/app/core/records/enums.ts';
import type { Seatplan, SeatplanLevel } from '../../src/app/core/records/index.ts';
import { activeMemberships } from '../account/accounts.ts';
import { findDate } from '../catalogue/events.ts';
import { RADIUS } from '../season/halls/bow.ts';
import { drawLevel } from '../season/halls/drawing.ts';
import { layoutOf } from '../season/halls/layout.ts';
import { inLanguage } from '../season/language.ts';
import { quotasOf } from '../season/on-offer.ts';
import { Fault, notFound } from '../server/errors.ts';
import { flag, languageOf, optional, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findAccount } from '../server/state.ts';
import { seatsOf } from './seats.ts';

/** The drawn halls, with the seats as they are right now. */
export function seatplanCalls(state: State): Hono {
  return new Hono().get('/seatplan/new/:id', (c) => {
    const query = readQuery(c);
    optional(flag, query, 'enforceRefresh');
    const section = optional(wholeNumber, query, 'section');
    const quotaId = optional(wholeNumber, query, 'quotaId');
    const date = findDate(state, c.req.param('id'));
    const account = findAccount(state, c);
    const language = languageOf(c);
    const { hall, freeSeating } = date.production.venue;
    if (freeSeating) throw notFound(`There is no seat plan of the performance ${date.id}.`);
    if (quotaId) {
      const quota = quotasOf(date).find(({ id }) => id === quotaId);
      if (!quota) throw notFound(`The performance ${date.id} has no quota ${quotaId}.`);
      if (!activeMemberships(account).includes(quota.membership.id)) {
        throw new Fault(403, 'ACCESS_DENIED', 'These seats are for members.');
      }
    }

    const seats = seatsOf(state, date, { language, account, quotaId });
    if (section) {
      return c.json<Pick<Seatplan, 'seats'>>({ seats: seats.filter(({ sectorId }) => sectorId === section) });
    }
    if (!seats.some(({ status }) => status === SeatStatus.FREE || status === SeatStatus.RESERVED)) {
      throw new Fault(400, 'SEATPLANFULL', 'There are no seats left.');
    }
    const levels = layoutOf(hall).map((layout, index): SeatplanLevel => {
      const { id: externalId = '', name = '' } = layout.level;
      return {
        id: index + 1,
        externalId,
        name: inLanguage(name, language),
        zlevel: index,
        backgroundSVG: drawLevel(layout),
      };
    });
    return c.json<Seatplan>({
      backgroundSVG: levels[0].backgroundSVG,
      radius: RADIUS,
      xOffset: 0,
      yOffset: 0,
      seatPlanType: hall.isLayered ? SeatplanType.COMPLEX : SeatplanType.SIMPLE,
      ...(!hall.isLayered && { seats }),
      ...(levels.length > 1 && {
        seatPlanLevelsByExternalIds: Object.fromEntries(levels.map((level) => [level.externalId, level])),
      }),
    });
  });
}
