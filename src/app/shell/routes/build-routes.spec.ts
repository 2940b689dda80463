/*
 * Runs the whole route table in a real router, with dead ends watched and three guards replaced,
 * and checks where addresses lead. A test calls startApp before open, since TestBed takes no more
 * providers after the first injection; open then navigates and returns the address, page selector,
 * parameters and data of the deepest route. The first group covers redirects, refused addresses
 * and sign-in, the second what an edition replaces or adds. Some tests open another page first,
 * because a failed navigation goes home at the start but later leaves the user where they are.
 */
import { Component, reflectComponentType } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import { AuthGuard } from '@app/account/auth.guard';
import { LotteryCartGuard } from '@app/lottery/lottery-cart.guard';
import { QueueItService } from '@app/seatplan/queue-it.service';
import { showToast, ToastActions } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import type { RouteOptions } from './build-routes';
import { buildRoutes } from './build-routes';
import { DeadEndService, TAPPED } from './dead-end.service';

/**
 * Stands for an edition's own page in these tests, which recognise it by its selector.
 */
@Component({ selector: 'qz-new', template: '' })
class NewPage {}

/**
 * The replaced AuthGuard reads this each time it runs, not when the app starts, so it has to be
 * set before the navigation that matters.
 */
let isSignedIn = true;

/**
 * The replaced queue and lottery guards let everyone through, so sign-in is the one answer of the
 * three that varies. The sales channel decides which edition's pages are shown.
 */
function startApp(options?: RouteOptions, SALESCHANNEL = 'lk'): void {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { SALESCHANNEL } }),
      provideIonicAngular(),
      provideRouter(buildRoutes(options)),
      { provide: QueueItService, useValue: { canActivate: () => true } },
      { provide: AuthGuard, useValue: { canActivate: () => isSignedIn } },
      { provide: LotteryCartGuard, useValue: { canActivate: () => true } },
    ],
  });
  // The service listens to the router only from here on. Without this call a failed start would
  // not lead home, and no toast would come.
  TestBed.inject(DeadEndService).watch();
}

/**
 * Waits for the navigation to end. If it was cancelled, the result describes the page that is
 * still open.
 */
async function open(address: string) {
  const router = TestBed.inject(Router);
  await router.navigateByUrl(address);
  let route: ActivatedRouteSnapshot = router.routerState.snapshot.root;
  // The page's component belongs to the last route in the chain, not to the tab or container
  // around it.
  while (route.firstChild) route = route.firstChild;
  // The deepest route has no component as long as no page has opened, hence the check before the
  // selector is read.
  const page = route.component && reflectComponentType(route.component)?.selector;
  return { url: router.url, page, params: route.params, data: route.data };
}

// A test that signs out would otherwise leave the next one signed out too.
beforeEach(() => {
  isSignedIn = true;
});

