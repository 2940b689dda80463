/*
 * Runs the effect and the provider against a fake HTTP backend and a store that holds one event.
 * Each fetch goes from a dispatched action to a POST, and its answer must come back through the
 * store before the provider can find a promotion. The failed answer comes first, so the second
 * fetch also shows that the effect outlives an error.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { beforeEach, expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { PromotionActions } from '@app/store/prices/promotion.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PromotionEffects } from './promotion.effects';
import { PromotionProvider } from './promotion.provider';

const event = { id: 1, relevantPerformances: [{ id: '12' }] } as EventItem;
/**
 * Both promotions are listed with 100, but 6 alone carries allocationIds. That is why 5 is found
 * for category 100 below and 6 isn't.
 */
const companions = {
  promotions: { 5: { id: 5 }, 6: { id: 6, allocationIds: [70] } },
  performancePromotionEvent: [{ a: '12', b: 5, c: 1 }],
  performancePromotionTicketCategory: [
    { a: '12', b: 5, c: 100 },
    { a: '12', b: 6, c: 100 },
  ],
  performancePromotionQuota: [],
};

let backend: HttpTestingController;
let provider: PromotionProvider;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: { eventItems: { ...initialEventItemsState, events: Map([[1, event]]) } },
        effects: [PromotionEffects],
      }),
    ],
  });
  backend = TestBed.inject(HttpTestingController);
  provider = TestBed.inject(PromotionProvider);
});

const fetch = async () => {
  TestBed.inject(Store).dispatch(
    PromotionActions.fetch({ eventId: 1, performanceId: '12', promotionIds: [5, 6] }),
  );
  // The provider is imported on demand, so the request isn't there yet right after the dispatch. A
  // match also takes the request off the backend's open list, so the second fetch can't pick up
  // the first one again.
  const call = await waitUntil(
    () => backend.match(({ method, url }) => method === 'POST' && url.endsWith('/promotion'))[0],
  );
  expect(call.request.body).toEqual({ performanceIds: ['12'], promotionIds: [5, 6] });
  return call;
};

it('knows the promotions of a ticket as soon as they have been fetched', async () => {
  (await fetch()).flush(null, { status: 500, statusText: 'failed' });
  expect(provider.getPromotions({ performanceId: '12' })).toEqual([]);

  (await fetch()).flush(companions);
  expect(provider.getPromotion({ promotionId: 5, performanceId: '12' })).toEqual({ id: 5 });
  // A reservation names its performance by a number.
  expect(provider.getPromotion({ promotionId: 5, performanceId: 12, ticketCategoryId: 100 })).toBeDefined();
  // Category 101 appears nowhere in the answer, so promotion 5 is held back although the
  // performance has it.
  expect(provider.getPromotion({ promotionId: 5, performanceId: 12, ticketCategoryId: 101 })).toBeUndefined();
  // This one is for seats that the plan doesn't hold.
  expect(provider.getPromotion({ promotionId: 6, performanceId: 12, ticketCategoryId: 100 })).toBeUndefined();
});
