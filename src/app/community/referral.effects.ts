import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, tap } from 'rxjs';
import { AuthActions } from '@app/store/auth/auth.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { ReferralProvider } from './referral.provider';

@Injectable()
export class ReferralEffects {
  private readonly actions$ = inject(Actions);
  private readonly referralProvider = inject(ReferralProvider);

  /** Invitations are for new customers. */
  readonly alreadyRegistered$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.loginExistingUserSuccess),
        filter(() => !!this.referralProvider.getReferralLinkClickId()),
        tap(() => this.referralProvider.showAlreadyRegisteredAlert()),
      ),
    { dispatch: false },
  );

  readonly createCreditRegisteredSmooth$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.registerSuccess),
        tap(() => this.referralProvider.createReferralCredit()),
      ),
    { dispatch: false },
  );

  /** The back end decides whether the order completes a referral. */
  readonly finishedOrder$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(PaymentActions.finished),
        tap(() => this.referralProvider.reportFinishedOrder()),
      ),
    { dispatch: false },
  );
}
