import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, isObservable, tap } from 'rxjs';
import type { WaitOptions } from './loading.provider';
import { LoadingProvider } from './loading.provider';

interface WhileLoading {
  /** The overlay is gone once the promise gives its result, so that a modal can open or close at once. */
  <T>(work: Promise<T>, options?: WaitOptions): Promise<T>;
  /** The overlay begins to close with the first value, before anybody uses it. */
  <T>(work$: Observable<T>, options?: WaitOptions): Observable<T>;
}

/**
 * Shows the please-wait overlay for a piece of work, however that ends. Whoever leaves the page meanwhile gets the screen back
 * at once, and other work may go on needing the overlay.
 */
export function injectWhileLoading(): WhileLoading {
  const loadingProvider = inject(LoadingProvider);
  const router = inject(Router);

  function open(options: WaitOptions = {}): () => Promise<void> {
    const owner = {};
    void loadingProvider.present(options, owner);
    const leaving = router.events.subscribe((event) => {
      if (event instanceof NavigationStart) void close();
    });
    const close = async () => {
      if (leaving.closed) return;
      leaving.unsubscribe();
      await loadingProvider.dismiss(owner);
    };
    return close;
  }

  function whileLoading<T>(work: Promise<T>, options?: WaitOptions): Promise<T>;
  function whileLoading<T>(work$: Observable<T>, options?: WaitOptions): Observable<T>;
  function whileLoading<T>(work: Promise<T> | Observable<T>, options?: WaitOptions) {
    if (!isObservable(work)) return work.finally(open(options));
    return defer(() => {
      const dismiss = open(options);
      const close = () => void dismiss();
      return work.pipe(tap({ next: close, error: close, finalize: close }));
    });
  }
  return whileLoading;
}
