/*
 * Turns the customer's choice into the notification setting and closes the popup. A "yes" goes
 * through the phone's permission request first, and only a granted permission switches push
 * messages on. A refusal or a failed request is stored as "off", so the popup closes in those
 * cases, too.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, close } from 'ionicons/icons';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import { PushNotificationsPort } from '@app/core/platform/push-notifications.port';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { ProfileActions } from '@app/store/user/profile.actions';

/** Explains push messages before the phone asks for the permission, which it does only once. */
@Component({
  selector: 'qz-custom-push-popup',
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonToolbar,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './custom-push-popup.component.html',
  styleUrl: './custom-push-popup.component.css',
})
export class CustomPushPopupComponent {
  private readonly store = inject(Store);
  private readonly pushNotifications = inject(PushNotificationsPort);
  private readonly modalController = inject(ModalController);
  private readonly rollbar = inject(rollbar);

  protected readonly reasons = ['1', '2', '3'];

  /**
   * Never reset, so one instance of the popup gives one answer.
   */
  private answered = false;

  constructor() {
    addIcons({ checkmarkCircle, close });
  }

  protected async answer(wantsPush: boolean): Promise<void> {
    if (this.answered) return;
    // Set before the first `await`. Otherwise a second tap during the permission request would get
    // past the check, ask again and dispatch twice.
    this.answered = true;
    // A "no" ends the expression at once, so the phone isn't asked and can still be asked another
    // time.
    const allowPush = wantsPush && (await this.requestPermission());
    this.store.dispatch(ProfileActions.changeNotificationSettings({ allowPush }));
    await this.modalController.dismiss();
  }

  private async requestPermission(): Promise<boolean> {
    try {
      return (await this.pushNotifications.requestPermissions()) === 'granted';
    } catch (error) {
      // Reported and then treated like a refusal. If the error went on to `answer`, neither the
      // dispatch nor the dismissal would happen.
      this.rollbar.error(error);
      return false;
    }
  }
}
