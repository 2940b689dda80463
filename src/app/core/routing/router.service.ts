import { inject, Injectable } from '@angular/core';
import type { CanActivate } from '@angular/router';
import { GuardsCheckEnd, NavigationEnd, Router } from '@angular/router';
import type { AnimationBuilder } from '@ionic/angular';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { BehaviorSubject, filter, pairwise } from 'rxjs';

/** Finds the way between pages, and turns unknown addresses away. */
@Injectable({ providedIn: 'root' })
export class RouterService implements CanActivate {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  /** The name of the tab, empty until the user comes to one. */
  readonly currentTab$ = new BehaviorSubject('');
  /** Where the user was before. An address that replaced another one's place in the history doesn't count. */
  previousUrl?: string;
  /** The pages that lie over each other, whichever tab or outlet holds them. The current one comes last. */
  trail: readonly string[] = [];

  constructor() {
    // Angular takes the browser's back button for a replacement, for which Ionic would drop the pages below.
    this.router.events
      .pipe(filter((event) => event instanceof GuardsCheckEnd))
      .subscribe(({ urlAfterRedirects }) => {
        const navigation = this.router.currentNavigation();
        const isStepBack = navigation?.trigger === 'popstate' && this.trail.includes(urlAfterRedirects);
        if (isStepBack) navigation.extras.replaceUrl = false;
      });
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects: url }) => {
        const covered = this.router.currentNavigation()?.extras.replaceUrl
          ? this.trail.slice(0, -1)
          : this.trail;
        // Ionic returns to a page that is open already.
        const index = covered.lastIndexOf(url);
        this.trail = [...(index < 0 ? covered : covered.slice(0, index)), url];
      });
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        pairwise(),
      )
      .subscribe(([{ urlAfterRedirects }]) => {
        const navigation = this.router.currentNavigation();
        // The browser's buttons replace nothing, though Angular says so.
        if (navigation?.trigger === 'popstate' || !navigation?.extras.replaceUrl) {
          this.previousUrl = urlAfterRedirects;
        }
      });
  }

  /** Guards unknown addresses: the user stays on the current page. */
  canActivate(): boolean {
    return false;
  }

  /** Leaves a page. `defaultHref` is where it leads when the page was opened by its address. */
  goBack(
    routerOutlet: IonRouterOutlet | null | undefined,
    defaultHref?: string,
    animation?: AnimationBuilder,
  ): void {
    if (routerOutlet?.canGoBack()) {
      this.navController.setDirection('back', undefined, undefined, animation);
      void routerOutlet.pop();
    } else if (defaultHref) {
      void this.navController.navigateBack(defaultHref, { animation });
    }
  }

  /** Leaves several pages at once. Whoever came by a link has fewer behind them, and goes home. */
  leavePages(count: number): Promise<boolean> {
    return this.navController.navigateBack(this.trail.at(-1 - count) ?? '/app/home');
  }

  setCurrentTab({ tab }: { tab: string }): void {
    this.currentTab$.next(tab);
  }

  get currentTab(): string {
    return this.currentTab$.value || 'home';
  }

  get currentUrl(): string {
    return this.router.url;
  }

  /** The address without its query. Ionic keeps a page for which only the query changes. */
  get currentPath(): string {
    return this.currentUrl.split(/[?#]/)[0];
  }

  /** How many parts the address has: 4 in /app/home/performances/12. */
  get currentUrlLength(): number {
    return this.currentPath.split('/').length - 1 || 1;
  }

  /**
   * Leads from a page to the root of its tab. Put before the address of another page, and navigated relative to the
   * page's own route, it opens that one in the same tab.
   */
  getPrefix(): string {
    return '../'.repeat(Math.max(this.currentUrlLength - 2, 0)) || './';
  }
}
