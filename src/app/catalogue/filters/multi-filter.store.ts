/*
 * Holds the values of each filter category on offer and how far their loading has got. On creation
 * the state is filled with bare entries for the configured categories. `fetch` then asks the
 * source of a category and writes start, success or failure through `update`, which merges them
 * into the entry.
 */
import { inject } from '@angular/core';
import { tapResponse } from '@ngrx/operators';
import { patchState, signalStore, withHooks, withMethods, withState } from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import type { Observable } from 'rxjs';
import { concatMap, map, mergeMap, pipe, takeLast } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { CalendarFilterCategory } from '@app/core/records';
import { forEachKey } from '@app/core/streams';
import type { PromotionTagLabel } from '@app/seatplan/promotion.provider';
import { PromotionProvider } from '@app/seatplan/promotion.provider';
import { HostProvider } from '../host.provider';
import { EventsByNameService } from './events-by-name.service';
import type { FilterCategoryEntities, FilterCategoryEntity, FilterValue } from './filter-categories';
import { FILTER_CATEGORIES } from './filter-categories';
import { TagsService } from './tags.service';

interface MultiFilterState {
  /** The categories that the edition offers, if it offers any. */
  filterCategoryEntities: FilterCategoryEntities | undefined;
}

/** What one filter bar offers to choose from. */
export const MultiFilterStore = signalStore(
  withState<MultiFilterState>({ filterCategoryEntities: undefined }),
  withMethods((store) => {
    // Injected here, as this function runs in an injection context and the methods below are
    // called later, outside of it.
    const saleschannelConfig = inject(SALESCHANNEL_CONFIG);
    const hostProvider = inject(HostProvider);
    const promotionProvider = inject(PromotionProvider);
    const eventsByNameService = inject(EventsByNameService);
    const tagsService = inject(TagsService);

    // Functions, so that each fetch asks its provider anew. For hosts, `takeLast(1)` holds back
    // the growing list until the stream completes; an error before that passes on no hosts at all.
    const sources: Record<CalendarFilterCategory, () => Observable<FilterValue[]>> = {
      // Who unticks one host wants to see all others, not only those of the first page.
      [CalendarFilterCategory.Host]: () =>
        hostProvider.fetchHosts$().pipe(
          takeLast(1),
          map(({ items }) => items),
        ),
      [CalendarFilterCategory.Promotion]: () =>
        promotionProvider.fetchPromotionTags$({ showInFilter: true }).pipe(map(keepOnePerLabel)),
      [CalendarFilterCategory.EventName]: () => eventsByNameService.fetchEventsByName$(),
      [CalendarFilterCategory.Tag]: () => tagsService.fetchTags$(),
    };

    // Later spreads win: defaults, then what is known, then the changes. After a failure, {
    // fetching: false, loaded: false } thus leaves an earlier `list` in place. The entries are
    // read inside the updater, so categories that load side by side do not overwrite one another.
    const update = (category: CalendarFilterCategory, changes: Partial<FilterCategoryEntity>) =>
      patchState(store, ({ filterCategoryEntities: entities }) => ({
        filterCategoryEntities: {
          ...entities,
          [category]: { ...FILTER_CATEGORIES[category], ...entities?.[category], ...changes },
        },
      }));

    return {
      initializeFilterCategoryEntities(): void {
        const { filterCategories = [] } = saleschannelConfig().APP_CONFIG.pages.calendarPage ?? {};
        // Leaves the state undefined, which tells "no categories" apart from categories without
        // values yet.
        if (!filterCategories.length) return;
        const entities = filterCategories.map((category) => [category, FILTER_CATEGORIES[category]]);
        patchState(store, { filterCategoryEntities: Object.fromEntries(entities) as FilterCategoryEntities });
      },

      /** The categories load side by side, each one request after another. A failure keeps what is known. */
      fetch: rxMethod<{ filterCategories: readonly CalendarFilterCategory[] }>(
        pipe(
          mergeMap(({ filterCategories }) => filterCategories),
          forEachKey(
            (category) => category,
            concatMap((category) => {
              // Set when the request's turn comes, not when it is queued.
              update(category, { fetching: true });
              return sources[category]().pipe(
                tapResponse({
                  next: (list) => update(category, { list, fetching: false, loaded: true }),
                  // `tapResponse` also swallows the error, so the stream behind `fetch` survives
                  // for the next call.
                  error: () => update(category, { fetching: false, loaded: false }),
                }),
              );
            }),
          ),
        ),
      ),
    };
  }),
  withHooks({ onInit: (store) => store.initializeFilterCategoryEntities() }),
);

function keepOnePerLabel(tags: readonly PromotionTagLabel[]): PromotionTagLabel[] {
  const labels = new Set<string>();
  // `add` returns the Set, which is truthy, so a first occurrence passes: U27, 1+1, U27 becomes
  // U27, 1+1.
  return tags.filter(({ tagLabel }) => !labels.has(tagLabel) && labels.add(tagLabel));
}
