/*
 * Sorts the items of mixed content by one telling field each. A guard vouches for that field
 * alone, not for the rest of the type it narrows to.
 */
import type { EventItem } from '../event';
import type { Host } from '../host';
import type { QueryItem } from '../query-item';

/** Tells venues apart from the events and query items in the same content list. */
export function isHostItem(item: unknown): item is Host {
  return hasField(item, 'hostBasicInfo');
}

export function isEventItem(item: unknown): item is EventItem {
  return hasField(item, 'basicEventInfo');
}

export function isQueryItem(item: unknown): item is QueryItem {
  return (item as Partial<QueryItem> | null | undefined)?.uri === '/queryitem/client';
}

export function holdsEventItems(queryItem: Pick<QueryItem, 'queryUri'> | null | undefined): boolean {
  return queryItem?.queryUri === '/events';
}

function hasField(item: unknown, field: string): boolean {
  // Null and undefined items give false, and so does a field that is there but null.
  return Boolean((item as Record<string, unknown> | null | undefined)?.[field]);
}
