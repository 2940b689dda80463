import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/**
 * For pages, and parts of pages, that refresh whenever the user comes to the page. Angular's life cycle doesn't tell,
 * because Ionic keeps a page alive while others lie on top of it.
 */
export abstract class OnEnterPageBase {
  constructor() {
    const router = inject(Router);
    const { component } = inject(ActivatedRoute);
    const isShown = (route: ActivatedRouteSnapshot): boolean =>
      route.component === component || route.children.some(isShown);

    router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd && isShown(router.routerState.snapshot.root)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.onEnter());
  }

  abstract onEnter(): void;
}
