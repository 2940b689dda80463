import { computed, effect, inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { injectSelect } from '@app/store/inject-select';
import { FETCH_GROUP_OF_TAB, QueryItemActions } from '@app/store/query-items/query-item.actions';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { injectRequest } from './fetching';

/** The tiles of a tab in the selected region. They are fetched for as long as the calling page lives. */
export function followGroup(tab: keyof typeof FETCH_GROUP_OF_TAB) {
  const store = inject(Store);
  const select = injectSelect();
  const saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  const request = injectRequest();

  const groupId = computed(() => saleschannelConfig().APP_CONFIG.queryItemGroups[tab] ?? 0);
  const regionId = store.selectSignal(RegionsSelectors.selectSessionRegionId);
  const query = computed(() =>
    groupId() && regionId() !== undefined
      ? { queryData: { groupId: groupId(), regionId: regionId() } }
      : undefined,
  );

  const outcomes = store.selectSignal(QueryItemsSelectors.selectGroupOutcomes);

  function fetchTiles(): void {
    const current = query();
    if (current) untracked(() => store.dispatch(FETCH_GROUP_OF_TAB[tab](current)));
  }
  effect(() => fetchTiles());

  return {
    categories: select(() => QueryItemsSelectors.selectQueryItemsByGroupId(groupId())),
    /** Why there are no tiles, as long as there are none. */
    state: computed((): ContentState => {
      if (!groupId()) return 'empty';
      if (!query()) return 'loading';
      const outcome = outcomes().get(groupId()) ?? 'loading';
      return outcome === 'loaded' ? 'empty' : outcome;
    }),
    retry: fetchTiles,
    /** Fetches the tiles and their lists anew, and waits until that is over. */
    async refresh(): Promise<void> {
      const { fetchByGroupId, fetchByGroupIdSuccess, fetchByGroupIdError } = QueryItemActions;
      const current = query();
      if (!current) return;
      await request(fetchByGroupId({ ...current, resetQueryItemEntitiesList: true }), [
        fetchByGroupIdSuccess,
        fetchByGroupIdError,
      ]);
    },
  };
}
