/** The steps in which a package is booked. */
export const BookingStep = { People: 0, Events: 1, Payment: 2 } as const;
export type BookingStep = (typeof BookingStep)[keyof typeof BookingStep];

/** What has to be in order before somebody leaves a step. */
type Check = 'people' | 'events';

/**
 * Where a wish to go to another step leads. Back is always open; ahead it goes one step at a time, since each is checked
 * before it is left.
 */
export function wayTo(wanted: number, from: BookingStep): { step: BookingStep; check?: Check } | undefined {
  if (wanted === from) return undefined;
  if (wanted < from) return { step: wanted as BookingStep };
  return from === BookingStep.People
    ? { step: BookingStep.Events, check: 'people' }
    : { step: BookingStep.Payment, check: 'events' };
}
