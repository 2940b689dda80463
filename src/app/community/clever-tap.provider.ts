/*
 * Connects the engagement port with the store in both directions. Inwards, `init` subscribes to
 * the port's events: an opened push message becomes a stored link that is followed later, a tapped
 * in-app button becomes a link that is handled at once, and both are reported back to the port.
 * Outwards, a profile is put together from the user, settings, region, device and link that the
 * store holds at the moment of the call. The remaining public methods mostly pass their arguments
 * straight on.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { injectText } from '@app/core/overlays/inject-text';
import { DevicePort } from '@app/core/platform/device.port';
import { EngagementPort } from '@app/core/platform/engagement.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { DeepLinkData, Device } from '@app/core/records';
import { PushSetting } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { DeepLinkSelectors } from '@app/store/deep-link/deep-link.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { UserSelectors } from '@app/store/user/user.selectors';
import { DeepLinkProvider } from './deep-link.provider';
import type { LinkFields } from './link-fields';
import { readParameters, readRoute, readText } from './link-fields';

/** CleverTap's push and in-app messages: one that is opened or tapped leads to the page that it names. */
@Injectable({ providedIn: 'root' })
export class CleverTapProvider {
  private readonly store = inject(Store);
  private readonly runtime = inject(RUNTIME);
  private readonly device = inject(DevicePort);
  private readonly text = injectText();
  private readonly engagement = inject(EngagementPort);
  private readonly deepLinkProvider = inject(DeepLinkProvider);
  /**
   * Kept in a field because `init` may run outside an injection context, where
   * `takeUntilDestroyed` has to be given the reference.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  private readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);
  private readonly userDevice = this.store.selectSignal(UserSelectors.selectUserDevice);
  private readonly region = this.store.selectSignal(RegionsSelectors.selectSelectedRegion);
  private readonly deepLinkData = this.store.selectSignal(DeepLinkSelectors.selectDeepLinkData);

  /** To be called once, when the native shell is ready. */
  init(): void {
    // Ends here in a browser, so no event is listened to and no channel is made. The methods that
    // pass calls on to the port have no such check.
    if (!this.runtime.isNative) return;
    const { pushOpened$, inAppButtonClicked$, inAppDismissed$ } = this.engagement;
    pushOpened$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ notification }) => this.onPushNotification(notification));
    inAppButtonClicked$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ customExtras }) => this.onCleverTapInAppButtonClick(customExtras));
    inAppDismissed$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.onCleverTapInAppNotificationDismissed());
    this.engagement.setDebugLevel(0);
    void this.createNotificationChannel();
  }

  notifyDeviceReady(): void {
    this.engagement.notifyDeviceReady();
  }

  /** Lets CleverTap send push messages to this installation. */
  registerPush(): Promise<void> {
    return this.engagement.registerPush();
  }

  /**
   * Tells CleverTap who uses the app and which messages are welcome. Without a device record, the stored one counts.
   */
  updateProfile(device = this.userDevice()): Promise<void> {
    return this.engagement.setProfile(this.gatherProfileData(device));
  }

  recordEvent(name: string, properties?: Record<string, unknown>): void {
    this.engagement.recordEvent(name, properties);
  }

  /** Stops or resumes all that CleverTap sends about this user. */
  setOptOut(optOut: boolean): void {
    this.engagement.setOptOut(optOut);
  }

  /** Reads what the editors gave to a button of an in-app message. */
  parseDeepLinkData(extras: LinkFields): DeepLinkData {
    // The route does not go through `parseDeepLink` as that of a push message does, so the
    // promotion code and its label come from the extras alone.
    return {
      deeplinkUrl: readRoute(extras, this.runtime, 'deeplink_url'),
      promotionCode: readText(extras, 'promotion_code'),
      promotionCodeLabel: readText(extras, 'promotion_code_label'),
      timestamp: new Date().toISOString(),
    };
  }

  private gatherProfileData(device: Device = {}): Record<string, unknown> {
    const user = this.user();
    const settings = user && this.privacySettings();
    const link = this.deepLinkData();
    // No device, or one without a setting, counts as Unknown, which is reported as allowed below:
    // `MSG-push` is true for `{}` and false for DENIED.
    const { pushSetting = PushSetting.Unknown } = device;
    // Spreading undefined or false adds no keys, so a group whose condition fails is left out
    // instead of being sent empty. Names are filtered before joining: Anna without a last name
    // gives `Anna`. The Branch fields need a link that is still in the store and belongs to a
    // first session.
    return {
      ...(user && { Identity: user.id, authenticated: user.authenticated }),
      ...(settings && {
        sendNewsletter: settings.sendNewsletter,
        'Allow Tracking': settings.allowTracking,
        'Marketing Push': settings.marketingMessagesSettingPush,
        'Marketing Email': settings.marketingMessagesSettingMail,
        'Operational Push': settings.operationalMessagesSettingPush,
        'Service Push': settings.serviceMessagesSettingPush,
        'Service Email': settings.serviceMessagesSettingMail,
      }),
      ...(user?.authenticated && {
        Email: user.email,
        Name: [user.firstname, user.lastname].filter(Boolean).join(' '),
        Firstname: user.firstname,
        Lastname: user.lastname,
      }),
      userAgent: navigator.userAgent.slice(0, 100),
      region: this.region()?.label,
      Localization: globalThis.__localeId__,
      ...(link?.firstSession && {
        'Branch Feature': link.feature,
        'Branch Channel': link.channel,
        'Branch Campaign': link.campaign,
        'Branch Partner': link.partner,
        'Branch Title': link.title,
      }),
      'MSG-push': pushSetting === PushSetting.Allowed || pushSetting === PushSetting.Unknown,
    };
  }

  /** Stores the link of a push message that was opened. It is followed as soon as the app is ready. */
  private onPushNotification(message?: LinkFields): void {
    if (!message) return;
    // With `deeplink_url` x and `wzrk_dl` y, the link is x. The platform matters too: on Android,
    // `$android_deeplink_path` is preferred to `deeplink_url`.
    const link = readRoute(
      message,
      this.runtime,
      'deeplink_url',
      '$deeplink_url',
      '$deeplink_path',
      'wzrk_dl',
    );
    const { path, queryParams } = this.deepLinkProvider.parseDeepLink(link);
    // The link's query is spread last and so wins over the message's own fields: region 5 in the
    // message and `?region=2` in the link give 2.
    const deepLinkData: DeepLinkData = {
      region: readText(message, 'region'),
      promotionCode: readText(message, 'promotion_code'),
      promotionCodeLabel: readText(message, 'promotion_code_label'),
      deeplinkUrl: path,
      ...readParameters(queryParams),
    };
    // Saving is enough here: BranchProvider watches the stored link and has it handled once its
    // conditions are met.
    this.store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));

    // Filtering comes after the route was read, because `wzrk_dl` may hold the link but is not to
    // be recorded. The pattern is declared below the class, which works because this runs after
    // the module has been evaluated.
    const ownFields = Object.entries(message).filter(([name]) => !ADDED_ON_THE_WAY.test(name));
    this.engagement.recordEvent('OPENEDPUSH', Object.fromEntries(ownFields));
  }

  private onCleverTapInAppButtonClick(extras: LinkFields = {}): void {
    const hasExtras = Object.keys(extras).length > 0;
    this.engagement.recordEvent('Button Click In App Notification', hasExtras ? extras : undefined);
    if (!hasExtras) return;
    const deepLinkData = this.parseDeepLinkData(extras);
    // Handled directly instead of saved, so this link does not wait for the conditions that a
    // stored one has to meet.
    this.store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData }));
  }

  private onCleverTapInAppNotificationDismissed(): void {
    this.engagement.recordEvent('Dismissed In App Notification');
  }

  /** Android shows messages only in a channel, since version 8. */
  private async createNotificationChannel(): Promise<void> {
    if (this.runtime.platform !== 'android') return;
    const { osVersion } = await this.device.getInfo();
    // `parseInt` stops at the first dot: 7.1.2 gives 7 and ends here, 8.1 gives 8 and goes on. A
    // version that does not start with a number gives NaN, which is not below 8, so a channel is
    // created.
    if (parseInt(osVersion) < 8) return;
    this.engagement.createNotificationChannel({
      id: 'default',
      name: this.text('permissions.push'),
      description: this.text('user.notifications.serviceMessages.title'),
      importance: 3,
      showBadge: false,
    });
  }
}

/** Fields that CleverTap adds to a message by itself. */
const ADDED_ON_THE_WAY = /^wzrk|^_fbSourceApplicationHasBeenSet$/;
