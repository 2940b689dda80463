import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, exhaustMap, from, map, mergeMap, of, takeUntil, tap } from 'rxjs';
import { FriendRelation } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { FriendService } from './friend.service';

@Injectable()
export class FriendsEffects {
  private readonly actions$ = inject(Actions);
  private readonly friendService = inject(FriendService);

  /** Ends what a visitor has asked for: its refusal would reach the member that they are now. */
  private readonly signedIn$ = this.actions$.pipe(ofType(AuthActions.resetAfterAuth));

  /** A list on its way may not know the latest answer to a request. The next fetch follows that answer at once. */
  private readonly answeredRequest$ = this.actions$.pipe(ofType(PermissionsActions.fetchSingleSuccess));
  /** The relations that have yet to arrive. The next fetch asks for those that were called off, too. */
  private readonly awaited = new Set<FriendRelation>();

  readonly fetchFriends$ = createEffect(() =>
    this.actions$.pipe(
      ofType(FriendsActions.fetch),
      exhaustMap(({ stati, fetchWishlist }) => {
        stati.forEach((status) => this.awaited.add(status));
        return from([...this.awaited]).pipe(
          mergeMap((status) => this.fetchRelation$(status, fetchWishlist)),
          takeUntil(this.answeredRequest$),
        );
      }),
    ),
  );

  readonly fetchSingle$ = createEffect(() =>
    this.actions$.pipe(
      ofType(FriendsActions.fetchSingle),
      mergeMap(({ id }) =>
        this.friendService.fetchSingle$(id).pipe(
          mergeMap((friend) => [
            FriendsActions.fetchSingleSuccess({ friend, status: friend.status }),
            FriendsActions.fetchWishlist({ id: friend.id }),
          ]),
          catchError(() => of(FriendsActions.fetchError())),
          takeUntil(this.signedIn$),
        ),
      ),
    ),
  );

  readonly fetchWishlist$ = createEffect(() =>
    this.actions$.pipe(
      ofType(FriendsActions.fetchWishlist),
      mergeMap(({ id }) =>
        this.friendService.fetchFriendsWishlist$(id).pipe(
          map(({ items }) => FriendsActions.fetchWishlistSuccess({ id, events: items })),
          catchError(() => of(FriendsActions.fetchWishlistError({ id }))),
          takeUntil(this.signedIn$),
        ),
      ),
    ),
  );

  /** Each relation has a call of its own, and one that fails leaves the others alone. */
  private fetchRelation$(status: FriendRelation, fetchWishlist: boolean): Observable<Action> {
    const settle = () => this.awaited.delete(status);
    return this.friendService.fetch$(status).pipe(
      tap({ next: settle, error: settle }),
      mergeMap((friends) => [
        FriendsActions.fetchSuccess({ friends, status }),
        ...friends
          .filter((friend) => fetchWishlist && friend.status === FriendRelation.Approved)
          .map(({ id }) => FriendsActions.fetchWishlist({ id })),
      ]),
      catchError(() => of(FriendsActions.fetchError())),
    );
  }
}
