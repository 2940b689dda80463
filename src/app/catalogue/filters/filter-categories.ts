import type { Host, Tag } from '@app/core/records';
import { CalendarFilterCategory } from '@app/core/records';
import type { PromotionTagLabel } from '@app/seatplan/promotion.provider';
import type { EventsByName } from './events-by-name.service';
import type { FilterAttribute } from './set-filters-event';

/** What can be chosen in a category. */
export type FilterValue = Host | PromotionTagLabel | EventsByName | Tag;

export interface FilterCategoryEntity {
  /** Where the event filter keeps what was chosen. */
  readonly backendFilterAttribute: FilterAttribute;
  /** The field of a value that identifies it. */
  readonly propertyFromFilterEntity: string;
  /** The path to the name of a value. */
  readonly filterName: string;
  /** All boxes are empty as long as nothing was chosen. In categories that aren't inverted they are all ticked then. */
  readonly inverted: boolean;
  readonly loaded: boolean;
  readonly fetching: boolean;
  readonly list: readonly FilterValue[];
}

export type FilterCategoryEntities = Partial<Record<CalendarFilterCategory, FilterCategoryEntity>>;

const nothingFetched = { loaded: false, fetching: false, list: [] };

export const FILTER_CATEGORIES: Readonly<Record<CalendarFilterCategory, FilterCategoryEntity>> = {
  [CalendarFilterCategory.Host]: {
    backendFilterAttribute: 'hostIds',
    propertyFromFilterEntity: 'id',
    filterName: 'hostBasicInfo.name',
    inverted: false,
    ...nothingFetched,
  },
  [CalendarFilterCategory.Promotion]: {
    backendFilterAttribute: 'promotionTagLabels',
    propertyFromFilterEntity: 'tagLabel',
    filterName: 'tagLabel',
    inverted: true,
    ...nothingFetched,
  },
  [CalendarFilterCategory.EventName]: {
    backendFilterAttribute: 'eventIds',
    propertyFromFilterEntity: 'eventIds',
    filterName: 'localizedEventName',
    inverted: false,
    ...nothingFetched,
  },
  [CalendarFilterCategory.Tag]: {
    backendFilterAttribute: 'tagIds',
    propertyFromFilterEntity: 'id',
    filterName: 'label',
    inverted: true,
    ...nothingFetched,
  },
};

/** The offered categories, in the order in which they are shown. */
export function categoriesOf(
  entities: FilterCategoryEntities,
): { category: CalendarFilterCategory; entity: FilterCategoryEntity }[] {
  return Object.entries(entities)
    .map(([category, entity]) => ({ category: category as CalendarFilterCategory, entity }))
    .sort((one, other) => (one.category < other.category ? -1 : 1));
}
