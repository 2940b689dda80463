/*
 * Checks what the three analytics services hear when an action is handed to TrackingService. The
 * providers are replaced by fakes that write each call into one shared list, so a test can compare
 * services, names, parameters and order at once. Each test starts with an empty list and with
 * tracking allowed. The actions are passed to the service directly, along with the store's current
 * state, and are not dispatched.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { SocialAnalyticsPort } from '@app/core/platform/social-analytics.port';
import type {
  EventItem,
  Host,
  Package,
  PackageReservation,
  PaymentInfo,
  PerformanceReservationState,
  PreOrder,
  PriceGroup,
  Rating,
} from '@app/core/records';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { BookingTrackingActions } from '@app/store/tracking/booking-tracking.actions';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp } from '@testing/app';
import { evening } from '@testing/evening';
import { waitUntil } from '@testing/wait';
import { BranchProvider } from '../branch.provider';
import { CleverTapProvider } from '../clever-tap.provider';
import { TrackingService } from './tracking.service';

/**
 * The name is longer than the 40 characters that are kept. The selected performance '11' is not
 * among the relevant ones, so a test can tell a match by id from the fallback. The second tag has
 * both a tag and a label, and the tag wins.
 */
const tosca = {
  id: 1,
  basicEventInfo: {
    name: 'Tosca, in the version that nobody has ever seen before',
    hostName: 'Opera',
    partnerName: 'State Opera',
    full: { src: 'https://pictures.test/images/abc.jpg' },
  },
  additionalEventInfo: { tags: [{ label: 'Opera' }, { label: 'Late', tag: 'Evening' }] },
  selectedPerformance: { id: '11', date: '2030-01-01T19:00:00Z' },
  relevantPerformances: [{ id: '12', date: '2030-01-02T19:00:00Z' }],
} as EventItem;
/**
 * Used both as a cart and as a seat in it, so that the same promotion turns up twice.
 */
const seat = { promotionId: 5, promotionLabel: 'Young' };
/**
 * A single booking, so no package is looked up. Its event has an id and nothing else, which keeps
 * the expected records short and shows which fields come from elsewhere.
 */
const paid = {
  eventInfo: { id: 1 },
  currency: 'EUR',
  numberOfTickets: 2,
  reservation: { bookingType: 'SINGLE', executedShoppingCartAmount: 40, executedCartTax: 4 },
} as unknown as PaymentInfo;
/**
 * The eventId 9 differs on purpose from the id 1 of the event inside, so a test can see which one
 * wins. An empty credit card object is truthy and counts as automatic payment.
 */
const entry = {
  id: 6,
  eventId: 9,
  event: tosca,
  status: 'COMPLETED',
  items: [{}],
  providedCreditCard: {},
} as PreOrder;

