import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { SupportFormPrefill, User } from '@app/core/records';
import { createUuid, ZendeskSupportFormType } from '@app/core/records';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DebounceClickDirective } from '@app/shared/directives/debounce-click.directive';
import { DynamicFormsModule } from '@app/shared/forms/dynamic-forms/dynamic-forms.module';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { focusInvalidField, focusInvalidFieldLater } from '@app/shared/forms/validate-form';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { showToast } from '@app/store/overlays/toast.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { knownCustomerValues, readCustomerFields } from '../customer-values';
import { breaksPasswordRules, passwordRules } from '../password-rules';

const NAME_RULES = [Validators.required, Validators.minLength(2)];

/** Customers change their name, e-mail address and password here, and what else their edition asks of them. */
@Component({
  selector: 'qz-profile',
  imports: [
    DebounceClickDirective,
    DynamicFormsModule,
    FormInputComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonSpinner,
    SubmitAtTouchDirective,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './profile.page.html',
  styleUrl: './profile.page.css',
})
export class ProfilePage {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly openModal = injectOpenModal();
  private readonly translate = inject(TranslateService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  protected readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly updatingProfile = this.store.selectSignal(UserSelectors.updatingProfile);
  protected readonly hidePasswordChange = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.profile?.hidePasswordChange,
  );
  protected readonly canRequestNameChange = computed(() => {
    const { forms, SUBDOMAIN } = this.saleschannelConfig().ZENDESK ?? {};
    return this.user()?.nameReadOnly && SUBDOMAIN && forms?.includes(ZendeskSupportFormType.GeneralRequest);
  });

  protected readonly formId = `profile-form-${createUuid()}`;
  /** Filled once: what the user types is not overwritten when the stored profile changes. */
  protected readonly form = createForm(this.user(), passwordRules(this.saleschannelConfig()));
  /** Whether there is a field for the first name. One that appeared later would be empty, and be saved so. */
  protected readonly hasFirstname = !!this.user()?.firstname;
  protected readonly fields = ownFields(this.user());
  protected readonly customerValues = knownCustomerValues(this.fields, this.user());
  /** The fields that the stored profile has filled in. Formly adds the defaults of other fields later. */
  private filledIn = storedFields({ ...this.form.controls.profileForm.controls, ...this.customerValues });
  private savedAt = 0;

  private readonly password = this.form.controls.profileForm.controls.password;
  protected readonly isPasswordRefused = toSignal(
    this.password.valueChanges.pipe(map(() => breaksPasswordRules(this.password))),
  );

  protected save(): void {
    if (this.updatingProfile()) return;
    // Closes the keyboard, and lets the field show its error.
    (document.activeElement as HTMLElement | null)?.blur();
    if (this.form.invalid) {
      this.showErrors();
    } else if (this.form.pristine) {
      // The second tap may find the form saved by the first.
      if (Date.now() - this.savedAt < DOUBLE_TAP_MS) return;
      this.store.dispatch(
        AlertActions.create({ options: { message: 'user.profile.alert.no-changes', buttons: ['Ok'] } }),
      );
    } else {
      void this.updateProfile();
    }
  }

  protected requestNameChange(): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('../zendesk-support-form/zendesk-support-form.component'))
        .ZendeskSupportFormComponent,
      componentProps: {
        prefill: this.translate.instant('support-form.name-change-request.prefill') as SupportFormPrefill,
        hiddenFields: ['name', 'email', 'subject'],
        supportFormType: ZendeskSupportFormType.NameChangeRequest,
      },
    }));
  }

  private showErrors(): void {
    this.form.markAllAsTouched();
    if (this.form.controls.profileForm.valid) focusInvalidField('formly-form');
    else focusInvalidFieldLater('form qz-form-input');
  }

  /** `ProfileEffects` shows an alert on a failure; the form can then be sent again. */
  private async updateProfile(): Promise<void> {
    const { updateProfile, updateProfileSuccess, updateProfileError } = ProfileActions;
    const { profileForm, jsonForm } = this.form.controls;
    const { password, ...profile } = profileForm.getRawValue();
    const user = { ...profile, password: null, ...this.customerValues, ...(password && { password }) };
    // A country that the form preselects is no address yet.
    if (!this.filledIn.includes('address') && !jsonForm.get('address')?.dirty) delete user.address;
    const unchanged = this.filledIn.filter((name) => !(jsonForm.get(name) ?? profileForm.get(name))?.dirty);
    const sent = JSON.stringify(this.form.getRawValue());
    const change = updateProfile({ user, unchanged });
    const answer = await this.ask(change, [updateProfileSuccess, updateProfileError]);
    if (answer?.type !== updateProfileSuccess.type) return;
    this.savedAt = Date.now();
    this.filledIn = storedFields(user);
    // What has been typed since then is a change again.
    if (JSON.stringify(this.form.getRawValue()) === sent) this.form.markAsPristine();
    // Otherwise the next save would send the password again.
    if (this.password.value === password) this.password.reset();
    this.store.dispatch(showToast('user.profile.toast.success'));
  }
}

/** All but a password, which no profile tells. */
const storedFields = (user: object): string[] => Object.keys(user).filter((name) => name !== 'password');

function createForm(user: Partial<User> = {}, rules: ValidatorFn[]) {
  const { email = '', firstname = '', lastname = '', nameReadOnly: disabled = false } = user;
  return new FormGroup({
    profileForm: new FormGroup({
      // A user without a first name sees no field for it, and could not mend an error there.
      firstname: control({ value: firstname, disabled }, firstname ? NAME_RULES : []),
      lastname: control({ value: lastname, disabled }, NAME_RULES),
      email: control(email, [Validators.required, Validators.email]),
      password: control('', rules),
    }),
    jsonForm: new FormGroup({}),
  });
}

/** The edition's own fields without the fixed ones. Twice on a page, a field's old value would replace the new one. */
function ownFields({ firstname, requiredCustomerValues }: Partial<User> = {}): FormlyFieldConfig[] {
  const fixed = ['lastname', 'email', firstname ? 'firstname' : ''];
  const fields = readCustomerFields(requiredCustomerValues?.form) ?? [];
  return fields.filter(({ key }) => !fixed.includes(String(key)));
}

const control = (state: string | { value: string; disabled: boolean }, validators: ValidatorFn[]) =>
  new FormControl(state, { nonNullable: true, validators });
