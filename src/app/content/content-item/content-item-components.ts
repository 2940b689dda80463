import type { Type } from '@angular/core';
import { CalendarListEventItemVariants as rows } from '@app/catalogue/calendar-list-event-items/calendar-list-event-item-variants';
import type { ContentComponentType } from '@app/core/records';

type LoadCard = () => Promise<Type<unknown>>;

/** The card behind each name that a configuration can give; an edition downloads only its own. */
export const CONTENT_ITEM_COMPONENTS: Partial<Record<ContentComponentType, LoadCard>> = {
  EventItemTextInside: async () =>
    (await import('@app/catalogue/event-items/event-item-text-inside/event-item-text-inside.component'))
      .EventItemTextInsideComponent,
  EventItemTextOutside: async () =>
    (await import('@app/catalogue/event-items/event-item-text-outside/event-item-text-outside.component'))
      .EventItemTextOutsideComponent,
  EventItemFullSize: async () =>
    (await import('@app/catalogue/event-items/event-item-full-size/event-item-full-size.component'))
      .EventItemFullSizeComponent,
  EventItemGlimmer: async () =>
    (await import('@app/catalogue/event-items/event-item-glimmer/event-item-glimmer.component'))
      .EventItemGlimmerComponent,
  CalendarListEventItemHollin: rows['hollin'],
  CalendarListEventItemGlimmer: rows['glimmer'],
  CalendarListEventItemKwr: rows['kwr'],
  CalendarListEventItemDvk: rows['dvk'],
  CalendarListEventItemPnz: rows['pnz'],
};
