import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, concatMap, map, mergeMap, of, switchMap } from 'rxjs';
import { FRIEND_RELATIONS } from '@app/core/records';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { PermissionsActions } from '@app/store/permission/permissions.actions';

/** What customers allow each other. Requests of a kind go out one after another, in the order of the taps. */
@Injectable()
export class PermissionsEffects {
  private readonly actions$ = inject(Actions);
  private readonly permissionService$ = injectOnDemand(() =>
    import('@app/checkout/permission.service').then(({ PermissionService }) => PermissionService),
  );

  readonly fetchPermissions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.fetch),
      switchMap(() =>
        this.permissionService$.pipe(
          switchMap((service) => service.fetch$()),
          map((permissions) => PermissionsActions.fetchSuccess({ permissions })),
          catchError(() => of(PermissionsActions.fetchError())),
        ),
      ),
    ),
  );

  readonly approve$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.approve),
      concatMap(({ id }) =>
        this.permissionService$.pipe(
          switchMap((service) => service.approve$(id)),
          mergeMap((permission) => [
            PermissionsActions.fetchSingleSuccess({ permission }),
            FriendsActions.fetch({ stati: ['APPROVED', 'INVITEDBYFRIEND'], fetchWishlist: true }),
          ]),
          catchError(() => of(PermissionsActions.fetchError())),
        ),
      ),
    ),
  );

  /** Also ends a friendship, and takes back a request of one's own. */
  readonly reject$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.reject),
      concatMap(({ id }) =>
        this.permissionService$.pipe(
          switchMap((service) => service.reject$(id)),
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

  readonly blockUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.blockUser),
      concatMap(({ userId }) =>
        this.permissionService$.pipe(
          switchMap((service) => service.blockUser$(userId)),
          map(() => PermissionsActions.blockUserSuccess()),
          catchError(() => of(PermissionsActions.blockUserError())),
        ),
      ),
    ),
  );

  readonly request$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PermissionsActions.request),
      concatMap(({ email }) =>
        this.permissionService$.pipe(
          switchMap((service) => service.request$(email)),
          map(() => PermissionsActions.requestSuccess()),
          catchError(() => of(PermissionsActions.requestError())),
        ),
      ),
    ),
  );
}
