import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { OtherUserRegistration, OtherUserTypeInfo, Permission, User, UserId } from '@app/core/records';
import { PermissionState } from '@app/core/records';
import { unlessDone } from '@app/core/streams';

const { APPROVED, REJECTED, REQUESTED } = PermissionState;

/** The back end's calls about who may book tickets in whose name. Changes to a permission are GET requests too. */
@Injectable({ providedIn: 'root' })
export class PermissionService {
  private readonly api = inject(Api);

  /** The permissions that the user has given or received. */
  fetch$(): Observable<Permission[]> {
    return this.api.get<Permission[]>('/permission', { withChannel: true, empty: [] });
  }

  approve$(id: Permission['id']): Observable<Permission> {
    return this.answer$(id, 'approve', (held) => (held?.permissionState === APPROVED ? held : undefined));
  }

  /** If the answer gets lost, a permission that has left the list counts as rejected. */
  reject$(id: Permission['id']): Observable<Permission> {
    return this.answer$(id, 'reject', (held) =>
      held?.permissionState === APPROVED || held?.permissionState === REQUESTED
        ? undefined
        : ({ ...held, id, permissionState: REJECTED } as Permission),
    );
  }

  /** Takes the id of a customer, not of a permission. */
  blockUser$(userId: UserId): Observable<unknown> {
    return this.api.get(`/permission/${userId}/block`, { withChannel: true, unread: true, changes: true });
  }

  request$(userEmail: string): Observable<unknown> {
    return this.api.get('/permission/request', {
      params: { userEmail },
      withChannel: true,
      unread: true,
      changes: true,
    });
  }

  /** Finds out who is behind an address. */
  checkOtherUserType$(email: string): Observable<OtherUserTypeInfo> {
    const params = { email, salesChannel: this.api.channel };
    return this.api.get<OtherUserTypeInfo>('/user/checkotherusertype', { params });
  }

  registerUser$(registration: OtherUserRegistration): Observable<{ user: User }> {
    return this.api.post<{ user: User }>('/register/otheruser', registration, { type: 'user' });
  }

  /**
   * Approves or rejects a request. If the answer gets lost, `settled` tells from the list whether the change was made.
   */
  private answer$(
    id: Permission['id'],
    answer: 'approve' | 'reject',
    settled: (held?: Permission) => Permission | undefined,
  ): Observable<Permission> {
    const held$ = this.fetch$().pipe(map((permissions) => permissions.find((each) => each.id === id)));
    return this.api
      .get<Permission>(`/permission/${id}/${answer}`, { withChannel: true, changes: true })
      .pipe(unlessDone(() => held$.pipe(map(settled))));
  }
}