describe('the addresses', () => {
  // The left column lacks its first slash, which the test adds, so an empty one opens "/". An
  // address that is already final, such as "payment/checkout/5/7", must come through unchanged.
  it.each([
    ['', '/app/home', 'qz-home'],
    ['?campaign=spring#top', '/app/home?campaign=spring#top', 'qz-home'],
    ['events', '/app/home', 'qz-home'],
    ['events/4', '/app/home/events/4', 'qz-event-list-page'],
    ['performances/5', '/app/home/performances/5', 'qz-event-page'],
    ['performances/5/7?a=b', '/app/home/performances/5/7?a=b', 'qz-event-page'],
    ['rating/5', '/app/home/performances/5/rating', 'qz-page-rating'],
    ['ratingform/5', '/app/home/performances/5/ratingform', 'qz-page-rating-form'],
    ['booking/5/7', '/app/home/booking/5/7', 'qz-booking-options'],
    ['seatplan/5/7?quotaId=2', '/reservation/seatplan/5/7?quotaId=2', 'qz-seatplan'],
    ['bestseat/5/7', '/reservation/bestseat/5/7', 'qz-best-seat-page'],
    ['reservation', '/app/home', 'qz-home'],
    ['package/3', '/app/home/package/3', 'qz-page-package-info'],
    ['host/5', '/app/hosts/host/5', 'qz-host-container'],
    ['host/5/events', '/app/hosts/host/5', 'qz-host-container'],
    ['hosts/5', '/app/hosts/hosts/5', 'qz-page-host-list'],
    ['hostdetail/5', '/app/home/hostdetails/5', 'qz-page-host-detail'],
    ['referral', '/app/user/referral', 'qz-page-referral'],
    ['messages', '/app/home/messages', 'qz-messages'],
    ['messages/8', '/app/home/messages/8', 'qz-message-details'],
    ['friend/5', '/app/home/friend/5', 'qz-friend-profile'],
    ['friend-wishlist/5', '/app/home/friend-wishlist/5', 'qz-friend-wishlist'],
    ['community', '/app/community', 'qz-community-page'],
    ['myticket/9', '/app/user/ticket-details/9', 'qz-ticket-details'],
    [
      'ticket-details/9?showProgram=true#x',
      '/app/user/ticket-details/9?showProgram=true#x',
      'qz-ticket-details',
    ],
    ['ticket-details/9/more', '/app/user/ticket-details/9', 'qz-ticket-details'],
    ['lottery', '/app/lottery', 'qz-lottery-ticket-list-page'],
    ['app/rush', '/app/lottery', 'qz-lottery-ticket-list-page'],
    ['app/rush/cart/3', '/app/lottery/cart/3', 'qz-lottery-cart-page'],
    ['rush/cart/3', '/lottery/cart/3', 'qz-lottery-cart-page'],
    ['rush/confirmation/3', '/lottery/confirmation/3', 'qz-lottery-confirmation-page'],
    ['rush/select-tickets/5/7', '/lottery/select-tickets/5/7', 'qz-lottery-select-tickets-page'],
    ['app/home/voucherpurchase/44', '/app/home/voucherpurchase', 'qz-page-credit-purchase'],
    ['app/user/voucherredeem/44?a=b', '/app/user/voucherredeem?a=b', 'qz-page-credit-redeem'],
    ['app/home/subscription-info/event/6', '/app/home/subscription-info/event/6', 'qz-subscription-info'],
    ['app/calendar/messages/8', '/app/calendar/messages/8', 'qz-message-details'],
    ['payment/checkout/5/7', '/payment/checkout/5/7', 'qz-page-payment'],
  ])('"%s" leads to %s', async (address, url, page) => {
    startApp();
    expect(await open('/' + address)).toMatchObject({ url, page });
  });

  it('carry their values to the page', async () => {
    startApp();
    // Both ids arrive as strings, under the names that the route gives them.
    expect((await open('/seatplan/5/7')).params).toEqual({ eventId: '5', performanceId: '7' });
    expect((await open('/privacy')).data).toEqual({ legalTextType: 'PRIVACY_POLICY' });
  });

  it('mark only the first page of a tab as such', async () => {
    startApp();
    // The first address is the tab itself, the second the common child route of the same name
    // inside it, which carries no data.
    expect((await open('/app/order-overview')).data).toEqual({ rootPage: true });
    expect((await open('/app/order-overview/order-overview')).data).toEqual({});
  });

  // The second value lists the expected toasts; without it, one "loading.no-page" is expected.
  // "1e9" fails because an id may hold no letter, the host's "0" because 0 counts only for "id"
  // and "messageId", and "..%2F..%2Fusers" because its decoded dots and slashes do not fit a
  // performance's id.
  it.each<[string, Action[]?]>([
    ['/foo/bar'],
    ['/app/foo'],
    ['/app'],
    ['/subscription-info'],
    ['/app/user/performances'],
    // An id that is none must not get into the path of a call.
    ['/performances/abc'],
    ['/performances/901/..%2F..%2Fusers'],
    ['/reservation/seatplan/901/90101%3Fa=b'],
    ['/app/home/host/0'],
    ['/landing-page/1e9'],
    ['/package/%20'],
    // The sign-in has told why.
    ['/cart/5/7', []],
  ])(
    '"%s" has no page for a visitor: it leads home at the start, and changes nothing later',
    async (address, told = [showToast('loading.no-page')]) => {
      isSignedIn = false;
      startApp();
      const actions = recordActions();
      await open(address);
      // The way home starts in a microtask after the failed navigation, so its end has to be
      // waited for.
      await expect.poll(() => TestBed.inject(Router).url).toBe('/app/home');
      expect(actions.filter(({ type }) => type === ToastActions.create.type)).toEqual(told);

      // Now a page is open, so the same address must leave it in place.
      await open('/app/calendar');
      expect(await open(address)).toMatchObject({ url: '/app/calendar', page: 'qz-calendar-page' });
    },
  );

  it.each(['/payment/checkout/5/7', '/finishedorder'])(
    'say nothing of a missing page at %s, to which providers lead back by links',
    async (address) => {
      startApp();
      const actions = recordActions();
      // A function, as the list keeps growing while the test runs.
      const told = () => actions.filter(({ type }) => type === ToastActions.create.type);
      await open(address);
      expect(await open('/back-from-bank?result=paid')).toMatchObject({ url: address });
      expect(told()).toEqual([]);

      // The mark outweighs the silence on payment pages: whoever taps a link is told that it leads
      // nowhere.
      await TestBed.inject(Router).navigateByUrl('/no-page', TAPPED);
      expect(told()).toEqual([showToast('loading.no-page')]);
    },
  );

  it('keep nobody from the page that was opening when a link without a page came', async () => {
    startApp();
    await open('/payment/checkout/5/7');
    const router = TestBed.inject(Router);
    // Not awaited, so that the next navigation overtakes it. DeadEndService keeps the overtaken
    // one and, as the two ids follow each other, starts it again with the same extras. Nobody
    // awaits that restart, hence the poll below.
    void router.navigateByUrl('/finishedorder', { replaceUrl: true });
    await router.navigateByUrl('/back-from-bank');
    await expect.poll(() => router.url).toBe('/finishedorder');
  });

  it("follow a guard's redirect at the start", async () => {
    // The guard looks up the router only when it runs, as TestBed is not configured yet at this
    // point.
    const canActivate = [() => TestBed.inject(Router).parseUrl('/app/calendar')];
    startApp({ additionalRootRoutes: [{ path: 'quiz', component: NewPage, canActivate }] });
    // The redirect cancels the first navigation, but is itself under way when the service checks,
    // so nothing is sent home.
    expect(await open('/quiz')).toMatchObject({ url: '/app/calendar' });
  });

  it.each([
    'app/home/payment/info',
    'app/home/voucherredeem',
    'app/home/order-overview',
    'app/home/ticket-details/9',
    'app/home/referral',
    'app/home/profile',
    'app/home/subscription-sign-up/1',
    'app/home/subscription-sign-up-landing/1',
    'app/home/subscription-options',
    'payment/checkout',
    'payment/info',
    'cart/5/7',
    'subscription-sign-up/1',
    'subscription-sign-up-landing/1',
    'subscription-options',
    'contribution-option/1',
    'lottery/select-tickets/5/7',
    'lottery/payment/5/7',
    'lottery/confirmation/3',
    'lottery/cart/3',
    'package-reservation/1',
  ])('"%s" is for signed-in users', async (address) => {
    isSignedIn = false;
    startApp();
    // A page open to visitors comes first, so that a refusal shows as an unchanged address. As the
    // very first navigation it would lead home instead.
    expect(await open('/app/order-overview')).toMatchObject({ url: '/app/order-overview' });
    expect(await open('/' + address)).toMatchObject({ url: '/app/order-overview' });
  });
});

