import type { EventItem } from '@app/core/records';

export type FlowPage = 'select-events' | 'select-date' | 'select-seats' | 'best-seat';

/** What the modal shows in which a place of the package is filled. */
export interface FlowStep {
  page: FlowPage;
  /** Where back leads. Only one step is remembered; without it, back closes the modal. */
  previous?: FlowPage;
  /** At the date that its seats are chosen for. */
  eventItem?: EventItem;
}

export const stepForward = (from: FlowStep, page: FlowPage, eventItem?: EventItem): FlowStep => ({
  page,
  previous: from.page,
  eventItem,
});

/** Undefined when the modal closes, as it does rather than offer a choice of events that holds nothing new. */
export function stepBack({ previous, eventItem }: FlowStep, hasNewEvents: boolean): FlowStep | undefined {
  return !previous || (previous === 'select-events' && !hasNewEvents)
    ? undefined
    : { page: previous, eventItem };
}
