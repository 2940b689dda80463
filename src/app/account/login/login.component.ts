import { Component, effect, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { ModalController } from '@app/core/overlays/modal-controller';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { User } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { validateForm } from '@app/shared/forms/validate-form';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { RecommendationsActions } from '@app/store/recommendations/recommendations.actions';
import { AuthProvider } from '../auth.provider';

/** The modal in which a user signs in. It closes with `{ authenticated: true }`, or without data. */
@Component({
  selector: 'qz-login',
  imports: [
    BackButtonComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonToolbar,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './login.component.html',
})
export class LoginComponent {
  private readonly store = inject(Store);
  private readonly authProvider = inject(AuthProvider);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly modalController = inject(ModalController);

  protected readonly form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly isLoading = signal(false);

  constructor() {
    // A login link from an e-mail may sign the user in as well.
    const authenticated = this.store.selectSignal(AuthSelectors.authenticated);
    effect(() => {
      if (authenticated()) void this.modalController.dismiss({ authenticated: true });
    });
  }

  @validateForm()
  protected signIn(): void {
    this.isLoading.set(true);
    this.authProvider
      .login$(this.form.getRawValue())
      .pipe(finalize(() => this.isLoading.set(false)))
      .subscribe({
        next: (user) => this.enterAccount(user),
        error: (error: unknown) => this.errorProvider.presentErrorAlert(error, ErrorContext.LOGIN),
      });
  }

  private enterAccount(user: User): void {
    this.store.dispatch(AuthActions.persistLogin({ user }));
    this.store.dispatch(AuthActions.loginExistingUserSuccess({ user }));
    this.store.dispatch(AuthActions.resetAfterAuth());
    this.store.dispatch(MessagesActions.restartPolling());
    this.store.dispatch(RecommendationsActions.restartPolling());
  }
}
