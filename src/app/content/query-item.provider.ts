/*
 * Fetches content tiles, groups of tiles and the lists behind them, and turns each tile's JSON
 * settings into a typed look before handing it on. Requests for single tiles first wait for the
 * region to settle, and the store variant also reports start, success and failure as actions. All
 * requests go through one private method that writes the query in the back end's own notation.
 * Failures of a single tile become null, except in fetchById$, which passes them on.
 */
import { HttpUrlEncodingCodec } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, concat, defer, map, of, tap } from 'rxjs';
import { injectRepeatAfterChange } from '@app/catalogue/repeat-after-change';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import { buildVerbatimParams } from '@app/core/http/verbatim-params';
import type {
  AppearanceInApp,
  EventItem,
  Host,
  QueryItem,
  QueryItemData,
  QueryItemId,
  QueryResult,
} from '@app/core/records';
import { isQueryItem } from '@app/core/records';
import { RegionService } from '@app/core/session/region.service';
import { injectRead } from '@app/store/inject-read';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';

const QUERY_ITEMS_URI = '/queryitem/client';

/** The back end takes the queries of its own tiles back as it wrote them, a bare "+" included. */
class BarePlusCodec extends HttpUrlEncodingCodec {
  /**
   * Undoes the escaping of the plus only: "a+b" is first encoded as "a%2Bb" and leaves as "a+b".
   * Other characters keep the encoding of the parent class.
   */
  override encodeValue(value: string): string {
    return super.encodeValue(value).replaceAll('%2B', '+');
  }
}

/** The back end's calls about content tiles. */
@Injectable({ providedIn: 'root' })
export class QueryItemProvider {
  private readonly api = inject(Api);
  private readonly store = inject<Store>(Store);
  private readonly read = injectRead();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly regionService = inject(RegionService);
  private readonly repeatAfterChange = injectRepeatAfterChange();

  /** The tile, which the store then holds as well; null when it can't be had. */
  fetchQueryItem$(queryItemId: QueryItemId): Observable<QueryItem | null> {
    // With defer the fetch action is dispatched once for each subscription, not when the
    // observable is built.
    return defer(() => {
      this.store.dispatch(QueryItemActions.fetch());
      return this.fetchById$(queryItemId);
    }).pipe(
      tap((queryItem) => this.store.dispatch(QueryItemActions.fetchSuccess({ queryItems: [queryItem] }))),
      catchError(() => {
        // This stands behind the tap, so the null it returns never reaches the store as a fetched
        // tile.
        this.store.dispatch(QueryItemActions.fetchError());
        return of(null);
      }),
    );
  }

  /**
   * For callers that only want the store filled. It needs no error handler, as failures have
   * already become null.
   */
  fetchQueryItem(queryItemId: QueryItemId): void {
    this.fetchQueryItem$(queryItemId).subscribe();
  }

  /**
   * Dispatches no action, so neither the stored tiles nor the fetching state change.
   */
  fetchQueryItemBypassStore$(queryItemId: QueryItemId): Observable<QueryItem | null> {
    return this.fetchById$(queryItemId).pipe(catchError(() => of(null)));
  }

  /** The back end fills the region that it knows into the tile's query. */
  fetchById$(queryItemId: QueryItemId): Observable<QueryItem> {
    // concat subscribes to the request only when settled$ completes. That stream has to end
    // without a value, since a value would be mapped as if it were a tile.
    return concat(
      this.regionService.settled$,
      this.get$<QueryItem>(`${QUERY_ITEMS_URI}/singleitem`, { queryItemId }),
    ).pipe(map((queryItem) => this.parseAppearanceInAppJson(queryItem)));
  }

  /** The tiles of a group. */
  fetchQueryItems$({ queryData }: { queryData?: QueryItemData }): Observable<QueryResult<QueryItem>> {
    return this.get$<QueryResult<QueryItem>>(QUERY_ITEMS_URI, queryData, EMPTY_PAGE).pipe(
      map((result) => ({ ...result, items: this.parseAll(result.items) })),
    );
  }

  /** The list behind a tile. Its first entry tells whether it holds tiles, events or hosts. */
  fetchSubcategories$({
    queryData,
    queryUri,
  }: {
    queryData?: QueryItemData;
    queryUri: string;
  }): Observable<QueryResult<QueryItem | EventItem | Host>> {
    // The repetition wraps the raw request, so every answer it lets through gets its looks parsed
    // below.
    return this.repeatAfterChange(
      this.get$<QueryResult<QueryItem | EventItem | Host>>(queryUri, queryData, EMPTY_PAGE),
    ).pipe(
      map((result) =>
        isQueryItem(result.items[0])
          ? { ...result, items: this.parseAll(result.items as QueryItem[]) }
          : result,
      ),
    );
  }

  hasQueryItem(queryItemId: QueryItemId): boolean {
    return this.read(QueryItemsSelectors.hasQueryItem(queryItemId));
  }

  /** Without a display type a tile takes the edition's own; one with unreadable settings stays as it is. */
  parseAppearanceInAppJson(queryItem: QueryItem): QueryItem {
    const appearanceInApp = parseRecord<AppearanceInApp>(queryItem.appearanceInAppJson);
    // Returns the very same object, without the configured display type, when there is no usable
    // setting.
    if (!appearanceInApp || !Object.keys(appearanceInApp).length) return queryItem;
    // The configuration is read at each call. If it has no section for this page, the fallback is
    // undefined and the type may stay undefined too.
    const { legacyQueryItemFallback } = this.saleschannelConfig().APP_CONFIG.pages.dynamicContentPage ?? {};
    return {
      ...queryItem,
      appearanceInApp: {
        ...appearanceInApp,
        interstitialType: appearanceInApp.interstitialType || legacyQueryItemFallback,
      },
    };
  }

  private parseAll(queryItems: QueryItem[]): QueryItem[] {
    return queryItems.map((queryItem) => this.parseAppearanceInAppJson(queryItem));
  }

  private get$<Answer>(path: string, query: QueryItemData = {}, empty?: Answer): Observable<Answer> {
    // withChannel makes the current sales channel replace a key that the stored query brings
    // along.
    const params = buildVerbatimParams(query, new BarePlusCodec());
    return this.api.get<Answer>(path, { params, withChannel: true, empty });
  }
}

/**
 * Returns undefined for text that JSON.parse rejects and for values such as 5 or true. The type
 * parameter is only asserted: the fields aren't checked, and an array would pass as well.
 */
function parseRecord<T extends object>(json: string | undefined): T | undefined {
  try {
    const value: unknown = JSON.parse(json ?? '');
    // typeof null is "object" too, so null needs its own test.
    return typeof value === 'object' && value !== null ? (value as T) : undefined;
  } catch {
    return undefined;
  }
}
