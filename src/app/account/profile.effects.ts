import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  concatAll,
  concatMap,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  firstValueFrom,
  from,
  map,
  merge,
  mergeMap,
  of,
  switchMap,
  takeUntil,
  tap,
  window,
} from 'rxjs';
import { CleverTapProvider } from '@app/community/clever-tap.provider';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { AlertService } from '@app/core/overlays/alert.service';
import { RUNTIME } from '@app/core/platform/runtime';
import { TrackingConsentPort, TrackingStatus } from '@app/core/platform/tracking-consent.port';
import type { PartnerId, PrivacySettings, User, UserAddress } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ErrorActions } from '@app/store/overlays/error.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { AuthProvider } from './auth.provider';
import { injectCustomerForm } from './customer-form';
import { deactivationQuestion } from './deactivation-question';
import { NotificationsProvider } from './notifications.provider';
import { ProfileProvider } from './profile.provider';

/** Keeps the customer's own records in step with the back end: profile, picture and settings. */
@Injectable()
export class ProfileEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly runtime = inject(RUNTIME);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly rollbar = inject(rollbar);
  private readonly profileProvider = inject(ProfileProvider);
  private readonly authProvider = inject(AuthProvider);
  private readonly notificationsProvider = inject(NotificationsProvider);
  private readonly cleverTapProvider = inject(CleverTapProvider);
  private readonly trackingConsent = inject(TrackingConsentPort);
  private readonly alerts = inject(AlertService);
  private readonly askForCustomerValues = injectCustomerForm();
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  private readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);
  private readonly selectedRegionId = this.store.selectSignal(RegionsSelectors.selectSelectedRegionId);
  private readonly isPushAllowed = this.store.selectSignal(
    UserSelectors.selectPushSetting(this.runtime.platform),
  );

  /** What was requested before a change is out of date, and is dropped. */
  private readonly changed$ = this.actions$.pipe(
    ofType(
      ProfileActions.updateProfileSuccess,
      ProfileActions.updateProfilePictureSuccess,
      ProfileActions.deleteProfilePictureSuccess,
      ProfileActions.updateTrackingSettingsSuccess,
      ProfileActions.updatePushSettingsSuccess,
      ProfileActions.updateEmailSettingsSuccess,
    ),
  );

  readonly fetchProfile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.fetchProfile),
      mergeMap(() =>
        this.profileProvider.fetchProfile$().pipe(
          map((user) => ProfileActions.fetchProfileSuccess({ user })),
          catchError(() => of(ProfileActions.fetchProfileError())),
          takeUntil(this.changed$),
        ),
      ),
    ),
  );

  /** The settings may have been changed on another device. */
  readonly takeSettingsFromProfile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.fetchProfileSuccess, ProfileActions.updateProfileSuccess),
      mergeMap(({ user: { privacySettings } }) =>
        privacySettings ? [ProfileActions.fetchPrivacySettingsSuccess({ privacySettings })] : [],
      ),
    ),
  );

  /**
   * Changes to the customer's record are sent one after the other: each answer replaces the stored record, and an older
   * one would undo a later change. Those of a visitor end with the sign-in: an answer for the visitor would replace the
   * member's settings.
   */
  readonly save$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(ProfileActions.updateProfile),
        map(({ user, unchanged }) => this.saveProfile(user, unchanged)),
      ),
      this.actions$.pipe(
        ofType(ProfileActions.updateLanguage),
        filter(({ user }) => user.authenticated === true),
        map(({ user }) => this.saveLanguage(user)),
      ),
      this.actions$.pipe(
        ofType(ProfileActions.updateTrackingSettings),
        map(({ privacySettings }) =>
          this.savePrivacySettings(
            privacySettings,
            ProfileActions.updateTrackingSettingsSuccess,
            ProfileActions.updateTrackingSettingsError,
          ),
        ),
      ),
      this.actions$.pipe(
        ofType(ProfileActions.updatePushSettings),
        exhaustMap(({ privacySettings }) =>
          this.canChangePush(privacySettings).pipe(
            filter((isPossible) => isPossible),
            map(() =>
              this.savePrivacySettings(
                privacySettings,
                ProfileActions.updatePushSettingsSuccess,
                ProfileActions.updatePushSettingsError,
              ),
            ),
          ),
        ),
      ),
      this.actions$.pipe(
        ofType(ProfileActions.updateEmailSettings),
        map(({ privacySettings }) =>
          this.savePrivacySettings(
            privacySettings,
            ProfileActions.updateEmailSettingsSuccess,
            ProfileActions.updateEmailSettingsError,
          ),
        ),
      ),
    ).pipe(
      window(this.actions$.pipe(ofType(AuthActions.resetAfterAuth))),
      switchMap((changes$) => changes$.pipe(concatAll())),
    ),
  );

  readonly updateProfilePicture$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.updateProfilePicture),
      concatMap(({ imageData }) =>
        this.profileProvider.updateProfilePicture$({ imageData }).pipe(
          mergeMap(({ src }) => [
            ProfileActions.updateProfilePictureSuccess({ src }),
            showToast('user.profile.toast.picture.success'),
          ]),
          catchError(() => [
            ProfileActions.updateProfilePictureError(),
            showToast('user.profile.toast.picture.error'),
          ]),
        ),
      ),
    ),
  );

  readonly deleteProfilePicture$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.deleteProfilePicture),
      mergeMap(() =>
        this.profileProvider.deleteProfilePicture$().pipe(
          map(() => ProfileActions.deleteProfilePictureSuccess()),
          catchError(() => [
            ProfileActions.deleteProfilePictureError(),
            showToast('user.profile.toast.picture.error'),
          ]),
        ),
      ),
    ),
  );

  readonly sendVerificationMail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.sendVerificationMail),
      exhaustMap(() =>
        this.profileProvider.sendVerificationMail$().pipe(
          mergeMap(() => [
            ProfileActions.sendVerificationMailSuccess(),
            showToast('user.profile.send-verification-mail.toast.success'),
          ]),
          catchError(() => [
            ProfileActions.sendVerificationMailError(),
            showToast('user.profile.send-verification-mail.toast.error'),
          ]),
        ),
      ),
    ),
  );

  /** A partner asks for more than the customer has told so far; afterwards the booking goes on where it stopped. */
  readonly updateRequiredCustomerValues$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.updateRequiredCustomerValues),
      exhaustMap(({ partnerId, continueAction }) =>
        from(this.completeCustomerValues(partnerId)).pipe(
          map((isComplete) => (isComplete ? continueAction : ProfileActions.requiredCustomerValuesMissing())),
          catchError(() => [ProfileActions.requiredCustomerValuesMissing(), showToast('loading.failed')]),
        ),
      ),
    ),
  );

  readonly fetchPrivacySettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.fetchPrivacySettings),
      mergeMap(() =>
        this.profileProvider.fetchPrivacySettings$().pipe(
          map((privacySettings) => ProfileActions.fetchPrivacySettingsSuccess({ privacySettings })),
          catchError((error: unknown) => [showError(error), ProfileActions.fetchPrivacySettingsError()]),
        ),
      ),
    ),
  );

  /** Not every sign-in tells the settings. Nobody is waiting for them, so a failure is not shown. */
  readonly completeLogin$ = createEffect(() =>
    this.actions$.pipe(
      ofType(AuthActions.persistLogin),
      filter(({ user }) => !!user?.authenticated && !user.privacySettings),
      switchMap(() =>
        this.profileProvider.fetchPrivacySettings$().pipe(
          map((privacySettings) => ProfileActions.fetchPrivacySettingsSuccess({ privacySettings })),
          catchError(() => EMPTY),
          takeUntil(this.changed$),
        ),
      ),
    ),
  );

  readonly updateTracking$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.updateTracking),
      exhaustMap(({ allowTracking }) =>
        from(allowTracking ? this.mayTrack() : this.confirmNoTracking()).pipe(
          filter((isAgreed) => isAgreed),
          map(() => ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking } })),
          catchError((error: unknown) => {
            this.rollbar.error('Changing the tracking consent failed.', error);
            return of(showError(error));
          }),
        ),
      ),
    ),
  );

  /** Drops the answer when the device record has been changed meanwhile, as after a check of the phone's permission. */
  readonly fetchDevice$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.fetchDevice),
      switchMap(() => from(this.authProvider.collectContextInfo()).pipe(catchError(() => EMPTY))),
      mergeMap((contextInfo) =>
        this.notificationsProvider.fetchDevice$(contextInfo).pipe(
          map((device) => ProfileActions.fetchDeviceSuccess({ device })),
          catchError(() => EMPTY),
          takeUntil(this.actions$.pipe(ofType(ProfileActions.changeNotificationSettingsSuccess))),
        ),
      ),
    ),
  );

  readonly updateEngagementProfile$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(
          AuthActions.requestCookiesSuccess,
          ProfileActions.updateProfileSuccess,
          ProfileActions.updateEmailSettingsSuccess,
          ProfileActions.updatePushSettingsSuccess,
          ProfileActions.fetchDeviceSuccess,
        ),
        tap(() => void this.cleverTapProvider.updateProfile()),
      ),
    { dispatch: false },
  );

  private saveProfile(user: Partial<User>, unchanged: string[] = []): Observable<Action> {
    const held$ = unchanged.length ? this.readProfile(user) : of(user);
    return held$.pipe(
      map((held) => Object.fromEntries(unchanged.map((name) => [name, held[name as keyof User]]))),
      switchMap((current: Partial<User>) => {
        const sent = { ...user, ...current };
        if (isAsShown(user.address, current.address)) sent.address = { ...user.address, ...current.address };
        return this.profileProvider.updateProfile$(sent).pipe(
          // The answer may not name what has been saved.
          map((updated) => ({ ...sent, ...updated, password: undefined })),
        );
      }),
      map((updated) => ProfileActions.updateProfileSuccess({ user: updated })),
      catchError((error: unknown) => [showError(error), ProfileActions.updateProfileError()]),
    );
  }

  /**
   * Sends the whole record, as it is once earlier changes are saved. Its consents date from the last sign-in: one withdrawn
   * since must not come back. The back end may not have heard of the selected region yet, as it is sent by a call of its own.
   */
  private saveLanguage({ locale }: User): Observable<Action> {
    return defer(() => this.readProfile({ ...this.user(), privacySettings: this.privacySettings() })).pipe(
      map((held) => ({ ...held, regionId: this.selectedRegionId() ?? held.regionId, locale })),
      switchMap((record) => this.profileProvider.updateProfile$(record, { unread: true })),
      map(() => ProfileActions.updateLanguageSuccess()),
      catchError(() => of(ProfileActions.updateLanguageError())),
    );
  }

  /**
   * The profile as the back end holds it now, since another device may have changed it. What the answer leaves out, or
   * everything after a failure, is taken from `known`, so that saving takes nothing away.
   */
  private readProfile(known: Partial<User>): Observable<Partial<User>> {
    return this.profileProvider.fetchProfile$().pipe(
      map((held) => ({ ...known, ...held })),
      catchError(() => of(known)),
    );
  }

  /** Sends what changes; the answer holds all settings. */
  private savePrivacySettings(
    changes: Partial<PrivacySettings>,
    onSuccess: (answer: { privacySettings: PrivacySettings }) => Action,
    onError: () => Action,
  ): Observable<Action> {
    return this.profileProvider.updatePrivacySettings$(changes).pipe(
      map((privacySettings) => onSuccess({ privacySettings })),
      catchError((error: unknown) => [showError(error), onError()]),
    );
  }

  private async completeCustomerValues(partnerId: PartnerId): Promise<boolean> {
    const form = firstValueFrom(this.profileProvider.fetchRequiredCustomerValuesForm$(partnerId));
    return (await this.askForCustomerValues(form))?.canContinue ?? false;
  }

  /** On iOS, tracking needs the system's permission, which can be changed only in the phone's settings. */
  private async mayTrack(): Promise<boolean> {
    const { showAppTrackingTransparencyPopup } = this.saleschannelConfig().APP_CONFIG;
    const { isNative, platform } = this.runtime;
    if (!isNative || platform !== 'ios' || !showAppTrackingTransparencyPopup) return true;

    const isAuthorised = (await this.trackingConsent.getStatus()) === TrackingStatus.Authorised;
    if (!isAuthorised) await this.alerts.ask({ message: 'ad-tracking.reactivate', buttons: ['Ok'] });
    return isAuthorised;
  }

  private confirmNoTracking(): Promise<boolean> {
    return this.alerts.confirm(deactivationQuestion('user.notifications.text.tracking'));
  }

  /** Switching push messages on asks the phone for its permission first; switching some off always works. */
  private canChangePush({
    marketingMessagesSettingPush,
    serviceMessagesSettingPush,
    operationalMessagesSettingPush,
  }: Partial<PrivacySettings>): Observable<boolean> {
    const changes = [
      marketingMessagesSettingPush,
      serviceMessagesSettingPush,
      operationalMessagesSettingPush,
    ];
    const isAllowed = !this.runtime.isNative || this.isPushAllowed() === true;
    const allowed$ =
      changes.includes(true) && !isAllowed ? from(this.notificationsProvider.activatePush()) : of(isAllowed);
    return allowed$.pipe(map((allowed) => allowed || changes.includes(false)));
  }
}

const showError = (error: unknown): Action =>
  ErrorActions.presentErrorAlert({ error, context: ErrorContext.PROFILE });

/**
 * Whether the form shows the address that the back end holds. It may preselect what that lacks, such as a country, but has
 * nothing to add to an address that was changed elsewhere, or to none.
 */
function isAsShown(shown: UserAddress = {}, held: UserAddress = {}): boolean {
  const parts = Object.entries(held).filter(([, value]) => value);
  return !!parts.length && parts.every(([name, value]) => !shown[name] || shown[name] === value);
}
