/*
 * Picks the store selector that yields a tile's entries, so that the caller can treat events,
 * hosts and tiles alike.
 */
import type { QueryItem } from '@app/core/records';
import { ActionType } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import type { ContentItem } from '../content-item/component-config';

/**
 * The keys are left out, as callers only walk the values. An entry may be undefined, so they have
 * to filter.
 */
interface Entries {
  values: () => Iterable<ContentItem | undefined>;
}

/** The tile's action type tells whether its list holds events, hosts or tiles. */
export function selectEntries({ id, actionType, queryData }: QueryItem): (state: object) => Entries {
  switch (actionType) {
    case ActionType.EventAction:
      return EventItemsSelectors.selectEventsForQueryItem(id, !!queryData?.allPerformances);
    case ActionType.HostAction:
      return HostItemsSelectors.selectHostsForQueryItem(id);
    // Any action type other than the two above is taken to have tiles behind it.
    default:
      return QueryItemsSelectors.selectSubcategories(id);
  }
}
