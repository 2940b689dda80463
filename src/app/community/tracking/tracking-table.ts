import type { Action } from '@ngrx/store';
import type { EventId, EventItem } from '@app/core/records';
import type { TrackingEvent } from './tracking-events';

/** What the analytics services may need to know beyond the action itself. */
export interface TrackingContext {
  /** Reads the state that the action has led to, even if the app has moved on since. */
  read: <T>(selector: (state: object) => T) => T;
  /** What the customer was told about a failure. */
  errorMessage: (error: unknown) => string;
  fetchEvent: (eventId: EventId) => Promise<EventItem>;
}

type Build<A> = (action: A, context: TrackingContext) => TrackingEvent[] | Promise<TrackingEvent[]>;

/**
 * An action, and what the analytics services hear of it. `TrackingEffects` listens for all rows, so the tables hold no NgRx
 * effects of their own.
 */
export interface TrackingRow {
  type: string;
  build: Build<Action>;
}

export function track<A extends Action>(
  { type }: { type: string } & ((...props: never[]) => A),
  build: Build<A>,
): TrackingRow {
  return { type, build: (action, context) => build(action as A, context) };
}
