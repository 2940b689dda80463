import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, exhaustMap, from, map, mergeMap, of } from 'rxjs';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { FriendService } from './friend.service';

@Injectable()
export class FriendsEffects {
  private readonly actions$ = inject(Actions);
  private readonly friendService = inject(FriendService);

  /** Each relation has a call of its own, and one that fails leaves the others alone. */
  readonly fetchFriends$ = createEffect(() =>
    this.actions$.pipe(
      ofType(FriendsActions.fetch),
      exhaustMap(({ stati }) =>
        from(stati).pipe(
          mergeMap((status) =>
            this.friendService.fetch$(status).pipe(
              map((friends) => FriendsActions.fetchSuccess({ friends, status })),
              catchError(() => of(FriendsActions.fetchError())),
            ),
          ),
        ),
      ),
    ),
  );
}
