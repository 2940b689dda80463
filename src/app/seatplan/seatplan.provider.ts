import { inject, Injectable } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Map, OrderedMap } from 'immutable';
import type { Observable } from 'rxjs';
import { catchError, firstValueFrom, from, map, mergeMap, of, reduce, switchMap, takeUntil } from 'rxjs';
import { Api, BOX_OFFICE_TIMEOUT_MS } from '@app/core/http/api';
import type {
  EventId,
  PerformanceId,
  PerformanceQuery,
  ReservationContext,
  Seat,
  SeatId,
  Seatplan,
  SeatplanSector,
  SectorId,
} from '@app/core/records';
import { SeatplanType, singlePerformanceQuery } from '@app/core/records';
import { injectRead } from '@app/store/inject-read';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import type { PlanContext } from '@app/store/seatplan/seatplan.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import type { ChosenSeats } from './seat-choice';

const SECTOR_TIMEOUT_MS = 20_000;

export interface SectorContext extends PlanContext {
  sectorId: SectorId;
}

/** Fetches seat plans, and reads the one that is open. */
@Injectable({ providedIn: 'root' })
export class SeatplanProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly read = injectRead();

  getSeats(): Map<SeatId, Seat> {
    return this.read(SeatplanSelectors.selectSeats);
  }

  getSeatById(seatId: SeatId): Seat | undefined {
    return this.getSeats().get(seatId);
  }

  getSectors(): OrderedMap<SectorId, SeatplanSector> {
    return this.read(SeatplanSelectors.selectSectors);
  }

  getSector(sectorId: SectorId): SeatplanSector | undefined {
    return this.getSectors().get(sectorId);
  }

  /** The seats of a fresh plan whose state has changed since the last one. */
  getChangedSeats(seats: Seat[]): Seat[] {
    const known = this.getSeats();
    return seats.filter(({ id, status }) => known.get(id)?.status !== status);
  }

  /** What the user has chosen on the plan: it belongs to the performance, or to its place in a package. */
  getReservation({ performanceId, packageId, packageItemId }: PlanContext): ChosenSeats | undefined {
    return packageId && packageItemId !== undefined
      ? {
          seatReservations: this.read(
            PackageReservationSelectors.selectSeatReservations(packageId, packageItemId),
          ),
        }
      : this.read(PerformanceReservationSelectors.selectSelected(performanceId));
  }

  getSeatplanRequest$(
    { performanceId, packageId, quotaId }: ReservationContext,
    enforceRefresh = false,
  ): Observable<Seatplan> {
    return this.api.get<Seatplan>(`/seatplan/new/${performanceId}`, {
      params: {
        ...(packageId && { packageId }),
        ...(enforceRefresh && { enforceRefresh }),
        ...(quotaId && quotaId > 0 && { quotaId }),
      },
      withChannel: true,
      timeout: BOX_OFFICE_TIMEOUT_MS,
    });
  }

  /** The seats as they are right now: all of a simple plan, those on show of a layered one. */
  getFreshSeats$(query: ReservationContext & Pick<PlanContext, 'performanceId'>): Observable<Seat[]> {
    return this.getSeatplanRequest$(query, true).pipe(
      switchMap(({ seats }) =>
        seats?.length
          ? of(seats)
          : from(this.read(SeatplanSelectors.selectVisibleSectors)).pipe(
              mergeMap((sectorId) => this.getSectorRequest$({ ...query, sectorId })),
              reduce((all: Seat[], some) => [...all, ...some], []),
            ),
      ),
    );
  }

  /**
   * Fetches the seats of a sector and shows them. Says whether they have come. Undefined when they had been asked for
   * before, or when their plan has been closed or replaced meanwhile.
   */
  async loadSector({ sectorId, ...context }: SectorContext): Promise<boolean | undefined> {
    const sector = this.getSector(sectorId);
    if (sector?.fetching || sector?.loaded) return undefined;
    this.store.dispatch(SeatplanActions.fetchSector({ sectorId }));
    const seats = await firstValueFrom(
      this.getSectorRequest$({ sectorId, ...context }).pipe(
        catchError(() => of(null)),
        takeUntil(this.actions$.pipe(ofType(SeatplanActions.fetch, SeatplanActions.reset))),
      ),
      { defaultValue: undefined },
    );
    if (seats === undefined) return undefined;
    if (!seats) {
      this.store.dispatch(SeatplanActions.fetchSectorError({ sectorId }));
      return false;
    }
    this.store.dispatch(SeatplanActions.fetchSectorSuccess({ sectorId, seats }));
    this.store.dispatch(SeatplanActions.showSector({ sectorId, ...context }));
    return true;
  }

  getQueryData(performanceId: PerformanceId, eventId: EventId | string): PerformanceQuery {
    return singlePerformanceQuery({
      eventId: Number(eventId),
      performanceId,
      saleschannel: this.api.channel,
    });
  }

  /** Sectors are those of the open plan, and in its quota. */
  private getSectorRequest$({ performanceId, sectorId, packageId }: SectorContext): Observable<Seat[]> {
    const quotaId = this.read(SeatplanSelectors.selectQuotaId);
    return this.api
      .get<Pick<Seatplan, 'seats'>>(`/seatplan/new/${performanceId}`, {
        params: {
          section: sectorId,
          seatplanType: SeatplanType.COMPLEX,
          ...(packageId && { packageId }),
          ...(quotaId && quotaId > 0 && { quotaId }),
        },
        withChannel: true,
        timeout: SECTOR_TIMEOUT_MS,
      })
      .pipe(map(({ seats = [] }) => seats));
  }
}
