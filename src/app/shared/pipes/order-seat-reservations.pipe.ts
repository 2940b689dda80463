import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { SeatReservation } from '@app/core/records';

/** Tickets of named persons first, those that name the buyer once more after them, open ones last. */
@Pipe({ name: 'orderSeatReservations' })
export class OrderSeatReservationsPipe implements PipeTransform {
  transform(seatReservations: Iterable<SeatReservation> | null | undefined): Iterable<SeatReservation> {
    const seats = [...(seatReservations ?? [])];
    return seatReservations && seats.every(({ assignedUser }) => !assignedUser)
      ? seatReservations
      : seats.sort((a, b) => placeOf(a) - placeOf(b));
  }
}

function placeOf({ assignedUser }: SeatReservation): number {
  if (!assignedUser) {
    return 2;
  }
  return assignedUser.assignmentDuplicationOfExecutingUser ? 1 : 0;
}
