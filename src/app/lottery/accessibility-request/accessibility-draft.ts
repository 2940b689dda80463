import { signal } from '@angular/core';
import type { AccessibilityRequest } from '@app/core/records';

/** What somebody writes down for their party. It outlives the dialogue, which may be closed and opened again. */
export class AccessibilityDraft {
  readonly numberOfWheelchairSeats = signal(0);
  readonly numberOfADANonWheelchairSeats = signal(0);
  readonly comment = signal('');

  /** Undefined when nobody needs anything. */
  toRequest(): AccessibilityRequest | undefined {
    const request = {
      comment: this.comment(),
      numberOfWheelchairSeats: this.numberOfWheelchairSeats(),
      numberOfADANonWheelchairSeats: this.numberOfADANonWheelchairSeats(),
    };
    const { comment, numberOfWheelchairSeats, numberOfADANonWheelchairSeats } = request;
    return comment.trim() || numberOfWheelchairSeats + numberOfADANonWheelchairSeats > 0
      ? request
      : undefined;
  }

  clear(): void {
    this.numberOfWheelchairSeats.set(0);
    this.numberOfADANonWheelchairSeats.set(0);
    this.comment.set('');
  }
}
