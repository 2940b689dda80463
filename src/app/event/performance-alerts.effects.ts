/*
 * Connects the alert actions to the back end and to the dialog. A toggle passes the login check,
 * opens the dialog and, if the user chooses something, becomes a set action, which a second effect
 * sends to the back end. The effects differ in what happens when actions overlap: a newer customer
 * list replaces an older request, lists of single events load side by side, and choices are sent
 * one after another. Failures are caught inside the inner streams, since an error that reached the
 * outer one would end it.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, concatMap, exhaustMap, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { injectStillHere } from '@app/core/routing/still-here';
import { filterNotNull, forEachKey } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { PerformanceAlertProvider } from './performance-alert.provider';

/** Keeps the alerts that customers set for sold-out dates and for promotions. */
@Injectable()
export class PerformanceAlertsEffects {
  private readonly actions$ = inject(Actions);
  private readonly performanceAlertProvider = inject(PerformanceAlertProvider);
  private readonly loginService = inject(LoginService);
  private readonly whileLoading = injectWhileLoading();
  private readonly rememberPage = injectStillHere();
  /**
   * Read anew for each fetch action, so a login or logout counts from the next action on.
   */
  private readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);
  /** Brings Ionic's overlays and Luxon along, so it stays out of the first script. */
  private readonly dialog$ = injectOnDemand(() =>
    import('./performance-alert-dialog').then(({ PerformanceAlertDialog }) => PerformanceAlertDialog),
  );

  /** Hearts are tapped quickly, and an older list must not take back the latest wish. */
  readonly fetchPerformanceAlertCustomer$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PerformanceAlertsActions.fetchPerformanceAlertCustomer),
      filter(() => !!this.authenticated()),
      switchMap(({ reset }) =>
        this.performanceAlertProvider.fetchPerformanceAlertsCustomer$().pipe(
          map((performanceAlertResponse) =>
            PerformanceAlertsActions.fetchPerformanceAlertCustomerSuccess({
              performanceAlertResponse,
              reset,
            }),
          ),
          catchError(() => of(PerformanceAlertsActions.fetchPerformanceAlertCustomerError())),
        ),
      ),
    ),
  );

  /**
   * Requests for several events may run at once, and none cancels another, as each answer concerns
   * its own event. The id is taken from the action, because an empty list of alerts wouldn't tell
   * which event it belongs to.
   */
  readonly fetchPerformanceAlertEvent$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PerformanceAlertsActions.fetchPerformanceAlertEvent),
      filter(() => !!this.authenticated()),
      mergeMap(({ eventId }) =>
        this.performanceAlertProvider.fetchPerformanceAlertsEvent$(eventId).pipe(
          map((performanceAlert) =>
            PerformanceAlertsActions.fetchPerformanceAlertEventSuccess({ eventId, performanceAlert }),
          ),
          catchError(() => of(PerformanceAlertsActions.fetchPerformanceAlertEventError())),
        ),
      ),
    ),
  );

  /** Further taps are ignored while the user decides. */
  readonly togglePerformanceAlert$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PerformanceAlertsActions.togglePerformanceAlert),
      this.loginService.checkAuthentication(),
      forEachKey(
        ({ payload }) => payload.performanceId,
        exhaustMap(({ payload: { eventId, performanceId, tagLabel } }) => {
          // The dialog shows the overlay itself from then on.
          const choice$ = this.dialog$.pipe(
            filter(this.rememberPage()),
            map((dialog) => dialog.chooseAlert(eventId, performanceId, tagLabel)),
          );
          // The stream emits the dialog's promise as a value without waiting for it, so this
          // overlay covers only the loading of the dialog and not the user's decision. The promise
          // is awaited in the next step, where an undefined choice is filtered out and changes
          // nothing. A dialog that fails to load and one that rejects both end in the same toast.
          return this.whileLoading(choice$).pipe(
            switchMap((choice) => choice),
            filterNotNull(),
            map((performanceAlert) =>
              PerformanceAlertsActions.setPerformanceAlert({ eventId, performanceAlert }),
            ),
            catchError(() => of(showToast('loading.failed'))),
          );
        }),
      ),
    ),
  );

  /** Each request replaces the choice before it, so they keep their order. */
  readonly setPerformanceAlert$ = createEffect(() =>
    this.actions$.pipe(
      ofType(PerformanceAlertsActions.setPerformanceAlert),
      concatMap(({ eventId, performanceAlert: request }) =>
        this.performanceAlertProvider.setPerformanceAlert$(eventId, request).pipe(
          map((performanceAlert) =>
            PerformanceAlertsActions.setPerformanceAlertSuccess({ performanceAlert }),
          ),
          // Nothing else would tell somebody who now relies on the alert.
          catchError(() =>
            of(PerformanceAlertsActions.setPerformanceAlertError(), showToast('generic.error.message')),
          ),
        ),
      ),
    ),
  );
}
