import { inject } from '@angular/core';
import type { RedirectFunction, Routes } from '@angular/router';
import { Router } from '@angular/router';

/**
 * Drops what follows the id. A redirect given as a text would drop the query too, which may ask for the event's
 * programme.
 */
const toTicketDetails: RedirectFunction = ({ params, queryParams, fragment }) =>
  inject(Router).createUrlTree(['/app/user/ticket-details', params['orderItemId']], {
    queryParams,
    fragment: fragment ?? undefined,
  });

/**
 * Addresses of earlier versions. Links, push messages and calendar entries still carry them, and some pages navigate
 * to them as short forms.
 */
export const legacyRedirects: Routes = [
  // The parameter's name really ends with a colon.
  { path: 'seatplan/:eventId:/:performanceId', redirectTo: 'reservation/seatplan/:eventId:/:performanceId' },
  { path: 'bestseat/:eventId:/:performanceId', redirectTo: 'reservation/bestseat/:eventId:/:performanceId' },
  { path: 'info-page/:queryItemId', redirectTo: 'app/home/info-page/:queryItemId' },
  { path: 'package/:id', redirectTo: 'app/home/package/:id' },
  { path: 'categories/:queryItemId', redirectTo: 'app/home/categories/:queryItemId' },
  { path: 'packages/:queryItemId', redirectTo: 'app/home/packages/:queryItemId' },
  { path: 'rating/:eventId', redirectTo: 'app/home/performances/:eventId/rating' },
  { path: 'ratingform/:eventId', redirectTo: 'app/home/performances/:eventId/ratingform' },
  { path: 'events/:queryItemId', redirectTo: 'app/home/events/:queryItemId' },
  {
    path: 'performances/:eventId/:performanceId',
    redirectTo: 'app/home/performances/:eventId/:performanceId',
  },
  { path: 'performances/:eventId', redirectTo: 'app/home/performances/:eventId' },
  { path: 'booking/:eventId/:performanceId', redirectTo: 'app/home/booking/:eventId/:performanceId' },
  { path: 'booking/:eventId', redirectTo: 'app/home/booking/:eventId' },
  { path: 'video-page/:queryItemId', redirectTo: 'app/home/video-page/:queryItemId' },
  { path: 'host/:hostId/events', redirectTo: 'app/hosts/host/:hostId' },
  { path: 'host/:hostId', redirectTo: 'app/hosts/host/:hostId' },
  { path: 'hostdetail/:hostId', redirectTo: 'app/home/hostdetails/:hostId' },
  { path: 'hosts/:queryItemId', redirectTo: 'app/hosts/hosts/:queryItemId' },
  { path: 'referral', redirectTo: 'app/user/referral' },
  { path: 'faq', redirectTo: 'app/home/faq' },
  { path: 'gtc', redirectTo: 'app/home/gtc' },
  { path: 'privacy', redirectTo: 'app/home/privacy' },
  { path: 'myticket/:orderItemId', redirectTo: 'app/user/ticket-details/:orderItemId' },
  { path: 'ticket-details/:orderItemId', redirectTo: toTicketDetails },
  { path: 'messages', redirectTo: 'app/home/messages' },
  { path: 'friend/:id', redirectTo: 'app/home/friend/:id' },
  { path: 'friend-wishlist/:id', redirectTo: 'app/home/friend-wishlist/:id' },
  { path: 'community', redirectTo: 'app/community' },
  { path: 'events', redirectTo: 'app/home' },

  // The pages around an entry lie above the tabs, the list of all entries in one.
  { path: 'lottery', pathMatch: 'full', redirectTo: 'app/lottery' },
  // The lottery's former name.
  { path: 'app/rush', redirectTo: 'app/lottery' },
  {
    path: 'rush/select-tickets/:eventId/:performanceId',
    redirectTo: 'lottery/select-tickets/:eventId/:performanceId',
  },
  {
    path: 'rush/payment/:eventId/:performanceId',
    redirectTo: 'lottery/payment/:eventId/:performanceId',
  },
  { path: 'rush/confirmation/:preOrderId', redirectTo: 'lottery/confirmation/:preOrderId' },
  { path: 'rush/cart/:preOrderId', redirectTo: 'lottery/cart/:preOrderId' },

  { path: '', pathMatch: 'full', redirectTo: 'app/home' },
];
