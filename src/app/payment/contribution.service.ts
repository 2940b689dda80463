import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, map, reduce, shareReplay } from 'rxjs';
import { fetchPages$ } from '@app/catalogue/fetch-pages';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import type {
  CartReservation,
  Contribution,
  ContributionOption,
  ContributionRequest,
  QueryResult,
} from '@app/core/records';

type ContributionOptionId = ContributionOption['id'];

/** The back end's calls about donations. */
@Injectable({ providedIn: 'root' })
export class ContributionService {
  private readonly api = inject(Api);

  private readonly contributionOptionCache = new Map<ContributionOptionId, Observable<ContributionOption>>();

  /**
   * Fetches a donation on offer once in the app's life, unless a caller wants it fresh. A request that fails is made
   * again.
   */
  getContributionOption$({
    contributionOptionId,
    forceRefresh = false,
  }: {
    contributionOptionId: ContributionOptionId;
    forceRefresh?: boolean;
  }): Observable<ContributionOption> {
    const cached = this.contributionOptionCache.get(contributionOptionId);
    if (cached && !forceRefresh) return cached;

    // Without a listener a running request is cancelled, so that one that hangs isn't handed to the next caller.
    const option$ = this.fetchContributionOption$(contributionOptionId).pipe(
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    this.contributionOptionCache.set(contributionOptionId, option$);
    return option$;
  }

  fetchContributionOption$(contributionOptionId: ContributionOptionId): Observable<ContributionOption> {
    return this.api.get(`/contributions/options/${contributionOptionId}`, { withChannel: true });
  }

  /** All that the customer has donated. */
  fetchContributions$(): Observable<Contribution[]> {
    // A donation has no id of its own, and an order may hold several.
    const toKey = (donation: Contribution) => JSON.stringify(donation);
    return fetchPages$((offset) => this.fetchContributionPage$(offset), toKey).pipe(
      reduce((all: Contribution[], { items }) => {
        const known = new Set(all.map(toKey));
        return [...all, ...items.filter((donation) => !known.has(toKey(donation)))];
      }, []),
    );
  }

  /** Puts a donation into the cart, in place of an earlier one. */
  addContribution$(request: ContributionRequest): Observable<CartReservation> {
    return this.api.put('/cart/contributions', request);
  }

  removeContributions$(): Observable<CartReservation> {
    return this.api.delete('/cart/contributions', { withChannel: true });
  }

  /**
   * The list may come without its length: it then ends with the page that brings nothing new. What has been fetched is
   * worth showing even if the rest can't be had.
   */
  private fetchContributionPage$(offset: number): Observable<QueryResult<Contribution>> {
    const page$ = this.api
      .get<QueryResult<Contribution>>('/order/contributions', {
        params: { offset, limit: 10 },
        withChannel: true,
        empty: EMPTY_PAGE,
      })
      .pipe(map((page) => ({ ...page, totalCount: page.totalCount ?? Infinity })));
    return offset ? page$.pipe(catchError(() => EMPTY)) : page$;
  }
}
