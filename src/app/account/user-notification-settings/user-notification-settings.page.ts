/*
 * Shows the message settings held in the store and asks for changes by dispatching actions,
 * without keeping a copy of its own. A moved toggle therefore changes for good only when the store
 * does, which recomputes the sections. The switch for this device takes another path, through
 * `NotificationsProvider`. Leaving the newsletter is the one change that waits for the user's
 * confirmation.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AlertService } from '@app/core/overlays/alert.service';
import { RUNTIME } from '@app/core/platform/runtime';
import type { PrivacySettings } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { deactivationQuestion } from '../deactivation-question';
import { NotificationsProvider } from '../notifications.provider';
import type { MessageToggle } from './message-sections';
import { messageSections } from './message-sections';

/** Which messages the back end may send, and whether this device receives any. */
@Component({
  selector: 'qz-user-notification-settings',
  imports: [
    AsyncToggleComponent,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './user-notification-settings.page.html',
  styleUrl: './user-notification-settings.page.css',
})
export class UserNotificationSettingsPage {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly alerts = inject(AlertService);
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly notificationsProvider = inject(NotificationsProvider);

  protected readonly canReceivePush = this.runtime.isNative;
  /**
   * The selector is built once for the platform the app runs on; outside a native app it is the
   * one for 'web'.
   */
  protected readonly allowPush = this.store.selectSignal(
    UserSelectors.selectPushSetting(this.canReceivePush ? this.runtime.platform : 'web'),
  );
  protected readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);
  protected readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  /**
   * Undefined if the configuration has no `settings`. `config` then falls back to an empty object,
   * and `messageSections` to its own default.
   */
  private readonly pagesConfig = computed(() => this.saleschannelConfig().APP_CONFIG.pages.settings);
  protected readonly config = computed(() => this.pagesConfig()?.notifications ?? {});
  /**
   * Recomputed when either the user's settings or the configuration change, so a saved change
   * reaches the toggles by itself.
   */
  protected readonly messageSections = computed(() =>
    messageSections(this.privacySettings(), this.pagesConfig()),
  );

  constructor() {
    addIcons({ alertCircleOutline });
  }

  protected updatePushNotifications(allow: boolean): void {
    // Not a profile action like the updates below: the provider takes care of this switch, and the
    // page doesn't wait for it.
    void this.notificationsProvider.updatePushSettings(allow);
  }

  /**
   * Sends the one setting that was moved, by the action for its channel. Push for service messages
   * set to `false` becomes `updatePushSettings({ serviceMessagesSettingPush: false })`, and the
   * other settings aren't mentioned.
   */
  protected updateMessages({ channel, setting }: MessageToggle, value: boolean): void {
    // `MessageSetting` includes `operationalMessagesSettingMail`, which is no field of
    // `PrivacySettings`. It should not get here, as `messageSections` always marks its toggle as
    // disabled.
    const privacySettings = { [setting]: value };
    if (channel === 'push') this.updatePushSettings(privacySettings);
    else this.updateEmailSettings(privacySettings);
  }

  /**
   * Takes a part of the settings: a caller passes only what is to change.
   */
  protected updatePushSettings(privacySettings: Partial<PrivacySettings>): void {
    this.store.dispatch(ProfileActions.updatePushSettings({ privacySettings }));
  }

  protected updateEmailSettings(privacySettings: Partial<PrivacySettings>): void {
    this.store.dispatch(ProfileActions.updateEmailSettings({ privacySettings }));
  }

  /** Before unsubscribing, the user is told what the newsletter is about. */
  protected async updateNewsletter(sendNewsletter: boolean): Promise<void> {
    const question = deactivationQuestion('user.notifications.newsletter.description');
    // The order matters: subscribing skips the question, and `confirm` is called only for
    // unsubscribing. If the user declines, nothing is dispatched and the store keeps the
    // subscription.
    if (sendNewsletter || (await this.alerts.confirm(question))) this.updateEmailSettings({ sendNewsletter });
  }

  protected openPrivacySettings(): void {
    // Goes one level up from this page's route, so the privacy settings have to be its sibling.
    void this.navController.navigateForward(['../privacy-settings'], { relativeTo: this.route });
  }
}
