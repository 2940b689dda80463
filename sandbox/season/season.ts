import { DateTime } from 'luxon';
import { SeatState } from '../../src/app/core/records/enums.ts';
import type { EventId, HostId, PerformanceId } from '../../src/app/core/records/index.ts';
import type { Localized } from './language.ts';
import type { PromotionOffer } from './offers.ts';
import { promotions } from './offers.ts';
import { ensembles, inventName, leadingRoles } from './people.ts';
import type { Random } from './random.ts';
import { between, pick, seededRandom } from './random.ts';
import { regions, timeZone } from './regions.ts';
import type { Venue } from './venues.ts';
import { venues } from './venues.ts';
import type { Genre, Work } from './works/index.ts';
import { works } from './works/index.ts';

/** A work on the programme of one house. The app calls it an event. */
export interface Production {
  id: EventId;
  genre: Genre;
  work: Work;
  venue: Venue;
  cast: { name: string; role: Localized; leading: boolean }[];
  ensemble?: Localized;
  dates: ShowDate[];
}

/** One evening of a production. The app calls it a performance. */
export interface ShowDate {
  id: PerformanceId;
  start: DateTime;
  seats: SeatState;
  onSaleFrom: DateTime;
  promotions: PromotionOffer[];
  /** The first night, for which the house keeps seats for its friends. */
  premiere: boolean;
}

export interface Season {
  venues: Map<HostId, Venue>;
  productions: Map<EventId, Production>;
}

const SEASON_DAYS = 365;
const SUMMER = [6, 7, 8];

/** How many dates a production has. */
const runs: Record<Genre, [least: number, most: number]> = {
  OPERA: [4, 8],
  BALLET: [4, 7],
  THEATRE: [4, 9],
  CONCERT: [1, 4],
};

/** The coming twelve months, from tomorrow on. All choices follow from the day, so two starts on one day agree. */
export function planSeason(now: DateTime = DateTime.now()): Season {
  const today = now.setZone(timeZone).startOf('day');
  const days = Array.from({ length: SEASON_DAYS }, (_, index) => today.plus({ days: index + 1 }));
  /** A house plays one piece a day. */
  const taken = new Set<string>();
  const productions = new Map<EventId, Production>();

  for (const genre of Object.keys(works) as Genre[]) {
    works[genre].forEach((work, index) => {
      for (const venue of housesFor(work, genre, index)) {
        const id = 1001 + productions.size;
        const random = seededRandom(id);
        const company = work.setting && ensembles[work.setting];
        const free = days.filter(
          (day) => isOpen(venue, work, day) && !taken.has(`${venue.id} ${day.toISODate()}`),
        );
        const evenings = spreadRun(free, between(random, ...runs[genre]), random);
        for (const day of evenings) taken.add(`${venue.id} ${day.toISODate()}`);
        productions.set(id, {
          id,
          genre,
          work,
          venue,
          cast: castFor(work, genre, random),
          ...(company && { ensemble: pick(random, company) }),
          dates: evenings.map((day, number) => {
            const start = startOfShow(day, work, genre, venue, random);
            return {
              id: `${id}${String(number + 1).padStart(2, '0')}`,
              start,
              seats: seatsLeft(start.diff(today).as('days'), random),
              onSaleFrom: day.minus({ months: 8 }).set({ hour: 10 }),
              promotions: promotionsFor(work, random),
              premiere: number === 0 && genre !== 'CONCERT',
            };
          }),
        });
      }
    });
  }
  return { venues: new Map(venues.map((venue) => [venue.id, venue])), productions };
}

/** Popular works run in every region, the others take turns; the open-air stage comes on top. */
function housesFor(work: Work, genre: Genre, index: number): Venue[] {
  const suitable = venues.filter(
    (venue) =>
      venue.genres.includes(genre) &&
      (!work.setting || !venue.settings || venue.settings.includes(work.setting)),
  );
  const indoors = suitable.filter((venue) => !venue.openAir);
  const houses = work.popular
    ? regions.flatMap(({ id }) => {
        const local = indoors.filter((venue) => venue.regionId === id);
        return local.length > 0 ? [local[index % local.length]] : [];
      })
    : [indoors[index % indoors.length]];
  return work.openAir ? [...houses, ...suitable.filter((venue) => venue.openAir)] : houses;
}

function isOpen(venue: Venue, work: Work, day: DateTime): boolean {
  const closedOnMondays = day.weekday !== 1;
  const inSeason = venue.openAir
    ? SUMMER.includes(day.month)
    : !work.months || work.months.includes(day.month);
  return closedOnMondays && inSeason;
}

/** Some days between two dates, and more productions soon than late: people look at the next weeks first. */
function spreadRun(free: DateTime[], length: number, random: Random): DateTime[] {
  const run: DateTime[] = [];
  let index = Math.floor(random() ** 1.6 * Math.max(1, free.length - length * 3));
  while (run.length < length && index < free.length) {
    run.push(free[index]);
    index += between(random, 1, 4);
  }
  return run;
}

function startOfShow(day: DateTime, work: Work, genre: Genre, venue: Venue, random: Random): DateTime {
  if (venue.openAir) return day.set({ hour: 20, minute: 30 });
  const sunday = day.weekday === 7;
  if (genre === 'CONCERT' && sunday && random() < 0.7) return day.set({ hour: 11 });
  if (work.family && day.weekday >= 6) return day.set({ hour: 15 });
  if (work.minutes > 200) return day.set({ hour: 17, minute: 30 });
  return sunday ? day.set({ hour: 18 }) : day.set({ hour: 19, minute: 30 });
}

/** The nearer the date, the fuller the house. */
function seatsLeft(daysAhead: number, random: Random): SeatState {
  const rush = Math.max(0.05, 0.5 - daysAhead / 200);
  const luck = random();
  if (luck < rush * 0.4) return SeatState.FULL;
  return luck < rush ? SeatState.LOW : SeatState.ENOUGH;
}

function promotionsFor(work: Work, random: Random): PromotionOffer[] {
  if (work.family) return [promotions.family];
  const luck = random();
  if (luck < 0.2) return [promotions.under27];
  return luck < 0.26 ? [promotions.lastRow] : [];
}

function castFor(work: Work, genre: Genre, random: Random): Production['cast'] {
  const leading = work.setting === 'RECITAL' ? [{ de: 'Klavier', en: 'Piano' }] : leadingRoles[genre];
  return [
    ...leading.map((role) => ({ name: inventName(random), role, leading: true })),
    ...(work.roles ?? []).map((role) => ({ name: inventName(random), role, leading: false })),
  ];
}
