import type { Type } from '@angular/core';
import { CalendarListEventItemVariants as rows } from '@app/catalogue/calendar-list-event-items/calendar-list-event-item-variants';
import type { ContentItemConfig } from '@app/core/config/saleschannel-config';
import type { ContentComponentType } from '@app/core/records';
import { QueryItemArticleComponent } from '../query-item-cards/query-item-article.component';
import { QueryItemFullComponent } from '../query-item-cards/query-item-full.component';
import { QueryItemHalfComponent } from '../query-item-cards/query-item-half.component';
import { QueryItemHostCardComponent } from '../query-item-cards/query-item-host-card.component';
import { QueryItemSalutationComponent } from '../query-item-cards/query-item-salutation.component';
import { QueryItemStackedComponent } from '../query-item-cards/query-item-stacked.component';
import { QueryItemTextOutsideComponent } from '../query-item-cards/query-item-text-outside.component';
import { QueryItemTextOverComponent } from '../query-item-cards/query-item-text-over.component';
import { QueryItemTextComponent } from '../query-item-cards/query-item-text.component';

type LoadCard = () => Type<unknown> | Promise<Type<unknown>>;

/**
 * The card component for each name that a configuration can give. Cards for events and hosts load on demand, so an
 * edition downloads only its own. Cards for tiles come with the first script: some are as high as their text, so no
 * place could be kept for them.
 */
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
  HostItemTextInside: async () =>
    (await import('../host-cards/host-item-text-inside.component')).HostItemTextInsideComponent,
  HostItemTextOutside: async () =>
    (await import('../host-cards/host-item-text-outside.component')).HostItemTextOutsideComponent,
  FULL: () => QueryItemFullComponent,
  HALF: () => QueryItemHalfComponent,
  ARTICLE: () => QueryItemArticleComponent,
  HOSTCARD: () => QueryItemHostCardComponent,
  TEXTOVER: () => QueryItemTextOverComponent,
  TEXTOUTSIDE: () => QueryItemTextOutsideComponent,
  STACKED: () => QueryItemStackedComponent,
  SALUTATION: () => QueryItemSalutationComponent,
  TEXT: () => QueryItemTextComponent,
};

/** Downloads a card's code while the feed is still being requested. After a failure `ContentItemComponent` tries again. */
export function preloadCard(config?: ContentItemConfig): void {
  if (config) Promise.resolve(CONTENT_ITEM_COMPONENTS[config.name]?.()).catch(() => undefined);
}