describe('an edition', () => {
  it('shows its own variant of a page', async () => {
    startApp({}, 'glimmer');
    // In the default channel of these tests the checkout's selector is "qz-page-payment".
    expect(await open('/payment/checkout')).toMatchObject({ page: 'qz-payment-page' });
  });

  it('replaces and adds addresses', async () => {
    // One loader serves all the options, so "qz-new" proves at each address that the edition's
    // route was taken.
    const load = () => Promise.resolve(NewPage);
    const page = (path: string) => ({ path, loadComponent: load });
    startApp({
      overrides: { IntroPage: load, TicketDetailsPage: page('ticket-details/:id') },
      additionalRedirects: [{ path: 'faq', redirectTo: 'app/news' }],
      additionalRoutes: [{ path: 'news', children: [page('')] }],
      additionalChildRoutes: [page('map'), page('story/:name')],
      additionalRootRoutes: [page('quiz')],
    });

    const tabPages = ['/app/home/map', '/app/home/story/summer-night'];
    for (const address of ['/intro', '/app/user/ticket-details/9', '/app/news', ...tabPages, '/quiz']) {
      expect(await open(address)).toMatchObject({ url: address, page: 'qz-new' });
    }
    expect(await open('/faq')).toMatchObject({ url: '/app/news' });
    // An added tab gets the common child routes as well as the edition's additional ones.
    expect(await open('/app/news/search')).toMatchObject({ page: 'qz-search' });
    expect(await open('/app/news/map')).toMatchObject({ page: 'qz-new' });
  });
});
