/*
 * Checks that an exception in a reducer reaches Angular's ErrorHandler and leaves the store
 * working, using the root reducers and a mocked handler.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { provideRootStore } from './provide-root-store';
import { QueryItemActions } from './query-items/query-item.actions';
import { RegionActions } from './regions/region.actions';
import { RegionsSelectors } from './regions/regions.selectors';

it('reports a reducer that throws, keeps the state and goes on', () => {
  const handleError = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideRootStore(), { provide: ErrorHandler, useValue: { handleError } }],
  });
  const store = TestBed.inject<Store>(Store);
  const regionId = store.selectSignal(RegionsSelectors.selectSelectedRegionId);
  const choose = (id: number) =>
    store.dispatch(
      RegionActions.hasBeenChanged({ selectedRegion: { id, label: '' }, userChangedRegion: true }),
    );

  choose(1);
  // The query items reducer iterates over queryItems, so null throws a TypeError there. The region
  // chosen before has to survive it.
  store.dispatch(QueryItemActions.fetchSuccess({ queryItems: null! }));
  expect(handleError).toHaveBeenCalledExactlyOnceWith(expect.any(TypeError));
  expect(regionId()).toBe(1);

  // A store whose stream of states had ended would still show region 1 after this.
  choose(2);
  expect(regionId()).toBe(2);
});
