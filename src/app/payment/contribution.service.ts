import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, reduce, shareReplay } from 'rxjs';
import { fetchPages$ } from '@app/catalogue/fetch-pages';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import type {
  CartReservation,
  Contribution,
  ContributionOption,
  ContributionRequest,
  QueryResult,
} from '@app/core/records';
import { uniqueBy } from '@app/core/records';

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
    return fetchPages$(
      (offset) => this.fetchContributionPage$(offset),
      ({ orderId }) => orderId,
    ).pipe(
      reduce((all: Contribution[], { items }) => [...all, ...items], []),
      map((all) => uniqueBy(all, 'orderId')),
    );
  }

  /** Puts a donation into the cart, in place of an earlier one. */
  addContribution$(request: ContributionRequest): Observable<CartReservation> {
    return this.api.put('/cart/contributions', request);
  }

  removeContributions$(): Observable<CartReservation> {
    return this.api.delete('/cart/contributions', { withChannel: true });
  }

  /** The list may come without its length: it then ends with the page that brings nothing new. */
  private fetchContributionPage$(offset: number): Observable<QueryResult<Contribution>> {
    return this.api
      .get<QueryResult<Contribution>>('/order/contributions', {
        params: { offset, limit: 10 },
        withChannel: true,
        empty: EMPTY_PAGE,
      })
      .pipe(map((page) => ({ ...page, totalCount: page.totalCount ?? Infinity })));
  }
}
