/*
 * Checks what the thank-you page for a membership shows and where its button leads. The open
 * function fills the store, fakes both ways of navigating and creates the page; its texts function
 * renders again before reading, so a test can dispatch first and look afterwards. The navigation
 * mocks are shared by the tests and therefore cleaned before each one.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { beforeEach, expect, it, vi } from 'vitest';
import type { EventItem, SubscriptionMembershipState } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { FinishedOrderSubscriptionPage } from './finished-order-subscription.page';

/**
 * The page gets from the event to the membership through the subscription id, so the 3 here has to
 * match the one in the list that is dispatched below.
 */
const event = {
  id: 5,
  basicEventInfo: { id: 5, name: 'Young Friends' },
  additionalEventInfo: { addSubscriptionAction: { subscription: { id: 3, label: 'Friends' } } },
} as EventItem;
const THANKS = '/finishedorder-subscription/5';
const HEADER = 'finished-order.subscription.header';
const VALIDITY = 'finished-order.subscription.validity';

const leavePages = vi.fn<(count: number) => Promise<boolean>>();
const navigateRoot = vi.fn(() => Promise.resolve(true));
beforeEach(() => {
  // A reset drops the prepared answer along with the calls, so it is given again. Clearing, as
  // below, forgets the calls alone and keeps the implementation.
  leavePages.mockReset().mockResolvedValue(true);
  navigateRoot.mockClear();
});

/**
 * By default the trail holds nothing but the page itself, so there is no page below to return to.
 */
function open({ events = [event], trail = [THANKS] } = {}) {
  const snapshot = { paramMap: convertToParamMap({ eventId: '5' }) };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: {
          auth: { user: { id: 1, authenticated: true }, userInitialized: true },
          eventItems: { ...initialEventItemsState, events: Map(events.map((item) => [item.id, item])) },
        },
      }),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: NavController, useValue: { navigateRoot } },
      { provide: RouterService, useValue: { trail, leavePages, currentTab: 'calendar' } },
    ],
  });
  // Recording has to begin before the page is created, because its constructor already dispatches.
  const actions = recordActions();
  const fixture = TestBed.createComponent(FinishedOrderSubscriptionPage);
  const host = fixture.nativeElement as HTMLElement;
  fixture.detectChanges();
  return {
    actions,
    fixture,
    host,
    texts: () => {
      fixture.detectChanges();
      return [...host.querySelectorAll('h1, p')].map(({ textContent }) => textContent.trim());
    },
  };
}

// Only an active membership adds the line with the date. A pending one gets the welcome without
// it.
it.each<{ state: SubscriptionMembershipState; shown: string[] }>([
  { state: 'ACTIVE', shown: [HEADER, VALIDITY] },
  { state: 'PENDING', shown: [HEADER] },
])('welcomes a member whose membership is $state', ({ state, shown }) => {
  const { actions, texts } = open();
  expect(actions).toContainEqual(SubscriptionActions.fetchMy());
  const membership = { subscriptionState: state, validUntil: '2040-05-03T19:30:00Z' };
  TestBed.inject(Store).dispatch(
    SubscriptionActions.fetchMySuccess({
      userId: 1,
      subscriptions: [{ id: 3, label: 'Friends', subscriptionMembership: membership }],
    }),
  );
  expect(texts()).toEqual(shown);
});

it('shows the first picture of the event', () => {
  const images = [{ src: '/first.jpg' }, { src: '/second.jpg' }];
  const { host } = open({ events: [{ ...event, eventDetails: { images } }] });
  // The event has two pictures, so this also proves that the second is left out.
  expect([...host.querySelectorAll('img')].map((image) => image.getAttribute('src'))).toEqual(['/first.jpg']);
});

it('says thank you where nothing is known of the event', () => {
  expect(open({ events: [] }).texts()).toEqual(['finished-order.header']);
});

// The pages are counted from the end of the trail, the thank-you page included. After a choice, 2
// of 3 are left and the booking page is uncovered; '/subscription-info/12' is itself a page to
// return to, so only 1 is left there.
it.each([
  { from: 'a date', trail: ['/app/home/booking/9/90', THANKS], pages: 1 },
  { from: 'seats that are still to be paid', trail: ['/reservation/seatplan/9/90', THANKS], pages: 1 },
  { from: 'a choice', trail: ['/app/home/booking/9/90', '/subscription-options', THANKS], pages: 2 },
  { from: 'other steps', trail: ['/app/home/booking/9/90', '/subscription-info/12', THANKS], pages: 1 },
])('returns to where the membership was wanted: $from', async ({ trail, pages }) => {
  const { host, fixture } = open({ trail });
  host.querySelector('ion-button')!.click();
  await fixture.whenStable();
  expect(leavePages.mock.calls).toEqual([[pages]]);
  expect(navigateRoot).not.toHaveBeenCalled();
});

it('leads to the tab when nothing lies below the purchase', async () => {
  const { host, fixture } = open();
  host.querySelector('ion-button')!.click();
  await fixture.whenStable();
  // The trail has a single entry, and leaving pages needs at least one to remain, so the way back
  // of the base class is taken.
  expect(leavePages).not.toHaveBeenCalled();
  expect(navigateRoot).toHaveBeenCalledOnce();
});
