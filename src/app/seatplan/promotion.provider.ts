/*
 * Answers from the store which promotions fit a ticket, and sends the requests for promotions and
 * their tag labels. The reading methods share selectPromotions, so a single read and a stream
 * follow the same rules. The fetching methods put nothing into the store themselves: their caller
 * must pass the answer on, as the promotion effects do, before the reading methods can see it.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type {
  PerformanceId,
  PerformancePromotion,
  Promotion,
  PromotionId,
  QuotaId,
  SeatId,
  TicketCategoryId,
} from '@app/core/records';
import { injectRead } from '@app/store/inject-read';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';

/** The short name of a promotion. Several promotions may share one. */
export interface PromotionTagLabel {
  tagLabel: string;
}

/** A ticket, as far as it is known. Reservations name their performance by a number. */
export interface PromotionContext {
  performanceId: PerformanceId | number;
  quotaId?: QuotaId;
  ticketCategoryId?: TicketCategoryId;
  seatId?: SeatId;
}

/** Says which promotions apply to a ticket, and fetches those that the app doesn't know yet. */
@Injectable({ providedIn: 'root' })
export class PromotionProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly read = injectRead();

  /**
   * Searches just the promotions that fit the context, so one that the app knows but that doesn't
   * fit this ticket comes back as undefined too.
   */
  getPromotion({
    promotionId,
    ...context
  }: PromotionContext & { promotionId: PromotionId }): Promotion | undefined {
    return this.getPromotions(context).find(({ id }) => id === promotionId);
  }

  getPromotions(context: PromotionContext): Promotion[] {
    return this.read(selectPromotions(context));
  }

  /**
   * Follows later changes of the store, while getPromotions looks once.
   */
  getPromotions$(context: PromotionContext): Observable<Promotion[]> {
    return this.store.select(selectPromotions(context));
  }

  getPerformancePromotions$(
    performanceId: PromotionContext['performanceId'],
    quotaId?: QuotaId,
  ): Observable<Promotion[]> {
    return this.getPromotions$({ performanceId, quotaId });
  }

  getPerfomancePromotionsWithTicketCategoryId$(
    performanceId: PromotionContext['performanceId'],
    ticketCategoryId: TicketCategoryId,
    quotaId?: QuotaId,
    seatId?: SeatId,
  ): Observable<Promotion[]> {
    return this.getPromotions$({ performanceId, ticketCategoryId, quotaId, seatId });
  }

  /**
   * The endpoint takes a list of performances, hence the array around the single id.
   */
  fetchPromotions$({
    performanceId,
    promotionIds,
  }: {
    performanceId: PerformanceId;
    promotionIds: PromotionId[];
  }): Observable<PerformancePromotion> {
    return this.api.post<PerformancePromotion>(
      '/promotion',
      { performanceIds: [performanceId], promotionIds },
      { type: 'json', changes: false },
    );
  }

  fetchPromotionTags$({ showInFilter }: { showInFilter: boolean }): Observable<PromotionTagLabel[]> {
    return this.api.get<PromotionTagLabel[]>('/promotion/taglabels', {
      type: 'json',
      params: { showInFilter },
      empty: [],
    });
  }
}

function selectPromotions({ performanceId, ticketCategoryId, quotaId, seatId }: PromotionContext) {
  // Makes 12 and '12' ask for the same performance, since the selectors are given the id as text.
  const id = String(performanceId);
  // Without a category, or with 0, performance and quota alone decide, and a seatId has no effect.
  return ticketCategoryId
    ? PromotionSelectors.selectPromotionsForPerformanceWithTicketCategoryId(
        id,
        ticketCategoryId,
        quotaId,
        seatId,
      )
    : PromotionSelectors.selectPromotionsForPerformance(id, quotaId);
}
