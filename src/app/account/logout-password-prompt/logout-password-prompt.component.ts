/*
 * Offers a form for a new password and sends it to the store with the names and email address of
 * the current user. Its two controls carry the names that `NewPasswordComponent` looks up in the
 * form around it. Submitting only dispatches an action: the component doesn't wait for an answer,
 * and closing the modal is a separate step.
 */
import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ModalController } from '@app/core/overlays/modal-controller';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';
import { fieldsMatch } from '@app/shared/forms/validators';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { NewPasswordComponent } from '../new-password/new-password.component';
import { passwordRules } from '../password-rules';

/**
 * Counts across all instances, so that no two share an `ID`: the first gets 0, the second 1.
 */
let instances = 0;

/** Has customers without a password choose one before they sign out, as it lets them back in. */
@Component({
  selector: 'qz-logout-password-prompt',
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonToolbar,
    NewPasswordComponent,
    ReactiveFormsModule,
    SubmitAtTouchDirective,
    TranslatePipe,
  ],
  templateUrl: './logout-password-prompt.component.html',
  styleUrl: './logout-password-prompt.component.css',
})
export class LogoutPasswordPromptComponent {
  private readonly store = inject(Store);
  private readonly modalController = inject(ModalController);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  protected readonly ID = instances++;
  protected readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly appName = computed(() => this.saleschannelConfig().AppName);

  /**
   * The password rules are read from the configuration once, when the form is built, whereas
   * `appName` follows later changes. `fieldsMatch` sits on the group because it has to see both
   * controls.
   */
  protected readonly profileForm = new FormGroup(
    {
      password: new FormControl('', {
        nonNullable: true,
        validators: [Validators.required, ...passwordRules(this.saleschannelConfig())],
      }),
      confirmPassword: new FormControl('', { nonNullable: true, validators: Validators.required }),
    },
    fieldsMatch('password', 'confirmPassword'),
  );

  /** The app signs out once the password is set. */
  @validateForm('profileForm')
  protected setPassword(): void {
    // Without a user in the store, or with a field undefined, empty strings are sent: a user with
    // only the first name "Ida" gives "Ida", "" and "".
    const { firstname = '', lastname = '', email = '' } = this.user() ?? {};
    const { password } = this.profileForm.getRawValue();
    this.store.dispatch(AuthActions.registerTokenUser({ user: { firstname, lastname, email, password } }));
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}
