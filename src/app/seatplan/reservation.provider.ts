import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { Api } from '@app/core/http/api';
import type {
  PaymentInfo,
  PerformanceId,
  PerformanceReservationResponse,
  PerformanceReservationState,
  QuotaId,
  SeatId,
} from '@app/core/records';
import { toImmutableReservationState } from '@app/core/records';

const TYPE = 'performancereservation';

/** The back end's reservation of one performance. */
@Injectable({ providedIn: 'root' })
export class ReservationProvider {
  private readonly api = inject(Api);
  private readonly uri = '/v2/reservation/performance';

  /** `bestSeat` asks the box office to choose the seats. */
  fetchReservation$({
    performanceId,
    bestSeat,
    quotaId,
  }: {
    performanceId: PerformanceId;
    bestSeat?: boolean;
    quotaId?: QuotaId;
  }): Observable<PerformanceReservationState> {
    return this.api
      .get<PerformanceReservationResponse>(`${this.uri}/${performanceId}`, {
        type: TYPE,
        params: { ...(quotaId && quotaId > 0 && { quotaId }), bestSeat },
        withChannel: true,
      })
      .pipe(map(toImmutableReservationState));
  }

  calculateSimulatedPrice$(state: PerformanceReservationState): Observable<PerformanceReservationState> {
    return this.post$('simulateprice', state);
  }

  reserve$(state: PerformanceReservationState): Observable<PerformanceReservationState> {
    return this.post$('reserve', state);
  }

  isBookable$(performanceId: PerformanceId): Observable<PaymentInfo> {
    return this.api.get(`${this.uri}/${performanceId}/isbookable`, { type: TYPE, withChannel: true });
  }

  /** Buys a performance that has no seats to choose. */
  simpleReservation$({ performanceId }: { performanceId: PerformanceId }): Observable<PaymentInfo> {
    return this.api.get(`${this.uri}/simple/${performanceId}`, { type: TYPE, withChannel: true });
  }

  reservationHasSeat(state: PerformanceReservationState | undefined, seatId: SeatId): boolean {
    return state?.selected?.seatReservations.some(({ externalId }) => externalId === seatId) ?? false;
  }

  private post$(
    action: 'simulateprice' | 'reserve',
    state: PerformanceReservationState,
  ): Observable<PerformanceReservationState> {
    return this.api
      .post<PerformanceReservationResponse>(`${this.uri}/${action}`, state, { type: TYPE })
      .pipe(map(toImmutableReservationState));
  }
}
