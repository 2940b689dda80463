/*
 * Shows the privacy settings from the store and lets the user change them one by one, each change
 * going out as an action of its own. Leaving by the continue button checks the settings as they
 * are at that moment. The modal closes with data only if they amount to a consent, and whoever
 * opened it takes a close without data as a refusal.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService } from '@app/core/overlays/alert.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { PrivacySettings } from '@app/core/records';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { hasAlertConsent } from './has-alert-consent';

/** Collects the consent without which no alert would ever reach the user. */
@Component({
  selector: 'qz-performance-alert-privacy-modal',
  imports: [
    AsyncToggleComponent,
    FooterComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './performance-alert-privacy-modal.component.html',
})
export class PerformanceAlertPrivacyModalComponent {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertService);
  private readonly modalController = inject(ModalController);

  protected readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);

  protected updateTracking(allowTracking: boolean): void {
    this.store.dispatch(ProfileActions.updateTracking({ allowTracking }));
  }

  protected updateEmailSettings(marketingMessagesSettingMail: boolean): void {
    // Only the mail setting is named, so that the action says nothing about push, which has its
    // own action below.
    const privacySettings: Partial<PrivacySettings> = { marketingMessagesSettingMail };
    this.store.dispatch(ProfileActions.updateEmailSettings({ privacySettings }));
  }

  protected updatePushSettings(marketingMessagesSettingPush: boolean): void {
    const privacySettings: Partial<PrivacySettings> = { marketingMessagesSettingPush };
    this.store.dispatch(ProfileActions.updatePushSettings({ privacySettings }));
  }

  /**
   * There are three ways on: with the consent the modal closes and reports it, without it the user
   * is asked whether to do without alerts, and if they don't confirm that, the modal stays open
   * for another try.
   */
  protected async continue(): Promise<void> {
    if (hasAlertConsent(this.privacySettings())) this.dismiss({ canContinue: true });
    else if (await this.wantsNoAlerts()) this.dismiss();
  }

  /**
   * The parameter's type allows true only, so a refusal can't be reported as data; it is the
   * absence of data.
   */
  protected dismiss(data?: { canContinue: true }): void {
    void this.modalController.dismiss(data);
  }

  /**
   * Resolves to true when the user confirms that they want no alerts. The texts are passed as
   * translation keys.
   */
  private wantsNoAlerts(): Promise<boolean> {
    const texts = 'performance.performance-alerts.permissions.alert.';
    return this.alerts.confirm({
      header: `${texts}header`,
      message: `${texts}message`,
      no: 'button.cancel',
      yes: `${texts}reject`,
    });
  }
}
