import type { Context } from 'hono';
import type { EventItem, Performance, Person } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships } from '../account/accounts.ts';
import { seatStatesOf } from '../booking/seats.ts';
import { averageRating } from '../community/rating-records.ts';
import { lotteryAccess } from '../lottery/access.ts';
import { seatsLeftOnAll } from '../season/halls/advance-sales.ts';
import type { ShowDate } from '../season/production.ts';
import { quotas } from '../season/promotions.ts';
import type { EventParts } from '../season/records/events.ts';
import { toEventItem } from '../season/records/events.ts';
import { languageOf } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { findAccount } from '../server/state.ts';

/** Describes events to whoever asks: with the fields that depend on them, and those that change. */
export function personalItems(state: State, c: Context, parts: EventParts): (date: ShowDate) => EventItem {
  const account = findAccount(state, c);
  const language = languageOf(c);
  const toPersonal = personalPerformance(account);
  return (date) => {
    const { dates } = date.production;
    // Whose seats somebody has taken. The others are as full as they were planned.
    const counted = new Map(
      dates
        .filter(({ id }) => state.seats.has(id))
        .map((each) => [each.id, seatStatesOf(state, each, account)]),
    );
    const item = toEventItem(date, language, parts);
    const { basicEventInfo, additionalEventInfo, eventDetails, selectedPerformance, relevantPerformances } =
      item;
    const withSeats = (performance: Performance) => ({ ...performance, ...counted.get(performance.id) });
    return {
      ...item,
      ...(counted.size > 0 && {
        basicEventInfo: {
          ...basicEventInfo,
          seatState: seatsLeftOnAll(dates, ({ id, seats }) => counted.get(id)?.seatState ?? seats),
        },
      }),
      additionalEventInfo: additionalEventInfo && {
        ...additionalEventInfo,
        avgRating: averageRating(state, item.id),
      },
      eventDetails: eventDetails && {
        ...eventDetails,
        persons: withLikes(account, eventDetails.persons),
      },
      favorised: account?.favourites?.includes(item.id) ?? false,
      selectedPerformance: selectedPerformance && withSeats(toPersonal(selectedPerformance)),
      relevantPerformances: relevantPerformances?.map((performance) => withSeats(toPersonal(performance))),
    };
  };
}

function personalPerformance(account?: Account): (performance: Performance) => Performance {
  const held = activeMemberships(account);
  const open = quotas.filter(({ membership }) => held.includes(membership.id)).map(({ id }) => id);
  return (performance) => ({
    ...performance,
    persons: withLikes(account, performance.persons),
    ...lotteryAccess(account, performance),
    quotas: performance.quotas?.map((quota) => ({ ...quota, eligible: open.includes(quota.id) })),
  });
}

const withLikes = (account?: Account, persons?: Person[]): Person[] | undefined =>
  persons?.map((person) => ({ ...person, liked: account?.artists?.includes(person.name) ?? false }));
