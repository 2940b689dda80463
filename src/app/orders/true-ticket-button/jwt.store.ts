import { inject } from '@angular/core';
import { tapResponse } from '@ngrx/operators';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { pipe, retry, switchMap, timeout } from 'rxjs';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { withDevtools } from '@app/store/with-devtools';
import { JwtService } from './jwt.service';

const RETRY = { count: 2, delay: 500 };

/** Fetches a token for its caller. Whoever has the token is signed in, so nothing of it is kept here. */
export const JwtStore = signalStore(
  withState({ loading: false }),
  withMethods((store) => {
    const [jwtService, appStore, errorReporting] = [inject(JwtService), inject(Store), inject(rollbar)];
    const setLoading = (loading: boolean) => patchState(store, { loading });

    return {
      setLoading,

      getJWT: rxMethod<{ callback: (token: string) => void }>(
        pipe(
          switchMap(({ callback }) => {
            setLoading(true);
            return jwtService.generateTrueTicketToken$().pipe(
              retry(RETRY),
              // For all tries together: nobody looks at a spinner for longer.
              timeout(ANSWER_TIMEOUT_MS),
              tapResponse({
                next: callback,
                error: (error) => {
                  errorReporting.error(error);
                  appStore.dispatch(
                    AlertActions.create({ options: { message: 'jwt.error.message', buttons: ['OK'] } }),
                  );
                },
                finalize: () => setLoading(false),
              }),
            );
          }),
        ),
      ),
    };
  }),
  withDevtools('JwtStore'),
);
