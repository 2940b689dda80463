import type { Signal } from '@angular/core';
import { linkedSignal } from '@angular/core';
import type { AccessibilityRequest } from '@app/core/records';

/**
 * What somebody writes down for their party, beginning with what is saved. It outlives the dialogue, which may be closed
 * and opened again.
 */
export class AccessibilityDraft {
  readonly numberOfWheelchairSeats = linkedSignal(() => this.saved()?.numberOfWheelchairSeats ?? 0);
  readonly numberOfADANonWheelchairSeats = linkedSignal(
    () => this.saved()?.numberOfADANonWheelchairSeats ?? 0,
  );
  readonly comment = linkedSignal(() => this.saved()?.comment ?? '');

  constructor(private readonly saved: Signal<AccessibilityRequest | undefined>) {}

  /** Undefined when nobody needs anything. */
  toRequest(): AccessibilityRequest | undefined {
    const request = {
      comment: this.comment(),
      numberOfWheelchairSeats: this.numberOfWheelchairSeats(),
      numberOfADANonWheelchairSeats: this.numberOfADANonWheelchairSeats(),
    };
    return request.comment.trim() || countPeople(request) > 0 ? request : undefined;
  }
}

/** Each of them needs a ticket. */
export const countPeople = (request?: AccessibilityRequest): number =>
  request ? request.numberOfWheelchairSeats + request.numberOfADANonWheelchairSeats : 0;
