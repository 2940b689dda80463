import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, tap } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';

/** Shows the loading overlay for a call. It closes before the answer is used, so that it can't cover what comes next. */
export function injectWhileLoading(): <T>(call$: Observable<T>) => Observable<T> {
  const loadingProvider = inject(LoadingProvider);
  return (call$) =>
    defer(() => {
      void loadingProvider.present();
      const close = () => void loadingProvider.dismiss();
      return call$.pipe(tap({ next: close, error: close, unsubscribe: close }));
    });
}
