import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, forkJoin, map, mergeMap, of, throwIfEmpty } from 'rxjs';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { Seat } from '@app/core/records';
import { ErrorContext, SeatStatus } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { PricesProvider } from '@app/event/prices.provider';
import { injectRead } from '@app/store/inject-read';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import type { SeatplanQuery } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { ReservationProvider } from './reservation.provider';
import { giveBackLostSeats, reservationHasSeat } from './seat-choice';
import { followLoad } from './seatplan-load';
import { SeatplanProvider } from './seatplan.provider';

/** What the back end says when somebody else has taken one of the seats. */
export const SEAT_NOT_AVAILABLE = 'SEATNOTAVAILABLE';

/** Fetches what an open seat plan needs, and says so when that fails. */
@Injectable({ providedIn: 'root' })
export class SeatplanLoaderService {
  private readonly read = injectRead();
  private readonly seatplanProvider = inject(SeatplanProvider);
  private readonly pricesProvider = inject(PricesProvider);
  private readonly reservationProvider = inject(ReservationProvider);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly alerts = inject(AlertService);
  private readonly whileLoading = injectWhileLoading();

  private readonly lastReserved = toSignal(
    inject(Actions).pipe(ofType(PerformanceReservationActions.reserveSuccess)),
  );

  /** Fetches the plan, its prices and the user's seats at the same time, and gives all that follows at once. */
  load$(query: SeatplanQuery): Observable<Action[]> {
    const { performanceId, packageId, quotaId } = query;
    return defer(() => {
      const start = Date.now();
      return forkJoin({
        // An empty body counts as a failure.
        seatplan: this.seatplanProvider.getSeatplanRequest$(query).pipe(filterNotNull(), throwIfEmpty()),
        prices: this.pricesProvider.fetchPrices$(query).pipe(map(({ items }) => items)),
        reservation: packageId
          ? of(undefined)
          : this.reservationProvider.fetchReservation$({ performanceId, bestSeat: false, quotaId }),
      }).pipe(
        map((answers) => {
          const held = this.read(
            PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId),
          );
          return followLoad(query, { ...answers, held }, Date.now() - start);
        }),
        catchError((error: unknown) => of([loadFailed(query, start, error)])),
      );
    });
  }

  /**
   * Somebody else took one of the user's seats. What else is gone by now shows as well. When nobody answers, the user keeps
   * the plan and the seats: the next attempt to reserve them leads here again. A package keeps them after any failure.
   */
  refresh$(query: SeatplanQuery, refusal: unknown): Observable<Action> {
    const start = Date.now();
    return this.whileLoading(this.seatplanProvider.getFreshSeats$(query), {
      message: 'seatplan.error.loading',
      cssClass: 'refresh-seatplan-loading',
      backdropDismiss: true,
    }).pipe(
      mergeMap((seats) => this.followRefresh(query, seats, refusal)),
      catchError((error: unknown) =>
        apiErrorOf(error).errorStatusLabel && !query.packageId ? of(loadFailed(query, start, error)) : EMPTY,
      ),
    );
  }

  /** Waits until the alert has closed. */
  async explainFailure(error: unknown): Promise<void> {
    await this.alerts.ask({
      header: 'seatplan.error.title',
      message: apiErrorOf(error).errorStatusLabel
        ? this.errorProvider.getErrorMessage(error, ErrorContext.SEATPLAN)
        : 'seatplan.error.unknown',
      buttons: [{ text: 'Ok', role: 'cancel' }],
    });
  }

  /**
   * A refusal may name the lost seats. The customer's others are then still held, even if the plan calls them taken too.
   * Otherwise those are lost that have been taken since the last plan, or else all that are taken. Where the plan calls all
   * reserved ones taken, the others are lost first.
   */
  private followRefresh(query: SeatplanQuery, seats: Seat[], refusal: unknown): Action[] {
    const chosen = this.seatplanProvider.getReservation(query);
    const isChosen = ({ id }: Pick<Seat, 'id'>) => reservationHasSeat(chosen, id);
    const refused = apiErrorOf(refusal).attachedObject?.[SEAT_NOT_AVAILABLE];
    // Something else than ids of seats says nothing.
    const named = [refused]
      .flat()
      .map(String)
      .filter((id) => isChosen({ id }) || this.seatplanProvider.getSeatById(id));

    const changed = this.seatplanProvider.getChangedSeats(
      seats.map((seat) => (named.includes(seat.id) ? { ...seat, status: SeatStatus.OCCUPIED } : seat)),
    );
    const takenOf = (some: Seat[]) =>
      some.filter((seat) => isChosen(seat) && isTaken(seat)).map(({ id }) => id);
    const { performanceId, performanceReservation } = this.lastReserved() ?? {};
    // Other dates in the same house have the same seats.
    const reserved = performanceId === query.performanceId ? performanceReservation?.selected : undefined;
    const isReserved = ({ id }: Seat) => reservationHasSeat(reserved, id);
    const hidesReserved = !seats.some((seat) => isReserved(seat) && !isTaken(seat));
    const unreserved = hidesReserved ? changed.filter((seat) => !isReserved(seat)) : [];
    const lost =
      [named, takenOf(unreserved), takenOf(changed), takenOf(seats)].find((ids) => ids.length) ?? [];
    return [
      SeatplanActions.refreshSeats({
        performanceId: query.performanceId,
        seats: changed.filter((seat) => lost.includes(seat.id) || !isChosen(seat)),
      }),
      ...giveBackLostSeats(query, chosen, ({ externalId }) => lost.includes(externalId)),
    ];
  }
}

const isTaken = ({ status }: Seat) => status === SeatStatus.OCCUPIED || status === SeatStatus.BLOCKED;

const loadFailed = ({ eventId, performanceId, packageId }: SeatplanQuery, start: number, error: unknown) =>
  SeatplanActions.fetchError({ eventId, performanceId, packageId, timing: Date.now() - start, error });
