import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, shareReplay } from 'rxjs';
import { Api } from '@app/core/http/api';
import type {
  CartReservation,
  Contribution,
  ContributionOption,
  ContributionRequest,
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

  /** The customer's last ten donations. */
  fetchContributions$(): Observable<Contribution[]> {
    return this.api
      .getList<Contribution>('/order/contributions', {
        params: { offset: 0, limit: 10 },
        withChannel: true,
      })
      .pipe(map(({ items }) => items));
  }

  /** Puts a donation into the cart, in place of an earlier one. */
  addContribution$(request: ContributionRequest): Observable<CartReservation> {
    return this.api.put('/cart/contributions', request);
  }

  removeContributions$(): Observable<CartReservation> {
    return this.api.delete('/cart/contributions', { withChannel: true });
  }
}
