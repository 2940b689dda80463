/*
 * Checks the two directions of `unifyIds`, which changes an answer in place: some ids become
 * texts, others numbers. Which way an id goes depends on its own name and on the field that holds
 * its record.
 */
import { expect, it } from 'vitest';
import { unifyIds } from './unify-ids';

it('turns the ids of performances and seats into texts, and others into numbers', () => {
  const answer = {
    seats: [{ id: 11, sectorId: 1, ticketCategoryId: '3', seatAllocationIds: ['71', 72] }],
    packageItems: [{ id: 111, seat: { id: 12 } }],
    userId: 'none',
    items: [{ id: 901, selectedPerformance: { id: 90101, tags: [{ id: 3 }] } }],
    relevantPerformances: [{ id: 90101 }, { id: '90102' }],
    performancePromotion: { performancePromotionEvent: [{ a: 90101, b: 61, c: 901 }] },
    embeddedEvents: [{ performanceId: 90101, eventId: 901 }],
  };
  unifyIds(answer);

  // The id 11 lies under `seats` and becomes '11', while 111 under `packageItems` stays. In
  // `seatAllocationIds` each element is converted on its own, and 'none' stays because it isn't
  // made of digits alone.
  expect(answer).toEqual({
    seats: [{ id: '11', sectorId: 1, ticketCategoryId: 3, seatAllocationIds: [71, 72] }],
    packageItems: [{ id: 111, seat: { id: '12' } }],
    userId: 'none',
    items: [{ id: 901, selectedPerformance: { id: '90101', tags: [{ id: 3 }] } }],
    relevantPerformances: [{ id: '90101' }, { id: '90102' }],
    performancePromotion: { performancePromotionEvent: [{ a: '90101', b: 61, c: 901 }] },
    embeddedEvents: [{ performanceId: '90101', eventId: 901 }],
  });
});

it('leaves the performance of a reservation as it came, since it goes back', () => {
  const reservations = {
    selected: { performanceId: 90101, seatReservations: [{ ticketCategoryId: 3 }] },
    previous: { performanceId: '90101' },
    alternatives: [{ performanceId: 90101 }],
  };
  const entry = { performanceId: 90601, performanceReservation: { performanceId: 90601 } };
  const answer = structuredClone({ ...reservations, preOrders: [entry] });
  // Only the clone gets the text '3'; the expected value keeps the number 3. So the test shows
  // that other ids are still converted within a reservation, where the performance's id is left
  // alone.
  Object.assign(answer.selected.seatReservations[0], { ticketCategoryId: '3' });
  unifyIds(answer);

  expect(answer).toEqual({ ...reservations, preOrders: [{ ...entry, performanceId: '90601' }] });
});
