import type { ActivatedRouteSnapshot } from '@angular/router';

/** What the address names to begin with. 0 is no id either. */
export const queriedId = ({ queryParamMap }: ActivatedRouteSnapshot, name: string): number | undefined =>
  Number(queryParamMap.get(name)) || undefined;
