/*
 * Decides whether to offer push messages in an alert, and turns the answer into a change of
 * settings. The offer first has to pass the platform, a stored refusal and the present permission;
 * the role with which the alert closes then leads to a stored refusal, to nothing, or to a
 * dispatched action. The service keeps no state of its own between calls.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { NotificationsProvider } from '@app/account/notifications.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { ProfileActions } from '@app/store/user/profile.actions';

const TEXTS = 'lottery-payment.toast.push.';

/** Suggests push messages to those who have entered a lottery, as they tell of its draw. */
@Injectable({ providedIn: 'root' })
export class PushPromptService {
  private readonly store = inject(Store);
  private readonly storage = inject(StorageService);
  private readonly alerts = inject(AlertService);
  private readonly text = injectText();
  private readonly runtime = inject(RUNTIME);
  private readonly pushNotifications = inject(PushNotificationsPort);
  private readonly notificationsProvider = inject(NotificationsProvider);

  /** Offers to switch push messages on, where they are off and may be asked for. */
  async offer(): Promise<void> {
    // Outside the native app the storage isn't even read. Any truthy stored value ends the offer.
    if (!this.runtime.isNative || (await this.storage.get(StorageKey.KEY_NEVER_ASK_FOR_PUSH))) return;
    const permission = await this.pushNotifications.checkPermissions();
    if (permission === 'granted') return;

    // Labels and buttons are translated here, while the header and the message are passed on as
    // keys.
    const text = (key: string) => this.text(TEXTS + key);
    const alert = await this.alerts.show({
      header: `${TEXTS}header`,
      message: `${TEXTS}message`,
      inputs: [{ type: 'checkbox', label: text('dismiss-forever'), value: 'dismiss' }],
      buttons: [
        { text: text('cancel'), role: 'cancel' },
        { text: text('enable'), role: 'enabled' },
      ],
    });
    // The backdrop closes the alert without data, hence the optional steps below.
    const { role, data } = await alert.onDidDismiss<{ values?: string[] }>();
    if (role === 'cancel' && data?.values?.includes('dismiss')) {
      await this.storage.set(StorageKey.KEY_NEVER_ASK_FOR_PUSH, true);
    }
    if (role !== 'enabled') return;

    // The system asks only once.
    if (permission === 'denied') this.notificationsProvider.showPermissionDeniedAlert();
    // A permission denied earlier is not requested again but counts as the answer, so allowPush
    // becomes false. After 'prompt' the system's dialog decides: 'granted' gives true, anything
    // else false.
    const answer = permission === 'denied' ? permission : await this.pushNotifications.requestPermissions();
    this.store.dispatch(ProfileActions.changeNotificationSettings({ allowPush: answer === 'granted' }));
  }
}
