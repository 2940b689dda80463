import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { OperatorFunction } from 'rxjs';
import { filter, from, map, of, switchMap } from 'rxjs';
import { rollbar } from '@app/core/errors/rollbar';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { showToast } from '@app/store/overlays/toast.actions';

/** Lets the user sign in on the spot. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly modalController = injectModalController();
  private readonly rollbar = inject(rollbar);
  private readonly store = inject(Store);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  /** The answer of the modal that is open. */
  private answer?: Promise<boolean>;

  /** Tells whether the user has signed in. Calls made while the modal is open share its answer. */
  loginWithModal(): Promise<boolean> {
    this.answer ??= this.openModal()
      .catch((error: unknown) => this.sayUnavailable(error))
      .finally(() => (this.answer = undefined));
    return this.answer;
  }

  /**
   * Lets a value pass once the user is signed in, and drops it if they would rather not. Only the latest value waits for
   * the modal.
   */
  checkAuthentication<T>(): OperatorFunction<T, { payload: T; justLoggedIn: boolean }> {
    return switchMap((payload) =>
      this.authenticated()
        ? of({ payload, justLoggedIn: false })
        : from(this.loginWithModal()).pipe(
            filter(Boolean),
            map((justLoggedIn) => ({ payload, justLoggedIn })),
          ),
    );
  }

  /** Without a network the modal's code can't be fetched. The caller then gets "not signed in". */
  private sayUnavailable(error: unknown): boolean {
    this.rollbar.warning('The login could not be opened.', error);
    this.store.dispatch(showToast('loading.failed'));
    return false;
  }

  private async openModal(): Promise<boolean> {
    const { LoginComponent } = await import('./login/login.component');
    const controller = await this.modalController();
    const modal = await controller.create({
      component: LoginComponent,
      backdropDismiss: false,
      cssClass: 'login-modal',
    });
    const { data } = await answerOf<{ authenticated: boolean }>(modal, 'onWillDismiss');
    return data?.authenticated ?? false;
  }
}
