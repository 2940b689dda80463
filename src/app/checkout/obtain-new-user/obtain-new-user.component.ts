/*
 * Holds a form with a fixed address and the name fields, and emits a complete registration when it
 * is submitted. Nothing is sent from here: the parent listens to the output and makes the call.
 * The address flows one way, from the input through an effect into the form, where it can also
 * yield a guess at the names. The sales channel's configuration decides on the salutations and on
 * the guessing.
 */
import { Component, effect, inject, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { guessNames } from '@app/account/name-fields/guess-names';
import { nameControls } from '@app/account/name-fields/name-controls';
import { NameFieldsComponent } from '@app/account/name-fields/name-fields.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { OtherUserRegistration } from '@app/core/records';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';

/**
 * Shared by all instances, so that no two of them get the same form id: the first ends in 0, the
 * next in 1.
 */
let instances = 0;

/** Asks for the name of somebody who has no account yet, to open one for them. */
@Component({
  selector: 'qz-obtain-new-user',
  imports: [
    FormInputComponent,
    IonButton,
    IonSpinner,
    NameFieldsComponent,
    ReactiveFormsModule,
    SubmitAtTouchDirective,
    TranslatePipe,
  ],
  templateUrl: './obtain-new-user.component.html',
  styleUrl: '../obtain-other-user/slide.css',
})
export class ObtainNewUserComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /**
   * Read once, because the controls are built from it; a later change of the configuration doesn't
   * reach the form.
   */
  private readonly loginPage = this.saleschannelConfig().APP_CONFIG.pages.loginPage;

  readonly email = input('');
  readonly showLoading = input(false);
  readonly qzClick = output<OtherUserRegistration>();

  protected readonly ID = `obtain-new-user-form-${instances++}`;
  protected readonly form = new FormGroup({
    email: new FormControl({ value: '', disabled: true }, { nonNullable: true }),
    ...nameControls(this.loginPage?.salutations),
  });

  constructor() {
    // An effect, since a bound input has no value yet in the constructor and the address may
    // change later.
    effect(() => {
      const email = this.email();
      this.form.controls.email.setValue(email);
      if (this.loginPage?.populateNameFromEmail) guessNames(this.form.controls, email);
    });
  }

  @validateForm()
  protected register(): void {
    // The raw value includes the disabled address, which form.value would leave out. A salutation
    // that wasn't chosen becomes undefined and so is missing from the JSON.
    const { salutation, ...person } = this.form.getRawValue();
    this.qzClick.emit({
      ...person,
      salutation: salutation || undefined,
      currentSalesChannelKey: this.saleschannelConfig().SALESCHANNEL,
    });
  }
}
