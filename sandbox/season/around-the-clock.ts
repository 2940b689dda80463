import type { DateTime } from 'luxon';
import { SeatState } from '../../src/app/core/records/enums.ts';
import type { Plan } from './plan.ts';
import { newProduction, usualEvening } from './plan.ts';
import { seededRandom } from './random.ts';
import type { Work } from './works/index.ts';

const vexations: Work = {
  title: 'Vexations',
  author: 'Erik Satie',
  minutes: 90,
  setting: 'RECITAL',
  about: {
    de: 'Ein Thema, 840-mal gespielt, Tag und Nacht. Das Publikum kommt und geht im Takt der Straßenbahn.',
    en: 'One theme, played 840 times, day and night. The audience comes and goes with the trams.',
  },
};

const EVENT_ID = 950;

/**
 * The concert that is about to begin, whenever the sandbox is started. It is sold out, and stands outside the
 * programme: no list and no calendar depends on the hour.
 */
export function stageAroundTheClock(plan: Plan, now: DateTime): void {
  const venue = plan.venues.get(12);
  if (!venue) throw new Error('The concert hall is missing.');
  const random = seededRandom(EVENT_ID);
  const production = newProduction(EVENT_ID, 'CONCERT', vexations, venue, random);
  const inAnHour = now.setZone(plan.today.zone).plus({ hours: 1 }).startOf('minute');
  production.dates.push({
    ...usualEvening(plan.today, production, random),
    id: `${EVENT_ID}01`,
    production,
    start: inAnHour.plus({ minutes: 15 - (inAnHour.minute % 15) }),
    seats: SeatState.FULL,
  });
  plan.productions.set(production.id, production);
}
