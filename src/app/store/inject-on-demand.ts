import type { ProviderToken } from '@angular/core';
import { inject, Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, timeout } from 'rxjs';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';

/**
 * A service that effects need only later on: it loads with its first use and stays out of the first page. A download that
 * failed is tried again with the next use.
 */
export function injectOnDemand<T>(load: () => Promise<ProviderToken<T>>): Observable<T> {
  const injector = inject(Injector);
  return defer(load).pipe(
    timeout(ANSWER_TIMEOUT_MS),
    map((token) => injector.get(token)),
  );
}
