/*
 * Keeps the analytics services in step with the login, the region and the consent of the user.
 * Logins and region changes pass through whileTrackingAllowed before anything is sent. Consent
 * itself does not, as a refusal has to reach the services too.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { tap } from 'rxjs';
import { SocialAnalyticsPort } from '@app/core/platform/social-analytics.port';
import { AuthActions } from '@app/store/auth/auth.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { whileTrackingAllowed } from '@app/store/tracking/while-tracking-allowed';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { BranchProvider } from './branch.provider';
import { CleverTapProvider } from './clever-tap.provider';

/** Tells the analytics services who the user is, and whether they may know. */
@Injectable()
export class UserTrackingEffects {
  private readonly actions$ = inject(Actions);
  private readonly allowTracking$ = inject(Store).select(UserSelectors.allowTracking);
  private readonly branchProvider = inject(BranchProvider);
  private readonly cleverTapProvider = inject(CleverTapProvider);
  private readonly socialAnalytics = inject(SocialAnalyticsPort);

  /**
   * The stream emits the very action it listens to. Without dispatch: false that action would be
   * dispatched again, and the effect would trigger itself endlessly.
   */
  readonly identify$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AuthActions.persistLogin),
        whileTrackingAllowed(this.allowTracking$),
        tap(({ user }) => {
          if (!user) return;
          // The empty catch keeps a failed call from surfacing as an unhandled rejection. The
          // profile update below does not wait for it.
          this.branchProvider.setIdentity$(String(user.id)).catch(() => undefined);
          void this.cleverTapProvider.updateProfile();
        }),
      ),
    { dispatch: false },
  );

  /**
   * Nothing of the action is passed on: updateProfile is called just as after a login, without
   * arguments.
   */
  readonly updateRegion$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(RegionActions.hasBeenChanged),
        whileTrackingAllowed(this.allowTracking$),
        tap(() => void this.cleverTapProvider.updateProfile()),
      ),
    { dispatch: false },
  );

  /** Passes the user's consent on, as the services also collect data by themselves. */
  readonly switchTracking$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ProfileActions.updateTrackingSettingsSuccess, ProfileActions.fetchPrivacySettingsSuccess),
        tap(({ privacySettings }) => {
          // Without settings nothing is passed on, so the services keep what they were last told.
          if (!privacySettings) return;
          // Consent needs an explicit true: a missing or null value counts as a refusal. The first
          // two calls take the opposite of consent, the third takes consent itself.
          const isAllowed = privacySettings.allowTracking === true;
          this.cleverTapProvider.setOptOut(!isAllowed);
          this.branchProvider.setTrackingDisabled(!isAllowed);
          this.socialAnalytics.setAdvertiserTrackingEnabled(isAllowed);
        }),
      ),
    { dispatch: false },
  );
}
