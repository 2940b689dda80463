/*
 * Defines the NgRx actions that carry a performance's reservation from its fetch through changes
 * of seats and price simulation to the reserve. A request and its answer are separate actions:
 * `fetch` ends in `fetchSuccess`, `fetchError` or `fetchCancel`, while `simulatePrice` and
 * `reserve` send a `uuid` that their answers must bring back inside the reservation state. The
 * reducer handles these as well as the changes of seats, the previous reservation and `reset`.
 * `fetchThrottled`, `handleError`, the purchase flow, contacts, users and tracking leave its state
 * as it is.
 */
import { createAction, props } from '@ngrx/store';
import type { Map } from 'immutable';
import type {
  BookingNavigation,
  Contact,
  EventId,
  EventItem,
  PerformanceId,
  PerformanceReservation,
  PerformanceReservationState,
  Promotion,
  QuotaId,
  SeatId,
  SeatReservation,
} from '@app/core/records';

/**
 * A creator is told apart by its type string alone, so each string has to stay unique: the reducer
 * would treat two creators with the same string as one action.
 */
export const PerformanceReservationActions = {
  /**
   * `bestSeat` asks the box office to choose the seats. `afterFailure` means that the user has just been told of a failure,
   * and needs no second alert.
   */
  fetch: createAction(
    '[Performance Reservation] Fetch',
    props<{
      performanceId: PerformanceId;
      bestSeat?: boolean;
      /**
       * Decides whether seats already held survive the fetch. The reducer keeps them if the quota
       * is the same, where a missing quota equals `NO_QUOTA`: seats held without a quota stay on a
       * fetch with -1, but seats of quota 7 go when none is given.
       */
      quotaId?: QuotaId;
      afterFailure?: boolean;
    }>(),
  ),
  fetchThrottled: createAction(
    '[Performance Reservation] Fetch Throttled',
    props<{ performanceId: PerformanceId; bestSeat?: boolean; quotaId?: QuotaId; forceRefresh?: boolean }>(),
  ),
  fetchSuccess: createAction(
    '[Performance Reservation] Fetch Success',
    props<{
      performanceId: PerformanceId;
      /**
       * The whole entry with selection and alternatives, not just a reservation. It replaces what
       * is held for the performance, and nothing of the former entry is merged in.
       */
      performanceReservation: PerformanceReservationState;
      checkForAlternatives: boolean;
    }>(),
  ),
  fetchError: createAction(
    '[Performance Reservation] Fetch Error',
    props<{ performanceId: PerformanceId; error: unknown }>(),
  ),
  fetchCancel: createAction('[Performance Reservation] Fetch Cancel'),

  /**
   * `seedSeatId` is the tapped seat when a gap rule picked a whole block around it. `reserve` sends the changed reservation
   * at once, as when the block has lost a ticket on the way to the payment.
   */
  addItem: createAction(
    '[Performance Reservation] Add Item',
    props<{
      performanceId: PerformanceId;
      /**
       * Put after the seats that are held. The currency of the first one becomes that of the
       * reservation, and an empty array leaves it as it was. Without a selected reservation
       * nothing is added.
       */
      seatReservations: SeatReservation[];
      reset?: boolean;
      seedSeatId?: SeatId;
      reserve?: boolean;
      isBookable?: boolean;
    }>(),
  ),
  updateItem: createAction(
    '[Performance Reservation] Update Item',
    props<{
      performanceId: PerformanceId;
      /**
       * The held seat is found by its `externalId`; if none matches, the list keeps its seats
       * unchanged.
       */
      seatReservation: SeatReservation;
      reserve: boolean;
      isBookable: boolean;
    }>(),
  ),
  removeItem: createAction(
    '[Performance Reservation] Remove Item',
    props<{ performanceId: PerformanceId; seatId: SeatId; reserve: boolean; isBookable: boolean }>(),
  ),
  removeAllSeats: createAction(
    '[Performance Reservation] Remove All Seats',
    props<{ performanceId: PerformanceId }>(),
  ),
  updateSelected: createAction(
    '[Performance Reservation] Update Selected',
    props<{ performanceId: PerformanceId; alternative: PerformanceReservation }>(),
  ),

  /** `uuid` marks the request; an answer counts only while the store still holds the same one. */
  simulatePrice: createAction(
    '[Performance Reservation] Simulate Price',
    props<{
      performanceId: PerformanceId;
      performanceReservation: PerformanceReservation;
      checkForAlternatives: boolean;
      uuid: string;
    }>(),
  ),
  simulatePriceSuccess: createAction(
    '[Performance Reservation] Simulate Price Success',
    props<{
      performanceId: PerformanceId;
      /**
       * Has to carry the `uuid` of its request, as the reducer compares it with the entry in the
       * store and drops the answer if they differ.
       */
      performanceReservation: PerformanceReservationState;
      checkForAlternatives: boolean;
    }>(),
  ),
  reserve: createAction(
    '[Performance Reservation] Reserve',
    props<{
      performanceId: PerformanceId;
      performanceReservation: PerformanceReservation;
      checkForAlternatives: boolean;
      /**
       * Shares its place in the store with the one of `simulatePrice`. A reserve sent after a
       * simulation overwrites it, and the late price no longer counts.
       */
      uuid: string;
      isBookable: boolean;
      navigation?: BookingNavigation;
    }>(),
  ),
  reserveSuccess: createAction(
    '[Performance Reservation] Reserve Success',
    props<{
      performanceId: PerformanceId;
      performanceReservation: PerformanceReservationState;
      checkForAlternatives: boolean;
      isBookable: boolean;
      navigation?: BookingNavigation;
    }>(),
  ),
  handleError: createAction(
    '[Performance Reservation] Handle Error',
    props<{ error: unknown; performanceReservation: PerformanceReservationState | null }>(),
  ),

  setPreviousReservation: createAction(
    '[Performance Reservation] Set Previous Reservation',
    props<{ performanceId: PerformanceId; performanceReservation: PerformanceReservation }>(),
  ),
  clearPreviousReservation: createAction(
    '[Performance Reservation] Clear Previous Reservation',
    props<{ performanceId: PerformanceId }>(),
  ),
  /** Without a performance every reservation is dropped. */
  reset: createAction('[Performance Reservation] Reset', props<{ performanceId?: PerformanceId }>()),

  continueWithReservationHooks: createAction(
    '[Performance Reservation] Continue With Reservation Hooks',
    props<{ performanceId: PerformanceId; eventItem: EventItem }>(),
  ),
  startSimplePurchaseFlow: createAction(
    '[Performance Reservation] Start Simple Purchase Flow',
    props<{ eventId: EventId; performanceId: PerformanceId; navigation: BookingNavigation }>(),
  ),
  askUserForTicketAmount: createAction(
    '[Performance Reservation] Ask User For Ticket Amount',
    props<{ performanceId: PerformanceId }>(),
  ),

  /** With `refuse` the user declines to name a contact. */
  addContact: createAction(
    '[Performance Reservation] Add Contact',
    props<{
      performanceId: PerformanceId;
      seatReservation: SeatReservation;
      contact?: Contact;
      refuse?: boolean;
    }>(),
  ),
  removeContact: createAction(
    '[Performance Reservation] Remove Contact',
    props<{ performanceId: PerformanceId; contactId: NonNullable<Contact['id']> }>(),
  ),
  addUser: createAction(
    '[Performance Reservation] Add User',
    props<{ performanceId: PerformanceId; seatId: SeatId; email: string }>(),
  ),
  removeUser: createAction(
    '[Performance Reservation] Remove User',
    props<{ performanceId: PerformanceId; seatId: SeatId }>(),
  ),

  openCartConfig: createAction(
    '[Tracking] Open Cart Config',
    props<{
      fromPayment: boolean;
      reservationState: PerformanceReservationState;
      /**
       * Promises iteration alone, so a listener can't rely on a length or an index here.
       */
      promotions: Iterable<Promotion>;
    }>(),
  ),
  /** The errors by the seat's external id, and "toast" for the reservation as a whole. */
  catchClientErrorCartConfig: createAction(
    '[Tracking] Client Errors Cart Config',
    props<{ errors: Map<string, { errorMessage: string }> }>(),
  ),
};
