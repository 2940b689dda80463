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

const event = {
  id: 5,
  basicEventInfo: { id: 5, name: 'Young Friends' },
  additionalEventInfo: { addSubscriptionAction: { subscription: { id: 3, label: 'Friends' } } },
} as EventItem;
const HEADER = 'finished-order.subscription.header';
const VALIDITY = 'finished-order.subscription.validity';

const navigateForward = vi.fn<(...args: unknown[]) => Promise<boolean>>();
const navigateRoot = vi.fn(() => Promise.resolve(true));
beforeEach(() => {
  navigateForward.mockReset().mockResolvedValue(true);
  navigateRoot.mockClear();
});

function open({ events = [event], previousUrl = '' } = {}) {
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
      { provide: NavController, useValue: { navigateForward, navigateRoot } },
      { provide: RouterService, useValue: { previousUrl, currentTab: 'calendar' } },
    ],
  });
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
  expect([...host.querySelectorAll('img')].map((image) => image.getAttribute('src'))).toEqual(['/first.jpg']);
});

it('says thank you where nothing is known of the event', () => {
  expect(open({ events: [] }).texts()).toEqual(['finished-order.header']);
});

it.each([
  { previousUrl: '/app/home/performances/9', gets: true, tries: 1, opensTab: false },
  { previousUrl: '/app/home/performances/9', gets: false, tries: 1, opensTab: true },
  { previousUrl: '/reservation/seatplan/5/7', gets: true, tries: 0, opensTab: true },
  { previousUrl: '', gets: true, tries: 0, opensTab: true },
])(
  'goes to "$previousUrl" if it gets there ($gets), else to the tab',
  async ({ previousUrl, gets, tries, opensTab }) => {
    navigateForward.mockResolvedValue(gets);
    const { host, fixture } = open({ previousUrl });
    host.querySelector('ion-button')!.click();
    await fixture.whenStable();
    expect(navigateForward.mock.calls).toEqual(Array(tries).fill([previousUrl, { replaceUrl: true }]));
    expect(navigateRoot).toHaveBeenCalledTimes(opensTab ? 1 : 0);
  },
);
