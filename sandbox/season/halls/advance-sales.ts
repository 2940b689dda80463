import { SeatState } from '../../../src/app/core/records/enums.ts';
import type { QuotaId, SeatId } from '../../../src/app/core/records/index.ts';
import { quotasOf, seatsLeft } from '../on-offer.ts';
import type { ShowDate } from '../production.ts';
import type { Random } from '../random.ts';
import { pick, seededRandom } from '../random.ts';
import type { Place } from './layout.ts';
import { layoutOf } from './layout.ts';

/** How a date's seats stood when the sandbox started. */
export interface AdvanceSales {
  /** Seats that are kept for a quota. */
  quotas: Map<SeatId, QuotaId>;
  gone: Set<SeatId>;
}

const known = new WeakMap<ShowDate, AdvanceSales>();

/** Seats that are gone or kept for a quota. They follow from the date's id, so they are the same on each day. */
export function advanceSalesOf(date: ShowDate): AdvanceSales {
  const sales = known.get(date) ?? sellInAdvance(date);
  known.set(date, sales);
  return sales;
}

/** Few seats are left when it is no more than one in ten. */
export function fullness(free: number, all: number): SeatState {
  if (free === 0) return SeatState.FULL;
  return free <= Math.max(4, all / 10) ? SeatState.LOW : SeatState.ENOUGH;
}

/** Several parts together have the state of the part with the most seats left. */
export const mostOf = (states: SeatState[]): SeatState =>
  [SeatState.ENOUGH, SeatState.LOW].find((state) => states.includes(state)) ?? SeatState.FULL;

/** What an event has left on all its dates together, apart from the last seats, which a lottery may have. */
export const seatsLeftOnAll = (dates: ShowDate[], seatsOn = ({ seats }: ShowDate) => seats): SeatState =>
  mostOf(dates.map(seatsOn));

function sellInAdvance(date: ShowDate): AdvanceSales {
  const { genre, venue } = date.production;
  const random = seededRandom(Number(date.id));
  const quotas = new Map<SeatId, QuotaId>();
  const gone = new Set<SeatId>();
  let open = layoutOf(venue.hall).flatMap(({ runs }) => runs);
  const sell = (runs: Place[][], quotaId?: QuotaId) => {
    const free = shareLeft(date, random, quotaId);
    // The special ones are left to those who need them.
    const usual = free ? runs.map((run) => run.filter(({ special }) => !special)) : runs;
    const count = Math.floor(usual.flat().length * (1 - free));
    for (const { id } of seatParties(usual, count, random)) gone.add(id);
  };
  for (const quota of quotasOf(date)) {
    const categories = quota.prices(venue.prices, genre).length;
    const kept = contingent(open, categories, seededRandom(quota.id));
    open = open.filter((run) => !kept.includes(run));
    for (const { id } of kept.flat()) quotas.set(id, quota.id);
    sell(kept, quota.id);
  }
  sell(open);
  return { quotas, gone };
}

function shareLeft(date: ShowDate, random: Random, quotaId?: QuotaId): number {
  const state = seatsLeft(date, quotaId);
  if (state === SeatState.FULL) return 0;
  if (state === SeatState.LOW) return 0.05;
  return date.onSaleFrom.toMillis() > Date.now() ? 1 : 0.5 + random() * 0.3;
}

/** Some whole rows next to each other, near the stage. */
function contingent(runs: Place[][], categories: number, random: Random): Place[][] {
  const suitable = runs.filter(([{ category }]) => category < categories);
  const sector = suitable.filter(([{ sectorId }]) => sectorId === suitable[0][0].sectorId);
  const most = Math.max(12, runs.flat().length / 30);
  const [heart] = pick(random, sector);
  const distance = ([{ point }]: Place[]) => Math.hypot(point[0] - heart.point[0], point[1] - heart.point[1]);
  const kept: Place[][] = [];
  for (const run of sector.sort((a, b) => distance(a) - distance(b))) {
    if (kept.flat().length < most) kept.push(run);
  }
  return kept;
}

/** People come in parties, like the middle of a row, and leave no seat alone if they can help it. */
function seatParties(runs: Place[][], count: number, random: Random): Place[] {
  const free = [...runs];
  const seated: Place[] = [];
  while (seated.length < count) {
    const choice = [random(), random()].map((luck) => Math.floor(luck * free.length));
    const index = choice.sort((a, b) => free[b].length - free[a].length)[0];
    const run = free[index];
    const rest = count - seated.length;
    let size = Math.min(run.length, rest, pick(random, [1, 2, 2, 2, 2, 3, 4, 4, 5]));
    if (run.length - size === 1 && rest > size) size++;
    let start = Math.round(((random() + random()) / 2) * (run.length - size));
    if (start === 1) start = 0;
    if (run.length - size - start === 1) start++;
    seated.push(...run.slice(start, start + size));
    free.splice(index, 1, ...[run.slice(0, start), run.slice(start + size)].filter(({ length }) => length));
  }
  return seated;
}
