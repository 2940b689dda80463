/*
 * Drives a two-step sign-in inside a swiper: the first form sends an e-mail address to
 * `LoginStore`, and the answer chooses which of four forms the second step shows. The submit
 * methods hand form values to the store and return nothing. Results come back as signals, which
 * the effects in the constructor turn into a slide, an alert, a move of the focus or the closing
 * of the modal. The password reset calls the auth provider itself, but shares the store's
 * `isSecondStepLoading` lock with the other second-step requests. Sliding back to the first step
 * clears the answer, so the next address starts afresh.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { HttpErrorResponse } from '@angular/common/http';
import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Platform } from '@ionic/angular/platform';
import { patchState } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { concat, finalize, ignoreElements, timer } from 'rxjs';
import { iconSource } from '@app/core/config/icon-source';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { Salutation, TokenState, User } from '@app/core/records';
import { ErrorContext, LegalTextType, TokenStates } from '@app/core/records';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { DynamicFormsModule } from '@app/shared/forms/dynamic-forms/dynamic-forms.module';
import { parseFields } from '@app/shared/forms/dynamic-forms/parse-fields';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';
import { fieldsMatch } from '@app/shared/forms/validators';
import { STEP_BY_STEP } from '@app/shared/media/swiper/step-by-step';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { GetErrorMessagePipe } from '@app/shared/pipes/get-error-message.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { AuthProvider } from '../auth.provider';
import { LegalTextService } from '../legal-text/legal-text.service';
import { guessNames } from '../name-fields/guess-names';
import { nameControls } from '../name-fields/name-controls';
import { NameFieldsComponent } from '../name-fields/name-fields.component';
import { NewPasswordComponent } from '../new-password/new-password.component';
import { passwordRules } from '../password-rules';
import { LoginStore } from './login.store';

/** Higher than that of `BackButtonService`, which would close the modal. */
const BACK_BUTTON_PRIORITY = 10;

/** A toast that asks for something takes longer to read. */
const VERIFY_TOAST_DURATION = 6000;

/**
 * The modal in which a user signs in or registers. The e-mail address comes first, and what the back end knows about it
 * decides on the second step. Closes with `{ authenticated }`.
 */
