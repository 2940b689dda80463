import { Component, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { PrivacySettings } from '@app/core/records';
import { CloseButtonComponent } from '@app/shared/components/close-button/close-button.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { hasAlertConsent } from './has-alert-consent';

/** Collects the consent without which no alert would ever reach the user. */
@Component({
  selector: 'qz-performance-alert-privacy-modal',
  imports: [
    AsyncToggleComponent,
    CloseButtonComponent,
    FooterComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonToolbar,
    TranslatePipe,
  ],
  templateUrl: './performance-alert-privacy-modal.component.html',
  styleUrls: ['../../account/settings-list.css', './performance-alert-privacy-modal.component.css'],
})
export class PerformanceAlertPrivacyModalComponent {
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly alertController = inject(AlertController);
  private readonly modalController = inject(ModalController);

  protected readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);

  protected updateTracking(allowTracking: boolean): void {
    this.store.dispatch(ProfileActions.updateTracking({ allowTracking }));
  }

  protected updateEmailSettings(marketingMessagesSettingMail: boolean): void {
    const privacySettings: Partial<PrivacySettings> = { marketingMessagesSettingMail };
    this.store.dispatch(ProfileActions.updateEmailSettings({ privacySettings }));
  }

  protected updatePushSettings(marketingMessagesSettingPush: boolean): void {
    const privacySettings: Partial<PrivacySettings> = { marketingMessagesSettingPush };
    this.store.dispatch(ProfileActions.updatePushSettings({ privacySettings }));
  }

  protected async continue(): Promise<void> {
    if (hasAlertConsent(this.privacySettings())) this.dismiss({ canContinue: true });
    else if (await this.wantsNoAlerts()) this.dismiss();
  }

  protected dismiss(data?: { canContinue: true }): void {
    void this.modalController.dismiss(data);
  }

  private async wantsNoAlerts(): Promise<boolean> {
    const text = (key: string) => this.translate.instant(key) as string;
    const alert = await this.alertController.create({
      header: text('performance.performance-alerts.permissions.alert.header'),
      message: text('performance.performance-alerts.permissions.alert.message'),
      buttons: [
        { text: text('button.cancel'), role: 'cancel' },
        { text: text('performance.performance-alerts.permissions.alert.reject'), role: 'confirm' },
      ],
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'confirm';
  }
}
