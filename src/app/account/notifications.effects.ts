/*
 * Settles tracking and push after the first session of a run, and saves each push choice to the
 * back end. The session starts two independent streams; each asks the phone and either turns the
 * answer into a profile action or leaves the question to a popup. The push stream ends in
 * `changeNotificationSettings`, the same action a choice made by hand dispatches, so both share
 * one way of saving, with its retry and error handling. A successful save updates the store and
 * then `cleverTap`.
 */
import type { Type } from '@angular/core';
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, map, mergeMap, of, retry, switchMap, take, tap } from 'rxjs';
import { CleverTapProvider } from '@app/community/clever-tap.provider';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { TrackingConsentPort, TrackingStatus } from '@app/core/platform/tracking-consent.port';
import type { Device } from '@app/core/records';
import { ErrorContext, PushSetting } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { AuthActions } from '@app/store/auth/auth.actions';
import { ErrorActions } from '@app/store/overlays/error.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { decidePushSetup } from './decide-push-setup';
import { NotificationsProvider } from './notifications.provider';

/** How long newcomers may look around before they are asked about push messages. */
const PROMPT_DELAY = 30_000;

/** Asks for push messages and tracking once, and keeps the back end's record of the device in step with the answer. */
@Injectable()
export class NotificationsEffects {
  /**
   * `createEffect` runs its callback while its field is being initialised, so the injected fields
   * have to stay above the effects that use them.
   */
  private readonly actions$ = inject(Actions);
  private readonly runtime = inject(RUNTIME);
  private readonly notifications = inject(NotificationsProvider);
  private readonly cleverTap = inject(CleverTapProvider);
  private readonly pushNotifications = inject(PushNotificationsPort);
  private readonly trackingConsent = inject(TrackingConsentPort);
  private readonly rollbar = inject(rollbar);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly modalController = injectModalController();
  /**
   * A signal, so that saving and the waiting loop read the record as it is at that moment, not as
   * it was when the session began.
   */
  private readonly device = inject(Store).selectSignal(UserSelectors.selectUserDevice);

  /** Tracking and push are settled once a run, after the first session. */
  private readonly firstSession$ = this.actions$.pipe(ofType(AuthActions.requestCookiesSuccess), take(1));

