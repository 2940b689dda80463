/*
 * Answers the request for the seat plan of one date. Free seating and a quota that the account may
 * not use are refused before any seat is read. With a section, the answer is that sector's seats
 * alone. Without one, it is the drawn levels of the hall, with the seats included unless the hall
 * is layered. The statuses are those that seatsOf works out for the asking account.
 */
import { Hono } from 'hono';
import type { Seatplan, SeatplanLevel } from '../../src/app/core/records/index.ts';
import { SeatplanType, SeatStatus } from '../../src/app/core/records/seatplan.ts';
import { findDate } from '../catalogue/events.ts';
import { RADIUS } from '../season/halls/bow.ts';
import { drawLevel } from '../season/halls/drawing.ts';
import { layoutOf } from '../season/halls/layout.ts';
import { inLanguage } from '../season/language.ts';
import { ticketCategories } from '../season/records/prices.ts';
import { Fault, notFound } from '../server/errors.ts';
import { flag, languageOf, optional, readQuery, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findAccount } from '../server/state.ts';
import { checkQuota, seatsOf } from './seats.ts';

/** The drawn halls, with the seats as they are right now. */
export function seatplanCalls(state: State): Hono {
  return new Hono().get('/seatplan/new/:id', (c) => {
    const query = readQuery(c);
    // The value is dropped, as the statuses are worked out anew on each request.
    optional(flag, query, 'enforceRefresh');
    const section = optional(wholeNumber, query, 'section');
    const quotaId = optional(wholeNumber, query, 'quotaId');
    const date = findDate(state, c.req.param('id'));
    const account = findAccount(state, c);
    const language = languageOf(c);
    const { venue } = date.production;
    const { hall } = venue;
    if (venue.freeSeating) throw notFound(`There is no seat plan of the performance ${date.id}.`);
    checkQuota(date, account, quotaId);

    const seats = seatsOf(state, date, { language, account, quotaId });
    // This comes before the check for a full house, so the seats of a sector can be read even when
    // none is free.
    if (section) {
      return c.json<Pick<Seatplan, 'seats'>>({ seats: seats.filter(({ sectorId }) => sectorId === section) });
    }
    // RESERVED seats are the account's own. Whoever holds the last seats still gets the plan and
    // can exchange them, while everybody else is told SEATPLANFULL.
    if (!seats.some(({ status }) => status === SeatStatus.FREE || status === SeatStatus.RESERVED)) {
      throw new Fault(400, 'SEATPLANFULL', 'There are no seats left.');
    }
    const areaColours = hall.isLayered
      ? ticketCategories(venue, language).map(({ color }) => color)
      : undefined;
    const levels = layoutOf(hall).map((layout, index): SeatplanLevel => {
      const { id: externalId = '', name = '' } = layout.level;
      // The id counts from 1 and zlevel from 0, so the lowest level has id 1 and zlevel 0.
      return {
        id: index + 1,
        externalId,
        name: inLanguage(name, language),
        zlevel: index,
        backgroundSVG: drawLevel(layout, areaColours),
      };
    });
    return c.json<Seatplan>({
      backgroundSVG: levels[0].backgroundSVG,
      radius: RADIUS,
      xOffset: 0,
      yOffset: 0,
      seatPlanType: hall.isLayered ? SeatplanType.COMPLEX : SeatplanType.SIMPLE,
      seats: hall.isLayered ? undefined : seats,
      ...(levels.length > 1 && {
        seatPlanLevelsByExternalIds: Object.fromEntries(levels.map((level) => [level.externalId, level])),
      }),
    });
  });
}
