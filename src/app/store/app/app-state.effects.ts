/*
 * Reacts when the native shell reports that the app is active again. The branch provider is
 * started first, for guests too. Only for a signed-in customer do three actions follow, which load
 * profile, subscriptions and pre-orders anew.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, mergeMap, tap } from 'rxjs';
import { BranchProvider } from '@app/community/branch.provider';
import { AuthSelectors } from '../auth/auth.selectors';
import { PreOrdersActions } from '../pre-orders/pre-orders.actions';
import { SubscriptionActions } from '../subscriptions/subscription.actions';
import { ProfileActions } from '../user/profile.actions';
import { NativeShellActions } from './native-shell.actions';

@Injectable()
export class AppStateEffects {
  private readonly actions$ = inject(Actions);
  private readonly branchProvider = inject(BranchProvider);
  /**
   * A signal, so the effect reads the state of the moment the app comes back. The comparison with
   * `true` also keeps out a state that is not yet known.
   */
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
