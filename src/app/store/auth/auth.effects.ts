import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, from, mergeMap, of, switchMap } from 'rxjs';
import { AuthProvider } from '@app/account/auth.provider';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { selectSnapshot } from '@app/core/streams/select-snapshot';
import { CookiesActions } from '../cookies/cookies.actions';
import { CookiesSelectors } from '../cookies/cookies.selectors';
import { RegionActions } from '../regions/region.actions';
import { AuthActions } from './auth.actions';

@Injectable()
export class AuthEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly storage = inject(StorageService);
  private readonly authProvider = inject(AuthProvider);

  /** Asking again abandons the request before. Without an answer the stored session goes on. */
  readonly requestCookies$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.requestCookies),
      switchMap(() =>
        from(this.authProvider.collectContextInfo()).pipe(
          switchMap((contextInfos) => {
            const cookies = selectSnapshot(this.store.select(CookiesSelectors.selectCookies)) ?? {};
            return this.authProvider.requestCookies$(contextInfos, cookies).pipe(
              mergeMap((session) => [
                AuthActions.requestCookiesSuccess(session),
                AuthActions.persistLogin({ user: session.user }),
              ]),
              catchError((error: unknown) =>
                isWithoutAnswer(error) ? of(CookiesActions.setCookies({ cookies })) : EMPTY,
              ),
            );
          }),
        ),
      ),
    ),
  );

  readonly requestCookiesSuccess$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.requestCookiesSuccess),
        mergeMap(({ cookies }) => this.storage.set(StorageKey.KEY_COOKIES, JSON.stringify(cookies))),
      ),
    { dispatch: false },
  );

  readonly persistLogin$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.persistLogin),
      switchMap(({ user }) => [
        ...(user?.regionId ? [RegionActions.set({ regionId: user.regionId, userChangedRegion: false })] : []),
        AuthActions.loginSuccess(),
      ]),
    ),
  );
}

/** A request that never reached the back end has the status 0. */
function isWithoutAnswer(error: unknown): boolean {
  return !(error instanceof HttpErrorResponse) || error.status === 0;
}
