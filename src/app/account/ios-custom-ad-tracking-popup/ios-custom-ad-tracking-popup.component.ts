/*
 * Puts the phone's tracking question behind a button and saves the outcome in the user's privacy
 * settings. A tap runs `requestTracking`, which gets a plain yes or no from `isAllowed`,
 * dispatches it and then closes the modal.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import { TrackingConsentPort, TrackingStatus } from '@app/core/platform/tracking-consent.port';
import { ProfileActions } from '@app/store/user/profile.actions';

/** Explains tracking before iOS asks for the permission, which it does only once. */
@Component({
  selector: 'qz-ios-custom-ad-tracking-popup',
  imports: [IonButton, IonContent, IonHeader, IonToolbar, TranslatePipe],
  template: `
    <ion-header class="ion-no-border"><ion-toolbar /></ion-header>
    <ion-content class="ion-padding-horizontal">
      <h1>{{ 'ad-tracking.title' | translate }}</h1>
      <p>{{ 'ad-tracking.text' | translate }}</p>
      <ion-button expand="block" (click)="requestTracking()">{{ 'button.continue' | translate }}</ion-button>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0 0 32px;
      line-height: 1.5;
    }
  `,
})
export class IosCustomAdTrackingPopupComponent {
  private readonly store = inject(Store);
  private readonly trackingConsent = inject(TrackingConsentPort);
  private readonly modalController = inject(ModalController);
  private readonly rollbar = inject(rollbar);

  private answered = false;

  protected async requestTracking(): Promise<void> {
    if (this.answered) return;
    // Set before the first `await`, so a second tap while the phone's question is open does
    // nothing. It is never reset, as one answer is all the popup is for.
    this.answered = true;
    const allowTracking = await this.isAllowed();
    this.store.dispatch(ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking } }));
    // The setting is already dispatched here, so a modal that can't be closed any more is no
    // reason to fail.
    await this.modalController.dismiss().catch(() => undefined);
  }

  private async isAllowed(): Promise<boolean> {
    // A phone without this question gives no consent, so `false` is saved without asking.
    if (!this.trackingConsent.isAvailable()) return false;
    try {
      return (await this.trackingConsent.request()) === TrackingStatus.Authorised;
    } catch (error) {
      // A failed request is reported and then counts as a refusal. Tracking needs an explicit yes.
      this.rollbar.error(error);
      return false;
    }
  }
}
