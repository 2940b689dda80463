/*
 * Pins down which actions open a plan, and which single action follows when loading it fails. Both
 * functions are called directly with plain event data and return their actions, so the cases
 * compare values and need no store.
 */
import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { followFailedLoad, openSeatplan } from './seatplan-load';

const [eventId, performanceId] = [5, '7'];
/**
 * The wanted date stands second, behind one without quotas, so a lookup that just took the first
 * date would fail the quota case.
 */
const event = (maxTicketsPerOrder?: number, quotas?: object[]) =>
  ({
    id: eventId,
    additionalEventInfo: { partnerInformation: { maxTicketsPerOrder } },
    relevantPerformances: [{ id: '6' }, { id: performanceId, quotas }],
  }) as EventItem;

// The page's limit goes before the organiser's: 2 wins over 8. An organiser's 0 means that none is
// set, and gives 6 just as a missing value does.
it.each([
  { why: 'nobody sets one', eventItem: event(), most: 6 },
  { why: 'the organiser sets one', eventItem: event(8), most: 8 },
  { why: 'the organiser has none', eventItem: event(0), most: 6 },
  { why: 'the page sets one', eventItem: event(8), maxTicketsInCart: 2, most: 2 },
])('opens a plan with a limit of $most tickets when $why', ({ eventItem, maxTicketsInCart, most }) => {
  expect(openSeatplan({ eventId, performanceId, maxTicketsInCart }, eventItem)).toEqual([
    SeatplanActions.show({ eventItem, performanceId }),
    CartActions.setMaxTicketInCart({ performanceId, maxTicketsInCart: most }),
    SeatplanActions.fetch({ queryData: { eventId, performanceId } }),
  ]);
});

it('asks for the quotas of a date that has some', () => {
  // The first two actions are covered above, so `slice(2)` skips them. One empty object is enough
  // as a quota, since only its presence matters, and the quotas are asked for before the plan.
  expect(openSeatplan({ eventId, performanceId, quotaId: 71 }, event(8, [{}]))?.slice(2)).toEqual([
    QuotaActions.fetch({ eventId, performanceId }),
    SeatplanActions.fetch({ queryData: { eventId, performanceId, quotaId: 71 } }),
  ]);
});

// The answer is undefined, not an empty list, both without an event and for a date that is missing
// from it.
it('opens nothing for a date that the event does not know', () => {
  expect(openSeatplan({ eventId, performanceId }, undefined)).toBeUndefined();
  expect(openSeatplan({ eventId, performanceId: '8' }, event())).toBeUndefined();
});

const back = SeatplanActions.cancelSeatplan();
const chooseQuota = QuotaActions.fetch({ eventId, performanceId });

// A full plan leads to the choice of quotas as long as seats are left elsewhere: in another quota,
// or at the regular prices when quota 71 was open. Denied access does so only if a quota had been
// chosen. Any other error goes back, even with seats left.
it.each<{ label: string; quotaId?: number; regular?: string; seatStates: string[]; next: Action }>([
  { label: 'SEATPLANFULL', seatStates: ['FULL', 'LOW'], next: chooseQuota },
  { label: 'SEATPLANFULL', seatStates: ['FULL', 'FULL'], next: back },
  { label: 'SEATPLANFULL', seatStates: [], next: back },
  { label: 'SEATPLANFULL', quotaId: 71, regular: 'LOW', seatStates: ['FULL'], next: chooseQuota },
  { label: 'SEATPLANFULL', quotaId: 71, regular: 'FULL', seatStates: ['FULL'], next: back },
  { label: 'ACCESS_DENIED', quotaId: 71, regular: 'LOW', seatStates: ['LOW'], next: chooseQuota },
  { label: 'ACCESS_DENIED', seatStates: ['LOW'], next: back },
  { label: 'INTERNALSERVERERROR', quotaId: 71, regular: 'LOW', seatStates: ['LOW'], next: back },
])('goes on after $label in quota $quotaId: $regular, $seatStates', ({ label, quotaId, next, ...seats }) => {
  // `regular` and `seatStates` arrive together in `seats` and are put where the performance keeps
  // them: one state for the seats outside quotas, and a list with one entry for each quota.
  const quotaSeatStates = seats.seatStates.map((seatState) => ({ seatState }));
  const selectedPerformance = { nonQuotaSeatState: seats.regular, quotaSeatStates };
  const eventItem = { id: eventId, selectedPerformance } as EventItem;
  const error = { error: { errorStatusLabel: label } };
  expect(followFailedLoad(error, performanceId, eventItem, quotaId)).toEqual(next);
});
