/*
 * Builds the list of pages that buildRoutes appends to every tab, so that one entry such as
 * "messages/:messageId" serves both "/app/home/messages/8" and "/app/calendar/messages/8". Entries
 * with the guard need a signed-in user, the others are open to visitors. Parameter names are more
 * than labels: DeadEndService checks the values of "id" and of names ending in "Id" before a page
 * opens, so renaming one can change which addresses are accepted.
 */
import type { Route, Routes } from '@angular/router';
import { mapToCanActivate } from '@angular/router';
import { AuthGuard } from '@app/account/auth.guard';
import type { LegalTextType } from '@app/core/records';
import type { LoadPage } from '@app/core/routing/edition-pages';
import { loadEditionPage } from '@app/core/routing/edition-pages';
import { BookingOptionPages, EventPages } from '@app/event/event-pages';
import * as pages from './lazy-pages';

/** What an edition shows in place of the common pages. */
export interface RouteOverrides {
  /**
   * Read by buildRoutes for the root address "intro", not by the child routes below. Left out, the
   * default intro page is shown.
   */
  IntroPage?: LoadPage;
  /** The whole route, in place of the one at "ticket-details/:orderItemId". */
  TicketDetailsPage?: Route;
}

/** Only for signed-in users. */
const canActivate = mapToCanActivate([AuthGuard]);

/**
 * Shared by the addresses with and without a performance, so the page may find no performanceId.
 * The edition's variant is chosen when the router first loads the route.
 */
const eventPage = () => loadEditionPage(EventPages);
/**
 * Here too the performanceId is missing from the shorter of the two addresses.
 */
const bookingOptionsPage = () => loadEditionPage(BookingOptionPages);

/** The pages that open inside every tab, on top of the tab's own. */
export function buildChildRoutes({ overrides = {} }: { overrides?: RouteOverrides } = {}): Routes {
  // Order matters where two paths fit. "performances/5/rating" also fits
  // ":eventId/:performanceId", and "rating" would even pass as a performance's id, so the two
  // rating routes come first. The redirects drop a trailing id and, being relative, stay in the
  // tab: "/app/home/voucherpurchase/44" becomes "/app/home/voucherpurchase". A guard on the target
  // is enough for them, as with "voucherredeem". The name "id" lets "friend/0" through, while
  // "hostId" makes "host/0" a dead end.
  return [
    { path: 'lottery', children: [{ path: '', loadChildren: pages.lotteryFeatureModule }] },
    { path: 'info-page/:queryItemId', loadComponent: pages.genericInfoPage },
    { path: 'categories/:queryItemId', loadChildren: pages.categoryListPageModule },
    { path: 'packages/:queryItemId', loadChildren: pages.packageListPageModule },
    { path: 'package/:id', loadChildren: pages.packageInfoPageModule },
    { path: 'payment/info', canActivate, loadComponent: pages.paymentInfoPage },
    { path: 'events/:queryItemId', loadComponent: pages.eventListPage },
    { path: 'events', loadComponent: pages.eventListPage },
    {
      path: 'performances',
      children: [
        { path: ':eventId/ratingform', loadComponent: pages.ratingFormPage },
        { path: ':eventId/rating', loadComponent: pages.ratingPage },
        { path: ':eventId/:performanceId', loadComponent: eventPage },
        { path: ':eventId', loadComponent: eventPage },
      ],
    },
    {
      path: 'performancespackage/:packageId/:eventId/:performanceId',
      loadComponent: pages.eventPackagePage,
    },
    { path: 'booking/:eventId/:performanceId', loadComponent: bookingOptionsPage },
    { path: 'booking/:eventId', loadComponent: bookingOptionsPage },
    { path: 'voucherpurchase/:queryItemId', redirectTo: 'voucherpurchase' },
    { path: 'voucherpurchase', loadChildren: pages.creditPurchasePageModule },
    { path: 'voucherredeem/:queryItemId', redirectTo: 'voucherredeem' },
    { path: 'voucherredeem', canActivate, loadChildren: pages.creditRedeemPageModule },
    {
      path: 'order-overview',
      canActivate,
      children: [{ path: '', loadChildren: pages.orderOverviewPageModule }],
    },
    overrides.TicketDetailsPage ?? {
      path: 'ticket-details/:orderItemId',
      canActivate,
      loadChildren: pages.ticketDetailsModule,
    },
    { path: 'referral/:queryItemId', redirectTo: 'referral' },
    { path: 'referral', canActivate, loadComponent: pages.referralPage },
    { path: 'profile', canActivate, loadChildren: pages.profilePageModule },
    { path: 'host/:hostId', loadChildren: pages.hostContainerPageModule },
    { path: 'hosts/:queryItemId', loadChildren: pages.hostListPageModule },
    { path: 'hosts', loadChildren: pages.hostListPageModule },
    { path: 'hostdetails/:hostId', loadChildren: pages.hostDetailPageModule },
    { path: 'favourites/:queryItemId', loadComponent: pages.favouritesListPage },
    {
      path: 'messages',
      children: [
        { path: '', loadChildren: pages.messagesPageModule },
        { path: ':messageId', loadChildren: pages.messageDetailsPageModule },
      ],
    },
    { path: 'search', loadChildren: pages.searchPageModule },
    { path: 'subscription-info', loadChildren: pages.subscriptionInfoPageModule },
    {
      path: 'subscription-sign-up/:subscriptionId',
      canActivate,
      loadChildren: pages.subscriptionSignUpPageModule,
    },
    {
      path: 'subscription-sign-up-landing/:subscriptionId',
      canActivate,
      loadChildren: pages.subscriptionSignUpLandingModule,
    },
    { path: 'subscription-options', canActivate, loadChildren: pages.subscriptionOptionsPageModule },
    { path: 'friend/:id', loadChildren: pages.friendProfilePageModule },
    { path: 'friend-wishlist/:id', loadChildren: pages.friendWishlistPageModule },
    { path: 'video-page/:queryItemId', loadComponent: pages.videoPageComponent },
    { path: 'display-settings', loadComponent: pages.userDisplaySettingsPage },
    { path: 'notification-settings', loadComponent: pages.userNotificationSettingsPage },
    { path: 'privacy-settings', loadComponent: pages.userPrivacySettingsPage },
    { path: 'calendar-list', loadComponent: pages.calendarListPage },
    { path: 'faq', loadComponent: pages.faqComponent },
    {
      path: 'gtc',
      data: { legalTextType: 'TERMS_AND_CONDITIONS' satisfies LegalTextType },
      loadComponent: pages.legalTextComponent,
    },
    {
      path: 'privacy',
      data: { legalTextType: 'PRIVACY_POLICY' satisfies LegalTextType },
      loadComponent: pages.legalTextComponent,
    },
  ];
}
