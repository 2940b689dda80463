import type { EventFilter } from '@app/core/records';

/** The fields of an event filter that the categories set. */
export type FilterAttribute = 'hostIds' | 'promotionTagLabels' | 'eventIds' | 'tagIds';

export interface FilterResetOptions {
  reset: boolean;
  /** Clears this one category; without it, everything. */
  backendFilterAttribute?: FilterAttribute;
}

/** A selection, handed to the page that owns the filter. */
export interface SetFiltersEvent {
  filter: Partial<Pick<EventFilter, FilterAttribute>>;
  filterResetOptions?: FilterResetOptions;
}
