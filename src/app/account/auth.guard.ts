import { inject, Injectable } from '@angular/core';
import type { CanActivate } from '@angular/router';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { defer, of, switchMap } from 'rxjs';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { LoginService } from './login.service';

/**
 * Lets signed-in users pass and asks everybody else to sign in first. At the start, only the session can say that
 * somebody is signed in of whom this device doesn't know.
 */
@Injectable({ providedIn: 'root' })
export class AuthGuard implements CanActivate {
  private readonly session = inject(SessionStatus);
  private readonly loginService = inject(LoginService);
  private readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);

  canActivate(): Observable<boolean> {
    return defer(() => (this.authenticated() ? of(true) : this.session.settled$)).pipe(
      switchMap(() => (this.authenticated() ? of(true) : this.loginService.loginWithModal())),
    );
  }
}
