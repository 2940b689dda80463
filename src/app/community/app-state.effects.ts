import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, mergeMap, tap } from 'rxjs';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { BranchProvider } from './branch.provider';

@Injectable()
export class AppStateEffects {
  private readonly actions$ = inject(Actions);
  private readonly branchProvider = inject(BranchProvider);
  private readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);

  /** Back in the foreground: a link may have woken the app, and the customer's data may have changed elsewhere. */
  readonly appStateChange$ = createEffect(() =>
    this.actions$.pipe(
      ofType(NativeShellActions.appStateChange),
      filter(({ appState }) => appState.isActive),
      tap(() => this.branchProvider.init()),
      filter(() => this.authenticated() === true),
      mergeMap(() => [
        ProfileActions.fetchProfile(),
        SubscriptionActions.fetchMy(),
        PreOrdersActions.initPreOrders(),
      ]),
    ),
  );
}
