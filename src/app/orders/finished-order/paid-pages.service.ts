import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';

const PURCHASE =
  /^\/(bestseat|cart|(lottery|rush)\/(cart|payment|select-tickets)|package-reservation|payment\/checkout|reservation|seatplan)\b/;

/** Whether tickets are chosen or paid at this address, or at the one to which it is redirected. */
const isPartOfPurchase = (url: string): boolean => PURCHASE.test(url);

/**
 * Keeps the browser's back button out of purchases that are over. An app can't take pages out of the browser's history,
 * so it passes over them when the user comes to one.
 */
@Injectable({ providedIn: 'root' })
export class PaidPagesService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  /** The number of the navigation that began the first purchase after those that are over. */
  private nextPurchase = Infinity;

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart && isPartOfPurchase(event.url)) this.check(event);
    });
  }

  /** Every purchase so far is over. */
  close(): void {
    this.nextPurchase = Infinity;
  }

  /** The browser's buttons restore the state of an earlier navigation, and with it its number. */
  private check({ id, restoredState }: NavigationStart): void {
    if (!restoredState) {
      this.nextPurchase = Math.min(this.nextPurchase, id);
    } else if (restoredState.navigationId < this.nextPurchase) {
      this.router.currentNavigation()?.abort();
      this.location.back();
    }
  }
}
