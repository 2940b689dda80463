import { OrderedSet } from 'immutable';
import type { Html, IsoDate } from './common';
import type { DateContext } from './enums';
import type { EventId, HostId, QueryItemId, RegionId } from './ids';
import type { AppearanceInApp, QueryItemData } from './query-item';

export interface EventFilter {
  offset: number;
  limit: number;
  dateFrom?: IsoDate;
  dateUntil?: IsoDate;
  /** One entry for each date in place of one for each event. */
  allPerformances?: boolean;
  stretchDates?: boolean;
  additional?: boolean;
  keywords?: string | string[];
  hostId?: HostId;
  hostIds?: HostId[];
  tagIds?: number[];
  /** An entry may name several events, their ids joined by commas. */
  eventIds?: (EventId | string)[];
  promotionTagLabels?: string[];
  regions?: RegionId[];
  context?: DateContext;
}

export interface HostFilter {
  offset: number;
  limit: number;
  basic: boolean;
  additional: boolean;
  hostId?: HostId | null;
  regions?: RegionId[];
}

/** One list request. */
export interface QueryOptions {
  eventFilter?: EventFilter;
  hostFilter?: HostFilter;
  /** A ready-made query, usually a content tile's; its keys are sent as they are. */
  queryData?: QueryItemData;
  queryUri?: string;
  /** Used without a `queryUri`. */
  defaultUri?: string;
  /** Puts the result into the separate list of other hosts. */
  fetchOther?: boolean;
}

/** What an event filter adds to a list request's query. */
export interface EventQuery {
  basic: true;
  sortByDate: true;
  durationDays?: number;
  keywords?: string | string[];
  hostId?: HostId;
  stretchDates?: true;
  allPerformances?: true;
  additional?: true;
  recommendationImpact: boolean;
}

export interface HostQuery {
  basic: boolean;
  additional: boolean;
  hostId?: HostId;
}

/** An entry of the global search: a route of the app, or a list to open. */
export interface SearchResultItem {
  id: QueryItemId;
  /** Event name, subtitle, host name and further lines. */
  subLabels: Html[];
  appRoute: string;
  /** Which search source found it. */
  resultsource?: string;
  title?: string;
  queryUri?: string;
  queryData?: QueryItemData;
  appearanceInApp?: AppearanceInApp;
}

/** A list that the store loads page by page. */
export interface PagedList<K> {
  fetching: boolean;
  list: OrderedSet<K>;
  /** Entries received since the last reset; the offset of the next page. */
  loadedItems: number;
  totalCount: number;
}

export const emptyPagedList: PagedList<never> = Object.freeze({
  fetching: false,
  list: OrderedSet<never>(),
  loadedItems: 0,
  totalCount: 0,
});
