import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Friend, FriendRelation } from '@app/core/records';

/** The back end's calls about the user's friends. */
@Injectable({ providedIn: 'root' })
export class FriendService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  fetch$(status: FriendRelation): Observable<Friend[]> {
    return this.http.get<Friend[]>(`${this.saleschannelConfig().BASE_API_URL}/friends`, {
      params: { status },
    });
  }
}
