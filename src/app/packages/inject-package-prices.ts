import { DestroyRef, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import type { PackageId, PerformanceId, PriceGroup } from '@app/core/records';
import { firstInTime } from '@app/core/streams';
import { PricesActions } from '@app/store/prices/prices.actions';
import { pricesKey } from '@app/store/prices/prices-query';

/** Has the store fetch what a date costs inside a package, and waits for it. Nothing comes back after a failure. */
export function injectPackagePrices() {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const owner = inject(DestroyRef);
  return async (date: {
    performanceId: PerformanceId;
    packageId: PackageId;
  }): Promise<PriceGroup[] | undefined> => {
    const answer$ = actions$.pipe(
      ofType(PricesActions.fetchSuccess, PricesActions.fetchError),
      filter((answer) => pricesKey(answer) === pricesKey(date)),
    );
    const answered = firstInTime(answer$, { owner, limit: ANSWER_TIMEOUT_MS });
    store.dispatch(PricesActions.fetch(date));
    const answer = await answered;
    return answer && 'ticketpriceGroups' in answer ? answer.ticketpriceGroups : undefined;
  };
}
