import { Location } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationError, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, fromEvent, merge, tap, throttleTime } from 'rxjs';
import { RUNTIME } from '@app/core/platform/runtime';
import { WebViewPort } from '@app/core/platform/web-view.port';
import { showToast, ToastActions } from '@app/store/overlays/toast.actions';

/** One notice serves a double tap, and a navigation that is reported twice: as an event and as a rejection. */
const NOTICE_MS = 3000;
const FAILED = 'loading.failed';
/** The main script of the release that has made way for a newer one in this window. */
const REPLACED = 'replacedRelease';

/**
 * Says so when the code of a page or a modal can't be downloaded, as after a tap without a network. A window that has been
 * open since before a release would never get it, as the server no longer has the files: there the app starts anew.
 */
@Injectable({ providedIn: 'root' })
export class DownloadFailureService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly actions$ = inject(Actions);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly runtime = inject(RUNTIME);
  private readonly store = inject(Store);
  private readonly webView = inject(WebViewPort);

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
      .subscribe(() => this.store.dispatch(showToast(FAILED, { duration: NOTICE_MS })));

    // Where a service of an effect can't be downloaded, the effect says so itself.
    this.actions$
      .pipe(
        ofType(ToastActions.create),
        filter(({ options }) => options.message === FAILED && !this.runtime.isNative),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => void this.leaveOldRelease().catch(() => undefined));
  }

  /** Opens the page that the user is on, or on the way to. Once, in case the server goes on handing out the old release. */
  private async leaveOldRelease(): Promise<void> {
    const target = this.router.currentNavigation()?.extractedUrl.toString();
    const script = document.querySelector<HTMLScriptElement>('script[src^=main]')?.src;
    if (!script || sessionStorage.getItem(REPLACED) === script) return;
    // The browser still has the script that it runs.
    const { ok, status, headers } = await fetch(script, { method: 'HEAD', cache: 'no-store' });
    // Many servers answer with the start page in place of a missing file.
    const isGone = [404, 410].includes(status) || (ok && headers.get('Content-Type')?.includes('html'));
    if (!isGone) return;
    sessionStorage.setItem(REPLACED, script);
    if (target) this.location.go(target);
    this.webView.reload();
  }
}

/** Browsers have no error type for it. Chrome and Firefox use the first words, Safari the others. */
function isFailedImport(error: unknown): boolean {
  return (
    error instanceof TypeError && /dynamically imported module|Importing a module script/.test(error.message)
  );
}
