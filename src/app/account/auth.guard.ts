import { inject, Injectable } from '@angular/core';
import type { CanActivate } from '@angular/router';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { defer, merge, NEVER, of, switchMap, take, timer } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { LoginService } from './login.service';

/** Most sessions answer sooner; an overlay would only flash up. */
const SHORT_WAIT_MS = 500;

/**
 * Lets signed-in users pass and asks everybody else to sign in first. At the start, only the session can say that
 * somebody is signed in of whom this device doesn't know.
 */
@Injectable({ providedIn: 'root' })
export class AuthGuard implements CanActivate {
  private readonly session = inject(SessionStatus);
  private readonly loginService = inject(LoginService);
  private readonly whileLoading = injectWhileLoading();
  private readonly alerts = inject(AlertService);
  private readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);

  canActivate(): Observable<boolean> {
    return defer(() => (this.authenticated() ? of(true) : this.waitForSession())).pipe(
      switchMap(() => (this.authenticated() ? of(true) : this.askToSignIn())),
    );
  }

  /** Lets open alerts be read first, as about a broken login link. A sign-in in another window counts, too. */
  private async askToSignIn(): Promise<boolean> {
    await this.alerts.allClosed();
    return (await this.loginService.loginWithModal()) || this.authenticated() === true;
  }

  private waitForSession(): Observable<unknown> {
    const overlay$ = timer(SHORT_WAIT_MS).pipe(switchMap(() => this.whileLoading(NEVER)));
    return merge(this.session.settled$, overlay$).pipe(take(1));
  }
}
