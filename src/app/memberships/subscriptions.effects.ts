import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, map, mergeMap, of } from 'rxjs';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RouterActions } from '@app/store/overlays/router.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { SubscriptionProvider } from './subscription.provider';

@Injectable()
export class SubscriptionEffects {
  private readonly actions$ = inject(Actions);
  private readonly subscriptionProvider = inject(SubscriptionProvider);
  private readonly user = inject(Store).selectSignal(AuthSelectors.selectUser);

  readonly fetchSubscriptions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.fetchList),
      mergeMap(() =>
        this.subscriptionProvider.fetchSubcriptions$().pipe(
          map((subscriptions) => SubscriptionActions.fetchListSuccess({ subscriptions })),
          catchError((error: unknown) => of(SubscriptionActions.fetchListError({ error }))),
        ),
      ),
    ),
  );

  /** The answer is stored for the user who was signed in when it was requested. */
  readonly fetchMySubscriptions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.fetchMy),
      mergeMap(() => {
        const user = this.user();
        if (!user?.authenticated) return of(SubscriptionActions.fetchMyError({}));
        return this.subscriptionProvider.fetchMySubscriptions$().pipe(
          map((subscriptions) => SubscriptionActions.fetchMySuccess({ userId: user.id, subscriptions })),
          catchError((error: unknown) => of(SubscriptionActions.fetchMyError({ error }))),
        );
      }),
    ),
  );

  readonly signUpUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubscriptionActions.signUpUser),
      map(({ subscription, user }) =>
        RouterActions.navigate(this.subscriptionProvider.getSignUpRoute(subscription), { state: { user } }),
      ),
    ),
  );
}
