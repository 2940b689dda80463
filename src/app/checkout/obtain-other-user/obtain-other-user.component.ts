import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Platform } from '@ionic/angular/platform';
import { tapResponse } from '@ngrx/operators';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { concat, finalize, map, Subject, takeUntil, timer } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { OtherUserRegistration, OtherUserTypeInfo, User } from '@app/core/records';
import { ErrorContext, TokenStates } from '@app/core/records';
import { unlessDone } from '@app/core/streams';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';
import { STEP_BY_STEP } from '@app/shared/media/swiper/step-by-step';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { ObtainNewUserComponent } from '../obtain-new-user/obtain-new-user.component';
import { ObtainUserExistsExternalComponent } from '../obtain-user-exists-external/obtain-user-exists-external.component';
import { ObtainUserExistsComponent } from '../obtain-user-exists/obtain-user-exists.component';
import { PermissionService } from '../permission.service';

/** What the modal closes with, unless the user would rather not name anybody. */
export interface ObtainedUser {
  /** The user takes the ticket. */
  addCurrentUser?: true;
  email?: string;
  /** Missing for somebody who was registered just now. */
  hasPermission?: boolean;
  /** Has given the permission before. */
  permitter?: User;
  /** Was registered just now. */
  user?: User;
}

/** Higher than that of the page below. */
const BACK_BUTTON_PRIORITY = 10;

/** How long the first slide stays busy after the answer, while the second one comes in. */
const SLIDE_DURATION = 500;

/**
 * The modal in which customers name somebody else, by their e-mail address. What the back end knows about it decides on
 * the second slide.
 */
@Component({
  selector: 'qz-obtain-other-user',
  imports: [
    BackButtonComponent,
    DynamicHeaderDirective,
    FormInputComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonSpinner,
    ObtainNewUserComponent,
    ObtainUserExistsComponent,
    ObtainUserExistsExternalComponent,
    ReactiveFormsModule,
    SubmitAtTouchDirective,
    SwiperComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './obtain-other-user.component.html',
  styleUrls: ['./slide.css', './obtain-other-user.component.css'],
  host: { '(submit)': 'leaveField()' },
})
export class ObtainOtherUserComponent {
  private readonly permissionService = inject(PermissionService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly injector = inject(Injector);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly canAddCurrentUser = input(false);

  private readonly swiper = viewChild.required(SwiperComponent);

  protected readonly TokenStates = TokenStates;
  protected readonly swiperOptions = STEP_BY_STEP;
  protected readonly emailForm = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
  });

  /** Whom the second slide is about. The address in the field may have changed since the question. */
  protected readonly person = signal<{ email: string; info: OtherUserTypeInfo } | undefined>(undefined);
  protected readonly isOnLastSlide = signal(false);
  protected readonly isChecking = signal(false);
  protected readonly isSending = signal(false);

  /** The user goes back or closes the modal, and no answer counts any more. */
  private readonly leave$ = new Subject<void>();

  constructor() {
    const backButton = inject(Platform).backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () =>
      this.goBack(),
    );
    inject(DestroyRef).onDestroy(() => {
      backButton.unsubscribe();
      this.leave$.next();
    });
    // Else Ionic would close the modal at the phone's back button, whichever slide it shows.
    afterNextRender(() => {
      if (this.overlay) this.overlay.backdropDismiss = false;
    });
  }

  @validateForm('emailForm')
  protected submitEmail(): void {
    if (this.isChecking()) return;
    this.isChecking.set(true);
    const { email } = this.emailForm.getRawValue();
    concat(
      this.permissionService.checkOtherUserType$(email).pipe(
        tapResponse({
          next: (info) => this.followAnswer(email, info),
          error: (error) => this.showError(error),
        }),
      ),
      timer(SLIDE_DURATION),
    )
      .pipe(
        takeUntil(this.leave$),
        finalize(() => this.isChecking.set(false)),
      )
      .subscribe();
  }

  protected requestPermission(email: string): void {
    this.send(this.permissionService.request$(email), () => ({ email, hasPermission: false }));
  }

  protected register(registration: OtherUserRegistration): void {
    const registered$ = this.permissionService
      .registerUser$(registration)
      .pipe(unlessDone(() => this.findRegistered$(registration)));
    this.send(registered$, ({ user }) => ({ user, email: user.email }));
  }

  /** Closes the keyboard, and lets the field show its error. */
  protected leaveField(): void {
    (document.activeElement as HTMLElement | null)?.blur();
  }

  protected goBack(): void {
    if (!this.isOnLastSlide()) {
      this.dismiss();
      return;
    }
    this.leave$.next();
    this.isSending.set(false);
    this.swiper().slidePrev();
  }

  /** Closes this modal, whatever else lies over it. */
  protected dismiss(result?: ObtainedUser): void {
    this.leave$.next();
    void this.overlay?.dismiss(result);
  }

  protected slideWillChange(): void {
    this.isOnLastSlide.set(this.swiper().isEnd);
    if (!this.isOnLastSlide()) return;
    const focusHeading = () =>
      this.element.nativeElement
        .querySelector<HTMLElement>('section:not([inert]) h1')
        ?.focus({ preventScroll: true });
    afterNextRender(focusHeading, { injector: this.injector });
  }

  private followAnswer(email: string, info: OtherUserTypeInfo): void {
    const { status, hasPermission, user } = info;
    if (status !== TokenStates.NEWUSER && hasPermission) {
      this.dismiss({ email: user?.email, hasPermission, permitter: user });
    } else {
      this.person.set({ email, info });
      this.swiper().slideNext();
    }
  }

  private findRegistered$({ email }: OtherUserRegistration): Observable<{ user: User } | undefined> {
    return this.permissionService
      .checkOtherUserType$(email)
      .pipe(map(({ hasPermission, user }) => (hasPermission && user ? { user } : undefined)));
  }

  /** Once this has succeeded the slide stays busy, so that nothing is sent again while the modal closes. */
  private send<Answer>(request$: Observable<Answer>, toResult: (answer: Answer) => ObtainedUser): void {
    if (this.isSending()) return;
    this.isSending.set(true);
    request$.pipe(map(toResult), takeUntil(this.leave$)).subscribe({
      next: (result) => this.dismiss(result),
      error: (error) => {
        this.isSending.set(false);
        this.showError(error);
      },
    });
  }

  private showError(error: unknown): void {
    void this.errorProvider.presentErrorAlert(error, ErrorContext.GENERIC);
  }

  private get overlay(): HTMLIonModalElement | null {
    return this.element.nativeElement.closest('ion-modal');
  }
}
