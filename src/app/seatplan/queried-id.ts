import type { ActivatedRouteSnapshot } from '@angular/router';

type Address = Pick<ActivatedRouteSnapshot, 'queryParamMap'>;

/** An id in the page's address. 0 stands for none. */
const queriedId = ({ queryParamMap }: Address, name: string): number | undefined =>
  Number(queryParamMap.get(name)) || undefined;

/** What the page's address asks for: a quota, and the promotion or price group whose seats stand out. */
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
