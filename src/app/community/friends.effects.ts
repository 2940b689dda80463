/*
 * Answers the actions about friends with calls to the back end and turns the results into further
 * actions. Loaded friends lead to their wish lists: a list or a single friend emits fetchWishlist,
 * which another effect here picks up. Failures are caught within each call's own stream, so one of
 * them doesn't end the effect for later actions.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of, switchMap, takeUntil } from 'rxjs';
import { FriendRelation } from '@app/core/records';
import { forEachKey } from '@app/core/streams';
import { AuthActions } from '@app/store/auth/auth.actions';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendService } from './friend.service';

@Injectable()
export class FriendsEffects {
  /**
   * Has to come first, as the fields below build their streams from it at once.
   */
  private readonly actions$ = inject(Actions);
  private readonly friendService = inject(FriendService);

  /** Ends what a visitor has asked for: its refusal would reach the member that they are now. */
  private readonly signedIn$ = this.actions$.pipe(ofType(AuthActions.resetAfterAuth));

  /** Each relation has a call of its own. The latest takes the place of the one before: the list may have changed. */
  readonly fetchFriends$ = createEffect(() =>
    this.actions$.pipe(
      ofType(FriendsActions.fetch),
      mergeMap(({ stati, fetchWishlist }) => stati.map((status) => ({ status, fetchWishlist }))),
      forEachKey(
        ({ status }) => status,
        switchMap(({ status, fetchWishlist }) =>
          this.friendService.fetch$(status).pipe(
            mergeMap((friends) => [
              FriendsActions.fetchSuccess({ friends, status }),
              ...friends
                .filter((friend) => fetchWishlist && friend.status === FriendRelation.Approved)
                .map(({ id }) => FriendsActions.fetchWishlist({ id })),
            ]),
            catchError(() => of(FriendsActions.fetchError())),
          ),
        ),
      ),
    ),
  );

  /**
   * The wish list is asked for whatever the friend's relation is, unlike in the effect for lists,
   * which looks for approved friends. Calls for several friends run side by side.
   */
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

  /**
   * A list of friends sets off one of these per friend in quick succession. With switchMap instead
   * of mergeMap, each would cancel the one before, and the last friend alone would get a wish
   * list. The id goes along in both outcomes, so that a page can tell whose answer it is.
   */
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
}
