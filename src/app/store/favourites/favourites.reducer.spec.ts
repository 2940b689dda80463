/*
 * Runs the favourites reducer over short series of actions and compares the keys and the counter
 * at the end. The date id of each test event follows from its event id, so a row can state its
 * expected keys as plain ids.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { EventItem } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { PerformanceAlertsActions } from '../performance-alert/performance-alerts.actions';
import { FavouritesActions } from './favourites.actions';
import { favouritesReducer, initialFavouritesState } from './favourites.reducer';

/**
 * Event 3 gets the date id 301, which makes its key 3_301.
 */
const event = (id: number) => ({ id, selectedPerformance: { id: `${id}01` } }) as EventItem;
const fetched = (reset: boolean, ...ids: number[]) =>
  PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess({
    performanceAlertResponse: ids.map((id) => ({ event: event(id), performanceAlerts: [], favourite: true })),
    reset,
  });
const select = (id: number) => FavouritesActions.selectFavourite({ eventItem: event(id) });
const deselect = (id: number) => FavouritesActions.deselectFavourite({ eventItem: event(id) });

describe('the wish list', () => {
  // In the row that grows, id 1 comes with both pages. The set holds it once, as 3, 1, 2, while
  // the counter adds the entries received: 2 + 2 = 4.
  it.each<{ what: string; actions: Action[]; ids: number[]; loadedItems: number }>([
    { what: 'keeps the order of the back end', actions: [fetched(true, 3, 1)], ids: [3, 1], loadedItems: 2 },
    { what: 'grows', actions: [fetched(true, 3, 1), fetched(false, 1, 2)], ids: [3, 1, 2], loadedItems: 4 },
    { what: 'begins anew', actions: [fetched(true, 3, 1), fetched(true, 2)], ids: [2], loadedItems: 1 },
    { what: 'follows the heart', actions: [select(4), select(5), deselect(4)], ids: [5], loadedItems: 1 },
    {
      what: 'belongs to one user',
      actions: [select(4), AuthActions.resetAfterAuth()],
      ids: [],
      loadedItems: 0,
    },
  ])('$what', ({ actions, ids, loadedItems }) => {
    // Each action meets the state that the one before it left.
    const state = actions.reduce(favouritesReducer, initialFavouritesState);

    expect([...state.list]).toEqual(ids.map((id) => `${id}_${id}01`));
    expect(state.loadedItems).toBe(loadedItems);
  });
});
