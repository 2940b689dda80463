/*
 * Runs the cart page against a store that is filled by dispatched actions, and judges it by the
 * actions it sends in return. One helper sets up route and navigation state, creates the page,
 * enters it as Ionic would and hands back the recorded actions with a way to let reservations
 * arrive. The tests cover validation before the payment, the single count of a view, and fetching
 * again after a refused change or a failed call.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it, vi } from 'vitest';
import type { EventItem, PerformanceReservation, RouteExtras, SeatReservation } from '@app/core/records';
import { EventsActions } from '@app/store/event-items/events.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions as Reservation } from '@app/store/performance-reservation/performance-reservation.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { CartConfigurationPage } from './cart-configuration.page';

/**
 * A string as in the route, while the reservation itself carries the number 12.
 */
const performanceId = '12';
const seat = (externalId: string, more: Partial<SeatReservation> = {}) =>
  ({ externalId, ticketCategoryId: 3, currency: 'EUR', executedPriceBrutto: 20, ...more }) as SeatReservation;
/**
 * The contact form is per ticket and not optional, so a seat without a contact fails the
 * validation.
 */
const hold = (...seats: SeatReservation[]) =>
  Reservation.fetchSuccess({
    performanceId,
    performanceReservation: {
      selected: {
        performanceId: 12,
        seatReservations: List(seats),
        executedPriceBrutto: 40,
        currency: 'EUR',
        contactForm: { title: '', perTicket: true, optional: false },
      } as PerformanceReservation,
      alternatives: List(),
    },
    checkForAlternatives: false,
  });

function open(state: object = {}, prepare: (store: Store) => void = () => undefined) {
  // Route values are strings; the actions expected below carry 5 and 72 as numbers.
  const snapshot = {
    paramMap: convertToParamMap({ eventId: '5', performanceId }),
    queryParamMap: convertToParamMap({ quotaId: '72' }),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { snapshot } },
    ],
  });
  // Has to come before the page is created, since a field initializer already reads this state.
  vi.spyOn(TestBed.inject(Location), 'getState').mockReturnValue(state);
  const store = TestBed.inject<Store>(Store);
  // Runs before the page exists, so a test can have it find a filled store from the start.
  prepare(store);
  const fixture = TestBed.createComponent(CartConfigurationPage);
  const actions = recordActions();
  const arrive = async (...seats: SeatReservation[]) => {
    store.dispatch(hold(...seats));
    await fixture.whenStable();
    // Empties the array in place, as the tests hold the same one. What follows is then only what
    // the page does after the arrival.
    actions.splice(0);
  };
  const host = fixture.nativeElement as HTMLElement;
  // Ionic draws a page before it enters.
  fixture.detectChanges();
  // Called by hand, as no Ionic outlet drives the page here.
  fixture.componentInstance.ionViewWillEnter();
  expect(actions).toContainEqual(Reservation.fetch({ performanceId, quotaId: 72 }));
  return {
    store,
    fixture,
    actions,
    arrive,
    errors: () => host.querySelectorAll('qz-cart-config-element.error').length,
    goOn: () => host.querySelector<HTMLElement>('qz-footer ion-button')!.click(),
  };
}

it.each<{ state: object; direction: RouteExtras }>([
  { state: {}, direction: {} },
  { state: { fromPayment: true, animationDirection: 'back' }, direction: { animationDirection: 'back' } },
])('says at each ticket what is missing before it goes on, opened with $state', async (row) => {
  const { actions, arrive, errors, goOn } = open(row.state);
  // The gap seat has no contact either, yet no error may show before the first attempt to go on.
  await arrive(seat('a'), seat('b'), seat('gap', { gapSeat: true }));
  expect(errors()).toBe(0);
  goOn();
  const toast = showToast('cart-configuration.validation.subscription.toast');
  expect(actions).toEqual([
    expect.objectContaining({ type: Reservation.catchClientErrorCartConfig.type }),
    toast,
  ]);

  // Validation stays on after the first attempt, so the count falls with each contact that
  // arrives: one is left here, none after the next reservation.
  await arrive(seat('a', { contact: { id: 1 } }), seat('b'));
  expect(errors()).toBe(1);
  await arrive(seat('a', { contact: { id: 1 } }), seat('b', { contact: { id: 2 } }));
  expect(errors()).toBe(0);
  goOn();
  // The second click must add nothing; a single `isBookable` is expected below.
  goOn();
  const navigation = {
    redirectUrl: ['payment', 'checkout', 5, performanceId],
    navigationOptions: { queryParams: { quotaId: 72 }, ...row.direction },
  };
  expect(actions).toEqual([PaymentActions.isBookable({ eventId: 5, performanceId, navigation })]);
});

it('counts one view, and knows from the start that it was opened by the payment', async () => {
  const { store, fixture, actions } = open({ fromPayment: true }, (state) => {
    state.dispatch(hold(seat('a')));
    // Brings promotion 3. Without any promotion the page would go on waiting and count no view.
    const eventItem = {
      id: 5,
      basicEventInfo: {},
      relevantPerformances: [{ id: performanceId }],
      performancePromotion: {
        promotions: { 3: { id: 3 } },
        performancePromotionEvent: [{ a: performanceId, b: 3, c: 5 }],
      },
    };
    state.dispatch(EventsActions.fetchSuccess({ eventItem: eventItem as unknown as EventItem }));
  });
  await fixture.whenStable();
  // A changed reservation must not count as another view.
  store.dispatch(hold(seat('a'), seat('b')));
  await fixture.whenStable();

  const views = actions.filter(({ type }) => type === Reservation.openCartConfig.type);
  expect(views).toEqual([expect.objectContaining({ fromPayment: true })]);
});

it('shows what the box office holds after a change that it cannot book', async () => {
  const { store, actions, arrive } = open();
  await arrive(seat('a'));
  // Without a refusal this is an accepted change.
  const answer = (refusal?: Partial<PerformanceReservation>) =>
    Reservation.reserveSuccess({
      performanceId,
      performanceReservation: {
        selected: { seatReservations: List([seat('a')]), ...refusal } as PerformanceReservation,
        alternatives: List(),
      },
      checkForAlternatives: false,
      isBookable: false,
    });
  store.dispatch(answer());
  // The one entry is the dispatched answer itself, so the page has not fetched.
  expect(actions).toHaveLength(1);
  // The first refusal is seen by its error list. The second has no such list and is recognised by
  // `isRefused`.
  const refusals = [{ errors: ['NOTENOUGHSEATS'] }, { applicabilityFailReasons: ['TOO_MANY_TICKETS'] }];
  for (const refusal of refusals as Partial<PerformanceReservation>[]) {
    store.dispatch(answer(refusal));
    expect(actions.pop()).toEqual(Reservation.fetch({ performanceId, quotaId: 72 }));
  }
});

it('goes nowhere before it knows what the box office holds', async () => {
  const { store, fixture, actions, arrive, goOn } = open();
  // The contact is given, so validation can't be what holds the page back.
  await arrive(seat('a', { contact: { id: 1 } }));
  store.dispatch(Reservation.fetchError({ performanceId, error: 'offline' }));
  await fixture.whenStable();
  goOn();
  // The first entry is the dispatched error. After it comes a new fetch and no request for the
  // payment.
  expect(actions.slice(1)).toEqual([Reservation.fetch({ performanceId, quotaId: 72 })]);
});
