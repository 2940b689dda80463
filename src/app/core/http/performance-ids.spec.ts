import { expect, it } from 'vitest';
import { performanceIdsToText } from './performance-ids';

it('turns the ids of performances into texts, and no others', () => {
  const answer = {
    items: [{ id: 901, selectedPerformance: { id: 90101, tags: [{ id: 3 }] } }],
    relevantPerformances: [{ id: 90101 }, { id: '90102' }],
    performancePromotion: { performancePromotionEvent: [{ a: 90101, b: 61, c: 901 }] },
    selected: { performanceId: 90101, eventId: 901 },
  };
  performanceIdsToText(answer);

  expect(answer).toEqual({
    items: [{ id: 901, selectedPerformance: { id: '90101', tags: [{ id: 3 }] } }],
    relevantPerformances: [{ id: '90101' }, { id: '90102' }],
    performancePromotion: { performancePromotionEvent: [{ a: '90101', b: 61, c: 901 }] },
    selected: { performanceId: '90101', eventId: 901 },
  });
});
