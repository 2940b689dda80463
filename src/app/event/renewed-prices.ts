import type { Signal } from '@angular/core';
import { computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import type { PerformanceId, PriceGroup, UserId } from '@app/core/records';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';

/**
 * The prices of the date that a page shows. They differ from customer to customer, and categories sell out: so each page
 * fetches them anew, and once more after a sign-in or with a new membership.
 */
export function injectRenewedPrices(
  performanceId: Signal<PerformanceId | undefined>,
  customerId: Signal<UserId | undefined>,
) {
  const store = inject(Store);
  const newMemberships = toSignal(
    inject(Actions).pipe(
      ofType(SubscriptionActions.resetAfterSuccess),
      map((_, index) => index + 1),
    ),
    { initialValue: 0 },
  );

  const stored = computed(() => {
    const id = performanceId() ?? '';
    return {
      id,
      groups: store.selectSignal(PricesSelectors.selectAllPriceGroupsForPerformance(id))(),
      isLoaded: store.selectSignal(PricesSelectors.isLoaded(id))(),
      isFetching: store.selectSignal(PricesSelectors.isFetching(id))(),
    };
  });
  /** The former prices stay on the screen until the new ones have come. */
  const prices = linkedSignal<ReturnType<typeof stored>, PriceGroup[]>({
    source: stored,
    computation: ({ id, groups, isLoaded }, last) =>
      last?.source.id === id && !isLoaded && !groups.length ? last.value : groups,
  });

  function fetch(): void {
    const id = performanceId();
    if (id) store.dispatch(PricesActions.fetch({ performanceId: id }));
  }

  const renewed = new Set<string>();
  effect(() => {
    const id = performanceId();
    const key = `${customerId()} ${newMemberships()} ${id}`;
    if (!id) return;
    untracked(() => {
      if (!renewed.has(key)) {
        renewed.add(key);
        // The store prefers the groups it holds to those that arrive, so it has to drop them. What is read here stays on
        // the screen.
        prices();
        store.dispatch(PricesActions.clear({ performanceId: id }));
      }
      fetch();
    });
  });

  return {
    prices: prices.asReadonly(),
    isFetching: computed(() => stored().isFetching),
    /** There are none to show, and none are on their way. */
    haveFailed: computed(() => {
      const { id, isLoaded, isFetching } = stored();
      return !!id && !prices().length && !isLoaded && !isFetching;
    }),
    fetch,
  };
}
