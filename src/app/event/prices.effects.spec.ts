/*
 * Runs PricesEffects with a real store against a fake HTTP back end. Each test dispatches actions,
 * picks up the requests that follow, answers them by hand and reads the result through the
 * selectors. Requests have to be fetched with calls before they can be answered, as the effect
 * loads its provider on demand and sends nothing at once.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import type { PriceGroup } from '@app/core/records';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PricesEffects } from './prices.effects';

const performanceId = '12';
const group = (groupName: string) =>
  ({ id: 1, groupName, ticketPrices: [] }) as Partial<PriceGroup> as PriceGroup;
const regular = group('Regular');

describe('PricesEffects', () => {
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTestApp({ effects: [PricesEffects] })] });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
  });

  // Waits until the given number of requests has come in. match takes what it finds out of the
  // controller's queue, so the requests are gathered across several polls, and a later call sees
  // only newer ones.
  const calls = (count: number): Promise<TestRequest[]> => {
    const waiting: TestRequest[] = [];
    return waitUntil(() => {
      waiting.push(...backend.match(() => true));
      return waiting.length === count && waiting;
    });
  };
  // Reads the store anew on each call. Without a quota it finds the prices that were fetched with
  // quota -1.
  const held = (quotaId?: number, packageId?: number) =>
    store.selectSignal(
      PricesSelectors.selectAllPriceGroupsForPerformance(performanceId, quotaId, packageId),
    )();

  it('fetches prices side by side, those of a quota and of a package for themselves', async () => {
    // Quota -1 stands for regular seats and is left out of the URL, as the provider sends only ids
    // above zero.
    for (const wish of [{ quotaId: -1 }, { quotaId: 7 }, { packageId: 3, quotaId: -1 }]) {
      store.dispatch(PricesActions.fetch({ performanceId, ...wish }));
    }
    // Answered in this order, which is the reverse of the order of the fetches, so an answer must
    // find its own prices whichever comes first.
    const answers = {
      '12?packageId=3&salesChannelKey=lk': { items: [group('In a package')] },
      '12?quotaId=7&salesChannelKey=lk': null,
      '12?salesChannelKey=lk': { items: [regular] },
    };
    // Keyed by the end of the URL, so the test does not depend on the order in which the requests
    // arrive.
    const requests = new Map(
      (await calls(3)).map((call) => [call.request.urlWithParams.split('/clientpricelist/')[1], call]),
    );
    for (const [query, answer] of Object.entries(answers)) {
      // The null answer, that of quota 7, becomes a server error. It must end its own fetch and
      // leave the other two alone.
      requests.get(query)!.flush(answer, answer ? {} : { status: 500, statusText: 'failed' });
    }
    expect(held()).toEqual([regular]);
    expect(held(-1, 3)).toEqual([group('In a package')]);
    expect(store.selectSignal(PricesSelectors.isFetching(performanceId, 7))()).toBe(false);
  });

  it('keeps the prices that it has when nothing comes back, and may be asked again', async () => {
    store.dispatch(PricesActions.fetchSuccess({ performanceId, ticketpriceGroups: [regular] }));
    store.dispatch(PricesActions.fetch({ performanceId }));
    // The provider treats an empty body as a failure, so fetchError follows and the older prices
    // stay. They no longer count as loaded, which allows another try.
    (await calls(1))[0].flush(null);
    expect(held()).toEqual([regular]);
    expect(store.selectSignal(PricesSelectors.isLoaded(performanceId))()).toBe(false);
  });

  it.each([
    { what: 'asked for again', again: [] },
    { what: 'cleared', again: [PricesActions.clear({ performanceId })] },
  ])('drops the prices that are on their way when they are $what', async ({ again }) => {
    store.dispatch(PricesActions.fetch({ performanceId }));
    const [visitorsRequest] = await calls(1);
    // In the first case the new fetch itself replaces the one before; in the second, clear has
    // cancelled it already. Clear has to go first, since it would also stop a fetch for the same
    // prices that is under way.
    for (const action of [...again, PricesActions.fetch({ performanceId })]) store.dispatch(action);
    expect(visitorsRequest.cancelled).toBe(true);

    const items = [group('For members')];
    (await calls(1))[0].flush({ items });
    expect(held()).toEqual(items);
  });
});
