import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { OtherUserRegistration, OtherUserTypeInfo, Permission, User, UserId } from '@app/core/records';

/** The back end's calls about who may book tickets in whose name. Changes to a permission are GET requests too. */
@Injectable({ providedIn: 'root' })
export class PermissionService {
  private readonly api = inject(Api);

  /** Those that the user has given or received. */
  fetch$(): Observable<Permission[]> {
    return this.api.get<Permission[]>('/permission', { withChannel: true });
  }

  approve$(id: Permission['id']): Observable<Permission> {
    return this.api.get<Permission>(`/permission/${id}/approve`, { withChannel: true });
  }

  reject$(id: Permission['id']): Observable<Permission> {
    return this.api.get<Permission>(`/permission/${id}/reject`, { withChannel: true });
  }

  /** Takes the id of a customer, not of a permission. */
  blockUser$(userId: UserId): Observable<unknown> {
    return this.api.get(`/permission/${userId}/block`, { withChannel: true, unread: true });
  }

  request$(userEmail: string): Observable<unknown> {
    return this.api.get('/permission/request', { params: { userEmail }, withChannel: true, unread: true });
  }

  /** Finds out who is behind an address. */
  checkOtherUserType$(email: string): Observable<OtherUserTypeInfo> {
    const params = { email, salesChannel: this.api.channel };
    return this.api.get<OtherUserTypeInfo>('/user/checkotherusertype', { params });
  }

  registerUser$(registration: OtherUserRegistration): Observable<{ user: User }> {
    return this.api.post<{ user: User }>('/register/otheruser', registration, { type: 'user' });
  }
}
