import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot, Event } from '@angular/router';
import { NavigationCancel, NavigationError, Router, RoutesRecognized } from '@angular/router';

const HOME = '/app/home';

/** A navigation that ends without a page leaves the user on the current one. At the start there is none: it goes home. */
@Injectable({ providedIn: 'root' })
export class DeadEndService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);

  watch(): void {
    this.router.events.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((event) => this.check(event));
  }

  private check(event: Event): void {
    if (event instanceof RoutesRecognized) {
      if (!endsOnPage(event.state.root)) this.router.currentNavigation()?.abort();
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
function endsOnPage({ firstChild, routeConfig }: ActivatedRouteSnapshot): boolean {
  return firstChild ? endsOnPage(firstChild) : !routeConfig?.children && !routeConfig?.loadChildren;
}
