/*
 * Declares the actions that load current and archived orders page by page. A plain fetch marks its
 * list as fetching and stores the paging, and the success action brings the page that the reducer
 * merges. The reducer does not react to the throttled variants.
 */
import { createAction, props } from '@ngrx/store';
import type { OrderItem, QueryResult } from '@app/core/records';

/** What is left out comes from the paging that the slice keeps. */
export interface Paging {
  /**
   * Counts orders, not pages: after a result that counts 10, the reducer moves a kept offset of 0
   * on to 10.
   */
  offset?: number;
  limit?: number;
}

/**
 * Given explicitly, this starts from the top again; a fetch without paging goes on from the kept
 * offset.
 */
export const FIRST_PAGE = { offset: 0, limit: 10 };

/**
 * The default lets a fetch be created without an argument.
 */
const withPaging = (paging: Paging = {}): Paging => ({ ...paging });

export const OrdersActions = {
  fetchCurrentThrottled: createAction('[Orders] Fetch Current Throttled', withPaging),
  fetchCurrent: createAction('[Orders] Fetch Current', withPaging),
  fetchCurrentSuccess: createAction(
    '[Orders] Fetch Current Success',
    props<{ result: QueryResult<OrderItem> }>(),
  ),
  fetchCurrentError: createAction('[Orders] Fetch Current Error'),
  fetchArchiveThrottled: createAction('[Orders] Fetch Archive Throttled', withPaging),
  fetchArchive: createAction('[Orders] Fetch Archive', withPaging),
  fetchArchiveSuccess: createAction(
    '[Orders] Fetch Archive Success',
    props<{ result: QueryResult<OrderItem> }>(),
  ),
  fetchArchiveError: createAction('[Orders] Fetch Archive Error'),
  tabChanged: createAction('[Orders] Tab Changed', props<{ isArchived: boolean }>()),
  viewed: createAction('[Tracking] Viewed Order Item', props<{ order: OrderItem }>()),
};
