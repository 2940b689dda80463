import { inject } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, NavigationSkipped, Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';

const ENDS = [NavigationEnd, NavigationCancel, NavigationError, NavigationSkipped];

/** Leaves the please-wait overlay up until the next page is there, or has turned out to be out of reach. */
export function injectLoadingUntilNavigated(): () => void {
  const router = inject(Router);
  const loadingProvider = inject(LoadingProvider);
  return () => {
    router.events
      .pipe(
        filter((event) => ENDS.some((end) => event instanceof end)),
        take(1),
      )
      .subscribe(() => void loadingProvider.dismiss());
  };
}
