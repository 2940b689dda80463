/*
 * Asks for the state of the account at a tap and lets the answer choose between two overlays: a
 * modal for choosing a password or an alert for confirming. Both are opened by dispatching an
 * action to the store. Here, the sign-out itself is dispatched only by the confirming button of
 * the alert. The subscription to the request is kept, so that further taps can be ignored while it
 * is running.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { injectText } from '@app/core/overlays/inject-text';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { TokenState } from '@app/core/records';
import { TokenStates } from '@app/core/records';
import { injectWhileHere } from '@app/core/routing/while-here';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { AuthProvider } from '../../auth.provider';

/** The sign-out button of the user tab. */
@Component({
  selector: 'qz-user-account-overview',
  imports: [IonItem, IonLabel, IonList, TranslatePipe],
  template: `
    <ion-list>
      <ion-item lines="none">
        <ion-label>
          <h2>{{ 'user.user-account.title' | translate }}</h2>
        </ion-label>
      </ion-item>
      <ion-item button detail (click)="logout()">
        <ion-label>{{ 'user.user-account.logout' | translate }}</ion-label>
      </ion-item>
    </ion-list>
  `,
})
export class UserAccountOverviewComponent {
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly authProvider = inject(AuthProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly whileHere = injectWhileHere();
  private readonly email = this.store.selectSignal(AuthSelectors.selectUserEmail);

  private request?: Subscription;

  /** A user without a password is asked to choose one. Everybody else only confirms, also when the request fails. */
  protected logout(): void {
    // RxJS marks a subscription as closed once it has completed or failed. So a tap during a
    // request does nothing, while a tap after it asks again.
    if (this.request && !this.request.closed) return;
    // The address is read at the tap and not at creation, so a change in the store counts.
    const state$ = this.authProvider.getCurrentUserState$(this.email() ?? '');
    this.request = this.whileHere(this.whileLoading(state$)).subscribe({
      next: (state) => (lacksPassword(state) ? this.showPrompt() : this.showConfirm()),
      error: (error: HttpErrorResponse) => {
        // On a 409 the interceptor has already signed the user out.
        if (error.status !== 409) this.showConfirm();
      },
    });
  }

  /**
   * The dynamic import keeps the prompt out of this component's static imports; the action can be
   * dispatched only after the class has arrived.
   */
  private async showPrompt(): Promise<void> {
    const { LogoutPasswordPromptComponent } =
      await import('../../logout-password-prompt/logout-password-prompt.component');
    this.store.dispatch(ModalActions.create({ options: { component: LogoutPasswordPromptComponent } }));
  }

  private showConfirm(): void {
    const texts = 'auth.logout.popup.confirm.';
    // Header and message go into the action as keys, while the button labels pass through
    // this.text first. For example, 'no' is looked up as auth.logout.popup.confirm.no.
    const text = (key: string) => this.text(texts + key);
    // The cancelling button has no handler and so dispatches nothing. The spec finds the
    // confirming button by its place at the end, so the order matters.
    const options = {
      header: `${texts}title`,
      message: `${texts}message`,
      buttons: [
        { text: text('no'), role: 'cancel' },
        { text: text('yes'), handler: () => this.store.dispatch(AuthActions.logout()) },
      ],
    };
    this.store.dispatch(AlertActions.create({ options }));
  }
}

/**
 * A missing answer gives false, as does a state other than these two, so that logout falls back to
 * the confirmation.
 */
function lacksPassword(state?: TokenState): boolean {
  return state?.tokenState === TokenStates.TOKENUSER || state?.tokenState === TokenStates.SOCIALNETWORKUSER;
}
