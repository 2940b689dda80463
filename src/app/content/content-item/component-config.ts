import type { ContentItemConfig, DynamicContentPageConfig } from '@app/core/config/saleschannel-config';
import type { EventItem, Host, QueryItem } from '@app/core/records';
import { ActionType, ContentItemTypes, isEventItem, isQueryItem } from '@app/core/records';

export type ContentItem = QueryItem | EventItem | Host;

/** The kind of item in a list, by the action type of the tile that the list belongs to. */
const CONTENT_ITEM_TYPE_BY_ACTION: Partial<Record<ActionType, ContentItemTypes>> = {
  [ActionType.HostAction]: ContentItemTypes.HostItem,
  [ActionType.EventAction]: ContentItemTypes.EventItem,
  [ActionType.CalendarListEventAction]: ContentItemTypes.CalendarListEventItem,
  [ActionType.QueryItemAction]: ContentItemTypes.QueryItem,
};

/** Finds the card that the edition has chosen for an item, or for a place that still waits for one. */
export function getComponentConfig(
  { contentItems, legacyQueryItemFallback }: DynamicContentPageConfig = {},
  {
    actionType,
    contentItemType,
    item,
  }: { actionType?: ActionType; contentItemType?: ContentItemTypes; item?: ContentItem },
): ContentItemConfig | undefined {
  const type = contentItemType || (actionType && CONTENT_ITEM_TYPE_BY_ACTION[actionType]);
  const card = type && type !== ContentItemTypes.QueryItem ? contentItems?.[type] : undefined;
  if (!isQueryItem(item) && actionType !== ActionType.QueryItemAction) return card;

  // A tile that has strayed among events or hosts has no card there.
  if (card) return undefined;
  const displayType =
    (isQueryItem(item) && item.appearanceInApp?.interstitialType) || legacyQueryItemFallback;
  return displayType && contentItems?.queryItem?.[displayType];
}

/** The sizes that a card lays itself out by. One that is missing is left to the card. */
export interface CardSize {
  ratio?: string;
  width?: string;
  height?: string;
}

export function getCardSize(
  config: ContentItemConfig,
  item: ContentItem | undefined,
  { inSlider, inList }: { inSlider?: boolean; inList?: boolean },
): CardSize {
  const ratio = config.ratio ? `${config.ratio * 100}%` : undefined;
  const width = pixels(config.width);
  const height = pixels(config.height);

  if (inSlider) return { ratio, width, height };
  if (isEventItem(item)) return { ratio, width: '100%' };
  if (!isQueryItem(item)) return { ratio };
  if (!inList) return { ratio, height };
  // A picture brings its own height, a mere colour has none.
  const isColourOnly = !!item.appearanceInApp?.backgroundColor && !item.images?.length;
  return { ratio, width: '100%', height: isColourOnly ? height : undefined };
}

function pixels(size: number | undefined): string | undefined {
  return size === undefined ? undefined : `${size}px`;
}
