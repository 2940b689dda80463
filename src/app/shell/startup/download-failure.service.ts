import { Location } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationError, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { delay, exhaustMap, filter, fromEvent, merge, tap, throttleTime } from 'rxjs';
import { isVisible } from '@app/core/device/is-visible';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { RUNTIME } from '@app/core/platform/runtime';
import { WebViewPort } from '@app/core/platform/web-view.port';
import { showToast, ToastActions } from '@app/store/overlays/toast.actions';

/** One notice serves a double tap, and a navigation that is reported twice: as an event and as a rejection. */
const NOTICE_MS = 3000;
/** By then a page has found out that its code is still missing. */
const RETRY_MS = 1000;
/** Another tap may be all it takes. Only a failure that follows another one within this time leads to a question. */
const REPEATED_MS = 60_000;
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
  private readonly alerts = inject(AlertService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly runtime = inject(RUNTIME);
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly webView = inject(WebViewPort);
  /** What has been asked for since the start. A script that broke off halfway can't be told from the others. */
  private readonly scripts = new Set<string>();
  private lastFailure = -Infinity;

  watch(): void {
    const downloads = new PerformanceObserver((list) => {
      for (const { name } of list.getEntries()) {
        if (name.startsWith(`${document.baseURI}chunk-`)) this.scripts.add(name);
      }
    });
    downloads.observe({ type: 'resource' });
    this.destroyRef.onDestroy(() => downloads.disconnect());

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

    // Where a service of an effect can't be downloaded, the effect says so itself, or its page offers another try.
    merge(
      this.actions$.pipe(
        ofType(ToastActions.create),
        filter(({ options }) => options.message === FAILED),
      ),
      this.actions$.pipe(filter((failure: { error?: unknown }) => isFailedImport(failure.error))),
      fromEvent(document, 'click').pipe(
        filter(({ target }) => !!(target as Element).closest('qz-content-state')),
        // Another try may be all it takes, even if other code has got lost.
        delay(RETRY_MS),
        filter(() => [...document.querySelectorAll('qz-content-state [role=alert]')].some(isVisible)),
      ),
    )
      .pipe(
        filter(() => !this.runtime.isNative),
        exhaustMap(() => this.startAnewIfNeeded().catch(() => undefined)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe();
  }

  /**
   * Loads the app anew if only that helps, on the page that the user is on or on the way to. The payment of tickets
   * can't stand a new start, but the page before can.
   */
  private async startAnewIfNeeded(): Promise<void> {
    const target = this.router.currentNavigation()?.extractedUrl.toString();
    // Whoever has come by a link has nothing to tap again.
    const isRepeated = !this.router.navigated || Date.now() - this.lastFailure < REPEATED_MS;
    this.lastFailure = Date.now();
    if (!(await this.isOldRelease()) && !(isRepeated && (await this.isLeftWithoutScript()))) return;
    if (target && !/^\/payment\/checkout\/./.test(target)) this.location.go(target);
    this.webView.reload();
  }

  /** Is true only once, in case the server goes on handing out the old release. */
  private async isOldRelease(): Promise<boolean> {
    const script = document.querySelector<HTMLScriptElement>('script[src^=main]')?.src;
    if (!script || sessionStorage.getItem(REPLACED) === script) return false;
    // The browser still has the script that it runs.
    const { ok, status, isPage } = await askFor(script);
    const isGone = [404, 410].includes(status) || (ok && isPage);
    if (isGone) sessionStorage.setItem(REPLACED, script);
    return isGone;
  }

  /**
   * Firefox, and Chromium up to version 150, never ask again for a script that got lost once. As a new start also takes what
   * has been typed and which seats have been chosen, the user decides.
   */
  private async isLeftWithoutScript(): Promise<boolean> {
    const lost = (await Promise.all([...this.scripts].map(lostScript))).find(Boolean);
    if (!lost) return false;
    const { ok, isPage } = await askFor(lost);
    if (!ok || isPage) return false;
    const message = 'loading.reload.question';
    return (
      this.alerts
        .confirm({ message, no: 'button.cancel', yes: 'loading.reload.yes' })
        // The code of alerts may be what got lost.
        .catch(() => confirm(this.text(message)))
    );
  }
}

/** Gives the script back if it can't be downloaded. One that fails by itself would also fail after a new start. */
function lostScript(script: string): Promise<string | undefined> {
  return import(/* @vite-ignore */ script).then(
    () => undefined,
    (error: unknown) => (isFailedImport(error) ? script : undefined),
  );
}

async function askFor(script: string) {
  const { ok, status, headers } = await fetch(script, { method: 'HEAD', cache: 'no-store' });
  // Many servers answer with the start page in place of a missing file.
  return { ok, status, isPage: !!headers.get('Content-Type')?.includes('html') };
}

/** Browsers have no error type for a failed import. Chrome and Firefox use the first words, Safari the others. */
function isFailedImport(error: unknown): boolean {
  return (
    error instanceof TypeError && /dynamically imported module|Importing a module script/.test(error.message)
  );
}
