/*
 * Checks where goBack leads from the cart, with the outlet, the navigation and the previous
 * address replaced by fixed values. Each row starts without a known performance, so unless the
 * page is simply popped, the answer dispatched to the store decides between the seat plan and the
 * event page.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { EventService } from '@app/catalogue/event.service';
import type { EventItem, Performance } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { EventsActions } from '@app/store/event-items/events.actions';
import { provideTestApp } from '@testing/app';
import { injectLeaveCart } from './leave-cart';

const selectedPerformance = { id: '12', seatPlanActive: true } as Performance;
/**
 * Without an argument the fetch succeeds but brings no performance, which must lead to the event
 * page just as a failure does.
 */
const fetched = (performance?: Performance) =>
  EventsActions.fetchSuccess({
    eventItem: { id: 5, selectedPerformance: performance } as EventItem,
    performanceId: '12',
  });
const failed = EventsActions.fetchError({ eventId: 5, performanceId: '12' });
const seats = ['/', 'seatplan', 5, '12'];
const event = ['app/home/performances', 5, '12'];

// In the second row there is a page to pop, but it is the home page, so the seats are opened
// instead. The first row gets no answer, so it would never finish if goBack asked for the
// performance.
it.each([
  { canGoBack: true, previousUrl: '/payment/checkout/5/12', answer: undefined, leadsTo: 'back' },
  { canGoBack: true, previousUrl: '/app/home', answer: fetched(selectedPerformance), leadsTo: seats },
  { canGoBack: false, previousUrl: '', answer: fetched(selectedPerformance), leadsTo: seats },
  { canGoBack: false, previousUrl: '', answer: fetched(), leadsTo: event },
  { canGoBack: false, previousUrl: '', answer: failed, leadsTo: event },
])('after "$previousUrl", with pages to go back to: $canGoBack, leads to $leadsTo', async (row) => {
  const pop = vi.fn(() => Promise.resolve(true));
  const navigateBack = vi.fn<(commands: unknown[], extras: object) => Promise<boolean>>();
  // The quota is text in the address and a number, 72, in the expected navigation, because the
  // cart route converts it.
  const snapshot = {
    paramMap: convertToParamMap({ eventId: 5, performanceId: '12' }),
    queryParamMap: convertToParamMap({ quotaId: '72' }),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: IonRouterOutlet, useValue: { canGoBack: () => row.canGoBack } },
      { provide: NavController, useValue: { pop, navigateBack } },
      { provide: RouterService, useValue: { previousUrl: row.previousUrl } },
      { provide: EventService, useValue: { getSeatPage: () => Promise.resolve('seatplan') } },
    ],
  });
  // Runs without a pause up to the request for the performance, so the answers dispatched below
  // come after it. Awaiting it here would block the rows that need an answer.
  const done = TestBed.runInInjectionContext(injectLeaveCart).goBack();
  const store = TestBed.inject<Store>(Store);
  // Somebody else has asked for another event.
  store.dispatch(EventsActions.fetchError({ eventId: 6, performanceId: '13' }));
  if (row.answer) store.dispatch(row.answer);
  await done;
  expect(pop).toHaveBeenCalledTimes(row.leadsTo === 'back' ? 1 : 0);
  // Comparing the whole list of calls also rules out a second navigation, or one in addition to
  // the pop.
  expect(navigateBack.mock.calls).toEqual(
    row.leadsTo === 'back' ? [] : [[row.leadsTo, { queryParams: { quotaId: 72 } }]],
  );
});
