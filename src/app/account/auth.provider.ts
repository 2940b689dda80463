import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { catchError, EMPTY, map, of } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { isRejected, isUnknown } from '@app/core/errors/error.provider';
import type { CallOptions } from '@app/core/http/api';
import { Api } from '@app/core/http/api';
import { DevicePort } from '@app/core/platform/device.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { ContextInfo, CookieRequest, Cookies, CookieSession, TokenState, User } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { unlessDone } from '@app/core/streams';

/** Every browser gives this description, so that all of them count as one device. */
const BROWSER = {
  device_model: 'testmodel',
  device_platform: 'testplatform',
  device_uuid: 'testuuid',
  device_version: 'testversion',
  navigator_userAgent:
    'Mozilla/5.0 (Linux; Android 4.4.2; Nexus 4 Build/KOT49H) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/58.0.3029.110 Mobile Safari/537.36',
  location_protocol: 'http:',
  window_innerHeight: 640,
  window_innerWidth: 384,
  locale_preferredlanguage: 'de',
};

/** What is remembered of the last e-mail address that was entered to sign in. */
interface TokenData extends Partial<TokenState> {
  email?: string;
}

/** The back end's calls about accounts and sessions. Failures are left to the caller. */
@Injectable({ providedIn: 'root' })
export class AuthProvider {
  private readonly api = inject(Api);
  private readonly storage = inject(StorageService);
  private readonly device = inject(DevicePort);
  private readonly runtime = inject(RUNTIME);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /** The e-mail address whose sign-in or registration has got no answer. */
  private unanswered?: string;

  /** Describes the device for the back end. */
  async collectContextInfo(): Promise<ContextInfo> {
    const { SALESCHANNEL: salesChannel, VERSION } = this.saleschannelConfig();
    if (!this.runtime.isNative) return { ...BROWSER, salesChannel };

    const [{ model, platform, osVersion }, deviceId] = await Promise.all([
      this.device.getInfo(),
      this.device.getId(),
    ]);
    return {
      device_model: model,
      device_platform: platform,
      device_uuid: deviceId,
      device_version: osVersion,
      navigator_userAgent: navigator.userAgent,
      location_protocol: location.protocol,
      window_innerHeight: innerHeight,
      window_innerWidth: innerWidth,
      locale_preferredlanguage: globalThis.__localeId__ ?? '',
      salesChannel,
      appContainerVersion: toVersionNumber(VERSION),
    };
  }

  /** Obtains the session that belongs to the cookies, or a new one. */
  requestCookies$(contextInfos: ContextInfo, cookies: Cookies): Observable<CookieSession> {
    const body: CookieRequest = {
      contextInfos,
      cookies,
      timeZoneId: Intl.DateTimeFormat().resolvedOptions().timeZone,
      salesChannel: this.api.channel,
    };
    return this.api
      .post<CookieSession>('/cookie', body, { type: 'cookie' })
      .pipe(map((session) => ({ ...session, cookies: session.cookies ?? cookies })));
  }

  /**
   * Asks how the owner of an e-mail address signs in. The back end mails a login link to a customer without a password.
   */
  checkUserType$(email: string): Observable<TokenState> {
    return this.askForUserState('/user/checkusertype', email, { changes: true });
  }

  /** Like `checkUserType$`, but the back end sends no link. */
  getCurrentUserState$(email: string): Observable<TokenState> {
    return this.askForUserState('/user/currentuserstate', email);
  }

  login$({ email, password }: { email: string; password: string }): Observable<User> {
    const body = { email, password, currentSalesChannelKey: this.api.channel };
    return this.api.post<User>('/login', body, { type: 'user' }).pipe(this.unlessSignedIn(email));
  }

  /** Signs in with the two halves of a login link's token. */
  tokenLogin$(secureToken: string, clientToken: string, email: string): Observable<User> {
    const body = {
      currentSalesChannelKey: this.api.channel,
      secureToken,
      clientToken,
      existentUserMail: email,
    };
    return this.api
      .post<User>('/login/smoothlogin', body, { type: 'tokenstate' })
      .pipe(unlessDone(() => this.findCustomer$(email)));
  }

