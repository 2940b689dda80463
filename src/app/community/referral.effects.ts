/*
 * Connects events of login, registration and payment to the ReferralProvider, and saves the
 * clicked invitation on the device. A click is stored first; what happens to it depends on whether
 * its user then registers or turns out to have an account. The effects act by side effect alone
 * and set `dispatch: false`, without which they would send their own triggering action again, in
 * an endless loop.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, tap } from 'rxjs';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { ReferralProvider } from './referral.provider';

@Injectable()
export class ReferralEffects {
  private readonly actions$ = inject(Actions);
  private readonly storage = inject(StorageService);
  private readonly referralProvider = inject(ReferralProvider);

  /** The phone may close the app before its user has registered. */
  readonly keepReferralLinkClick$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ReferralActions.setReferralLinkClick),
        tap(({ referralLinkClickId }) => {
          // Stored as JSON text, so a click of 77 becomes the string "77". Nothing waits for the
          // writing to end.
          void this.storage.set(StorageKey.KEY_REFERRAL_LINK_CLICK, JSON.stringify(referralLinkClickId));
        }),
      ),
    { dispatch: false },
  );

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

  /**
   * Has no filter for a held click, unlike the effect above. The provider decides: its specs
   * expect no request for a registration without an invitation.
   */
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
