import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { Contribution, QueryResult } from '@app/core/records';

/** The back end's calls about donations. */
@Injectable({ providedIn: 'root' })
export class ContributionService {
  private readonly api = inject(Api);

  /** The customer's last ten. */
  fetchContributions$(): Observable<Contribution[]> {
    return this.api
      .get<QueryResult<Contribution>>('/order/contributions', {
        params: { offset: 0, limit: 10 },
        withChannel: true,
      })
      .pipe(map(({ items }) => items));
  }
}
