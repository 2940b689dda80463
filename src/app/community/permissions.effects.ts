/*
 * Turns permission actions into calls of the PermissionService and its answers into further store
 * actions. Each effect listens for one action, sends its request through `call$` and maps the
 * outcome to a success or an error action. The errors are caught inside the inner stream: a
 * failure ends that one request, while the effect goes on listening. Approve and reject also have
 * the friends fetched again, since both change who is a friend.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Observable } from 'rxjs';
import { catchError, concatMap, map, mergeMap, of, switchMap } from 'rxjs';
import type { PermissionService } from '@app/checkout/permission.service';
import { FRIEND_RELATIONS } from '@app/core/records';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { PermissionsActions } from '@app/store/permission/permissions.actions';

/** What customers allow each other. Requests of a kind go out one after another, in the order of the taps. */
@Injectable()
export class PermissionsEffects {
  private readonly actions$ = inject(Actions);
  /**
   * The import at the top is of the type alone, so it is this dynamic import that brings in the
   * service's code.
   */
  private readonly permissionService$ = injectOnDemand(() =>
    import('@app/checkout/permission.service').then(({ PermissionService }) => PermissionService),
  );

  /**
   * Unlike the effects below, a newer fetch drops the one under way, because the latest list
   * replaces the earlier ones anyway.
   */
  readonly fetchPermissions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.fetch),
      switchMap(() =>
        this.call$((service) => service.fetch$()).pipe(
          map((permissions) => PermissionsActions.fetchSuccess({ permissions })),
          catchError(() => of(PermissionsActions.fetchError())),
        ),
      ),
    ),
  );

  /**
   * `concatMap` holds the next approval back until this one has completed, and a caught error
   * completes it too. On success the permission goes into the store before the friends are
   * fetched.
   */
  readonly approve$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.approve),
      concatMap(({ id }) =>
        this.call$((service) => service.approve$(id)).pipe(
          mergeMap((permission) => [
            PermissionsActions.fetchSingleSuccess({ permission }),
            FriendsActions.fetch({ stati: ['APPROVED', 'INVITEDBYFRIEND'], fetchWishlist: true }),
          ]),
          catchError(() => of(PermissionsActions.fetchError())),
        ),
      ),
    ),
  );

  /** Rejects a request, takes back one of the customer's own, or ends a friendship. */
  readonly reject$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.reject),
      concatMap(({ id }) =>
        this.call$((service) => service.reject$(id)).pipe(
          mergeMap((permission) => [
            PermissionsActions.fetchSingleSuccess({ permission }),
            FriendsActions.rejectSuccess(),
            FriendsActions.fetch({ stati: FRIEND_RELATIONS, fetchWishlist: false }),
          ]),
          catchError(() => of(PermissionsActions.fetchError())),
        ),
      ),
    ),
  );

  /**
   * Takes the id of a user, where approve and reject take that of a permission.
   */
  readonly blockUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.blockUser),
      concatMap(({ userId }) =>
        this.call$((service) => service.blockUser$(userId)).pipe(
          map(() => PermissionsActions.blockUserSuccess()),
          catchError(() => of(PermissionsActions.blockUserError())),
        ),
      ),
    ),
  );

  /**
   * The queue is this effect's own, so a request may overlap with an approval or a block.
   */
  readonly request$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.request),
      concatMap(({ email }) =>
        this.call$((service) => service.request$(email)).pipe(
          map(() => PermissionsActions.requestSuccess()),
          catchError(() => of(PermissionsActions.requestError())),
        ),
      ),
    ),
  );

  /**
   * An error from `permissionService$` runs down the same stream as one from the request, so the
   * `catchError` of the caller covers both.
   */
  private call$<Answer>(call: (service: PermissionService) => Observable<Answer>): Observable<Answer> {
    return this.permissionService$.pipe(switchMap(call));
  }
}
