/*
 * Checks the provider against a mocked HTTP back end and the test app's store. The first cases
 * cover the parsing of a tile's look, the next ones the order in which region, request, store and
 * subscriber take their turns, and the last ones the query string and the parsing of mixed lists.
 * Each test gets a fresh provider from the same configuration, with TEXTOVER as the display type
 * for tiles that name none.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import type { QueryItem } from '@app/core/records';
import { RegionService } from '@app/core/session/region.service';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { QueryItemProvider } from './query-item.provider';

const tile = (appearanceInAppJson?: string) =>
  ({ id: 5, uri: '/queryitem/client', appearanceInAppJson }) as QueryItem;

describe('QueryItemProvider', () => {
  let backend: HttpTestingController;
  let provider: QueryItemProvider;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              pages: { dynamicContentPage: { legacyQueryItemFallback: 'TEXTOVER' } },
            },
          },
        }),
      ],
    });
    backend = TestBed.inject(HttpTestingController);
    provider = TestBed.inject(QueryItemProvider);
  });

  // A look without a type gets the configured one and a type of its own is kept. An empty object,
  // a JSON null, text that is cut off and a missing value all leave the tile without a look.
  it.each([
    {
      json: '{"interstitialTitle":"Neu"}',
      appearance: { interstitialTitle: 'Neu', interstitialType: 'TEXTOVER' },
    },
    { json: '{"interstitialType":"FULL"}', appearance: { interstitialType: 'FULL' } },
    { json: '{}', appearance: undefined },
    { json: 'null', appearance: undefined },
    { json: '{"interstitial', appearance: undefined },
    { json: undefined, appearance: undefined },
  ])('reads the look $json', ({ json, appearance }) => {
    expect(provider.parseAppearanceInAppJson(tile(json)).appearanceInApp).toEqual(appearance);
  });

  it('hands a tile over once the store holds it, and null when it fails', () => {
    const isFetching = TestBed.inject<Store>(Store).selectSignal(QueryItemsSelectors.isFetching);
    const delivered: unknown[] = [];
    const fetch = () => {
      // Each delivery records two values: the id, and whether the store holds the tile at that
      // very moment.
      provider
        .fetchQueryItem$(5)
        .subscribe((item) => delivered.push(item?.id ?? null, provider.hasQueryItem(5)));
      expect(isFetching()).toBe(true);
      return backend.expectOne(
        'https://api.example.test/rest/queryitem/client/singleitem?queryItemId=5&salesChannelKey=lk',
      );
    };

    fetch().flush(null, { status: 404, statusText: 'not found' });
    fetch().flush(tile());

    // The failed call yields null and false. The second yields 5 and true, which proves that the
    // store was filled before the subscriber was told.
    expect(delivered).toEqual([null, false, 5, true]);
    expect(isFetching()).toBe(false);
  });

  // The region's first request fails, so asking for a tile sends region 3 again, and the tile's
  // own request waits for that answer. The second tile finds the region settled and goes out at
  // once.
  it('asks for a tile once the back end knows the region, which it fills in', async () => {
    const calls = (end: string) => backend.match(({ url }) => url.endsWith(end));
    const region = TestBed.inject(RegionService);
    region.updateRegion$(3).subscribe({ error: () => undefined });
    calls('/user/region')[0].flush(null, { status: 500, statusText: 'lost' });

    provider.fetchQueryItem(5);
    expect(calls('/singleitem')).toEqual([]);
    const [again] = calls('/user/region');
    expect(again.request.urlWithParams).toContain('regionId=3');
    again.flush(null);
    await waitUntil(() => calls('/singleitem')[0]);

    provider.fetchQueryItem(5);
    expect([calls('/user/region').length, calls('/singleitem').length]).toEqual([0, 1]);
  });

  // Two parties wait for the request of region 3. When the first one leaves, the tile still needs
  // it, so it goes on; only the newer region 4 cancels it.
  it('lets no former region reach the back end after a newer one, though a tile waits for it', () => {
    const calls = () => backend.match(({ url }) => url.endsWith('/user/region'));
    const region = TestBed.inject(RegionService);
    const former = region.updateRegion$(3).subscribe();
    provider.fetchQueryItem(5);
    former.unsubscribe();
    const [call] = calls();
    expect(call.cancelled).toBe(false);
    region.updateRegion$(4).subscribe();
    expect([call.cancelled, calls().length]).toEqual([true, 1]);
  });

  // Lists become repeated parameters, null is sent as the word, and the plus stays bare. Only the
  // channel differs: the provider's own lk takes the place of xx.
  it('sends the query of a list back as it came', () => {
    const queryData = { tagids: [3, 5], limit: 20, salesChannelKey: 'xx', city: null, keywords: 'a+b' };
    provider.fetchSubcategories$({ queryData, queryUri: '/events' }).subscribe();

    backend.expectOne(
      'https://api.example.test/rest/events?tagids=3&tagids=5&limit=20&salesChannelKey=lk&city=null&keywords=a+b',
    );
  });

  // The first entry decides for the whole list. Behind an event even a tile with a readable look
  // stays unparsed, hence the undefined type.
  it.each([
    { first: 'a tile', items: [tile('{"interstitialType":"FULL"}')], type: 'FULL' },
    {
      first: 'an event',
      items: [{ id: 1, basicEventInfo: {} }, tile('{"interstitialType":"FULL"}')],
      type: undefined,
    },
    { first: 'nothing', items: [], type: undefined },
  ])('reads the looks in a list that begins with $first', ({ items, type }) => {
    let last: Partial<QueryItem> | undefined;
    provider
      .fetchSubcategories$({ queryUri: '/list' })
      .subscribe((result) => (last = result.items.at(-1) as QueryItem));

    backend.expectOne(() => true).flush({ items, resultsCount: items.length, totalCount: items.length });

    expect(last?.appearanceInApp?.interstitialType).toBe(type);
  });
});
