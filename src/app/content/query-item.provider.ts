import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { AppearanceInApp, QueryItem, QueryItemId } from '@app/core/records';

/** The back end's calls about content tiles. */
@Injectable({ providedIn: 'root' })
export class QueryItemProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  fetchById$(queryItemId: QueryItemId): Observable<QueryItem> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http
      .get<QueryItem>(`${BASE_API_URL}/queryitem/client/singleitem`, {
        params: { queryItemId, salesChannelKey: SALESCHANNEL },
      })
      .pipe(map((queryItem) => this.parseAppearanceInAppJson(queryItem)));
  }

  /** Without a display type a tile takes the edition's own; one with unreadable settings stays as it is. */
  parseAppearanceInAppJson(queryItem: QueryItem): QueryItem {
    const appearanceInApp = parseRecord<AppearanceInApp>(queryItem.appearanceInAppJson);
    if (!appearanceInApp || !Object.keys(appearanceInApp).length) return queryItem;
    const { legacyQueryItemFallback } = this.saleschannelConfig().APP_CONFIG.pages.dynamicContentPage ?? {};
    return {
      ...queryItem,
      appearanceInApp: {
        ...appearanceInApp,
        interstitialType: appearanceInApp.interstitialType || legacyQueryItemFallback,
      },
    };
  }
}

function parseRecord<T extends object>(json: string | undefined): T | undefined {
  try {
    const value: unknown = JSON.parse(json ?? '');
    return typeof value === 'object' && value !== null ? (value as T) : undefined;
  } catch {
    return undefined;
  }
}
