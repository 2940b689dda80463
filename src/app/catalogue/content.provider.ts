import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import { buildVerbatimParams } from '@app/core/http/verbatim-params';
import type { EventItem, QueryOptions, QueryResult } from '@app/core/records';
import { buildListQuery } from './list-query';
import { injectRepeatAfterChange } from './repeat-after-change';

/** Fetches lists of events or hosts, page by page. */
@Injectable({ providedIn: 'root' })
export class ContentProvider {
  private readonly api = inject(Api);
  private readonly repeatAfterChange = injectRepeatAfterChange();

  /** One page of a list. It keeps nothing, and a failure reaches the caller. */
  fetch$<Item = EventItem>(
    queryOptions: QueryOptions,
    recommendationImpact = false,
  ): Observable<QueryResult<Item>> {
    const { queryUri, defaultUri = '' } = queryOptions;
    const query = buildListQuery(queryOptions, recommendationImpact);
    return this.repeatAfterChange(this.get$(queryUri || defaultUri, query, EMPTY_PAGE));
  }

  protected get$<Answer>(path: string, query: object, empty?: Answer): Observable<Answer> {
    return this.api.get<Answer>(path, { params: buildVerbatimParams(query), withChannel: true, empty });
  }
}
