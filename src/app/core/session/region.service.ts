import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { filter, switchMap } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { RegionId } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { SessionStatus } from './session-status';

@Injectable({ providedIn: 'root' })
export class RegionService {
  private readonly api = inject(Api);
  private readonly storage = inject(StorageService);
  private readonly session = inject(SessionStatus);

  /** Tells the back end which region the user looks at, signed in or not. */
  updateRegion$(regionId: RegionId): Observable<unknown> {
    return this.api.put('/user/region', null, { params: { regionId }, withChannel: true, unread: true }).pipe(
      // A session that is on its way may still name the region before.
      filter(() => !this.session.isRequested()),
      switchMap(() => this.storage.set(StorageKey.KEY_KNOWN_REGION, regionId)),
    );
  }
}
