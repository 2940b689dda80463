import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PricesEffects } from './prices.effects';

const performanceId = '12';

describe('PricesEffects', () => {
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTestApp({ effects: [PricesEffects] })] });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  /** Fails when there are several requests at a time. */
  const nextCall = async (): Promise<TestRequest> => {
    const calls = await waitUntil(() => {
      const waiting = backend.match(() => true);
      return waiting.length > 0 && waiting;
    });
    expect(calls).toHaveLength(1);
    return calls[0];
  };
  const held = () => store.selectSignal(PricesSelectors.selectAllPriceGroupsForPerformance(performanceId))();

  it('fetches one price list after the other, each for its package or quota', async () => {
    for (const wish of [{}, { packageId: 3, quotaId: 7 }, { packageId: 0, quotaId: -1 }]) {
      store.dispatch(PricesActions.fetch({ performanceId, ...wish }));
    }
    const lists = [
      { query: 'salesChannelKey=lk', items: [{ id: 1 }] },
      { query: 'packageId=3&quotaId=7&salesChannelKey=lk' },
      { query: 'salesChannelKey=lk', items: [{ id: 2 }] },
    ];
    for (const { query, items } of lists) {
      const call = await nextCall();
      expect(call.request.urlWithParams.split('/pricing/clientpricelist/')[1]).toBe(`12?${query}`);
      if (items) call.flush({ items });
      else call.flush(null, { status: 500, statusText: 'failed' });
    }
    expect(held()).toEqual([{ id: 1 }, { id: 2 }]);
  });

  it('drops the prices that are on their way when they are cleared', async () => {
    store.dispatch(PricesActions.fetch({ performanceId }));
    const visitorsRequest = await nextCall();
    store.dispatch(PricesActions.clear({ performanceId }));
    store.dispatch(PricesActions.fetch({ performanceId }));
    expect(visitorsRequest.cancelled).toBe(true);

    const items = [{ id: 1, groupName: 'For members' }];
    (await nextCall()).flush({ items });
    expect(held()).toEqual(items);
  });
});
