import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { QueryItem } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { isWholePath, resolveAppRoute } from './app-route';
import type { ContentItem } from './content-item/component-config';

/** What the page behind a tile or a search result is handed, so that it has something to show at once. */
export interface TileState {
  item?: QueryItem;
  /** The row that was tapped: the tile's own entries from its header, the tiles beside it from a card. */
  items?: readonly ContentItem[];
  noSearchbar?: boolean;
  fromSearch?: boolean;
  /** The page shows no header. */
  embedded?: boolean;
}

/** Follows the `appRoute` of a tile, if it has one, in the tab that shows it. */
export function injectOpenTile(): (item: QueryItem, items?: readonly ContentItem[]) => void {
  const navController = inject(NavController);
  const routerService = inject(RouterService);
  const relativeTo = inject(ActivatedRoute);

  return (item, items) => {
    if (!item.appRoute) return;
    const path = resolveAppRoute(item.appRoute, routerService.getPrefix());
    if (isWholePath(item.appRoute)) {
      void navController.navigateForward([path], { relativeTo });
    } else {
      const state: TileState = { item, items, noSearchbar: true };
      void navController.navigateForward([path, item.id], { relativeTo, state });
    }
  };
}