@Component({
  selector: 'qz-login',
  imports: [
    BackButtonComponent,
    DynamicFormsModule,
    DynamicHeaderDirective,
    FormInputComponent,
    GetErrorMessagePipe,
    IonButton,
    IonContent,
    IonHeader,
    IonSpinner,
    IonToggle,
    NameFieldsComponent,
    NewPasswordComponent,
    NgTemplateOutlet,
    SubmitAtTouchDirective,
    SwiperComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './login.component.html',
  styleUrls: ['../../shared/text-link.css', './login.component.css'],
  providers: [LoginStore],
  host: { '(submit)': 'leaveField()' },
})
export class LoginComponent {
  private readonly appStore = inject(Store);
  private readonly authProvider = inject(AuthProvider);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly modalController = inject(ModalController);
  private readonly alertController = inject(AlertController);
  private readonly legalTextService = inject(LegalTextService);
  /**
   * `focusStep` runs from effects and events, outside an injection context, so `afterNextRender`
   * needs the injector handed over.
   */
  private readonly injector = inject(Injector);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * Provided by this component, so its state begins and ends with one modal.
   */
  protected readonly store = inject(LoginStore);

  readonly showCloseButton = input(true);
  readonly showSkipButton = input(false);
  /**
   * Only counts where `showNewsletterOptIn` is set; otherwise `submitNamePassword` sends nothing
   * about it.
   */
  readonly newsletterOptIn = model(true);

  private readonly swiper = viewChild.required(SwiperComponent);
  private readonly stepHeading = viewChild<ElementRef<HTMLElement>>('stepHeading');

  private readonly user = this.appStore.selectSignal(AuthSelectors.selectUser);
  protected readonly authenticated = this.appStore.selectSignal(AuthSelectors.authenticated);
  private readonly verifiedEmailRequired = this.appStore.selectSignal(UserSelectors.verifiedEmailRequired);

  /**
   * Templates see only members of the class, so the enum is exposed as one.
   */
  protected readonly TokenStates = TokenStates;
  protected readonly errorContext = ErrorContext.LOGIN;
  /**
   * Must stay above the forms: their initializers call `personControls()`, which reads this field.
   * The configuration is read once, so a later change doesn't reach an open modal.
   */
  protected readonly loginPageConfig = this.saleschannelConfig().APP_CONFIG.pages.loginPage ?? {};
  protected readonly icon = iconSource(this.saleschannelConfig().APP_CONFIG.icons.login);
  protected readonly names = {
    appName: this.saleschannelConfig().AppName,
    legalName: this.saleschannelConfig().legalName,
  };
  protected readonly swiperOptions = STEP_BY_STEP;

  protected readonly emailForm = new FormGroup({ email: textControl(Validators.required, Validators.email) });
  protected readonly userExistForm = new FormGroup({
    email: knownEmail(),
    password: textControl(Validators.required),
  });
  protected readonly newUserForm = new FormGroup(this.personControls());
  /**
   * `fieldsMatch` sits on the group because it concerns two controls. `jsonForm` starts empty and
   * is replaced whenever the back end asks for a different set of fields.
   */
  protected readonly newUserPasswordForm = new FormGroup(
    {
      ...this.personControls(),
      password: this.newPassword(),
      confirmPassword: textControl(Validators.required),
      jsonForm: new FormGroup({}),
    },
    fieldsMatch('password', 'confirmPassword'),
  );
  protected readonly tokenUserForm = new FormGroup({ email: knownEmail(), password: this.newPassword() });

  /** What the edition requires beyond the fixed fields. Formly writes the values into `model`. */
  protected readonly fields = signal<FormlyFieldConfig[]>([]);
  /**
   * Replaced along with `jsonForm` when the form changes, and merged into the user on
   * registration.
   */
  protected model: Partial<User> = {};
  /**
   * The form description last handled by `hideJSONFormFields`, kept to notice when a new one
   * arrives.
   */
  private form?: string;
  protected readonly options = {};

  /** The second step, which keeps its content while it slides out of sight. */
  protected readonly step = linkedSignal<TokenState | undefined, TokenState | undefined>({
    source: this.store.tokenState,
    // `slideWillChange` sets the state to undefined on the way back; `??` then returns the former
    // value. After TOKENUSER, undefined still gives TOKENUSER until the next answer replaces it.
    // The result is undefined only before the first answer.
    computation: (tokenState, previous) => tokenState ?? previous?.value,
  });

  /**
   * Each effect tracks one signal and runs its handler in `untracked`. Otherwise signals read by
   * the handler would become triggers too: `welcome` reads the user, so a later change of the user
   * could show its toast again.
   */
  constructor() {
    // Because going back resets the state to undefined, the same answer for a second attempt
    // counts as a change and opens the step again.
    effect(() => {
      const tokenState = this.store.tokenState();
      if (tokenState) untracked(() => this.openStep(tokenState));
    });
    effect(() => {
      const error = this.store.errorResponse();
      if (error) untracked(() => this.showError(error));
    });
    // This switch happens within the second step, without a slide, so `slideWillChange` doesn't
    // move the focus here.
    effect(() => {
      if (this.store.tokenUserShowPassword()) untracked(() => this.focusStep());
    });
    // Follows the store, because a login link may sign the user in as well.
    effect(() => {
      if (this.authenticated()) untracked(() => this.welcome());
    });
    // The platform outlives this component. Without the unsubscribe below, the handler would go on
    // catching the back button after the modal has closed.
    const backButton = inject(Platform).backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () =>
      this.goBackOnDevice(),
    );
    inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
  }

  @validateForm('emailForm')
  protected submitEmail(): void {
    // The store drops further calls until the request has completed and another 500 ms have
    // passed. An answer after 300 ms thus unlocks the step at about 800 ms, while an error skips
    // the wait and unlocks at once.
    this.store.checkUserType(this.emailForm.getRawValue());
  }

  @validateForm('userExistForm')
  protected submitPassword(): void {
    // Success shows up as `authenticated` and failure as `errorResponse`, both picked up by the
    // constructor's effects. The store first waits for a settled session, and ignores the call
    // while another second-step request runs.
    this.store.login({ user: this.userExistForm.getRawValue() });
  }

  @validateForm('newUserForm')
  protected submitName(): void {
    this.store.registerSmooth({ user: toUser(this.newUserForm.getRawValue()) });
  }

  @validateForm('newUserPasswordForm')
  protected submitNamePassword(): void {
    // The raw value also holds `confirmPassword` and `jsonForm`; `toUser` picks its four fields by
    // name, so neither is sent.
    const { password, ...person } = this.newUserPasswordForm.getRawValue();
    // The order matters: fixed fields win over Formly's values of the same name. An empty
    // salutation is left out by `toUser`, so it can't overwrite one that came in through `model`.
    const user: Partial<User> = { ...this.model, ...toUser(person), password };
    // Comes after the user is put together, because it merges with the privacy settings that
    // `model` may have brought.
    if (this.loginPageConfig.showNewsletterOptIn) this.setNewsletterOptIn(user);
    this.store.register({ user });
  }

  /** The first press asks whether there is a password by now, the second one sends it. */
  protected submitToken(): void {
    // The first press skips validation on purpose of the flow: the required password is still
    // empty then and would fail. Once the flag is set, `submitTokenPassword` validates the form.
    if (this.store.tokenUserShowPassword()) this.submitTokenPassword();
    else this.store.checkUserTypeForTokenLogin(this.tokenUserForm.getRawValue());
  }

  @validateForm('tokenUserForm')
  protected submitTokenPassword(): void {
    this.store.login({ user: this.tokenUserForm.getRawValue() });
  }

  /** Closes the keyboard, and lets the field show its error. */
  protected leaveField(): void {
    // Submit events bubble up to the host, so one listener serves the forms of both steps.
    (document.activeElement as HTMLElement | null)?.blur();
  }

  protected sendPasswordReset(): void {
    if (this.store.isSecondStepLoading()) return;
    // Locks the store's second-step requests and the back button as well. `finalize` lifts the
    // lock `DOUBLE_TAP_MS` after a successful request, but at once after an error, since `concat`
    // then never starts the timer.
    patchState(this.store, { isSecondStepLoading: true });
    const request$ = this.whileLoading(
      this.authProvider.sendPasswordReset$(this.emailForm.getRawValue().email),
    );
    // The second tap may come after a quick answer, and would send a second mail.
    concat(request$, timer(DOUBLE_TAP_MS).pipe(ignoreElements()))
      .pipe(finalize(() => patchState(this.store, { isSecondStepLoading: false })))
      .subscribe({
        next: () => this.appStore.dispatch(showToast('auth.forgotpassword.success')),
        error: (error: HttpErrorResponse) => {
          // Here a 401 is taken to mean that the address is unknown, which gets its own alert.
          // Other errors go straight to `showError`, without passing through the store.
          if (error.status === 401) this.showUnknownEmail();
          else this.showError(error);
        },
      });
  }

  protected onAgb(): void {
    void this.legalTextService.open(LegalTextType.TERMS_AND_CONDITIONS);
  }

  protected onDS(): void {
    void this.legalTextService.open(LegalTextType.PRIVACY_POLICY);
  }

  /** Does nothing while a sign-in runs: a user who left then would be signed in without knowing. */
  protected handleBackButton(): void {
    if (this.store.isSecondStepLoading()) return;
    // Only slides back; the store is reset by `slideWillChange`. On the first step the modal
    // closes with `authenticated: false`.
    if (this.store.isLastStep()) this.prev();
    else this.dismiss();
  }

  /** Closes this modal, whatever else lies over it. */
  protected dismiss(authenticated = false): void {
    void this.overlay?.dismiss({ authenticated });
  }

  /**
   * Keeps the store in line with the swiper. Going back drops the answer, while `step` holds on to
   * it so that the form doesn't vanish during the slide. `tokenUserShowPassword` is cleared too,
   * so the next press for a token user asks the back end again.
   */
  protected slideWillChange(): void {
    if (this.swiper().isEnd) {
      patchState(this.store, { currentStep: 2 });
    } else {
      patchState(this.store, {
        currentStep: 1,
        tokenState: undefined,
        isSecondStepLoading: false,
        tokenUserShowPassword: false,
      });
    }
    // Has to follow the patch, because `focusField` reads `isLastStep` to choose the field.
    this.focusStep();
  }

  private focusStep(): void {
    const focus = () => {
      // The heading takes the focus first and keeps it where `focusField` finds nothing to do, as
      // on a touch device. `preventScroll` stops the browser from scrolling the element into view,
      // which could shift the slides.
      this.stepHeading()?.nativeElement.focus({ preventScroll: true });
      void this.focusField();
    };
    // Waits for the render, as the heading and fields of the new step may not be in the DOM yet.
    afterNextRender(focus, { injector: this.injector });
  }

  /** With a real keyboard the user types straight on. That of a phone would cover what the step says. */
  private async focusField(): Promise<void> {
    if (matchMedia('(pointer: coarse)').matches) return;
    // Looks for `username` on the first step and `current-password` on the second. If the step has
    // no such field, the optional calls below do nothing.
    const purpose = this.store.isLastStep() ? 'current-password' : 'username';
    const field = this.element.nativeElement.querySelector<HTMLIonInputElement>(
      `[autocomplete=${purpose}] ion-input`,
    );
    // The real input sits inside `ion-input`, which hands it out through a promise. Its text is
    // selected so that typing replaces it.
    const input = await field?.getInputElement();
    input?.focus({ preventScroll: true });
    input?.select();
  }

  private next(): void {
    this.swiper().slideNext();
  }

  private prev(): void {
    this.swiper().slidePrev();
  }

  /**
   * Fills the chosen form before sliding, so the step comes into view complete. The address is
   * taken from the first form, and `patchValue` reaches the second step's e-mail control even
   * though it is disabled.
   */
  private openStep({ tokenState, requiredCustomerValues }: TokenState): void {
    const { email } = this.emailForm.getRawValue();
    switch (tokenState) {
      case TokenStates.USEREXIST:
        this.userExistForm.patchValue({ email });
        break;
      case TokenStates.TOKENUSER:
        this.tokenUserForm.patchValue({ email });
        break;
      case TokenStates.NEWUSER:
        this.newUserForm.patchValue({ email });
        this.suggestNames(this.newUserForm.controls, email);
        break;
      case TokenStates.NEWUSER_PASSWORD:
        this.newUserPasswordForm.patchValue({ email });
        this.suggestNames(this.newUserPasswordForm.controls, email);
        this.hideJSONFormFields(requiredCustomerValues?.form);
    }
    this.next();
  }

  private suggestNames(controls: ReturnType<typeof nameControls>, email: string): void {
    if (this.loginPageConfig.populateNameFromEmail) guessNames(controls, email);
  }

  /**
   * Hides the back end's fields that this step already has: a salutation only where the edition lists any. With an
   * unreadable form, the back end's own check has to do.
   */
  private hideJSONFormFields(form?: string): void {
    // An unchanged description keeps the fields and what was typed into them. This also covers a
    // first answer without a form: both sides are undefined and `fields` stays empty.
    if (form === this.form) return;
    this.form = form;
    // What another address had to tell is neither required any more nor sent.
    this.newUserPasswordForm.setControl('jsonForm', new FormGroup({}));
    this.model = {};
    const { salutation, ...controls } = this.newUserPasswordForm.controls;
    // `asked` holds the controls that make a back-end field redundant. A field with the key
    // `firstname` gets hidden, one with a key not among the controls stays visible. With an empty
    // `salutations` list, `salutation` is missing here, so the back end's own field for it is
    // shown.
    const asked = this.loginPageConfig.salutations?.length ? { ...controls, salutation } : controls;
    try {
      // A missing form is read as an empty JSON array, so it doesn't end up in the `catch` and
      // isn't reported.
      const fields = parseFields(form || '[]');
      this.fields.set(
        fields.map((field) => (Object.hasOwn(asked, String(field.key)) ? { ...field, hide: true } : field)),
      );
    } catch (error) {
      // Without this, the fields of the previous form would remain on screen.
      this.fields.set([]);
      this.errorProvider.captureException('The form of the required customer values is unreadable.', error);
    }
  }

  /**
   * With `newsletterMappedToField` set to `news`, the choice is written to `newsMail` and
   * `newsPush`; without it, to `sendNewsletter`. The settings are copied into a new object, so
   * those in `model` stay untouched, and the choice wins over an equal key.
   */
  private setNewsletterOptIn(user: Partial<User>): void {
    const { newsletterMappedToField: setting } = this.loginPageConfig;
    const value = this.newsletterOptIn();
    user.privacySettings = {
      ...user.privacySettings,
      ...(setting ? { [`${setting}Mail`]: value, [`${setting}Push`]: value } : { sendNewsletter: value }),
    };
  }

  private welcome(): void {
    const isNew = this.store.tokenState()?.tokenState === TokenStates.NEWUSER;
    // A missing user or flag doesn't count as unconfirmed; only an explicit `false` does.
    const asksToVerify =
      !!this.verifiedEmailRequired() && (isNew || this.user()?.emailAddressConfirmed === false);
    // The key is put together from parts, such as `auth.register.toast.success.verify`, so
    // searching the code for a whole key finds nothing.
    const text = `auth.${isNew ? 'register' : 'login'}.toast.success.`;
    if (asksToVerify) this.appStore.dispatch(showToast(`${text}verify`, { duration: VERIFY_TOAST_DURATION }));
    else this.appStore.dispatch(showToast(`${text}message`));
    // Another window may have signed in for a booking, which one that goes on unseen in this window would replace.
    this.dismiss(this.store.hasSignedIn() || !document.hidden);
  }

  /** The alert gives the focus back when it closes. */
  private showError(error: HttpErrorResponse): void {
    // Started before the alert, so that the field is what the focus returns to.
    void this.focusField();
    void this.errorProvider.presentErrorAlert(error, ErrorContext.LOGIN);
  }

  private showUnknownEmail(): void {
    const options = { header: 'auth.whoops', subHeader: 'auth.unknownemail', buttons: ['OK'] };
    this.appStore.dispatch(AlertActions.create({ options }));
  }

  /** What lies over this modal, such as an alert, is closed first. */
  private async goBackOnDevice(): Promise<void> {
    // Alerts are looked for before modals. If the top one is this modal, or there is none, the
    // press counts as a press of the modal's own back button; anything else closes with the role
    // `cancel` and no data.
    const top = (await this.alertController.getTop()) ?? (await this.modalController.getTop());
    if (top && top !== this.overlay) await top.dismiss(undefined, 'cancel');
    else this.handleBackButton();
  }

  private get overlay(): HTMLIonModalElement | null {
    // Null when the component isn't inside an `ion-modal`; `dismiss` then does nothing.
    return this.element.nativeElement.closest('ion-modal');
  }

  /**
   * Builds new controls on each call, because a control can belong to only one parent and two
   * forms need this set.
   */
  private personControls() {
    return {
      email: knownEmail(),
      ...nameControls(this.loginPageConfig.salutations),
    };
  }

  private newPassword() {
    return textControl(Validators.required, ...passwordRules(this.saleschannelConfig()));
  }
}

function textControl(...validators: ValidatorFn[]) {
  // `nonNullable` keeps the type at `string` and makes a reset return to the empty text instead of
  // null.
  return new FormControl('', { nonNullable: true, validators });
}

/** Shown on the second step, where it can't be changed. */
function knownEmail() {
  // Angular leaves disabled controls out of a group's `value`, which is why the submit methods
  // read `getRawValue()`.
  return new FormControl({ value: '', disabled: true }, { nonNullable: true });
}

/**
 * The part of the raw form values that both registration forms have in common.
 */
interface Person {
  email: string;
  salutation: Salutation | '';
  firstname: string;
  lastname: string;
}

/** Leaves out the salutation when none was chosen. */
function toUser({ email, salutation, firstname, lastname }: Person): Partial<User> {
  // Spreading an empty string adds no keys, so without a choice the result has just `email`,
  // `firstname` and `lastname`.
  return { email, firstname, lastname, ...(salutation && { salutation }) };
}