  sendPasswordReset$(email: string): Observable<unknown> {
    const body = { email, currentSalesChannelKey: this.api.channel };
    return this.api.post('/login/sendpasswordreset', body, { unread: true, type: 'user' });
  }

  register$(user: Partial<User>): Observable<User> {
    return this.createAccount('/register', user);
  }

  /** Registers somebody who will sign in by link, without a password. */
  registerSmooth$(user: Partial<User>): Observable<User> {
    return this.createAccount('/register/registersmooth', user);
  }

  /** Gives a password to a customer who has signed in by link so far. */
  registerTokenUser$(user: Partial<User>): Observable<unknown> {
    return this.api.post('/register/registertokenuser', this.toRegistration(user), {
      unread: true,
      type: 'user',
    });
  }

  /** Ends the session on the back end. */
  deleteCookieOnServer$(): Observable<unknown> {
    return this.api.get('/logout', { unread: true, type: 'user', changes: true });
  }

  deleteUserAccount$(): Observable<unknown> {
    const isGone$ = this.api.get('/customer/profile', { type: 'customer' }).pipe(
      map(() => false),
      catchError(({ status }: HttpErrorResponse) => of(status === 401)),
    );
    // A refusal stays a failure: once the session has ended, the question below would find no account either. But an account
    // that isn't there any more may have been deleted by a call whose answer got lost.
    return this.api
      .delete('/customer/profile', { unread: true })
      .pipe(unlessDone((failure) => (isRejected(failure) && !isUnknown(failure) ? EMPTY : isGone$)));
  }

  /** Has the back end refresh what it holds about the customer. */
  customerSync$(): Observable<unknown> {
    return this.api.post('/customer/sync', null, { unread: true, withChannel: true });
  }

  async persistUserToStorage(user: User): Promise<User> {
    await this.storage.set(StorageKey.KEY_USER, JSON.stringify(user));
    return user;
  }

  /** Kept until a login link arrives, so that the app knows the one it has asked for. */
  async saveTokenData({ clientToken, email, tokenState }: TokenData): Promise<void> {
    if (clientToken) await this.storage.set(StorageKey.KEY_TOKEN_CLIENT_TOKEN, clientToken);
    if (email) await this.storage.set(StorageKey.KEY_TOKEN_EMAIL, email);
    if (tokenState) await this.storage.set(StorageKey.KEY_TOKEN_STATE, tokenState);
  }

  capitalizeFirstLetter(text?: string | null): string {
    return text ? text.charAt(0).toUpperCase() + text.slice(1) : '';
  }

  private askForUserState(path: string, email: string, options?: CallOptions): Observable<TokenState> {
    const params = { email, salesChannel: this.api.channel };
    return this.api.get<TokenState>(path, { params, ...options });
  }

  private createAccount(path: string, user: Partial<User>): Observable<User> {
    const body = { ...this.toRegistration(user), locale: globalThis.__localeId__ };
    return this.api.post<User>(path, body, { type: 'user' }).pipe(this.unlessSignedIn(user.email));
  }

  /**
   * Once an answer has got lost, the next try may be refused because the first one has succeeded. Only then is the back
   * end asked who is signed in: that question may end a visitor's session.
   */
  private unlessSignedIn(email?: string): MonoTypeOperatorFunction<User> {
    return unlessDone((failure) => {
      if (!isRejected(failure)) this.unanswered = email;
      return email && this.unanswered === email ? this.findCustomer$(email) : EMPTY;
    });
  }

  /** The session's customer, if the e-mail address is theirs: a sign-in counts even if its answer got lost. */
  private findCustomer$(email = ''): Observable<User | undefined> {
    return this.api
      .get<User>('/customer/profile', { type: 'customer' })
      .pipe(
        map((user) =>
          user.email?.toLowerCase() === email.toLowerCase() ? { ...user, authenticated: true } : undefined,
        ),
      );
  }

  private toRegistration(user: Partial<User>) {
    return {
      ...user,
      firstname: this.capitalizeFirstLetter(user.firstname),
      lastname: this.capitalizeFirstLetter(user.lastname),
      currentSalesChannelKey: this.api.channel,
    };
  }
}

/** "2024.12.3.4" becomes 2024012003, so that versions compare as numbers. */
function toVersionNumber(version: string): number {
  const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number);
  return major * 1_000_000 + minor * 1_000 + patch;
}
