import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, tap } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';

/** Shows the loading overlay for a call. It closes before the answer is used, so that it can't cover what comes next. */
export function injectWhileLoading(): <T>(call$: Observable<T>) => Observable<T> {
  const loadingProvider = inject(LoadingProvider);
  return (call$) =>
    defer(() => {
      // On a page that was opened meanwhile, others may need the overlay for longer.
      const owner = {};
      void loadingProvider.present({}, owner);
      const close = () => void loadingProvider.dismiss(owner);
      return call$.pipe(tap({ next: close, error: close, unsubscribe: close }));
    });
}
