/*
 * Drives the login modal in a real browser, from the email address to the answer that
 * `loginWithModal` gives its caller. `open` sets up the app and opens the modal, `enterEmail` gets
 * past the first step, and `request` and `refuse` answer the calls to the back end. What the user
 * is told is read from two places: toasts and some alerts from the recorded actions, error dialogs
 * from the page. Backend and action list are set anew by each `open`, so the helpers work only
 * after it.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Actions, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { closeOverlays } from '@app/core/overlays/close-overlays';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { TokenState } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { MessagesActions } from '@app/store/messages/messages.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { pressBack } from '@testing/page-life';
import { tap } from '@testing/tap';
import { waitFor } from '@testing/wait';
import { LoginService } from '../login.service';

/**
 * The names are guessed from this address: "anna" gives Anna, "meier" gives Meier, and the third
 * part is ignored.
 */
const email = 'anna.meier.privat@example.test';
/**
 * The unconfirmed address matters only together with `verifiedEmailRequired`. Then the success
 * toast ends in "verify", otherwise in "message".
 */
const customer = { id: 7, authenticated: true, emailAddressConfirmed: false };

const field = (name: string) => page.getByRole('textbox', { name });
/**
 * Without `exact`, a name would also match longer ones that contain it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

describe('LoginComponent', () => {
  let backend: HttpTestingController;
  let actions: Action[];
  // Shared by all tests, so `beforeEach` has to clear its calls.
  const loading = { present: vi.fn(() => Promise.resolve()), dismiss: vi.fn(() => Promise.resolve()) };

  /** The texts of the toasts and alerts that were asked for. */
  const told = () =>
    actions.flatMap((action) => {
      // An alert may have only a sub-header, which then stands in for the message. Actions of
      // other types add nothing, so an empty list means that nobody was told anything through the
      // store.
      const { type, options } = action as Action & { options?: { message?: string; subHeader?: string } };
      return type === ToastActions.create.type || type === AlertActions.create.type
        ? [options?.message ?? options?.subHeader]
        : [];
    });
  /** The one request that is on its way to an address. */
  const request = async (path: string) => {
    const calls = await waitFor(() => {
      // `match` also takes the requests it finds off the open list, so the next call for the same
      // path waits for a new one. Comparing the end keeps "/login" apart from
      // "/login/sendpasswordreset".
      const found = backend.match(({ url }) => url.endsWith(path));
      // The failing expectation is what makes `waitFor` try again until the request has been sent.
      expect(found).not.toEqual([]);
      return found;
    });
    // Two requests at once mean that a tap was handled twice.
    expect(calls).toHaveLength(1);
    return calls[0];
  };
  const refuse = async (path: string, status: number, errorStatusLabel = '') =>
    (await request(path)).flush({ errorStatusLabel }, { status, statusText: 'Refused' });

  // Returns the pending answer of the modal, which settles only when the modal closes. A test must
  // therefore keep the promise and work through the steps before it awaits it.
  function open({ loginPage = {}, verifiedEmailRequired = false } = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              pages: { loginPage: { populateNameFromEmail: true, ...loginPage } },
            },
          },
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        { provide: LoadingProvider, useValue: loading },
      ],
    });
    backend = TestBed.inject(HttpTestingController);
    actions = recordActions();
    // Whether an address must be confirmed comes with the session, so the store has to know it
    // before the modal opens.
    TestBed.inject(Store).dispatch(
      AuthActions.requestCookiesSuccess({ cookies: {}, config: { verifiedEmailRequired } }),
    );
    return TestBed.inject(LoginService).loginWithModal();
  }

  // The token state decides which step follows: USEREXIST asks for the password, NEWUSER for
  // names, NEWUSER_PASSWORD for names and a new password, and TOKENUSER offers the login by link.
  async function enterEmail(answer: TokenState, address = email) {
    await field('auth.email *').fill(address);
    await button('button.continue').click();
    (await request('/user/checkusertype')).flush(answer);
  }

  beforeEach(() => {
    vi.clearAllMocks();
  });

  it('signs in with the password, after saying what was wrong before', async () => {
    const answer = open({ verifiedEmailRequired: true });
    await field('auth.email *').fill(email);
    await button('button.continue').click();
    // A failed check has to leave the user on the first step, with the focus back in the field
    // once the dialog is closed.
    await refuse('/user/checkusertype', 500);
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
    await expect.element(field('auth.email *')).toHaveFocus();
    await enterEmail({ tokenState: 'USEREXIST' });
    await expect.element(field('auth.password *')).toHaveFocus();
    // The keyboard types into whatever has the focus, so this relies on the line before.
    await userEvent.keyboard('wrong{Enter}');
    await refuse('/login', 401, 'UNAUTHORIZED');
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();

    await expect.element(field('auth.password *')).toHaveFocus();
    // The wrong password must be gone or selected by now, since the body below holds "secret"
    // alone.
    await userEvent.keyboard('secret{Enter}');
    const login = await request('/login');
    expect(login.request.body).toEqual({ email, password: 'secret', currentSalesChannelKey: 'lk' });
    login.flush(customer);

    expect(await answer).toBe(true);
    // The two errors were dialogs on the page and aren't in this list.
    expect(told()).toEqual(['auth.login.toast.success.verify']);
  });

  it.each([
    { window: 'seen', hidden: false },
    { window: 'hidden', hidden: true },
  ])('closes in a $window window when another one has signed in', async ({ hidden }) => {
    const visibility = vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden);
    // Restores the property even if an expectation fails, so that later tests don't run in a
    // hidden window.
    onTestFinished(() => visibility.mockRestore());
    const answer = open();
    await expect.element(field('auth.email *')).toBeVisible();
    // The login reaches the store without any request from this modal, as it does when it happens
    // in another window.
    TestBed.inject(Store).dispatch(AuthActions.persistLogin({ user: customer }));

    // What has asked for the login goes on only where it is seen.
    expect(await answer).toBe(!hidden);
  });

  it('asks for a session when there is none, and signs in once it is there', async () => {
    const answer = open();
    const session = TestBed.inject(SessionStatus);
    session.request.set('failed');
    // Plays the part of whatever requests a session: as soon as the component asks for one, the
    // request counts as running.
    TestBed.inject<Actions<Action>>(Actions)
      .pipe(ofType(AuthActions.requestCookies))
      .subscribe(() => session.request.set('running'));
    await enterEmail({ tokenState: 'USEREXIST' });
    await field('auth.password *').fill('secret');
    await button('button.login').click();
    await waitFor(() => expect(session.isRequested()).toBe(true));
    // The session fails once. The user is told, and the next tap has to ask for a session again.
    session.request.set('failed');
    await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
    await button('button.login').click();
    await waitFor(() => expect(session.isRequested()).toBe(true));
    // The login must wait until the session request is over.
    backend.expectNone(({ url }) => url.endsWith('/login'));

    // Nobody taps again from here on. The login that was waiting has to go out by itself.
    session.request.set('none');
    // The answer may come while the app is in the background.
    const visibility = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    onTestFinished(() => visibility.mockRestore());
    (await request('/login')).flush(customer);
    // The window is hidden, yet the answer is `true`, because the login was made in this modal and
    // not in another window.
    expect(await answer).toBe(true);
  });

  it("signs in although the browser's back button closes the modal meanwhile", async () => {
    const answer = open();
    await enterEmail({ tokenState: 'USEREXIST' });
    await field('auth.password *').fill('secret');
    await button('button.login').click();
    const login = await request('/login');
    // Closes the modal while the login is still on its way. The caller is told "not signed in" at
    // once.
    closeOverlays();
    expect(await answer).toBe(false);
    await waitFor(() => expect(document.querySelector('qz-login')).toBeNull());

    login.flush(customer);
    // The request outlives the component. If it were cancelled with it, the back end would have a
    // session that the app knows nothing of.
    expect(actions).toContainEqual(AuthActions.persistLogin({ user: customer }));
  });

  it('registers with a name alone, and sends no consent that was not asked for', async () => {
    const answer = open({ loginPage: { showNewsletterOptIn: true }, verifiedEmailRequired: true });
    await enterEmail({ tokenState: 'NEWUSER' });
    await button('button.register').click();
    const registration = await request('/register/registersmooth');
    // The newsletter option is switched on, but this short form has no switch for it. So no
    // `privacySettings` may be sent, not even a refusal.
    expect(registration.request.body).toEqual({
      email,
      firstname: 'Anna',
      lastname: 'Meier',
      currentSalesChannelKey: 'lk',
    });
    registration.flush(customer);

    expect(await answer).toBe(true);
    expect(told()).toEqual(['auth.register.toast.success.verify']);
    // The messages so far were for somebody else.
    expect(actions).toContainEqual(MessagesActions.restartPolling());
  });

  it('registers with a password and with what else the edition requires', async () => {
    const answer = open({
      loginPage: { showNewsletterOptIn: true, newsletterMappedToField: 'marketingMessagesSetting' },
    });
    // This edition doesn't ask for a salutation by itself.
    const definitions = ['firstname', 'salutation', 'phone'].map((key) => ({
      key,
      type: 'input',
      defaultValue: '1',
      props: { label: key, required: true },
    }));
    // The form's definition arrives as JSON text along with the token state. Each field in it has
    // the default "1".
    await enterEmail({
      tokenState: 'NEWUSER_PASSWORD',
      requiredCustomerValues: { title: 'For your tickets', form: JSON.stringify(definitions) },
    });
    await expect.element(field('phone')).toBeVisible();
    expect(field('firstname').elements()).toEqual([]);

    // One pair of values triggers both messages: "secret" misses the criteria, and "Secret01"
    // differs from it.
    await field('auth.password *').fill('secret');
    await field('auth.confirmpassword *').fill('Secret01');
    await expect.element(page.getByText('auth.not-fulfilling-password-criteria')).toBeVisible();
    await expect.element(page.getByText('auth.not-same-password')).toBeVisible();
    // The field starts with its default, so it has to be cleared before the message for a required
    // field can appear.
    await field('phone').clear();
    await button('button.register').click();
    await expect.element(page.getByText('dynamic-form.required')).toBeVisible();

    await field('auth.password *').fill('Secret01');
    await field('phone').fill('0123');
    await button('button.register').click();
    const registration = await request('/register');
    // The first name is the guessed Anna and not the default "1", while the untouched salutation
    // is sent with its default. The newsletter switch starts on, and the mapped field name turns
    // it into one setting for mail and one for push.
    expect(registration.request.body).toEqual({
      email,
      firstname: 'Anna',
      lastname: 'Meier',
      password: 'Secret01',
      salutation: '1',
      phone: '0123',
      privacySettings: { marketingMessagesSettingMail: true, marketingMessagesSettingPush: true },
      currentSalesChannelKey: 'lk',
    });
    registration.flush(customer);

    expect(await answer).toBe(true);
    expect(told()).toEqual(['auth.login.toast.success.message']);
  });

  it.each(['NEWUSER', 'NEWUSER_PASSWORD'] as const)(
    'guesses the names anew for another address, but for those that were typed: %s',
    async (tokenState) => {
      void open();
      await enterEmail({ tokenState });
      await field('auth.firstname *').fill('');
      // Typed by hand, so it has to survive the change of address, although the second address
      // would give Meyer. The guessed Anna gives way to Jana.
      await field('auth.lastname *').fill('Maier');
      await button('button.back').click();
      await enterEmail({ tokenState }, 'jana.meyer@example.test');
      await expect.element(field('auth.firstname *')).toHaveValue('Jana');
      await expect.element(field('auth.lastname *')).toHaveValue('Maier');
    },
  );

  it('neither requires nor sends what only a former address had to tell', async () => {
    void open();
    const form = JSON.stringify([{ key: 'phone', type: 'input', props: { label: 'phone', required: true } }]);
    await enterEmail({ tokenState: 'NEWUSER_PASSWORD', requiredCustomerValues: { title: '', form } });
    // The value is entered first, so that the test would notice if it were kept along with the
    // field.
    await field('phone').fill('0123');
    await button('button.back').click();
    // The second address requires nothing extra. A phone field left behind would block the
    // registration or end up in its body.
    await enterEmail({ tokenState: 'NEWUSER_PASSWORD' });
    await field('auth.password *').fill('Secret01');
    await field('auth.confirmpassword *').fill('Secret01');
    await button('button.register').click();
    expect((await request('/register')).request.body).not.toHaveProperty('phone');
  });

  it('enters a new account though the answer got lost, and none that belongs to somebody else', async () => {
    const answer = open();
    await enterEmail({ tokenState: 'NEWUSER' });
    await button('button.register').click();
    // No attempt has got lost so far, so this refusal is taken at its word and nothing more is
    // asked.
    await refuse('/register/registersmooth', 400, 'EMAIL_IN_USE');
    const tryAgain = async () => {
      await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
      await button('button.register').click();
    };
    await tryAgain();
    // A broken connection leaves open whether the account was created. The profile can tell, but
    // here it shows another address, so the user must not be let in.
    (await request('/register/registersmooth')).error(new ProgressEvent('error'));
    // Not asked after the refusal: a visitor's session may end with this question.
    (await request('/customer/profile')).flush({ id: 3, email: 'somebody@else.example' });

    await tryAgain();
    // The same refusal as the first, but now an earlier attempt may have created the account. The
    // profile has the address that was entered, so the user is signed in.
    await refuse('/register/registersmooth', 400, 'EMAIL_IN_USE');
    (await request('/customer/profile')).flush({ ...customer, email });
    expect(await answer).toBe(true);
  });

  it.each([
    { field: undefined, privacySettings: { sendNewsletter: false } },
    {
      field: 'marketingMessagesSetting',
      privacySettings: { marketingMessagesSettingMail: false, marketingMessagesSettingPush: false },
    },
  ])('sends a refused newsletter as $privacySettings', async (row) => {
    // Without a mapped field the choice is sent as `sendNewsletter`. With one, it becomes two
    // settings, with "Mail" and "Push" added to the name.
    void open({ loginPage: { showNewsletterOptIn: true, newsletterMappedToField: row.field } });
    await enterEmail({ tokenState: 'NEWUSER_PASSWORD' });
    await field('auth.password *').fill('Secret01');
    await field('auth.confirmpassword *').fill('Secret01');
    // One click refuses, as the switch starts on.
    await page.getByRole('switch', { name: 'auth.newsletterOptIn' }).click();
    await button('button.register').click();

    expect((await request('/register')).request.body).toMatchObject({ privacySettings: row.privacySettings });
  });

  it('asks who signs in by link for a password once there is one, at one request a tap', async () => {
    const answer = open();
    // The first step is out of sight, but has a "continue" button too once its spinner has gone.
    const tapLast = (name: string) => tap(button(name).last().element() as HTMLElement);
    await enterEmail({ tokenState: 'TOKENUSER' });
    // The first tap learns that there is still no password, so the user is told and stays on this
    // step. The second learns that there is one, which leads to the password field.
    for (const tokenState of ['TOKENUSER', 'USEREXIST']) {
      await expect.element(button('auth.tokenlogin.loginpw')).toBeEnabled();
      expect(field('auth.newpassword *').elements()).toEqual([]);
      tapLast('auth.tokenlogin.loginpw');
      // `request` fails if it finds more than one call, so each round also checks that a tap asks
      // only once.
      (await request('/user/currentuserstate')).flush({ tokenState });
    }
    expect(told()).toEqual(['auth.tokenlogin.popup.nopw.message']);

    await expect.element(field('auth.newpassword *')).toHaveFocus();
    // The field has the focus, so Enter is enough to sign in with the new password.
    await userEvent.keyboard('Secret01{Enter}');
    (await request('/login')).flush(customer);
    expect(await answer).toBe(true);
  });

  it.each(['before', 'while'])('closes for a user who signs in elsewhere %s it is open', async (moment) => {
    const answer = open();
    // In the "before" row the login is stored while the modal is still being opened. The component
    // must look at the state it finds and not only at later changes.
    if (moment === 'while') await enterEmail({ tokenState: 'TOKENUSER' });
    TestBed.inject(Store).dispatch(AuthActions.persistLogin({ user: customer }));

    expect(await answer).toBe(true);
    expect(told()).toEqual(['auth.login.toast.success.message']);
  });

  it('goes back one thing at a time with the button of the phone', async () => {
    const answer = open();
    await enterEmail({ tokenState: 'USEREXIST' });
    await field('auth.password *').fill('wrong');
    await button('button.login').click();
    await refuse('/login', 401, 'UNAUTHORIZED');
    await expect.element(page.getByRole('alertdialog')).toBeVisible();

    // The alert lies on top, so it goes first. The password below must keep its value, which shows
    // that only one thing was closed.
    pressBack();
    await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument();
    await expect.element(field('auth.password *')).toHaveValue('wrong');

    // With no alert left, the same button leads from the password back to the address, which is
    // still filled in.
    pressBack();
    await expect.element(field('auth.email *')).toHaveValue(email);
    await enterEmail({ tokenState: 'NEWUSER' });
    await expect.element(button('button.register')).toBeVisible();

    pressBack();
    await expect.element(button('button.continue')).toBeEnabled();
    // On the first step there is nothing left to go back to, so the modal closes and the caller
    // gets `false`.
    pressBack();
    expect(await answer).toBe(false);
  });

  it.each([
    { status: 200, texts: ['auth.forgotpassword.success'] },
    { status: 401, texts: ['auth.unknownemail'] },
    { status: 500, texts: [], alerts: 1 },
  ])('says how the password reset went: $status', async ({ status, texts, alerts = 0 }) => {
    void open();
    await enterEmail({ tokenState: 'USEREXIST' });
    await button('auth.forgotpassword.noproblem').click();
    const reset = await request('/login/sendpasswordreset');
    // The loading overlay has to stay until the answer is there.
    expect(loading.dismiss).not.toHaveBeenCalled();
    reset.flush('', { status, statusText: 'Answer' });

    // The overlay must go away after failures too, or it would keep covering the modal.
    expect(loading.dismiss).toHaveBeenCalledOnce();
    // Success and an unknown address are told through the store. A 500 shows up as a dialog on the
    // page instead, so its list is empty.
    expect(told()).toEqual(texts);
    await expect.poll(() => page.getByRole('alertdialog').elements()).toHaveLength(alerts);
  });

  it('sends one mail for a double tap, however quick the answer is', async () => {
    void open();
    await enterEmail({ tokenState: 'USEREXIST' });
    const forgotten = button('auth.forgotpassword.noproblem');
    await forgotten.click();
    const reset = await request('/login/sendpasswordreset');
    // Only intervals are faked and stand still from here on. Timeouts run as usual, so rendering
    // and waiting still work.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    reset.flush('');
    // Lets the component render its state after the answer, which is the moment in which a second
    // tap could slip through.
    await TestBed.inject(ApplicationRef).whenStable();

    // A plain DOM click happens at once, whereas the locator's click would first wait for a button
    // that can be clicked.
    (forgotten.element() as HTMLElement).click();
    backend.expectNone(({ url }) => url.endsWith('/login/sendpasswordreset'));
  });
});
