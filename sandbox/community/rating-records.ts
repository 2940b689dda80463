import type { EventId, Rating } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { ratings } from '../season/ratings.ts';
import type { State } from '../server/state.ts';

/** In stars, with one decimal. Undefined before the first rating. */
export function averageRating(state: State, eventId: EventId): number | undefined {
  const stars = ratingsOf(state, eventId).map(({ rating }) => rating);
  return stars.length
    ? Math.round((stars.reduce((sum, each) => sum + each) / stars.length) * 10) / 10
    : undefined;
}

/** The latest first. */
export function ratingsOf({ accounts }: State, eventId: EventId): Rating[] {
  const customers = [...accounts.values()].flatMap((account) =>
    (account.ratings ?? []).map((rating) => signed(account, rating)),
  );
  return [...customers, ...ratings]
    .filter((rating) => rating.eventId === eventId)
    .sort((a, b) => Date.parse(b.ratingDate ?? '') - Date.parse(a.ratingDate ?? ''));
}

/** Adds the author to a rating. Others only see the first name. */
export const signed = ({ user }: Account, rating: Rating): Rating => ({
  ...rating,
  userId: user.id,
  firstName: user.firstname,
  user: user.firstname,
});
