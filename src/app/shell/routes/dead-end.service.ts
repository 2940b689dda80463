import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot, Event } from '@angular/router';
import { NavigationCancel, NavigationError, Router, RoutesRecognized } from '@angular/router';
import { Store } from '@ngrx/store';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';

const HOME = '/app/home';

/** Anything else in an id's place would reach the back end as "NaN", or as the path of another call. */
const ID = /^-?[1-9]\d{0,14}$/;
/** The back end's own names for dates need not be numbers. */
const PERFORMANCE_ID = /^[\w-]+$/;

/**
 * A navigation that ends without a page leaves the user on the current one. At the start there is none: it goes home. An
 * address that no page can have is told in a toast.
 */
@Injectable({ providedIn: 'root' })
export class DeadEndService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly isPaying = this.store.selectSignal(PaymentSelectors.selectOnPaymentPage);

  watch(): void {
    this.router.events.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((event) => this.check(event));
  }

  private check(event: Event): void {
    if (event instanceof RoutesRecognized) {
      if (endsOnPage(event.state.root)) return;
      this.router.currentNavigation()?.abort();
      // Banks and other providers lead back to a payment by a link of their own, which needs no page.
      if (!this.isPaying()) this.store.dispatch(showToast('loading.no-page'));
    } else if (event instanceof NavigationCancel || event instanceof NavigationError) {
      // By then the router has begun whatever replaces this navigation, such as a guard's redirect.
      if (event.url !== HOME) queueMicrotask(() => this.goHomeUnlessOnPage());
    }
  }

  private goHomeUnlessOnPage(): void {
    if (this.router.lastSuccessfulNavigation() || this.router.currentNavigation()) return;
    void this.router.navigateByUrl(HOME, { replaceUrl: true });
  }
}

/** Angular's router also accepts an address that stops short of a page, such as "/app", and shows an empty outlet. */
function endsOnPage({ firstChild, routeConfig, params }: ActivatedRouteSnapshot): boolean {
  if (firstChild) return endsOnPage(firstChild);
  const isPage = !routeConfig?.children && !routeConfig?.loadChildren && routeConfig?.path !== '**';
  return (
    isPage &&
    Object.entries(params).every(([name, id]) =>
      (name === 'performanceId' ? PERFORMANCE_ID : ID).test(String(id)),
    )
  );
}
