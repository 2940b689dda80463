import { inject, Injectable } from '@angular/core';
import type { CanActivate } from '@angular/router';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { of, switchMap, take } from 'rxjs';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { LoginService } from './login.service';

/** Lets signed-in users pass and asks everybody else to sign in first. */
@Injectable({ providedIn: 'root' })
export class AuthGuard implements CanActivate {
  private readonly store = inject(Store);
  private readonly loginService = inject(LoginService);

  canActivate(): Observable<boolean> {
    return this.store.select(AuthSelectors.authenticated).pipe(
      take(1),
      switchMap((authenticated) => (authenticated ? of(true) : this.loginService.loginWithModal())),
    );
  }
}
