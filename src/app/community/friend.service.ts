/*
 * Turns questions about friends into GET requests, one per method, and hands back their
 * observables. Errors are left to the caller; FriendsEffects turns them into actions.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import type { EventItem, Friend, FriendRelation, QueryResult, UserId } from '@app/core/records';

/** The back end's calls about the user's friends. */
@Injectable({ providedIn: 'root' })
export class FriendService {
  private readonly api = inject(Api);

  fetch$(status: FriendRelation): Observable<Friend[]> {
    // One call covers one relation, so somebody who wants three relations makes three requests,
    // told apart by the status parameter.
    return this.api.get<Friend[]>('/friends', { params: { status }, withChannel: true, empty: [] });
  }

  fetchSingle$(friendId: UserId): Observable<Friend> {
    return this.api.get<Friend>(`/friends/${friendId}`, { withChannel: true });
  }

  fetchFriendsWishlist$(friendId: UserId): Observable<QueryResult<EventItem>> {
    return this.api.get<QueryResult<EventItem>>(`/friends/${friendId}/wishlist`, {
      withChannel: true,
      empty: EMPTY_PAGE,
    });
  }
}
