/*
 * Checks which numbers `performanceIdsToText` turns into texts: the field above a record decides
 * whether its `id` or `a` belongs to a performance.
 */
import { expect, it } from 'vitest';
import { performanceIdsToText } from './performance-ids';

it('turns the ids of performances into texts, and no others', () => {
  const answer = {
    items: [{ id: 901, selectedPerformance: { id: 90101, tags: [{ id: 3 }] } }],
    relevantPerformances: [{ id: 90101 }, { id: '90102' }],
    performancePromotion: { performancePromotionEvent: [{ a: 90101, b: 61, c: 901 }] },
    embeddedEvents: [{ performanceId: 90101, eventId: 901 }],
  };
  performanceIdsToText(answer);

  // Below `tags` and `items` the name falls back to `performanceId`, so the ids 3 and 901 stay
  // numbers.
  expect(answer).toEqual({
    items: [{ id: 901, selectedPerformance: { id: '90101', tags: [{ id: 3 }] } }],
    relevantPerformances: [{ id: '90101' }, { id: '90102' }],
    performancePromotion: { performancePromotionEvent: [{ a: '90101', b: 61, c: 901 }] },
    embeddedEvents: [{ performanceId: '90101', eventId: 901 }],
  });
});

it('leaves reservations as they came, since they go back', () => {
  const reservations = {
    selected: { performanceId: 90101 },
    previous: { performanceId: '90101' },
    alternatives: [{ performanceId: 90101 }],
  };
  const entry = { performanceId: 90601, performanceReservation: { performanceId: 90601 } };
  // The function writes into its argument. Without the clone, the expected objects would change
  // along with the answer.
  const answer = structuredClone({ ...reservations, preOrders: [entry] });
  performanceIdsToText(answer);

  // The entry's own id becomes a text, while the reservation inside it is skipped whole.
  expect(answer).toEqual({ ...reservations, preOrders: [{ ...entry, performanceId: '90601' }] });
});
