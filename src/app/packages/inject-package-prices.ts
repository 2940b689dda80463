/*
 * Ties a price request to its own answer: the query goes out as an action, the matching answer
 * only marks the end, and the prices are then read from the store.
 */
import type { PackageId, PerformanceId, PriceGroup } from '@app/core/records';
import { injectAsk } from '@app/store/inject-ask';
import { injectRead } from '@app/store/inject-read';
import type { PricesQuery } from '@app/store/prices/prices-query';
import { pricesKey } from '@app/store/prices/prices-query';
import { PricesActions } from '@app/store/prices/prices.actions';
import { PricesSelectors } from '@app/store/prices/prices.selectors';

/** Has the store fetch what a date costs inside a package, and waits for it. Undefined after a failure. */
export function injectPackagePrices() {
  const ask = injectAsk();
  const read = injectRead();
  return async (date: {
    performanceId: PerformanceId;
    packageId: PackageId;
  }): Promise<PriceGroup[] | undefined> => {
    const { fetch, fetchSuccess, fetchError } = PricesActions;
    // Answers to other queries may come by as well, so the keys are compared to find the one for
    // this date and package.
    const isOwn = (answer: PricesQuery) => pricesKey(answer) === pricesKey(date);
    const answer = await ask(fetch(date), [fetchSuccess, fetchError], isOwn);
    // No answer at all ends here too, as its type is then undefined.
    if (answer?.type !== fetchSuccess.type) return undefined;
    const { performanceId, packageId } = date;
    return read(PricesSelectors.selectAllPriceGroupsForPerformance(performanceId, undefined, packageId));
  };
}
