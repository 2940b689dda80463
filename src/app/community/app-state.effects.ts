/*
 * Turns state changes of the native shell into requests for fresh data. A return to the foreground
 * runs `BranchProvider.init()` and, for a signed-in customer, fetches personal data straight away.
 * Independently of that, the time between two successive state changes decides whether the lists
 * are renewed, and a failed renewal then waits for its next chance. Both effects read the login at
 * the moment of the return, so a later login doesn't alter what has already been chosen.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { EMPTY, filter, merge, mergeMap, of, pairwise, repeat, switchMap, take, tap, timestamp } from 'rxjs';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { FIRST_PAGE, OrdersActions } from '@app/store/orders/orders.actions';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { BranchProvider } from './branch.provider';

const HOUR_MS = 3_600_000;

@Injectable()
export class AppStateEffects {
  private readonly actions$ = inject(Actions);
  private readonly branchProvider = inject(BranchProvider);
  private readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);

  private readonly stateChanges$ = this.actions$.pipe(ofType(NativeShellActions.appStateChange));
  private readonly returns$ = this.stateChanges$.pipe(filter(({ appState }) => appState.isActive));

  /** Back in the foreground: a link may have woken the app, and the customer's data may have changed elsewhere. */
  readonly appStateChange$ = createEffect(() =>
    this.returns$.pipe(
      tap(() => this.branchProvider.init()),
      filter(() => this.authenticated() === true),
      mergeMap(() => [
        ProfileActions.fetchProfile(),
        SubscriptionActions.fetchMy(),
        PreOrdersActions.initPreOrders(),
      ]),
    ),
  );

  /**
   * Evenings pass while the app is away: whoever comes back after an hour or more finds the lists of its tabs renewed. One
   * that fails is asked for again with the next return, or with the session that follows one that has ended.
   */
  readonly renewLists$ = createEffect(() => {
    // A guest's failed lists may also be asked for again on a login, without the app having been
    // away.
    const chances$ = merge(this.returns$, this.actions$.pipe(ofType(AuthActions.loginSuccess)));
    // Emits the request at once. As `of` completes, `repeat` subscribes to `delay`, which waits
    // first for the failure and then for a chance, and its emission sends the same request again.
    // Without a failure nothing is repeated. The failure is recognised by its type alone, so one
    // caused by a request from elsewhere counts too.
    const renew = (request: Action, failure: ActionCreator) =>
      of(request).pipe(
        repeat({
          delay: () =>
            this.actions$.pipe(
              ofType(failure),
              take(1),
              switchMap(() => chances$),
              take(1),
            ),
        }),
      );
    // For example, away at 10:00 and back at 11:00 gives 3,600,000 ms, which is enough. A new
    // renewal goes through `switchMap`, which drops the retries still waiting from the last one;
    // with `mergeMap` they would pile up and send duplicates.
    return this.stateChanges$.pipe(
      timestamp(),
      pairwise(),
      filter(([left, back]) => back.value.appState.isActive && back.timestamp - left.timestamp >= HOUR_MS),
      switchMap(() =>
        merge(
          renew(NativeShellActions.renewLists(), NativeShellActions.renewListsError),
          renew(QueryItemActions.reloadQueryItemGroups(), QueryItemActions.fetchByGroupIdError),
          renew(
            PerformanceAlertsActions.fetchPerformanceAlertCustomer({ reset: true }),
            PerformanceAlertsActions.fetchPerformanceAlertCustomerError,
          ),
          this.authenticated()
            ? renew(OrdersActions.fetchCurrent(FIRST_PAGE), OrdersActions.fetchCurrentError)
            : EMPTY,
        ),
      ),
    );
  });
}
