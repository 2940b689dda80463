/*
 * Checks how the promotions of an event are merged from several answers and taken away again, for
 * one performance or for all. All cases start from the same merged value, so the functions must
 * return new objects and leave their input as it is.
 */
import { describe, expect, it } from 'vitest';
import type { PerformancePromotion } from '@app/core/records';
import {
  mergePerformancePromotion,
  withoutPromotion,
  withoutPromotionOfPerformance,
} from './performance-promotion';

const student = { id: 4, tagLabel: 'Student' };
const senior = { id: 5, tagLabel: 'Senior' };

const first: PerformancePromotion = {
  promotions: { 4: student },
  performancePromotionEvent: [{ a: '0301', b: 4, c: 1 }],
  performancePromotionTicketCategory: [{ a: '0301', b: 4, c: 20 }],
  performancePromotionQuota: [{ a: '0301', b: 4, c: 30 }],
};
/**
 * One of its links belongs to promotion 4, which only the first answer describes, so the two have
 * to be combined to be complete.
 */
const second: PerformancePromotion = {
  promotions: { 5: senior },
  performancePromotionEvent: [
    { a: '302', b: 4, c: 1 },
    { a: '302', b: 5, c: 1 },
  ],
  performancePromotionTicketCategory: [],
  performancePromotionQuota: [],
};

describe('the promotions of an event', () => {
  // The inner call starts from undefined, as for an event that has no promotions yet.
  const both = mergePerformancePromotion(mergePerformancePromotion(undefined, first), second);

  it('add up, each link once', () => {
    expect(both).toEqual({
      ...first,
      promotions: { 4: student, 5: senior },
      performancePromotionEvent: [...first.performancePromotionEvent, ...second.performancePromotionEvent],
    });
    // Hearing the first answer again must not double its links.
    expect(mergePerformancePromotion(both, first)).toEqual(both);
  });

  it('end for one performance', () => {
    // Promotion 4 itself stays, as it still holds for performance 0301, and so does the link of
    // promotion 5 to the same performance 302.
    expect(withoutPromotionOfPerformance(both, 4, '302')).toEqual({
      ...both,
      performancePromotionEvent: [
        { a: '0301', b: 4, c: 1 },
        { a: '302', b: 5, c: 1 },
      ],
    });
  });

  it('end for all performances, while the quotas stay known', () => {
    // The promotion, its two event links and its ticket category link go; the quota link is the
    // one thing that remains of it.
    expect(withoutPromotion(both, 4)).toEqual({
      promotions: { 5: senior },
      performancePromotionEvent: [{ a: '302', b: 5, c: 1 }],
      performancePromotionTicketCategory: [],
      performancePromotionQuota: first.performancePromotionQuota,
    });
  });
});
