import type { PerformanceId, PerformancePromotion, PromotionId, PromotionTriplet } from '@app/core/records';

const NO_PROMOTIONS: PerformancePromotion = {
  promotions: {},
  performancePromotionEvent: [],
  performancePromotionTicketCategory: [],
  performancePromotionQuota: [],
};

/** Every answer is about some of the performances only, so promotions and their links add up. */
export function mergePerformancePromotion(
  held: PerformancePromotion | undefined,
  incoming: PerformancePromotion,
): PerformancePromotion {
  const a = { ...NO_PROMOTIONS, ...held };
  const b = { ...NO_PROMOTIONS, ...incoming };
  return {
    promotions: { ...a.promotions, ...b.promotions },
    performancePromotionEvent: union(a.performancePromotionEvent, b.performancePromotionEvent),
    performancePromotionTicketCategory: union(
      a.performancePromotionTicketCategory,
      b.performancePromotionTicketCategory,
    ),
    performancePromotionQuota: union(a.performancePromotionQuota, b.performancePromotionQuota),
  };
}

/** Takes a promotion off the whole event. The quotas that it opens stay known. */
export function withoutPromotion(
  held: PerformancePromotion | undefined,
  promotionId: PromotionId,
): PerformancePromotion {
  const all = { ...NO_PROMOTIONS, ...held };
  const isOther = ({ b }: PromotionTriplet) => b !== promotionId;
  return {
    ...all,
    promotions: Object.fromEntries(
      Object.entries(all.promotions).filter(([id]) => Number(id) !== promotionId),
    ),
    performancePromotionEvent: all.performancePromotionEvent.filter(isOther),
    performancePromotionTicketCategory: all.performancePromotionTicketCategory.filter(isOther),
  };
}

/** Takes a promotion off one performance. */
export function withoutPromotionOfPerformance(
  held: PerformancePromotion | undefined,
  promotionId: PromotionId,
  performanceId: PerformanceId,
): PerformancePromotion {
  const all = { ...NO_PROMOTIONS, ...held };
  return {
    ...all,
    performancePromotionEvent: all.performancePromotionEvent.filter(
      ({ a, b }) => a !== performanceId || b !== promotionId,
    ),
  };
}

/** Two links are the same when they tie the same things together. */
function union(held: PromotionTriplet[], incoming: PromotionTriplet[]): PromotionTriplet[] {
  const byContent = [...held, ...incoming].map((link) => [`${link.a}_${link.b}_${link.c}`, link] as const);
  return [...new Map(byContent).values()];
}
