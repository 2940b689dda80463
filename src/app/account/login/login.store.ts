import { HttpErrorResponse } from '@angular/common/http';
import { computed, inject } from '@angular/core';
import { tapResponse } from '@ngrx/operators';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { concat, defer, exhaustMap, ignoreElements, of, switchMap, throwError, timer } from 'rxjs';
import type { TokenState, User } from '@app/core/records';
import { TokenStates } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { AuthProvider } from '../auth.provider';
import { signInActions } from '../sign-in-actions';

interface LoginState {
  errorResponse: HttpErrorResponse | undefined;
  /** How the owner of the e-mail address signs in. Chooses the second step. */
  tokenState: TokenState | undefined;
  currentStep: 1 | 2;
  isFirstStepLoading: boolean;
  isSecondStepLoading: boolean;
  tokenUserShowPassword: boolean;
  /** The user has signed in here, and not by a link or in another window. */
  hasSignedIn: boolean;
}

const initialState: LoginState = {
  errorResponse: undefined,
  tokenState: undefined,
  currentStep: 1,
  isFirstStepLoading: false,
  isSecondStepLoading: false,
  tokenUserShowPassword: false,
  hasSignedIn: false,
};

/** How long the first step stays locked after the answer, while the second one slides in. */
const SLIDE_DURATION = 500;

/** The state and the requests of one open login modal. While a step's request runs, it sends no other. */
export const LoginStore = signalStore(
  { protectedState: false },
  withState(initialState),
  withComputed(({ currentStep }) => ({ isLastStep: computed(() => currentStep() === 2) })),
  withMethods((store) => {
    const authProvider = inject(AuthProvider);
    const appStore = inject(Store);
    const session = inject(SessionStatus);

    const showError = (errorResponse: HttpErrorResponse) => patchState(store, { errorResponse });

    /** The back end signs nobody in without a session, and would call the password wrong. */
    const inSession$ = defer(() => {
      if (session.hasFailed()) appStore.dispatch(AuthActions.requestCookies());
      return session.settled$;
    }).pipe(
      switchMap(() => (session.hasFailed() ? throwError(() => new HttpErrorResponse({})) : of(undefined))),
    );

    /** Goes on when the browser's back button closes the modal: the back end signs the user in all the same. */
    const secondStep =
      <Entry, Answer>(request: (entry: Entry) => Observable<Answer>, succeed: (answer: Answer) => void) =>
      (entry: Entry): void => {
        if (store.isSecondStepLoading()) return;
        patchState(store, { isSecondStepLoading: true, errorResponse: undefined });
        inSession$
          .pipe(
            switchMap(() => request(entry)),
            tapResponse({
              next: succeed,
              error: showError,
              finalize: () => patchState(store, { isSecondStepLoading: false }),
            }),
          )
          .subscribe();
      };

    const enterAccount = (user: User, success: Action) => {
      patchState(store, { hasSignedIn: true });
      signInActions(user, { beforeReset: [success] }).forEach((action) => appStore.dispatch(action));
    };

    const enterNewAccount = (user: User) => enterAccount(user, AuthActions.registerSuccess());

    return {
      checkUserType: rxMethod<{ email: string }>(
        exhaustMap(({ email }) => {
          patchState(store, { isFirstStepLoading: true, errorResponse: undefined });
          return concat(
            authProvider.checkUserType$(email),
            timer(SLIDE_DURATION).pipe(ignoreElements()),
          ).pipe(
            tapResponse({
              next: (tokenState) => {
                patchState(store, { tokenState });
                void authProvider.saveTokenData({ ...tokenState, email });
              },
              error: showError,
              finalize: () => patchState(store, { isFirstStepLoading: false }),
            }),
          );
        }),
      ),

      login: secondStep(
        ({ user }: { user: { email: string; password: string } }) => authProvider.login$(user),
        (user) => enterAccount(user, AuthActions.loginExistingUserSuccess({ user })),
      ),

      /** A customer who signs in by link may have chosen a password by now. */
      checkUserTypeForTokenLogin: secondStep(
        ({ email }: { email: string }) => authProvider.getCurrentUserState$(email),
        ({ tokenState }) => {
          if (tokenState === TokenStates.TOKENUSER) {
            const options = {
              header: 'auth.tokenlogin.popup.nopw.title',
              subHeader: 'auth.tokenlogin.popup.nopw.message',
              buttons: ['Ok'],
            };
            appStore.dispatch(AlertActions.create({ options }));
          } else {
            patchState(store, { tokenUserShowPassword: true });
          }
        },
      ),

      register: secondStep(
        ({ user }: { user: Partial<User> }) => authProvider.register$(user),
        enterNewAccount,
      ),
      registerSmooth: secondStep(
        ({ user }: { user: Partial<User> }) => authProvider.registerSmooth$(user),
        enterNewAccount,
      ),
    };
  }),
);
