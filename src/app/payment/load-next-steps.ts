import { inject, Injector, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { loadEditionPage } from '@app/core/routing/edition-pages';
import { whenDownloadsRest } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { components } from './payment-pages';

/**
 * Downloads the code of a booking from its first seat to the thanks, once the page has what it needs itself. After a release
 * the server no longer has that code. The app would start anew at the next tap, and the chosen seats would be gone.
 */
export function loadNextSteps(): void {
  const injector = inject(Injector);
  const authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);
  const steps: (() => unknown)[] = [
    () => import('@app/seatplan/reservation.provider'),
    () => import('@app/seatplan/reservation-hooks.service'),
    () => authenticated() || import('@app/account/login/login.component'),
    () => import('@app/event/prices.provider'),
    () => import('@app/account/personal-information-form/personal-information-form.page'),
    () => import('@app/seatplan/bookability.service'),
    () => import('@app/checkout/cart-configuration/cart-configuration.page'),
    () => import('@app/checkout/obtain-other-user/obtain-other-user.component'),
    () => import('@app/seatplan/reservation-edits'),
    () => runInInjectionContext(injector, () => loadEditionPage(components)),
    () => import('./stripe-add-credit-card-modal/stripe-add-credit-card-modal.component'),
    () => import('./add-credit-card-modal/add-credit-card-modal.component'),
    () => import('@app/account/legal-text/legal-text.component'),
    () => import('./partner-legal/partner-legal.component'),
    () => import('@app/account/faq/faq.component'),
    () => import('./order-run.service'),
    () => import('./order-progress/order-progress.component'),
    () => import('@app/orders/finished-order/finished-order.page'),
  ];
  const load = async () => {
    for (const step of steps) await step();
  };
  whenDownloadsRest()
    .pipe(takeUntilDestroyed())
    // What fails is tried again at the tap.
    .subscribe(() => void load().catch(() => undefined));
}
