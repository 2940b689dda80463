/*
 * Turns the table of special cases into productions and evenings and stages them in the plan. Each
 * case finds its work and house, gets a usual production, and then has its dates worked out
 * relative to today, with whatever the table says laid over a usual evening. The venues must
 * already be in the plan.
 */
import { inLanguage } from './language.ts';
import { usualTerms } from './lotteries.ts';
import type { Evening, Plan } from './plan.ts';
import { newProduction, usualEvening } from './plan.ts';
import type { Production } from './production.ts';
import type { Random } from './random.ts';
import { seededRandom } from './random.ts';
import type { SpecialDate } from './special-cases.ts';
import { specialCases } from './special-cases.ts';
import type { Genre } from './works/index.ts';
import { works } from './works/index.ts';

/** Runs before the rest of the season is planned, while the venues still have every day free. */
export function stageSpecialCases(plan: Plan): void {
  // Whole-number keys come in ascending order, whatever their order in the table. So 909 finds 901
  // and 904 already staged; an id that isn't there yet would be left out of onlyWith without an
  // error.
  for (const [key, special] of Object.entries(specialCases)) {
    const { genre, venueId, onlyWith, dates, ...extras } = special;
    const id = Number(key);
    const work = typeof special.work === 'string' ? findWork(genre, special.work) : special.work;
    const venue = plan.venues.get(venueId);
    if (!work || !venue) throw new Error(`The special case ${id} needs a work and a house that exist.`);
    const random = seededRandom(id);
    // The extras still contain the work as the table gives it, perhaps just a title, so the new
    // production must be spread after them to put the work itself in its place.
    const production: Production = {
      ...extras,
      ...newProduction(id, genre, work, venue, random),
      ...(onlyWith && { onlyWith: onlyWith.flatMap((other) => plan.productions.get(other) ?? []) }),
    };
    plan.stage(
      production,
      dates.map((date) => specialEvening(plan, date, production, random)),
    );
  }
}

const findWork = (genre: Genre, title: string) =>
  works[genre].find((work) => inLanguage(work.title, 'de') === title);

function specialEvening(
  plan: Plan,
  { evening, at, guest, onSaleIn, membersIn, lotteryIn, ...extras }: SpecialDate,
  production: Production,
  random: Random,
): Evening {
  const open = plan.openDays(production.venue);
  const next = open.findIndex((day) => day > plan.today);
  // Counts open days from the first one after today: if that has index 5, evening 3 is index 8 and
  // evening -4 is index 1. The list therefore has to reach back far enough for past dates.
  const usual = usualEvening(open[next + evening], production, random);
  // Counts calendar days, unlike evening, which skips days when the house is closed. Negative
  // numbers lie in the past.
  const inDays = (days: number) => plan.today.plus({ days }).set({ hour: 10 });
  // Later spreads win, so the table overrides the usual evening. In the lottery, opens and draw
  // come last because they replace numbers of days with moments. A 0 in at or onSaleIn counts as
  // not given, whereas a draw of 0 means today.
  return {
    ...usual,
    ...extras,
    ...(at && { start: usual.start.set({ hour: at, minute: 0 }) }),
    ...(guest && {
      cast: production.cast.map((member) =>
        member.role === guest.role ? { ...member, name: guest.name } : member,
      ),
    }),
    ...(onSaleIn && { onSaleFrom: inDays(onSaleIn) }),
    ...(membersIn && {
      membersFrom: Object.fromEntries(Object.entries(membersIn).map(([id, days]) => [id, inDays(days)])),
    }),
    ...(lotteryIn && {
      lottery: {
        terms: usualTerms,
        ...lotteryIn,
        opens: inDays(lotteryIn.opens),
        draw:
          lotteryIn.draw === undefined
            ? usual.start.minus({ days: 1 }).set({ hour: 10, minute: 0 })
            : inDays(lotteryIn.draw),
      },
    }),
  };
}
