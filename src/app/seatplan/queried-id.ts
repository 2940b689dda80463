import type { ActivatedRouteSnapshot } from '@angular/router';

type Address = Pick<ActivatedRouteSnapshot, 'queryParamMap'>;

/** What the address names to begin with. 0 is no id either. */
const queriedId = ({ queryParamMap }: Address, name: string): number | undefined =>
  Number(queryParamMap.get(name)) || undefined;

/** The quota that is chosen to begin with, and whose seats stand out. */
export const queriedSeats = (address: Address) => ({
  quotaId: queriedId(address, 'quotaId'),
  promotionId: queriedId(address, 'promotionId'),
  priceGroupId: queriedId(address, 'priceGroupId'),
});

export type QueriedSeats = ReturnType<typeof queriedSeats>;

export const areSameSeats = (some: QueriedSeats, others: QueriedSeats): boolean =>
  some.quotaId === others.quotaId &&
  some.promotionId === others.promotionId &&
  some.priceGroupId === others.priceGroupId;
