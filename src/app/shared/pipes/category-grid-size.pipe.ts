/*
 * Looks up the width by the query item's interstitial type, and falls back to one setting for all
 * tiles.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { SaleschannelConfig } from '@app/core/config/saleschannel-config';
import type { QueryItem } from '@app/core/records';

/** How many of the twelve columns of a category grid a tile spans. */
@Pipe({ name: 'categoryGridSize' })
export class CategoryGridSizePipe implements PipeTransform {
  transform(
    queryItem: Pick<QueryItem, 'appearanceInApp'> | null | undefined,
    { APP_CONFIG }: Pick<SaleschannelConfig, 'APP_CONFIG'>,
  ): number {
    const { contentItems, legacyCategoryListGrid } = APP_CONFIG.pages.dynamicContentPage ?? {};
    const type = queryItem?.appearanceInApp?.interstitialType;
    const card = type ? contentItems?.queryItem?.[type] : undefined;
    // `??` passes over only null and undefined, so a configured 0 would stand. With neither
    // setting a tile takes the full row.
    return card?.categoryListGrid ?? legacyCategoryListGrid ?? 12;
  }
}
