import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { Friend, FriendRelation } from '@app/core/records';

/** The back end's calls about the user's friends. */
@Injectable({ providedIn: 'root' })
export class FriendService {
  private readonly api = inject(Api);

  fetch$(status: FriendRelation): Observable<Friend[]> {
    return this.api.get<Friend[]>('/friends', { params: { status }, withChannel: true });
  }
}
