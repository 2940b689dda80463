import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable, OperatorFunction } from 'rxjs';
import {
  catchError,
  concatMap,
  debounceTime,
  delay,
  exhaustMap,
  from,
  map,
  mergeMap,
  of,
  repeat,
  Subject,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { NetworkPort } from '@app/core/platform/network.port';
import type { RegionId } from '@app/core/records';
import { forEachKey } from '@app/core/streams';
import { pauseAfter$ } from '@app/core/streams/pause-after';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { DeepLinkSelectors } from '@app/store/deep-link/deep-link.selectors';
import { injectRead } from '@app/store/inject-read';
import type { GroupQuery, ListQuery } from '@app/store/query-items/query-item.actions';
import { FETCH_GROUP_OF_TAB, QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { RegionActions } from '@app/store/regions/region.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { listAnswer } from './list-answer';
import { QueryItemProvider } from './query-item.provider';

const QUIET_MS = 100;
/** By then a reload has its answers, or has failed: lists are asked for once their tiles are there, and some of them twice. */
const RELOAD_MS = 3 * ANSWER_TIMEOUT_MS;
/** A single list that never gets an answer must not have everybody's feed load again every few minutes. */
const LONGEST_PAUSE_MS = 1_200_000;

@Injectable()
export class QueryItemEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly queryItemProvider = inject(QueryItemProvider);
  private readonly network = inject(NetworkPort);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Tiles and their lists belong to one region and one user. Answers that are on their way then are dropped. */
  private readonly outdated$ = this.actions$.pipe(
    ofType(AuthActions.resetAfterAuth, SubscriptionActions.resetAfterSuccess, RegionActions.hasBeenChanged),
  );

  private readonly reloads$ = this.actions$.pipe(ofType(QueryItemActions.reloadQueryItemGroups));
  private readonly unanswered$ = new Subject<void>();

  readonly fetchById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchById),
      mergeMap(({ queryItemId }) =>
        this.queryItemProvider.fetchById$(queryItemId).pipe(
          map((queryItem) => QueryItemActions.fetchByIdSuccess({ queryItem })),
          catchError(() => of(QueryItemActions.fetchByIdError())),
        ),
      ),
    ),
  );

  readonly fetchByGroupId$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchByGroupId),
      mergeMap((query) => this.fetchGroup$(query)),
    ),
  );

  readonly fetchHome$ = createEffect(() =>
    this.actions$.pipe(ofType(QueryItemActions.fetchHomeCategories), this.fetchUnlessRunning()),
  );

  readonly fetchCommunity$ = createEffect(() =>
    this.actions$.pipe(ofType(QueryItemActions.fetchCommunityCategories), this.fetchUnlessRunning()),
  );

  readonly fetchHosts$ = createEffect(() =>
    this.actions$.pipe(ofType(QueryItemActions.fetchHostCategories), this.fetchUnlessRunning()),
  );

  readonly fetchCategoriesByGroupIdSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchByGroupIdSuccess),
      mergeMap(({ queryResult, resetQueryItemEntitiesList }) =>
        from(queryResult.items).pipe(
          mergeMap(({ id: queryItemId, queryData, queryUri }) =>
            queryUri
              ? [
                  QueryItemActions.fetchSubcategories({
                    queryItemId,
                    queryData,
                    queryUri,
                    resetQueryItemEntitiesList,
                  }),
                ]
              : [],
          ),
          // Each request in a task of its own: all at once would hold up the drawing of the tiles.
          concatMap((request) => of(request).pipe(delay(0))),
          takeUntil(this.outdated$),
        ),
      ),
    ),
  );

  readonly fetchSubcategories$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchSubcategories),
      mergeMap((query) =>
        this.fetchList$(query).pipe(
          takeUntil(this.outdated$),
          map((result) => listAnswer(query, result)),
          catchError((error: unknown) => this.fail(error, QueryItemActions.fetchSubcategoriesError())),
        ),
      ),
    ),
  );

  readonly resetTriggers$ = createEffect(() =>
    this.outdated$.pipe(
      debounceTime(QUIET_MS),
      map(() => QueryItemActions.resetToDefaultState()),
    ),
  );

  readonly reloadTriggers$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        QueryItemActions.resetToDefaultState,
        ProfileActions.addArtistSuccess,
        ProfileActions.removeArtistSuccess,
      ),
      debounceTime(QUIET_MS),
      map(() => QueryItemActions.reloadQueryItemGroups()),
    ),
  );

  /** The gaps that a lost network has left are filled when it is back. */
  readonly reloadAfterOutage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchByGroupIdError, QueryItemActions.fetchSubcategoriesError),
      exhaustMap(() => this.network.backOnline$.pipe(take(1), takeUntil(this.reloads$))),
      map(() => QueryItemActions.reloadQueryItemGroups()),
    ),
  );

  /**
   * On a weak signal the phone says "connected" all the time, and nothing gets through. The pauses grow until a reload has
   * got all of its answers: they may be missing because too many people ask.
   */
  readonly reloadAfterPause$ = createEffect(() => {
    const isComplete$ = this.reloads$.pipe(
      switchMap(() => timer(RELOAD_MS).pipe(takeUntil(this.unanswered$))),
    );
    return this.unanswered$.pipe(
      exhaustMap((_, pauses) => pauseAfter$(pauses + 1, LONGEST_PAUSE_MS).pipe(takeUntil(this.reloads$))),
      map(() => QueryItemActions.reloadQueryItemGroups()),
      takeUntil(isComplete$),
      repeat(),
    );
  });

  /** Without a session, a link that still waits for it would be followed too early, and an invitation wouldn't count. */
  readonly reloadQueryItemGroups$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.reloadQueryItemGroups),
      concatLatestFrom(() => [
        this.store.select(RegionsSelectors.selectSelectedRegionId),
        this.store.select(DeepLinkSelectors.selectDeepLinkData),
        this.store.select(AuthSelectors.selectUserInitialized),
      ]),
      mergeMap(([, regionId, deepLinkData, hasSession]) => [
        ...(regionId === undefined ? [] : this.requestsForAllTabs(regionId)),
        ...(deepLinkData && hasSession ? [DeepLinkActions.handleDeepLinkData({ deepLinkData })] : []),
      ]),
    ),
  );

  private requestsForAllTabs(regionId: RegionId): Action[] {
    const { queryItemGroups } = this.saleschannelConfig().APP_CONFIG;
    return (['community', 'home', 'hosts'] as const).flatMap((tab) => {
      const groupId = queryItemGroups[tab];
      return groupId
        ? FETCH_GROUP_OF_TAB[tab]({ queryData: { groupId, regionId }, resetQueryItemEntitiesList: true })
        : [];
    });
  }

  /** A list that somebody has scrolled through is renewed as far as they have come, where the back end allows it. */
  private fetchList$(query: ListQuery): ReturnType<QueryItemProvider['fetchSubcategories$']> {
    const { queryItemId, queryData, resetQueryItemEntitiesList } = query;
    const limit = this.read(QueryItemsSelectors.selectEventsByQueryItem(queryItemId))?.list.size ?? 0;
    const list$ = this.queryItemProvider.fetchSubcategories$(query);
    return resetQueryItemEntitiesList && limit > Number(queryData?.['limit'])
      ? this.queryItemProvider
          .fetchSubcategories$({ ...query, queryData: { ...queryData, limit } })
          .pipe(catchError(() => list$))
      : list$;
  }

  /** A tab's page and the reload often want the same at the same time: one answer serves both. */
  private fetchUnlessRunning(): OperatorFunction<GroupQuery, Action> {
    return forEachKey(
      ({ queryData: { groupId, regionId } }) => `${groupId} in ${regionId}`,
      exhaustMap((query) => this.fetchGroup$(query)),
    );
  }

  private fetchGroup$({ queryData, resetQueryItemEntitiesList = false }: GroupQuery): Observable<Action> {
    const { groupId } = queryData;
    return this.queryItemProvider.fetchQueryItems$({ queryData }).pipe(
      takeUntil(this.outdated$),
      map((queryResult) =>
        QueryItemActions.fetchByGroupIdSuccess({ groupId, queryResult, resetQueryItemEntitiesList }),
      ),
      catchError((error: unknown) => this.fail(error, QueryItemActions.fetchByGroupIdError({ groupId }))),
    );
  }

  private fail(error: unknown, failure: Action): Observable<Action> {
    if (error instanceof HttpErrorResponse && error.status === 0) this.unanswered$.next();
    return of(failure);
  }
}
