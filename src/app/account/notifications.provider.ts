import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { filter, firstValueFrom } from 'rxjs';
import { Api } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { NativeSettingsPort } from '@app/core/platform/native-settings.port';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { ContextInfo, Device } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ErrorActions } from '@app/store/overlays/error.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { deactivationQuestion } from './deactivation-question';

/** Push messages to this device: the back end's record of it, and the way to the system's permission. */
@Injectable({ providedIn: 'root' })
export class NotificationsProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly runtime = inject(RUNTIME);
  private readonly pushNotifications = inject(PushNotificationsPort);
  private readonly nativeSettings = inject(NativeSettingsPort);
  private readonly appShell = inject(AppShellPort);

  fetchDevice$({ device_uuid }: ContextInfo): Observable<Device> {
    const params = { deviceId: device_uuid, channel: this.api.channel };
    return this.api.get<Device>('/devices', { params });
  }

  updateNotificationSettings$(device: Device): Observable<Device> {
    return this.api.post<Device>('/devices/notificationsettings', device, { type: 'device' });
  }

  /** Asks for whatever permission is missing, and says whether push messages are allowed in the end. */
  activatePush(manually?: boolean): Promise<boolean> {
    return this.askForPush(manually).catch((error: unknown) => {
      this.store.dispatch(ErrorActions.presentErrorAlert({ error, context: ErrorContext.PROFILE }));
      return false;
    });
  }

  /** Switches push messages on, or off once the user has read what they are for. */
  async updatePushSettings(allow: boolean): Promise<void> {
    if (allow) await this.activatePush(true);
    else if (await this.alerts.confirm(deactivationQuestion('user.notifications.text.push'))) {
      this.store.dispatch(ProfileActions.changeNotificationSettings({ allowPush: false, manually: true }));
    }
  }

  /** Leads to the system's settings, the only place where a denied permission can still be granted. */
  showPermissionDeniedAlert(): void {
    const texts = 'permissions.alert.denied.';
    const permissions = this.text('permissions.push');
    this.store.dispatch(
      AlertActions.create({
        options: {
          header: `${texts}header`,
          message: this.text(`${texts}message`, { permissions }),
          buttons: [
            { text: this.text(`${texts}cancel`), role: 'cancel' },
            {
              text: this.text(`${texts}settings`),
              handler: () => void this.goToSettings(),
            },
          ],
        },
      }),
    );
  }

  private async askForPush(manually?: boolean): Promise<boolean> {
    if (!this.runtime.isNative) return false;

    const permission = await this.pushNotifications.checkPermissions();
    if (permission === 'denied') {
      // The system asks only once.
      this.showPermissionDeniedAlert();
      return false;
    }
    const answer = permission === 'granted' ? permission : await this.pushNotifications.requestPermissions();
    const allowPush = answer === 'granted';
    // Whoever has just refused the permission is told of that, and of nothing else.
    const change = allowPush ? { allowPush, manually } : { allowPush };
    this.store.dispatch(ProfileActions.changeNotificationSettings(change));
    if (answer === 'denied') this.showPermissionDeniedAlert();
    return allowPush;
  }

  /** Opens the system's settings, and switches the messages on if the permission has been granted there. */
  private async goToSettings(): Promise<void> {
    const isBack = firstValueFrom(this.appShell.stateChanges$.pipe(filter(({ isActive }) => isActive)));
    await this.nativeSettings.openAppSettings();
    await isBack;
    if ((await this.pushNotifications.checkPermissions()) !== 'granted') return;
    this.store.dispatch(ProfileActions.changeNotificationSettings({ allowPush: true, manually: true }));
  }
}
