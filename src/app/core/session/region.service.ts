import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  ignoreElements,
  of,
  share,
  Subject,
  switchMap,
  takeUntil,
  tap,
  timeout,
} from 'rxjs';
import { Api } from '@app/core/http/api';
import type { RegionId } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { SessionStatus } from './session-status';

/** The longest that a tile waits for the back end to confirm a new region, which it may know by then. */
const PATIENCE_MS = 5000;

@Injectable({ providedIn: 'root' })
export class RegionService {
  private readonly api = inject(Api);
  private readonly storage = inject(StorageService);
  private readonly session = inject(SessionStatus);
  /** The latest change, as long as the back end hasn't heard of it. */
  private untold$?: Observable<unknown>;
  private readonly newer$ = new Subject<void>();

  /** Completes once the back end knows the region, on which its answers depend, or once it can't be told. */
  readonly settled$: Observable<never> = defer(() => this.untold$ ?? EMPTY).pipe(
    timeout(PATIENCE_MS),
    catchError(() => EMPTY),
    ignoreElements(),
  );

  /** Tells the back end which region the user looks at, signed in or not, as soon as the device has stored it. */
  updateRegion$(regionId: RegionId, stored$: Observable<unknown> = of(regionId)): Observable<unknown> {
    // Ends the call for the former change, which could otherwise reach the back end last.
    this.newer$.next();
    const options = { params: { regionId }, withChannel: true, unread: true };
    // A session that is on its way may still name the region before, also if it arrives ahead of this call's answer.
    const isSessionSettled = () => this.session.request() === 'none';
    const wasSettled = isSessionSettled();
    const told$ = stored$.pipe(
      switchMap(() => this.api.put('/user/region', null, options)),
      tap(() => {
        if (this.untold$ === told$) this.untold$ = undefined;
      }),
      filter(() => wasSettled && isSessionSettled()),
      switchMap(() => this.storage.set(StorageKey.KEY_KNOWN_REGION, regionId)),
      takeUntil(this.newer$),
      share(),
    );
    return (this.untold$ = told$);
  }
}
