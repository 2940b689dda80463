/*
 * Reads the consent and the sign-in state from the store and sends changes back as actions,
 * keeping no copy of them. Deleting the account takes two steps: the first action opens an alert,
 * and only the handler of its confirming button dispatches the second, which asks for the
 * deletion.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectText } from '@app/core/overlays/inject-text';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';

/** The consent to tracking, and the deletion of the account. */
@Component({
  selector: 'qz-user-privacy-settings',
  imports: [
    AsyncToggleComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './user-privacy-settings.page.html',
})
export class UserPrivacySettingsPage {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly userEmail = this.store.selectSignal(AuthSelectors.selectUserEmail);

  /**
   * Falls back to an empty object, so that the options can be read even if the configuration has
   * no `settings` or no `privacy`.
   */
  protected readonly config = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.settings?.privacy ?? {},
  );
  protected readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);
  protected readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  protected updateTracking(allowTracking: boolean): void {
    // Only asks for the change; `privacySettings` shows it once the store has it.
    this.store.dispatch(ProfileActions.updateTracking({ allowTracking }));
  }

  /** Has the e-mail address typed in first, so that no slip of the finger deletes an account. */
  protected deleteUserAccount(): void {
    // Read when the alert is created, so the message and the comparison use the same address even
    // if the store changes while the alert is open.
    const email = this.userEmail() ?? '';
    const texts = 'user.user-account.delete.popup.';
    const confirm = ({ email: typed }: { email: string }): boolean => {
      const isConfirmed = !!typed && typed.toLowerCase() === email.toLowerCase();
      if (isConfirmed) this.store.dispatch(AuthActions.deleteUserAccount());
      // Ionic keeps an alert open when a button's handler returns `false`, so the user can correct
      // the address; `true` lets it close.
      return isConfirmed;
    };
    // The handler travels inside the action and gets the typed values by the names of the inputs,
    // so the input's name 'email' has to match the property that `confirm` reads.
    this.store.dispatch(
      AlertActions.create({
        options: {
          header: `${texts}title`,
          subHeader: `${texts}subHeader`,
          message: this.text(`${texts}message`, { email }),
          inputs: [{ name: 'email', type: 'email', placeholder: this.text('auth.email') }],
          buttons: [
            { text: this.text(`${texts}no`), role: 'cancel' },
            { text: this.text(`${texts}yes`), role: 'destructive', handler: confirm },
          ],
        },
      }),
    );
  }
}
