import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Map, OrderedMap } from 'immutable';
import type { Observable } from 'rxjs';
import { firstValueFrom, timeout } from 'rxjs';
import { Api } from '@app/core/http/api';
import type {
  EventId,
  PackageId,
  PackageItemId,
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
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';

/** The organiser's own system draws up the plan, which can take its time. */
const PLAN_TIMEOUT_MS = 60_000;
const SECTOR_TIMEOUT_MS = 20_000;

export interface SectorContext {
  sectorId: SectorId;
  performanceId: PerformanceId;
  packageId?: PackageId;
  packageItemId?: PackageItemId;
}

/** Fetches seat plans, and reads the one that is open. */
@Injectable({ providedIn: 'root' })
export class SeatplanProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);

  readonly getSeats: () => Map<SeatId, Seat> = this.store.selectSignal(SeatplanSelectors.selectSeats);
  readonly getSectors: () => OrderedMap<SectorId, SeatplanSector> = this.store.selectSignal(
    SeatplanSelectors.selectSectors,
  );

  getSeatById(seatId: SeatId): Seat | undefined {
    return this.getSeats().get(seatId);
  }

  getSector(sectorId: SectorId): SeatplanSector | undefined {
    return this.getSectors().get(sectorId);
  }

  /** The seats of a fresh plan whose state has changed since the last one. */
  getChangedSeats(seats: Seat[]): Seat[] {
    return seats.filter(({ id, status }) => this.getSeatById(id)?.status !== status);
  }

  getSeatplanRequest$(
    { performanceId, packageId, quotaId }: ReservationContext,
    enforceRefresh = false,
  ): Observable<Seatplan> {
    return this.api
      .get<Seatplan>(`/seatplan/new/${performanceId}`, {
        params: {
          ...(packageId && { packageId }),
          ...(enforceRefresh && { enforceRefresh }),
          ...(quotaId && quotaId > 0 && { quotaId }),
        },
        withChannel: true,
      })
      .pipe(timeout(PLAN_TIMEOUT_MS));
  }

  /** Brings a sector on show, unless it is known already. Says whether its seats have arrived. */
  async loadSector({ sectorId, ...context }: SectorContext): Promise<boolean | undefined> {
    if (this.getSector(sectorId)) return undefined;
    this.store.dispatch(SeatplanActions.fetchSector({ sectorId }));
    const { performanceId, packageId } = context;
    try {
      const { seats } = await firstValueFrom(
        this.api
          .get<{ seats: Seat[] }>(`/seatplan/new/${performanceId}`, {
            params: {
              section: sectorId,
              seatplanType: SeatplanType.COMPLEX,
              ...(packageId && { packageId }),
            },
            withChannel: true,
          })
          .pipe(timeout(SECTOR_TIMEOUT_MS)),
      );
      this.store.dispatch(SeatplanActions.fetchSectorSuccess({ sectorId, seats }));
      this.store.dispatch(SeatplanActions.showSector({ sectorId, ...context }));
      return true;
    } catch {
      this.store.dispatch(SeatplanActions.fetchSectorError({ sectorId }));
      return false;
    }
  }

  getQueryData(performanceId: PerformanceId, eventId: EventId | string): PerformanceQuery {
    return singlePerformanceQuery({
      eventId: Number(eventId),
      performanceId,
      saleschannel: this.api.channel,
    });
  }
}
