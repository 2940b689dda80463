/*
 * Keeps the reservation the user is working on for each performance, and whether a request is
 * under way. Requests put the chosen seats and a `uuid` into the entry at once, and their answer
 * is taken over only if it still matches that entry. Adding, updating and removing seats run
 * through `changeSeats`, `changeSelected` and `change`, so a performance without an entry gets
 * none and the total is worked out anew from the seats. `reset` removes the entry, and with it the
 * `uuid` that a late answer would need.
 */
import { createReducer, on } from '@ngrx/store';
import { List, Map } from 'immutable';
import type {
  PerformanceId,
  PerformanceReservation,
  PerformanceReservationState,
  SeatReservation,
} from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { isSameReservation } from './is-same-reservation';
import { PerformanceReservationActions } from './performance-reservation.actions';
import { sumExecutedPrices } from './sum-executed-prices';

export interface PerformanceReservationSliceState {
  /**
   * One flag for the whole slice, not one for each performance.
   */
  fetching: boolean;
  /**
   * An entry can lack `selected`, so a present key does not mean that there are seats.
   */
  reservations: Map<PerformanceId, PerformanceReservationState>;
  /** The error of the last fetch, price simulation or reservation that failed. */
  error?: unknown;
}

export const initialPerformanceReservationState: PerformanceReservationSliceState = {
  fetching: false,
  reservations: Map(),
};

const { clearPreviousReservation, setPreviousReservation, updateSelected, ...actions } =
  PerformanceReservationActions;

/**
 * Handlers that build the state without spreading the old one leave out `error`, so a new fetch or
 * price request and an accepted answer clear the last failure. A stale answer returns the very
 * same state: with `b` under way, the answer to `a` must not end `fetching`, as that of `b` is
 * still to come.
 */
export const performanceReservationReducer = createReducer(
  initialPerformanceReservationState,
  // Seats of another quota are not the ones that were asked for.
  on(actions.fetch, (state, { performanceId, quotaId }) => ({
    fetching: true,
    reservations: state.reservations.filter(
      ({ selected }, id) =>
        id !== performanceId || (selected && (selected.quotaId ?? NO_QUOTA) === (quotaId ?? NO_QUOTA)),
    ),
  })),
  on(actions.fetchSuccess, (state, { performanceId, performanceReservation }) => ({
    fetching: false,
    reservations: state.reservations.set(performanceId, performanceReservation),
  })),
  on(actions.fetchError, (state, { error }) => ({ ...state, fetching: false, error })),
  on(actions.fetchCancel, (state) => ({ ...state, fetching: false })),

  // The seats show at once; their prices follow with the answer.
  on(actions.simulatePrice, actions.reserve, (state, { performanceId, performanceReservation, uuid }) => ({
    fetching: true,
    reservations: state.reservations.update(performanceId, NO_RESERVATION, (entry) => ({
      ...entry,
      selected: performanceReservation,
      uuid,
    })),
  })),
  on(
    actions.simulatePriceSuccess,
    actions.reserveSuccess,
    (state, { performanceId, performanceReservation }) =>
      isSameReservation(state.reservations.get(performanceId), performanceReservation)
        ? { fetching: false, reservations: state.reservations.set(performanceId, performanceReservation) }
        : state,
  ),

  on(actions.addItem, (state, { performanceId, seatReservations, reset }) =>
    changeSeats(state, performanceId, seatReservations[0]?.currency, (seats) =>
      (reset ? seats.clear() : seats).concat(seatReservations),
    ),
  ),
  on(actions.updateItem, (state, { performanceId, seatReservation }) =>
    changeSeats(state, performanceId, seatReservation.currency, (seats) =>
      seats.map((seat) =>
        seat.externalId === seatReservation.externalId ? merge(seat, seatReservation) : seat,
      ),
    ),
  ),
  on(actions.removeItem, (state, { performanceId, seatId }) =>
    changeSeats(state, performanceId, undefined, (seats) =>
      seats.filter(({ externalId }) => externalId !== seatId),
    ),
  ),
  on(actions.removeAllSeats, (state, { performanceId }) =>
    changeSelected(state, performanceId, (selected) => ({
      ...selected,
      seatReservations: selected.seatReservations.clear(),
    })),
  ),

  on(updateSelected, (state, { performanceId, alternative }) => ({
    ...change(state, performanceId, (entry) => ({ ...entry, selected: alternative })),
    fetching: false,
    error: undefined,
  })),
  on(setPreviousReservation, (state, { performanceId, performanceReservation }) =>
    change(state, performanceId, (entry) => ({ ...entry, previous: performanceReservation })),
  ),
  on(clearPreviousReservation, (state, { performanceId }) =>
    change(state, performanceId, (entry) => ({ ...entry, previous: undefined })),
  ),

  // What is on its way for the performance counts no more, so nothing else would end the fetching.
  on(actions.reset, (state, { performanceId }) =>
    performanceId === undefined
      ? initialPerformanceReservationState
      : { ...state, fetching: false, reservations: state.reservations.delete(performanceId) },
  ),
);

/**
 * The entry from which a simulation or reserve starts if the performance has none yet. Handlers
 * read it when an action arrives, after the module has loaded, so it may stand below the reducer.
 */
const NO_RESERVATION: PerformanceReservationState = { alternatives: List() };

function change(
  state: PerformanceReservationSliceState,
  performanceId: PerformanceId,
  changed: (entry: PerformanceReservationState) => PerformanceReservationState,
): PerformanceReservationSliceState {
  const entry = state.reservations.get(performanceId);
  // An unknown performance gives back the same object, so selectors see no change. Creating an
  // entry here would let a late change revive a reservation that `reset` has dropped.
  return entry ? { ...state, reservations: state.reservations.set(performanceId, changed(entry)) } : state;
}

const changeSelected = (
  state: PerformanceReservationSliceState,
  performanceId: PerformanceId,
  changed: (selected: PerformanceReservation) => PerformanceReservation,
) =>
  change(state, performanceId, (entry) =>
    entry.selected ? { ...entry, selected: changed(entry.selected) } : entry,
  );

/** The total follows at once, until the box office has worked it out. */
function changeSeats(
  state: PerformanceReservationSliceState,
  performanceId: PerformanceId,
  currency: string | undefined,
  changed: (seats: List<SeatReservation>) => List<SeatReservation>,
): PerformanceReservationSliceState {
  // The error goes even if there is no reservation to change, because the cleared state is what
  // `change` then returns.
  return changeSelected({ ...state, error: undefined }, performanceId, (selected) => {
    const seatReservations = changed(selected.seatReservations);
    // Removing the first of two seats at 10 and 5 gives a total of 5 at once. A removal passes no
    // currency, so the former one stays.
    return {
      ...selected,
      seatReservations,
      executedPriceBrutto: sumExecutedPrices(seatReservations),
      currency: currency ?? selected.currency,
    };
  });
}

/** Another promotion asks anew whom the ticket is for, if at all. Without one, `promotionId` is null or undefined. */
function merge(seat: SeatReservation, changes: SeatReservation): SeatReservation {
  // Keys that `changes` sets to undefined overwrite as well; a key has to be absent for the held
  // value to stay.
  const merged = { ...seat, ...changes };
  // From 4 to null the promotion differs, so contact and holder go, even if the changes bring new
  // ones. From undefined to null both sides become null, and the contact stays.
  return (merged.promotionId ?? null) === (seat.promotionId ?? null)
    ? merged
    : { ...merged, contact: undefined, assignedUser: undefined };
}
