import type { EventItem, Performance, Person } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { activeMemberships } from '../account/accounts.ts';
import type { Language } from '../season/language.ts';
import type { ShowDate } from '../season/production.ts';
import { quotas } from '../season/promotions.ts';
import type { EventParts } from '../season/records/events.ts';
import { toEventItem } from '../season/records/events.ts';

/** An event's record, with the fields that depend on the user who asks. */
export function toPersonalItem(
  account: Account | undefined,
  date: ShowDate,
  language: Language,
  parts: EventParts,
): EventItem {
  const { selectedPerformance, relevantPerformances, ...item } = toEventItem(date, language, parts);
  const toPersonal = personalPerformance(account);
  const { eventDetails } = item;
  return {
    ...item,
    ...(eventDetails && {
      eventDetails: { ...eventDetails, persons: withLikes(account, eventDetails.persons) },
    }),
    favorised: account?.favourites?.includes(item.id) ?? false,
    selectedPerformance: selectedPerformance && toPersonal(selectedPerformance),
    relevantPerformances: relevantPerformances?.map(toPersonal),
  };
}

function personalPerformance(account?: Account): (performance: Performance) => Performance {
  const { lotteryEntries = {} } = account ?? {};
  const held = activeMemberships(account);
  const open = quotas.filter(({ membership }) => held.includes(membership.id)).map(({ id }) => id);
  return (performance) => ({
    ...performance,
    persons: withLikes(account, performance.persons),
    activePreOrder: lotteryEntries[performance.id],
    quotas: performance.quotas?.map((quota) => ({ ...quota, eligible: open.includes(quota.id) })),
  });
}

const withLikes = (account?: Account, persons?: Person[]): Person[] | undefined =>
  persons?.map((person) => ({ ...person, liked: account?.artists?.includes(person.name) ?? false }));
