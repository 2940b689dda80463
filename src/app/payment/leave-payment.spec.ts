/*
 * Checks the order in which the way back from a payment page is looked for: first the navigation
 * stack, then the page before in the trail, then the previous URL, then the event's own page, and
 * last the home page. Each row leaves out the earlier ways, so that the next one has to serve.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Map } from 'immutable';
import { expect, it, vi } from 'vitest';
import type { EventItem } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { provideTestApp } from '@testing/app';
import { injectLeavePayment } from './leave-payment';

/**
 * Enough of an event for the store to know it and for its page to be that of a performance, not a
 * membership.
 */
const event = { id: 5, basicEventInfo: {} } as EventItem;
const booking = { eventId: 5, performanceId: '7' };

it.each([
  { from: 'a page below', canPop: true, to: undefined },
  { from: 'a page of another stack', previousUrl: '/cart/5/7', to: '/cart/5/7' },
  {
    from: 'a page below one that was left',
    trail: ['/cart/5/7', '/payment'],
    previousUrl: '/left',
    to: '/cart/5/7',
  },
  { from: 'a link to a known event', events: [event], to: ['app/home/performances', 5, '7'] },
  { from: 'a link to an event that can not be had', to: 'app/home' },
])('leads back to $from', async ({ canPop = false, trail = ['/payment'], previousUrl, events = [], to }) => {
  // Resolves to true, as a navigation that worked does; with false, `goBack` would go on to the
  // next way.
  const navigateBack = vi.fn<(page: unknown) => Promise<boolean>>(() => Promise.resolve(true));
  // Keyed by id, as the store keeps them. Rows without events leave the map empty, which leads to
  // the home page.
  const known = Map(events.map((item) => [item.id, item]));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ state: { eventItems: { ...initialEventItemsState, events: known } } }),
      provideRouter([]),
      { provide: RouterService, useValue: { trail, previousUrl } },
      { provide: NavController, useValue: { pop: () => Promise.resolve(canPop), navigateBack } },
    ],
  });
  await TestBed.runInInjectionContext(injectLeavePayment).goBack(booking);
  // Exactly one navigation is expected, or none if the stack could be popped. Only the page is
  // compared, not the options.
  expect(navigateBack.mock.calls.map(([page]) => page)).toEqual(to ? [to] : []);
});
