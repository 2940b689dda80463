import { Component, computed, input } from '@angular/core';
import { injectText } from '@app/core/overlays/inject-text';
import type { Seat, SeatReservation } from '@app/core/records';
import { placeOfSeat, seatLabels } from './seat-labels';

/** Says in one line where a seat is. */
@Component({
  selector: 'qz-seat-reservation-labels',
  template: `
    {{ labels() }}
    @if (place()?.comment; as comment) {
      | <i>{{ comment }}</i>
    }
  `,
  styles: `
    i {
      color: var(--ion-color-medium);
    }
  `,
})
export class SeatReservationLabelsComponent {
  private readonly text = injectText();

  readonly seatReservation = input<SeatReservation>();
  /** A seat of a plan or a package, where there is no `seatReservation`. */
  readonly seat = input<Partial<Seat>>();
  readonly freeSeating = input.required<boolean>();

  protected readonly place = computed(() => {
    const seat = this.seat();
    return this.seatReservation() ?? (seat && placeOfSeat(seat));
  });
  protected readonly labels = computed(() => {
    // In a narrow list no line begins with the bar.
    return seatLabels(this.place() ?? {}, this.freeSeating(), this.text).join('\u00a0| ');
  });
}