  /**
   * `filterNotNull` drops only the undefined of a user who is still to be asked. A `false` passes,
   * so a refusal is saved too.
   */
  readonly askForTracking$ = createEffect(() =>
    this.firstSession$.pipe(
      filter(
        () =>
          this.runtime.isNative &&
          this.runtime.platform === 'ios' &&
          !!this.saleschannelConfig().APP_CONFIG.showAppTrackingTransparencyPopup,
      ),
      switchMap(() => this.readTrackingConsent()),
      filterNotNull(),
      map((allowTracking) => ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking } })),
    ),
  );

  /**
   * Without a device record, or in a browser, the stream ends before the phone is asked for its
   * permission.
   */
  readonly setupPush$ = createEffect(() =>
    this.firstSession$.pipe(
      switchMap(({ device }) =>
        device && this.runtime.isNative ? this.compareWithPermission(device) : EMPTY,
      ),
      filterNotNull(),
      map((allowPush) => ProfileActions.changeNotificationSettings({ allowPush })),
    ),
  );

  /** A failure is told only to somebody who has moved the switch: the next start updates the record, or asks again. */
  readonly updatePushSettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.changeNotificationSettings),
      mergeMap(({ allowPush, manually }) =>
        this.notifications
          .updateNotificationSettings$({
            ...this.device(),
            salesChannelKey: this.saleschannelConfig().SALESCHANNEL,
            pushSetting: allowPush ? PushSetting.Allowed : PushSetting.Denied,
          })
          .pipe(
            retry({ count: 1, delay: 500 }),
            mergeMap((device) => [
              ProfileActions.changeNotificationSettingsSuccess({ updatedSettings: device }),
              ProfileActions.fetchDeviceSuccess({ device }),
            ]),
            catchError((error: unknown) => {
              // Reached only after the second try, 500 ms after the first, has failed too. The
              // error is caught inside the inner stream, so that later choices are still handled.
              this.rollbar.error(error);
              const context = ErrorContext.PROFILE;
              return manually ? of(ErrorActions.presentErrorAlert({ error, context })) : EMPTY;
            }),
          ),
      ),
    ),
  );

  /**
   * Starts from the saved record, so nothing is registered for a choice the back end didn't
   * accept. `dispatch: false` is essential: `tap` passes the incoming action on, and dispatching
   * it again would trigger this effect without end.
   */
  readonly notificationsSettingsChanged$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ProfileActions.changeNotificationSettingsSuccess),
        tap(({ updatedSettings }) => {
          if (updatedSettings.pushSetting === PushSetting.Allowed) void this.cleverTap.registerPush();
          void this.cleverTap.updateProfile(updatedSettings);
        }),
      ),
    { dispatch: false },
  );

  /** Undefined as long as the user hasn't been asked about tracking; the popup is then shown. */
  private async readTrackingConsent(): Promise<boolean | undefined> {
    // Where consent can't be asked for, it counts as refused.
    if (!this.trackingConsent.isAvailable()) return false;
    try {
      const status = await this.trackingConsent.getStatus();
      // A settled status returns here, true for `Authorised` and false for the others. Only
      // `NotDetermined` goes on to the popup.
      if (status !== TrackingStatus.NotDetermined) return status === TrackingStatus.Authorised;
    } catch (error) {
      this.rollbar.error(error);
      return false;
    }
    const popup = await import('./ios-custom-ad-tracking-popup/ios-custom-ad-tracking-popup.component');
    await this.openPopup(popup.IosCustomAdTrackingPopupComponent);
    // The popup has been presented by now, but not answered, so there is no value to save yet.
    return undefined;
  }

  /** Undefined where the device record needs no change, or the user has to be asked first. */
  private async compareWithPermission({ pushSetting }: Device): Promise<boolean | undefined> {
    try {
      const permission = await this.pushNotifications.checkPermissions();
      const setup = decidePushSetup(pushSetting, permission, this.runtime.platform);
      // Not awaited, as the question comes half a minute later at the earliest. `askForPush`
      // catches its own errors, so none is lost with the promise.
      if (setup === 'ask') void this.askForPush();
      // Looks up the result by the name in `setup`: "allow" gives true and "deny" false, and both
      // are saved. "ask" and "keep" give undefined, which the effect drops.
      return { allow: true, deny: false, ask: undefined, keep: undefined }[setup];
    } catch (error) {
      this.rollbar.error(error);
      // If the permission can't be read, the record stays as it is.
      return undefined;
    }
  }

  /** Waits until nothing else is open. Meanwhile the user may have answered in the settings of the phone or the app. */
  private async askForPush(): Promise<void> {
    try {
      do {
        // Each round waits the full delay before it looks: if a modal is open after 30 seconds,
        // the next look comes after 60. The check for a modal is the last in a round, so that it
        // is still fresh when the popup opens.
        await new Promise((resolve) => setTimeout(resolve, PROMPT_DELAY));
        if ((await this.pushNotifications.checkPermissions()) === 'granted') return;
        // A missing record or setting counts as unknown and keeps the question alive. Allowed and
        // denied both end it.
        if ((this.device()?.pushSetting ?? PushSetting.Unknown) !== PushSetting.Unknown) return;
      } while (await this.isModalOpen());

      const popup = await import('./custom-push-popup/custom-push-popup.component');
      await this.openPopup(popup.CustomPushPopupComponent);
    } catch (error) {
      this.rollbar.error(error);
    }
  }

  private async isModalOpen(): Promise<boolean> {
    const controller = await this.modalController();
    return !!(await controller.getTop());
  }

  /**
   * Resolves when the popup is shown, not when it is closed. A tap on the backdrop doesn't close
   * it, so the popup itself has to offer a way out.
   */
  private async openPopup(component: Type<unknown>): Promise<void> {
    const controller = await this.modalController();
    const modal = await controller.create({
      component,
      backdropDismiss: false,
      cssClass: 'full-screen-modal',
    });
    await modal.present();
  }
}
