import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { RegionId } from '@app/core/records';

@Injectable({ providedIn: 'root' })
export class RegionService {
  private readonly api = inject(Api);

  /** Tells the back end which region the user looks at, signed in or not. */
  updateRegion$(regionId: RegionId): Observable<unknown> {
    return this.api.put('/user/region', null, { params: { regionId }, withChannel: true, unread: true });
  }
}
