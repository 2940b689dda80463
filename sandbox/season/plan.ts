import type { DateTime } from 'luxon';
import { SeatState } from '../../src/app/core/records/enums.ts';
import type { EventId, HostId } from '../../src/app/core/records/index.ts';
import { ensembles, inventName, leadingRoles } from './people.ts';
import type { Production, ShowDate } from './production.ts';
import type { Random } from './random.ts';
import { between, pick } from './random.ts';
import { timeZone } from './regions.ts';
import type { Venue } from './venues.ts';
import type { Genre, Work } from './works/index.ts';

/** A date before it has found its place in the programme. */
export type Evening = Omit<ShowDate, 'id' | 'production'>;

const DAY_IN_MS = 86_400_000;
const SUMMER = [6, 7, 8];
/** When the houses close; the open-air stage goes on. */
const SUMMER_BREAK = [7, 8];

/** A season in the making. */
export class Plan {
  readonly venues = new Map<HostId, Venue>();
  readonly productions = new Map<EventId, Production>();
  readonly programme: ShowDate[] = [];
  readonly today: DateTime;
  /** From a month ago to a year ahead. */
  private readonly days: DateTime[];
  /** The days on which each house plays already: it plays one piece a day. */
  private readonly taken = new Set<string>();

  constructor(now: DateTime) {
    const today = now.setZone(timeZone).startOf('day');
    this.today = today;
    this.days = Array.from({ length: 396 }, (_, index) => today.plus({ days: index - 30 }));
  }

  /** The days from tomorrow on that the house has free for another piece. */
  freeDays(venue: Venue): DateTime[] {
    return this.openDays(venue).filter(
      (day) => day > this.today && !this.taken.has(`${venue.id} ${day.toMillis()}`),
    );
  }

  /** The houses never close within the next weeks: there is always something to try. */
  openDays({ openAir }: Venue): DateTime[] {
    return this.days.filter((day) => {
      if (day.weekday === 1) return false;
      if (openAir) return SUMMER.includes(day.month);
      return !SUMMER_BREAK.includes(day.month) || this.daysUntil(day) < 28;
    });
  }

  daysUntil(day: DateTime): number {
    return (day.toMillis() - this.today.toMillis()) / DAY_IN_MS;
  }

  stage(production: Production, evenings: Evening[]): void {
    for (const [index, evening] of evenings.entries()) {
      const id = `${production.id}${String(index + 1).padStart(2, '0')}`;
      production.dates.push({ ...evening, id, production });
      this.taken.add(`${production.venue.id} ${evening.start.startOf('day').toMillis()}`);
    }
    this.productions.set(production.id, production);
    this.programme.push(...production.dates);
  }
}

/** A production without dates. */
export function newProduction(
  id: EventId,
  genre: Genre,
  work: Work,
  venue: Venue,
  random: Random,
): Production {
  const company = work.setting && ensembles[work.setting];
  return {
    id,
    genre,
    work,
    venue,
    cast: castFor(work, genre, random),
    ...(company && { ensemble: pick(random, company) }),
    fans: between(random, 0, 900),
    guests: between(random, 0, 400),
    dates: [],
  };
}

function castFor(work: Work, genre: Genre, random: Random): Production['cast'] {
  const leading = work.setting === 'RECITAL' ? [{ de: 'Klavier', en: 'Piano' }] : leadingRoles[genre];
  return [
    ...leading.map((role) => ({ name: inventName(random), role, leading: true })),
    ...(work.roles ?? []).map((role) => ({ name: inventName(random), role, leading: false })),
  ];
}

export const usualEvening = (day: DateTime, production: Production, random: Random): Evening => ({
  start: startOfShow(day, production, random),
  seats: SeatState.ENOUGH,
  onSaleFrom: day.minus({ months: 8 }).set({ hour: 10 }),
  promotions: [],
});

function startOfShow(date: DateTime, { work, genre, venue }: Production, random: Random): DateTime {
  const day = venue.abroad ? date.setZone(venue.abroad.timeZone, { keepLocalTime: true }) : date;
  if (venue.openAir) return day.set({ hour: 20, minute: 30 });
  const sunday = day.weekday === 7;
  if (genre === 'CONCERT' && sunday && random() < 0.7) return day.set({ hour: 11 });
  if (work.family && day.weekday >= 6) return day.set({ hour: 15 });
  if (work.minutes > 200) return day.set({ hour: 17, minute: 30 });
  return sunday ? day.set({ hour: 18 }) : day.set({ hour: 19, minute: 30 });
}
