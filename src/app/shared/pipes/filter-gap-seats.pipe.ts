import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { List } from 'immutable';
import type { SeatReservation } from '@app/core/records';

/** The seats that are tickets, without those that stay free beside them. */
@Pipe({ name: 'filterGapSeats' })
export class FilterGapSeatsPipe implements PipeTransform {
  transform(seatReservations: List<SeatReservation> | null | undefined): List<SeatReservation> {
    return (seatReservations ?? List<SeatReservation>()).filter(({ gapSeat }) => !gapSeat);
  }
}
