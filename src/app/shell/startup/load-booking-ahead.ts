import { inject, Injector, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, switchMap } from 'rxjs';
import { loadEditionPage } from '@app/core/routing/edition-pages';
import { whenDownloadsRest } from '@app/core/streams';
import { components } from '@app/payment/payment-pages';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import {
  cartConfigurationPage,
  faqComponent,
  finishedOrderPage,
  legalTextComponent,
} from '../routes/lazy-pages';

const BOOKING =
  /^\/(reservation|cart|payment|package-reservation|lottery|contribution-option|app\/[\w-]+\/voucherpurchase)\b/;

/**
 * Downloads the code of a booking from its first seat to the thanks, once the first of its pages has what it needs itself.
 * After a release the server no longer has that code: the app would start anew at the next tap, without the chosen seats.
 */
export function loadBookingAhead(): void {
  const injector = inject(Injector);
  const router = inject(Router);
  const authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);
  const steps: (() => unknown)[] = [
    () =>
      router.url.startsWith('/lottery/') &&
      Promise.all([
        import('@app/lottery/accessibility-request/accessibility-request.component'),
        import('@app/lottery/lottery-payment/lottery-payment.page'),
        // Offers the stored cards.
        import('@ionic/angular/action-sheet-controller'),
      ]),
    () => import('@app/seatplan/reservation.provider'),
    () => import('@app/seatplan/reservation-hooks.service'),
    () => authenticated() || import('@app/account/login/login.component'),
    () => import('@app/event/prices.provider'),
    () => import('@app/account/personal-information-form/personal-information-form.page'),
    () => import('@app/seatplan/bookability.service'),
    cartConfigurationPage,
    () => import('@app/checkout/obtain-other-user/obtain-other-user.component'),
    () => import('@app/seatplan/reservation-edits'),
    () => runInInjectionContext(injector, () => loadEditionPage(components)),
    () => import('@app/payment/stripe-add-credit-card-modal/stripe-add-credit-card-modal.component'),
    () => import('@app/payment/add-credit-card-modal/add-credit-card-modal.component'),
    legalTextComponent,
    () => import('@app/payment/partner-legal/partner-legal.component'),
    faqComponent,
    () => import('@app/payment/order-run.service'),
    () => import('@app/payment/order-progress/order-progress.component'),
    finishedOrderPage,
  ];
  const load = async () => {
    for (const step of steps) await step();
  };
  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd && BOOKING.test(event.urlAfterRedirects)),
      switchMap(() => whenDownloadsRest()),
      takeUntilDestroyed(),
    )
    // What fails is tried again on the next page, or at the tap.
    .subscribe(() => void load().catch(() => undefined));
}
