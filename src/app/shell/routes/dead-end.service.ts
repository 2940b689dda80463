import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ActivatedRouteSnapshot, Event, Navigation } from '@angular/router';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationError,
  Router,
  RoutesRecognized,
} from '@angular/router';
import { Store } from '@ngrx/store';
import { showToast } from '@app/store/overlays/toast.actions';

const HOME = '/app/home';

/** Banks and other providers lead back here by a link of their own, which needs no page. */
const PAYMENT = /^\/(finishedorder|package-reservation|payment\/checkout)\b/;

/** Marks the way to a link that somebody has tapped in a text. */
export const TAPPED = { info: 'tapped' };

/** The parameters that name something of the back end's. An edition's own routes may have others. */
const NAMES_ID = /(^i|I)d$/;
/** Anything else in an id's place would reach the back end as "NaN", or as the path of another call. */
const ID = /^-?[1-9]\d{0,15}$/;
/** Where 0 may be an id, such as a friend's or a message's. Elsewhere it stands for none. */
const MAY_BE_0 = ['id', 'messageId'];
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
  /** The last navigation that has given way to another. */
  private cutOff: Navigation | null = null;

  watch(): void {
    this.router.events.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((event) => this.check(event));
  }

  private check(event: Event): void {
    if (event instanceof RoutesRecognized) {
      if (endsOnPage(event.state.root)) return;
      const navigation = this.router.currentNavigation();
      navigation?.abort();
      if (navigation?.extras.info === TAPPED.info || !PAYMENT.test(this.router.url)) {
        this.store.dispatch(showToast('loading.no-page'));
      }
      // A bank's link may come just when the thanks are opening.
      const { cutOff } = this;
      if (cutOff?.id === event.id - 1) void this.router.navigateByUrl(cutOff.extractedUrl, cutOff.extras);
    } else if (event instanceof NavigationCancel || event instanceof NavigationError) {
      const { SupersededByNewNavigation } = NavigationCancellationCode;
      if (event instanceof NavigationCancel && event.code === SupersededByNewNavigation) {
        this.cutOff = this.router.currentNavigation();
      }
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
    Object.entries(params).every(
      ([name, id]) =>
        !NAMES_ID.test(name) ||
        (name === 'performanceId' ? PERFORMANCE_ID : ID).test(String(id)) ||
        (id === '0' && MAY_BE_0.includes(name)),
    )
  );
}
