import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { buildVerbatimParams } from '@app/core/http/verbatim-params';
import type { EventItem, QueryOptions, QueryResult } from '@app/core/records';
import { buildListQuery } from './list-query';

/** Fetches lists of events or hosts, page by page. */
@Injectable({ providedIn: 'root' })
export class ContentProvider {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** One page of a list. It keeps nothing, and a failure reaches the caller. */
  fetch$<Item = EventItem>(
    queryOptions: QueryOptions,
    recommendationImpact = false,
  ): Observable<QueryResult<Item>> {
    const { queryUri, defaultUri = '' } = queryOptions;
    return this.get$(queryUri || defaultUri, buildListQuery(queryOptions, recommendationImpact));
  }

  protected get$<Answer>(path: string, query: object): Observable<Answer> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.get<Answer>(`${BASE_API_URL}${path}`, {
      params: buildVerbatimParams({ ...query, salesChannelKey: SALESCHANNEL }),
    });
  }
}
