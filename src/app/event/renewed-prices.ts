import type { Signal } from '@angular/core';
import { computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import type { PerformanceId, UserId } from '@app/core/records';
import { injectSelect } from '@app/store/inject-select';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';

/**
 * The prices of the date that a page shows. They differ from customer to customer, and categories sell out: so each page
 * fetches them anew, and once more after a sign-in or with a new membership. The former ones stay on the screen until then.
 */
export function injectRenewedPrices(
  performanceId: Signal<PerformanceId | undefined>,
  customerId: Signal<UserId | undefined>,
) {
  const store = inject(Store);
  const select = injectSelect();
  const newMemberships = toSignal(
    inject(Actions).pipe(
      ofType(SubscriptionActions.resetAfterSuccess),
      map((_, index) => index + 1),
    ),
    { initialValue: 0 },
  );

  const id = computed(() => performanceId() ?? '');
  const prices = select(() => PricesSelectors.selectAllPriceGroupsForPerformance(id()));
  const isLoaded = select(() => PricesSelectors.isLoaded(id()));
  const isFetching = select(() => PricesSelectors.isFetching(id()));

  function fetch(): void {
    if (id()) store.dispatch(PricesActions.fetch({ performanceId: id() }));
  }

  effect(() => {
    customerId();
    newMemberships();
    id();
    untracked(fetch);
  });

  return {
    prices,
    isFetching,
    /** There are no prices to show, and none are on their way. */
    haveFailed: computed(() => !!id() && !prices().length && !isLoaded() && !isFetching()),
    fetch,
  };
}
