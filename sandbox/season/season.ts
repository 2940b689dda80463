/*
 * Fills a plan with the season's dates and hands it back. The special cases take their days first,
 * then each work gets a run in the houses that suit it, on days that are still free. Once all
 * productions exist they are linked to related ones, and the programme is sorted. Each run draws
 * its choices from a generator seeded with its event id, so ids, and the order in which they are
 * given out, decide what the season looks like.
 */
import { DateTime } from 'luxon';
import { SeatState } from '../../src/app/core/records/enums.ts';
import type { EventId, HostId } from '../../src/app/core/records/index.ts';
import { stageAroundTheClock } from './around-the-clock.ts';
import { inLanguage } from './language.ts';
import { newProduction, Plan, usualEvening } from './plan.ts';
import type { Production, ShowDate } from './production.ts';
import type { PromotionOffer } from './promotions.ts';
import { promotions } from './promotions.ts';
import type { Random } from './random.ts';
import { between, seededRandom } from './random.ts';
import { regions } from './regions.ts';
import { stageSpecialCases } from './special-evenings.ts';
import type { Venue } from './venues.ts';
import { venues } from './venues.ts';
import type { Genre, Work } from './works/index.ts';
import { works } from './works/index.ts';

export interface Season {
  venues: Map<HostId, Venue>;
  productions: Map<EventId, Production>;
  /** Every date, in the order in which they are played. */
  programme: ShowDate[];
}

/** How many dates a production has. */
const runs: Record<Genre, [least: number, most: number]> = {
  OPERA: [4, 8],
  BALLET: [4, 7],
  THEATRE: [4, 9],
  CONCERT: [1, 4],
};

/**
 * The coming twelve months, from tomorrow on. All choices follow from the day, so two starts on one day agree. When
 * more dates are wanted than usual, the houses open further halls.
 */
export function planSeason(now: DateTime = DateTime.now(), leastDates = 0): Season {
  const plan = new Plan(now);
  for (const venue of venues) plan.venues.set(venue.id, venue);
  stageSpecialCases(plan);
  // Copied before the usual runs are added, so that only special cases keep a work from being
  // staged again in their region. Works are compared as objects: one written out inside a special
  // case never matches one from the lists.
  const special = [...plan.productions.values()];
  const isStaged = (work: Work, { regionId }: Venue) =>
    special.some((production) => production.work === work && production.venue.regionId === regionId);

  // Stays clear of the special cases, which end at 937. An id is used up only when a run is
  // staged, so adding or moving a work shifts the ids after it, and with them their dates and
  // seats.
  let id = 1001;
  // The first round always runs. With leastDates at 0 it is also the last; otherwise each round
  // opens one more hall per house until there are enough dates.
  for (let hall = 1; hall === 1 || plan.programme.length < leastDates; hall++) {
    const houses = hall === 1 ? venues : venues.map((venue) => furtherHall(venue, hall));
    for (const venue of houses) plan.venues.set(venue.id, venue);
    for (const genre of Object.keys(works) as Genre[]) {
      for (const [index, work] of works[genre].entries()) {
        for (const venue of housesFor(houses, work, genre, index)) {
          if (!isStaged(work, venue)) stageRun(plan, id++, genre, work, venue);
        }
      }
    }
  }
  const all = [...plan.productions.values()];
  for (const production of all) {
    // Needs the complete list, as a related piece may be staged later than this one. The first
    // three in staging order are kept.
    production.related = all.filter((other) => isRelated(production, other)).slice(0, 3);
  }
  // Runs are staged one production after another, so their dates overlap. Milliseconds put houses
  // in different time zones in the right order too.
  plan.programme.sort((a, b) => a.start.toMillis() - b.start.toMillis());
  stageAroundTheClock(plan, now);
  return plan;
}

/** Another piece by the same hand, played nearby. */
const isRelated = ({ work, venue }: Production, other: Production) =>
  other.work !== work &&
  other.venue.regionId === venue.regionId &&
  inLanguage(other.work.author, 'de') === inLanguage(work.author, 'de');

/**
 * House 11 becomes 111 as its second hall and 211 as its third. Ids stay distinct as long as the
 * houses' own ids differ in their last two digits.
 */
const furtherHall = (venue: Venue, hall: number): Venue => ({
  ...venue,
  id: venue.id + 100 * (hall - 1),
  name: `${venue.name} ${hall}`,
});

/** Popular works run in every region, the others take turns; the open-air stage comes on top. */
function housesFor(houses: Venue[], work: Work, genre: Genre, index: number): Venue[] {
  // The setting only rules out a house when both the work and the house name one.
  const suitable = houses.filter(
    (venue) =>
      venue.genres.includes(genre) &&
      (!work.setting || !venue.settings || venue.settings.includes(work.setting)),
  );
  const indoors = suitable.filter((venue) => !venue.openAir);
  const chosen = work.popular
    ? regions.flatMap(({ id }) => {
        // The index deals works out in turn: with two local houses, works 0, 1 and 2 go to the
        // first, the second and the first again. A region without a suitable house is left out.
        const local = indoors.filter((venue) => venue.regionId === id);
        return local.length > 0 ? [local[index % local.length]] : [];
      })
    : [indoors[index % indoors.length]];
  return work.openAir ? [...chosen, ...suitable.filter((venue) => venue.openAir)] : chosen;
}

function stageRun(plan: Plan, id: EventId, genre: Genre, work: Work, venue: Venue): void {
  const random = seededRandom(id);
  const production = newProduction(id, genre, work, venue, random);
  const { months } = work;
  // A work's months bind indoor houses only; in the open air any free day will do.
  const free = plan.freeDays(venue).filter((day) => venue.openAir || !months || months.includes(day.month));
  plan.stage(
    production,
    spreadRun(free, between(random, ...runs[genre]), random).map((day, number) => ({
      ...usualEvening(day, production, random),
      seats: seatsLeft(plan.daysUntil(day), random),
      promotions: promotionsFor(work, random),
      ...(number === 0 &&
        genre !== 'CONCERT' && { premiere: true, note: { de: 'Premiere', en: 'First night' } }),
    })),
  );
}

/** Some days between two dates, and more productions soon than late: people look at the next weeks first. */
function spreadRun(free: DateTime[], length: number, random: Random): DateTime[] {
  const run: DateTime[] = [];
  // The power pulls starts forward: with 300 free days, a run of 6 and a draw of 0.5, it begins at
  // index 93 instead of 141. Three days per date are kept back at the end, yet a run can still
  // come out shorter when the free days run out.
  let index = Math.floor(random() ** 1.6 * Math.max(1, free.length - length * 3));
  while (run.length < length && index < free.length) {
    run.push(free[index]);
    index += between(random, 1, 4);
  }
  return run;
}

/** The nearer the date, the fuller the house. */
function seatsLeft(daysAhead: number, random: Random): SeatState {
  // Falls from 0.5 today to 0.05 at 90 days and stays there. At 20 days it is 0.4: a draw below
  // 0.16 means full, below 0.4 few seats, and anything above enough.
  const rush = Math.max(0.05, 0.5 - daysAhead / 200);
  const luck = random();
  if (luck < rush * 0.4) return SeatState.FULL;
  return luck < rush ? SeatState.LOW : SeatState.ENOUGH;
}

function promotionsFor(work: Work, random: Random): PromotionOffer[] {
  if (work.family) return [promotions.family];
  // One draw serves both limits: a fifth of the dates get the first promotion, another 6 in 100
  // the second. Family works return before drawing.
  const luck = random();
  if (luck < 0.2) return [promotions.under27];
  return luck < 0.26 ? [promotions.lastRow] : [];
}
