/*
 * Takes a booking request through a chain of checks and ends at the seats, an alert or a
 * membership sign-up. A request with a date first passes isBookable, then passChecks$, which signs
 * the customer in where quotas or memberships matter. What is left goes to continueBooking, which
 * weighs the presale in openSeats$. A step that emits the booking lets it go on; one that
 * completes without a value ends it.
 */
import type { Signal } from '@angular/core';
import { ErrorHandler, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  from,
  map,
  mergeMap,
  of,
  pipe,
  retry,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { EventService } from '@app/catalogue/event.service';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { EventItem, Quota } from '@app/core/records';
import { ErrorContext, SpecialSubscription } from '@app/core/records';
import { injectWhileHere } from '@app/core/routing/while-here';
import { forEachKey } from '@app/core/streams';
import type { MembershipMap } from '@app/memberships/find-active-subscription';
import { findActiveSubscription, toMembershipMap } from '@app/memberships/find-active-subscription';
import { SubscriptionProvider } from '@app/memberships/subscription.provider';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { BookingTrackingActions } from '@app/store/tracking/booking-tracking.actions';
import type { Booking, BookingRequest } from './booking-decision';
import { decideOnExclusivePresale, decideOnPresale, decideOnQuota } from './booking-decision';

/**
 * The way from a tap on a booking button to the seats, or to what is missing for them. Quotas and memberships are fetched
 * after the sign-in, so that nobody is taken for the visitor they were. Everything ends with the page, and when another one
 * comes on top or the address names another date.
 */
export function injectBookingCheck(eventItem: Signal<EventItem | undefined>) {
  // These calls and the two rxMethod calls below need an injection context, so injectBookingCheck
  // has to be called while a class is being constructed, not from a handler.
  const store = inject(Store);
  const read = injectRead();
  const route = inject(ActivatedRoute);
  const eventService = inject(EventService);
  const loginService = inject(LoginService);
  const subscriptionProvider = inject(SubscriptionProvider);
  const errorProvider = inject(ErrorProvider);
  const errorHandler = inject(ErrorHandler);
  const whileLoading = injectWhileLoading();
  const whileHere = injectWhileHere();

  // The check that is under way, shared by all taps that arrive before it settles.
  let bookability: Promise<boolean> | undefined;

  /** What an event offers in place of a booking takes a while to appear. A second tap must not open it twice. */
  function isBookable({ performance }: Booking): Promise<boolean> {
    const event = eventItem();
    if (!event) return Promise.resolve(false);
    // The switchMap at the end drops an earlier tap, but can't stop its promise. A later tap
    // therefore joins the running one. Clearing it in `finally` covers a failure too, so that the
    // next tap starts afresh.
    bookability ??= eventService
      .notBookableEventActions(event, performance, route)
      .finally(() => (bookability = undefined));
    return bookability;
  }

  function passChecks$(booking: Booking): Observable<Booking> {
    const { promotion, performance } = booking;
    // Quotas come first: for a promotion with quotas, the required memberships of the date are not
    // looked at here. A booking with neither passes without a sign-in.
    if (promotion?.quotaIds?.length) return afterLogin$(booking, findQuota$);
    if (performance.requiredSubscriptionOptionRests?.length) return afterLogin$(booking, checkMembership$);
    return of(booking);
  }

  /** A customer who would rather not sign in ends the booking. */
  function afterLogin$<T>(booking: Booking, step: (booking: Booking) => Observable<T>): Observable<T> {
    // The step is only called once the sign-in has let the booking through, so whatever it fetches
    // belongs to the signed-in customer. `whileHere` covers the sign-in alone; each step that
    // fetches wraps its own request.
    return whileHere(of(booking).pipe(loginService.checkAuthentication())).pipe(
      switchMap(({ payload }) => step(payload)),
    );
  }

  function findQuota$(booking: Booking): Observable<Booking> {
    // Up to three tries, a second apart. The timeout stands after the retry, so it limits all
    // tries together and is not retried itself. A failure becomes an empty list, which leads to
    // the offer of regular seats below.
    const quotas$ = eventService.fetchQuotas$(booking.performance.id).pipe(
      map(({ items }) => items),
      retry({ count: 2, delay: 1000 }),
      timeout(ANSWER_TIMEOUT_MS),
      catchError(() => of<Quota[]>([])),
    );
    return whileHere(whileLoading(quotas$)).pipe(
      mergeMap((quotas) => {
        // None of the fetched quotas belongs to the promotion. This has to be settled before
        // decideOnQuota, which would answer with an empty selection.
        if (!quotas.some(({ id }) => booking.promotion?.quotaIds?.includes(id))) {
          offerRegularSeats(booking);
          return EMPTY;
        }
        const { quota, action } = decideOnQuota(booking, quotas);
        store.dispatch(action);
        // Without a quota the dispatched action has taken over, and this booking ends here.
        return quota ? of({ ...booking, quota }) : EMPTY;
      }),
    );
  }

  // The booking that asked ends; only a tap on Ok starts it again. The handler may use
  // continueBooking although it is declared further down, as it runs long after that line.
  function offerRegularSeats(booking: Booking): void {
    const message = 'booking-options.alert.quota.message';
    const buttons = [
      { text: 'Cancel', role: 'cancel' },
      // Without the promotion, as the plan would fade all seats that it isn't for.
      { text: 'Ok', handler: () => void continueBooking({ ...booking, promotion: undefined }) },
    ];
    store.dispatch(AlertActions.create({ options: { message, buttons } }));
  }

  function checkMembership$(booking: Booking): Observable<Booking> {
    const subscriptionOptions = (booking.performance.requiredSubscriptionOptionRests ?? []).map(
      ({ subscription }) => subscription,
    );
    // orShowFailure stands before the mergeMap, so it answers for the fetch only. An error thrown
    // while routing goes on to orReport.
    return whileHere(whileLoading(fetchMemberships$())).pipe(
      orShowFailure(),
      mergeMap((memberships) => {
        if (findActiveSubscription(subscriptionOptions, memberships)) return of(booking);
        const specialType = SpecialSubscription.RequiredSubscription;
        eventService.routeToSubscriptionSignUp({ subscriptionOptions, specialType, route });
        return EMPTY;
      }),
    );
  }

  function openSeats$(booking: Booking): Observable<unknown> {
    // The event is looked up by the id in the booking, and without it the booking ends silently.
    const event = read(EventItemsSelectors.selectEventItem(booking.eventId));
    if (!event) return EMPTY;

    const { timeZoneId } = event.basicEventInfo;
    switch (decideOnPresale(booking.performance)) {
      case 'started':
        store.dispatch(BookingTrackingActions.getTickets(booking));
        // The stream lasts until the promise settles. Until then the exhaustMap in continueBooking
        // ignores taps for the same date.
        return from(eventService.openSeatPlanOrBestSeat(booking));
      case 'for-members':
        return afterLogin$(booking, () => checkExclusivePresale$(booking, timeZoneId));
      case 'ahead':
        return from(eventService.showPresalesAlert(booking.performance.presalesStart, false, timeZoneId));
    }
  }

  // Runs after the sign-in, for a date whose general presale is still ahead. Membership decides
  // between the seats, an alert with the start that applies to these memberships, and the sign-up
  // for one that gives early access.
  function checkExclusivePresale$(booking: Booking, timeZoneId: string): Observable<unknown> {
    const { performance } = booking;
    return whileHere(fetchMemberships$()).pipe(
      orShowFailure(),
      switchMap(async (memberships) => {
        switch (decideOnExclusivePresale(performance, memberships)) {
          case 'started':
            return eventService.openSeatPlanOrBestSeat(booking);
          case 'ahead': {
            const start = eventService.getUserSpecificSpecialPresaleDate(performance, true, memberships);
            return eventService.showPresalesAlert(start, true, timeZoneId);
          }
          case 'no-member':
            return eventService.routeToSubscriptionSignUp({
              subscriptionOptions: performance.specialPresaleStartSubscriptions ?? [],
              specialType: SpecialSubscription.PresaleSubscription,
              specialPresales: performance.specialPresaleStarts,
              route,
            });
        }
      }),
    );
  }

  // One more try after half a second, with a single time limit for both. Errors are left to the
  // caller, which puts orShowFailure behind it.
  function fetchMemberships$(): Observable<MembershipMap> {
    return subscriptionProvider
      .fetchMySubscriptions$()
      .pipe(retry({ count: 1, delay: 500 }), timeout(ANSWER_TIMEOUT_MS), map(toMembershipMap));
  }

  // For failures the customer should hear about. It completes the stream, so orReport doesn't see
  // the error a second time.
  function orShowFailure<T>(): MonoTypeOperatorFunction<T> {
    return catchError((error: unknown) => {
      void errorProvider.presentErrorAlert(error, ErrorContext.GENERIC);
      return EMPTY;
    });
  }

  /** An unexpected error ends one booking, and leaves the buttons alive. */
  function orReport<T>(): MonoTypeOperatorFunction<T> {
    // Has to sit on the inner streams: an error that reached the outer one would end its
    // subscription, and later taps would do nothing. The `defer` around isBookable and openSeats$
    // turns an error thrown by the call itself into one that is caught here.
    return catchError((error: unknown) => {
      errorHandler.handleError(error);
      return EMPTY;
    });
  }

  /** No date waits for another one, but a second tap for the same date does nothing. */
  const continueBooking = rxMethod<Booking>(
    forEachKey(
      ({ performance }) => performance.id,
      exhaustMap((booking) => defer(() => openSeats$(booking)).pipe(orReport())),
    ),
  );

  /** While the checks for one tap run, further taps are ignored. */
  return rxMethod<BookingRequest>(
    pipe(
      filter((request): request is Booking => !!request.performance),
      switchMap((booking) =>
        defer(() => isBookable(booking)).pipe(
          filter(Boolean),
          map(() => booking),
          orReport(),
        ),
      ),
      exhaustMap((booking) => passChecks$(booking).pipe(orReport())),
      tap((booking) => void continueBooking(booking)),
    ),
  );
}
