import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationError, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, fromEvent, merge, tap, throttleTime } from 'rxjs';
import { showToast } from '@app/store/overlays/toast.actions';

/** One notice serves a double tap, and a navigation that is reported twice: as an event and as a rejection. */
const NOTICE_MS = 3000;

/** Says so when the code of a page or a modal can't be downloaded, as after a tap without a network. */
@Injectable({ providedIn: 'root' })
export class DownloadFailureService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  watch(): void {
    merge(
      this.router.events.pipe(
        filter((event) => event instanceof NavigationError && isFailedImport(event.error)),
      ),
      fromEvent<PromiseRejectionEvent>(window, 'unhandledrejection').pipe(
        filter(({ reason }) => isFailedImport(reason)),
        tap((rejection) => rejection.preventDefault()),
      ),
    )
      .pipe(throttleTime(NOTICE_MS), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.store.dispatch(showToast('loading.failed', { duration: NOTICE_MS })));
  }
}

/** Browsers have no error type for it. Chrome and Firefox use the first words, Safari the others. */
function isFailedImport(error: unknown): boolean {
  return (
    error instanceof TypeError && /dynamically imported module|Importing a module script/.test(error.message)
  );
}
