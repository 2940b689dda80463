/*
 * Assembles the route table from fixed entries and from what an edition passes in. Redirects come
 * first, then the tabs under "app", then pages that open outside the tabs, and last the wildcard
 * for whatever is left. Each tab keeps its own children and gets the shared child routes behind
 * them, so a tab's own page wins over a shared one at the same path. Guarded entries share one
 * AuthGuard list, and most pages are named by loader functions, so building the table loads none
 * of those.
 */
import type { Routes } from '@angular/router';
import { mapToCanActivate } from '@angular/router';
import { AuthGuard } from '@app/account/auth.guard';
import { loadEditionPage } from '@app/core/routing/edition-pages';
import { RouterService } from '@app/core/routing/router.service';
import { nextTask } from '@app/core/streams';
import { components } from '@app/payment/payment-pages';
import { AppContainerComponent } from '../app-container/app-container.component';
import type { RouteOverrides } from './child-routes';
import { buildChildRoutes } from './child-routes';
import * as pages from './lazy-pages';
import { legacyRedirects } from './legacy-redirects';
import { RouteNotFoundComponent } from './route-not-found.component';
import type { TabRoute } from './tab-routes';
import { tabRoutes } from './tab-routes';

/** Where an edition departs from the common addresses. */
export interface RouteOptions {
  /**
   * IntroPage is used here for "intro", TicketDetailsPage by buildChildRoutes. The latter replaces
   * the whole route, its guard included.
   */
  overrides?: RouteOverrides;
  /**
   * These come before the legacy redirects and so win over them at the same path.
   */
  additionalRedirects?: Routes;
  /** Further tabs. Each gets the common child routes behind its own. */
  additionalRoutes?: TabRoute[];
  /** Further pages inside every tab. */
  additionalChildRoutes?: Routes;
  /**
   * These follow the common root entries, so they cannot displace one, but precede the wildcard,
   * which would swallow them.
   */
  additionalRootRoutes?: Routes;
}

/** Only for signed-in users. */
const canActivate = mapToCanActivate([AuthGuard]);

/**
 * A function, so that the edition's page is chosen when the router loads a checkout route, not
 * when the table is built.
 */
const checkoutPage = () => loadEditionPage(components);

/** Every address of the app. The first entry that fits the whole address wins. */
export function buildRoutes({
  overrides = {},
  additionalRedirects = [],
  additionalRoutes = [],
  additionalChildRoutes = [],
  additionalRootRoutes = [],
}: RouteOptions = {}): Routes {
  // Built once for all tabs. An additional route at a common path loses to the common one, which
  // is why replacements go through the overrides.
  const childRoutes = [...buildChildRoutes({ overrides }), ...additionalChildRoutes];
  return [
    ...additionalRedirects,
    ...legacyRedirects,
    {
      path: 'app',
      component: AppContainerComponent,
      // Matching the address and building the tabs in one task would block a phone.
      resolve: { pause: nextTask },
      children: [...tabRoutes, ...additionalRoutes].map((tab) => ({
        ...tab,
        children: [...tab.children, ...childRoutes],
      })),
    },
    { path: 'lottery', children: [{ path: '', loadChildren: pages.lotteryFeatureModule }] },
    { path: 'intro', loadComponent: overrides.IntroPage ?? pages.defaultIntroPage },
    { path: 'landing-page/:queryItemId', loadChildren: pages.queryItemLandingPageModule },
    { path: 'finishedorder', loadComponent: pages.finishedOrderPage },
    {
      path: 'finishedorder-subscription/:eventId',
      loadChildren: pages.finishedOrderSubscriptionPageModule,
    },
    {
      path: 'payment',
      canActivate,
      children: [
        { path: 'checkout/:eventId/:performanceId', loadComponent: checkoutPage },
        { path: 'checkout', loadComponent: checkoutPage },
        { path: 'info', loadComponent: pages.paymentInfoPage },
      ],
    },
    { path: 'qr-scanner', loadChildren: pages.qrScannerPageModule },
    { path: 'reservation', loadChildren: pages.reservationModule },
    {
      path: 'cart/:eventId/:performanceId',
      canActivate,
      loadComponent: pages.cartConfigurationPage,
    },
    {
      path: 'subscription-sign-up/:subscriptionId',
      canActivate,
      loadChildren: pages.subscriptionSignUpPageModule,
    },
    { path: 'subscription-info', loadChildren: pages.subscriptionInfoPageModule },
    {
      path: 'subscription-sign-up-landing/:subscriptionId',
      canActivate,
      loadChildren: pages.subscriptionSignUpLandingModule,
    },
    { path: 'subscription-options', canActivate, loadChildren: pages.subscriptionOptionsPageModule },
    {
      path: 'contribution-option/:contributionOptionId',
      canActivate,
      loadChildren: pages.contributionOptionModule,
    },
    { path: 'referrallandingpage', loadComponent: pages.referralLandingPage },
    {
      path: 'package-reservation/:id',
      canActivate,
      loadChildren: pages.packageReservationContainerPageModule,
    },
    ...additionalRootRoutes,
    { path: '**', component: RouteNotFoundComponent, canActivate: mapToCanActivate([RouterService]) },
  ];
}