describe('TrackingService', () => {
  // One entry for each call: the service, then the arguments it was given.
  let told: unknown[][];
  // Kept outside the setup so that a test can make Branch fail.
  const sendBranchEvent = vi.fn();

  const allowTracking = (allowed: boolean) =>
    TestBed.inject(Store).dispatch(
      ProfileActions.fetchPrivacySettingsSuccess({
        privacySettings: { allowTracking: allowed },
      }),
    );
  // The state is read at the moment of the call, so whatever a test has dispatched before is in
  // it.
  async function track(action: Action) {
    const state = await firstValueFrom(TestBed.inject<Store<object>>(Store));
    return TestBed.inject(TrackingService).track(action, state);
  }

  beforeEach(() => {
    told = [];
    // The reset takes away a failing implementation that an earlier test may have left. The fakes
    // look told up when they are called, so they write into the new list.
    sendBranchEvent.mockReset().mockImplementation((...event: unknown[]) => told.push(['branch', ...event]));
    const recordEvent = (...event: unknown[]) => told.push(['cleverTap', ...event]);
    const logEvent = (...event: unknown[]) => told.push(['facebook', ...event]);
    // The rollbar fake is made anew for each test, so its count of calls starts at 0.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: BranchProvider, useValue: { sendBranchEvent } },
        { provide: CleverTapProvider, useValue: { recordEvent } },
        { provide: SocialAnalyticsPort, useValue: { logEvent } },
        { provide: rollbar, useValue: { info: vi.fn() } },
      ],
    });
    // This must come after the configuration: injecting the store creates the test module, which
    // cannot be configured any more from then on.
    allowTracking(true);
  });

  it('describes an event at the date that somebody looks at', async () => {
    await track(EventTrackingActions.showEvent({ eventItem: tosca, performanceId: '12' }));
    // The id '12' is found among the relevant performances, so its date is told and not that of
    // the selected '11'. City, partner id and thumbnail are missing from the fixture and so from
    // the record.
    const event = {
      eventId: 1,
      eventName: 'Tosca, in the version that nobody has ev',
      host: 'Opera',
      partnerName: 'State Opera',
      fullImage: 'abc.jpg',
      performanceId: '12',
      date: new Date('2030-01-02T19:00:00Z'),
      tags: 'Opera,Evening',
    };
    // Facebook's call has a fourth argument, the value to sum. It is undefined here but must be
    // listed, because arrays of different length are not equal.
    expect(told).toEqual([
      ['branch', 'Show Event', event],
      ['cleverTap', 'Show Event', event],
      [
        'facebook',
        'fb_mobile_content_view',
        { ...event, fb_content_type: 'product', fb_content_id: 1, fb_description: event.eventName },
        undefined,
      ],
    ]);
  });

  // Each row is checked by what CleverTap hears; a row without a name expects silence. The cart
  // holds the promotions 5, 5, 7 and null, which leaves '-5-,-7-'. The failed seatplans name an
  // event that is not in the store, so just the error and the loading time remain. In the package,
  // three assigned persons win over the planned 4, the open place 1 leaves a gap between
  // chosenEvent0 and chosenEvent2, and 18:00 UTC reads 19:00 in January but 20:00 in July.
  it.each<{ what: string; action: Action; name?: string; parameters?: object }>([
    {
      what: 'a price group without a promotion',
      action: BookingTrackingActions.getTickets({
        eventId: 1,
        performance: tosca.selectedPerformance!,
        priceListGroup: { id: 3, groupName: 'Stalls' } as PriceGroup,
      }),
      name: 'Get Tickets',
      parameters: {
        eventId: 1,
        performanceId: '11',
        ticketPriceListId: 3,
        ticketPriceListGroupName: 'Stalls',
      },
    },
    {
      what: 'each promotion of a cart once',
      action: PerformanceReservationActions.openCartConfig({
        fromPayment: false,
        promotions: [],
        reservationState: {
          selected: { ...seat, seatReservations: [seat, { promotionId: 7 }, { promotionId: null }] },
        } as unknown as PerformanceReservationState,
      }),
      name: 'Show Cart Configuration',
      parameters: { fromPaymentPage: false, promotionId: '-5-,-7-', promotionLabel: 'Young' },
    },
    {
      what: 'the errors of a cart by seat',
      action: PerformanceReservationActions.catchClientErrorCartConfig({
        errors: Map([
          ['A1', { errorMessage: 'No name' }],
          ['toast', { errorMessage: 'Too few' }],
        ]),
      }),
      name: 'Reservation Error Client-side',
      parameters: { A1: 'No name', toast: 'Too few' },
    },
    {
      what: 'why a plan is missing, by the words of the back end',
      action: SeatplanActions.fetchError({
        eventId: 1,
        performanceId: '11',
        timing: 80,
        error: { error: { errorStatusLabel: 'CLOSED', errorMessage: 'Come back later' }, message: 'Http' },
      }),
      name: 'Failed Loading Seatplan',
      parameters: { error: 'CLOSED | Come back later', loadingTimeInMs: 80 },
    },
    {
      what: 'why a plan is missing, without an answer',
      action: SeatplanActions.fetchError({
        eventId: 1,
        performanceId: '11',
        timing: 80,
        error: new Error('Offline'),
      }),
      name: 'Failed Loading Seatplan',
      parameters: { error: 'Offline', loadingTimeInMs: 80 },
    },
    {
      what: 'a free booking without an amount',
      action: PaymentActions.show({
        paymentInfo: { ...paid, reservation: { ...paid.reservation, executedShoppingCartAmount: 0 } },
      }),
      name: 'Show Paymentpage',
      parameters: { eventId: 1, seats: 2 },
    },
    {
      what: 'the places of a package, with a gap where one is open',
      action: PackageReservationActions.trackIsBookable({
        reservation: {
          id: 8,
          packageId: 4,
          status: 'BROKEN',
          ticketAssignedPersons: [{}, {}, {}],
          numberOfPersons: 4,
          selectedItems: [
            { performance: evening('11', '2030-01-01T18:00:00Z'), status: 'RESERVED_MV' },
            {},
            { performance: evening('21', '2030-07-01T18:00:00Z'), status: 'NOTENOUGHSEATS' },
          ],
        } as PackageReservation,
        pkg: { id: 4, title: 'Three evenings' } as Package,
      }),
      name: 'Package - Broken',
      parameters: {
        packageId: 4,
        packageName: 'Three evenings',
        packageReservationId: 8,
        status: 'BROKEN',
        numberOfPersons: 3,
        maxNumberOfPersons: '',
        chosenEvent0: 'Event 1, 2030-01-01 19:00, Status: RESERVED_MV',
        chosenEvent2: 'Event 2, 2030-07-01 20:00, Status: NOTENOUGHSEATS',
      },
    },
    {
      what: 'a membership that was refused',
      action: SubscriptionActions.subscribeError({
        subscription: {
          id: 2,
          label: 'U27',
          subscriptionMembership: { subscriptionState: 'REJECTED' },
        },
      }),
      name: 'Subscription Error',
      parameters: { SubscriptionId: 2, SubscriptionLabel: 'U27', SubscriptionMembershipState: 'REJECTED' },
    },
    { what: 'nothing of a host without a name', action: HostsActions.clicked({ host: { id: 1 } as Host }) },
    {
      what: 'nothing of a payment page that never had an order',
      action: PaymentActions.aborted({ orderProcessState: null, url: 'https://bank.test' }),
    },
  ])('tells $what', async ({ action, name, parameters }) => {
    await track(action);
    // Without a call to CleverTap the left side is undefined, and without a name so is the right,
    // which is how the silent rows pass. toEqual treats a key with an undefined value as absent,
    // so such keys need not be listed.
    expect(told.find(([service]) => service === 'cleverTap')?.slice(1)).toEqual(name && [name, parameters]);
  });

  it('tells of a lottery win that was paid, by the event of the entry', async () => {
    // The payment's event has id 1 and the entry belongs to event 9, so the record shows whose
    // fields are laid on top.
    await track(PaymentActions.finished({ orderId: 70, paymentInfo: { ...paid, preOrder: entry } }));
    // A partial match, since the record also holds the fields of the entry's event. Performance
    // '11' comes from there too, because the payment's own event has no dates.
    const charged = expect.objectContaining({
      eventId: 9,
      performanceId: '11',
      preOrderId: 6,
      status: 'COMPLETED',
      hasAccessibilityRequest: false,
      numberOfPreOrderItems: 1,
      automaticPayment: true,
      amount: 40,
      orderId: 70,
    }) as unknown;
    // The affiliation is the partner of the entry's event, taken from the charged record. There is
    // no coupon, as the reservation has no promotion label. Facebook keeps event id 1, because its
    // record is built from the payment's event and not from the entry.
    expect(told).toEqual([
      ['cleverTap', 'Charged', charged],
      [
        'branch',
        'PURCHASE',
        {
          revenue: 40,
          currency: 'EUR',
          transactionID: '70',
          affiliation: 'State Opera',
          tax: 4,
          customData: charged,
        },
      ],
      [
        'facebook',
        'fb_mobile_purchase',
        { fb_content_type: 'product', fb_content_id: 1, eventId: 1, fb_currency: 'EUR', orderId: 70 },
        40,
      ],
    ]);
  });

  // The event is not in the store, so the builder has to fetch it. The second row withdraws the
  // permission while the request is still open: permission at the start is not enough, and nothing
  // may be sent once the answer is there.
  it.each([
    { allowed: true, expected: ['branch Rate Event', 'cleverTap Rate Event', 'facebook fb_mobile_rate'] },
    { allowed: false, expected: [] },
  ])('fetches an event that was rated out of sight; still allowed: $allowed', async (row) => {
    // Not awaited yet: the promise cannot settle before the request is answered below.
    const tracked = track(RatingActions.addRatingSuccess({ rating: { rating: 4 } as Rating, eventId: 1 }));
    // The request goes out some time after the call, so the test waits until the first one turns
    // up.
    const request = await waitUntil(() => TestBed.inject(HttpTestingController).match(() => true)[0]);
    // This has to stand between the request and its answer, or the test would not cover a change
    // of mind in the meantime.
    allowTracking(row.allowed);
    request.flush(tosca);
    // The messages are built after the answer has come, so the list is complete only from here on.
    await tracked;
    expect(told.map(([service, name]) => `${String(service)} ${String(name)}`)).toEqual(row.expected);
  });

  it('disturbs nobody when a record or a service is broken', async () => {
    // There is no reservation here, so reading its amount throws while the messages are being
    // built.
    await track(PaymentActions.finished({ orderId: 1, paymentInfo: { eventInfo: {} } as PaymentInfo }));
    // Here the messages are built as usual and it is the sending that fails.
    sendBranchEvent.mockImplementation(() => {
      throw new Error('Branch is down');
    });
    // An awaited call that rejected would fail the test, so both calls also prove that the error
    // does not reach the caller.
    await track(EventTrackingActions.viewEventDetails({ eventItem: tosca }));
    // One report for the broken record and one for the broken service.
    expect(TestBed.inject(rollbar).info).toHaveBeenCalledTimes(2);
  });
});
