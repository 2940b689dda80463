/*
 * Drives the whole dialog in a browser, from the first slide to the value the modal closes with,
 * while the tests play the back end. The answer to the lookup of an address decides where the
 * dialog goes next: it closes, or it moves on to a second slide for a member, a newcomer or
 * somebody who can't be asked. Tests call open() first, because it configures the modules and sets
 * the backend on which the other helpers rely. What it returns is called last, to wait for the
 * result.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { OtherUserTypeInfo } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { pressBack } from '@testing/page-life';
import type { TestConfig } from '@testing/saleschannel-config';
import { waitFor } from '@testing/wait';
import type { ObtainedUser } from './obtain-other-user.component';
import { ObtainOtherUserComponent } from './obtain-other-user.component';

/**
 * The plus sign has to survive the query string, and the first part yields the guess "Anna" that
 * the registration test expects.
 */
const email = 'anna.meier.privat+oper@example.test';
const anna = { id: 7, email };
/**
 * The basic answer to a lookup. Tests spread it and change just the fields that matter to them.
 */
const newcomer: OtherUserTypeInfo = {
  status: 'NEWUSER',
  hasPermission: false,
  permissionRequestPossible: true,
};
/**
 * Has an account but hasn't given the permission, so the dialog goes on to the slide that asks for
 * it.
 */
const member: OtherUserTypeInfo = { ...newcomer, status: 'TOKENUSER', user: anna };
/**
 * The page shows translation keys instead of texts, so the tests look for the keys.
 */
const text = (key: string) => `package.select-people.modal.${key}`;

const field = (name: string) => page.getByRole('textbox', { name });
/**
 * Exact, because a name would otherwise also match when it merely contains the text.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const alert = page.getByRole('alertdialog');

describe('ObtainOtherUserComponent', () => {
  let backend: HttpTestingController;

  async function open({
    canAddCurrentUser = false,
    config,
  }: { canAddCurrentUser?: boolean; config?: TestConfig } = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: { APP_CONFIG: { pages: { loginPage: { populateNameFromEmail: true } } }, ...config },
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
      ],
    });
    backend = TestBed.inject(HttpTestingController);
    const modal = await TestBed.inject(ModalController).create({
      component: ObtainOtherUserComponent,
      componentProps: { canAddCurrentUser },
    });
    // Requested before the modal is presented, so that even an immediate dismissal is noticed.
    const dismissal = modal.onDidDismiss<ObtainedUser>();
    await modal.present();
    // Wrapped in a function on purpose. If open() returned the promise itself, awaiting open()
    // would also wait for the modal to close, and no test could act in between.
    return async () => (await dismissal).data;
  }

  /** The one request that is on its way to an address. */
  const request = (path: string) =>
    waitFor<TestRequest>(() => backend.expectOne(({ url }) => url.endsWith(path)));

  // Takes the dialog through its first slide, up to the answer about the address.
  async function enterEmail(answer: OtherUserTypeInfo, address = email) {
    await field('auth.email *').fill(address);
    await button('button.continue').click();
    (await request('/user/checkotherusertype')).flush(answer);
  }

  it('closes at once with somebody who has given the permission', async () => {
    const result = await open();
    await field('auth.email *').fill(email);
    await button('button.continue').click();
    const check = await request('/user/checkotherusertype');
    // An unescaped plus in a query is commonly read as a space, and the lookup would then be about
    // another address.
    expect(check.request.urlWithParams).toContain('privat%2Boper');
    check.flush({ ...member, hasPermission: true });

    expect(await result()).toEqual({ email, hasPermission: true, permitter: anna });
  });

  it('asks a member for the permission, once for two taps', async () => {
    const result = await open();
    await enterEmail(member);
    // The first tap sets isSending, so send() ignores the second. Two requests would make
    // expectOne fail.
    await button(text('button.request')).dblClick();
    (await request('/permission/request')).flush('');

    expect(await result()).toEqual({ email, hasPermission: false });
  });

  it.each([
    { salutations: [], chosen: {} },
    { salutations: ['MX'] as const, chosen: { salutation: 'MX' } },
  ])('registers somebody new, with a salutation out of $salutations', async ({ salutations, chosen }) => {
    // Repeats populateNameFromEmail because open() merges shallowly: this APP_CONFIG replaces the
    // default one as a whole.
    const loginPage = { populateNameFromEmail: true, salutations: [...salutations] };
    const result = await open({ config: { APP_CONFIG: { pages: { loginPage } } } });
    await enterEmail(newcomer);
    // One letter is too short, so the form shows its error and nothing may be sent.
    await field('auth.lastname *').fill('M');
    await button(text('button.create')).click();
    await expect.element(page.getByText('form.lastname.minlength')).toBeVisible();
    backend.expectNone(({ url }) => url.endsWith('/register/otheruser'));

    await field('auth.lastname *').fill('Maier');
    if (salutations.length) {
      await userEvent.click(document.querySelector('ion-select')!);
      await page.getByRole('radio', { name: 'auth.salutation.options.MX' }).click();
      await button('OK').click();
    }
    await button(text('button.create')).click();
    // This answer contains no user, so the lookup is asked whether the registration was made after
    // all. It still reports a newcomer, which makes the attempt a failure with an alert.
    (await request('/register/otheruser')).flush(null);
    (await request('/user/checkotherusertype')).flush(newcomer);
    await alert.getByRole('button', { name: 'OK' }).click();
    // The failure has reset isSending, and the form still holds its values, so the same button
    // sends them again.
    await button(text('button.create')).click();
    const registration = await request('/register/otheruser');
    // The first name comes from the address and the last name from the field. Without salutations
    // an undefined one would pass too, as toEqual ignores such keys.
    expect(registration.request.body).toEqual({
      email,
      firstname: 'Anna',
      lastname: 'Maier',
      currentSalesChannelKey: 'lk',
      ...chosen,
    });
    registration.flush({ user: anna });

    expect(await result()).toEqual({ email, user: anna });
  });

  it('finds somebody who was registered although the answer got lost', async () => {
    const result = await open();
    await enterEmail(newcomer);
    await button(text('button.create')).click();
    (await request('/register/otheruser')).error(new ProgressEvent('timeout'));
    // findRegistered$() takes a user with the permission as proof that the registration went
    // through.
    (await request('/user/checkotherusertype')).flush({ ...member, hasPermission: true });

    // The result equals that of an ordinary registration, without the hasPermission and permitter
    // that a member found on the first slide would bring.
    expect(await result()).toEqual({ email, user: anna });
  });

  it('has nothing to offer for somebody who has never signed in to the app', async () => {
    const result = await open();
    // Differs from the newcomer who can be registered in this one flag, and the slide then offers
    // no more than to close.
    await enterEmail({ ...newcomer, permissionRequestPossible: false });
    await button('button.close').click();

    expect(await result()).toBeUndefined();
  });

  it('lets the user take the ticket', async () => {
    const result = await open({ canAddCurrentUser: true });
    // Needs no address, and so no lookup either.
    await button('cart-configuration.user.addmyself').click();

    expect(await result()).toEqual({ addCurrentUser: true });
  });

  it('goes back with the button of the phone, keeps the name that was typed and ignores what was under way', async () => {
    const result = await open();
    await enterEmail(newcomer);
    await field('auth.lastname *').fill('Maier');
    await button(text('button.create')).click();
    // Left unanswered, so that going back has something to cancel.
    const registration = await request('/register/otheruser');

    // On the second slide this only returns to the first one; the modal stays open.
    pressBack();
    await enterEmail(newcomer, 'jana.meyer@example.test');
    // goBack() emits on leave$, which unsubscribes from the request and thereby aborts it.
    expect(registration.cancelled).toBe(true);
    // The first name was merely guessed and follows the new address, while the last name was typed
    // and stays.
    await expect.element(field('auth.firstname *')).toHaveValue('Jana');
    await expect.element(field('auth.lastname *')).toHaveValue('Maier');
    await expect.element(field('auth.email')).toHaveValue('jana.meyer@example.test');
    // Would still be disabled if goBack() didn't reset isSending, because a cancelled request
    // reports neither a result nor an error.
    await expect.element(button(text('button.create'))).toBeEnabled();

    pressBack();
    await expect.element(field('auth.email *')).toBeVisible();
    // On the first slide the same button closes the modal, without a result.
    pressBack();
    expect(await result()).toBeUndefined();
  });

  it('says that a call has failed, and lets the user try again', async () => {
    const result = await open();
    await field('auth.email *').fill(email);
    await button('button.continue').click();
    (await request('/user/checkotherusertype')).error(new ProgressEvent('timeout'));
    await alert.getByRole('button', { name: 'OK' }).click();

    // The error ends the lookup but not the 500 ms that follow it, so the address can be sent
    // again only after that time.
    await enterEmail(member);
    await button(text('button.request')).click();
    (await request('/permission/request')).flush('', { status: 500, statusText: 'Refused' });
    await alert.getByRole('button', { name: 'OK' }).click();

    // A failed request frees the slide again; after a successful one it would stay busy until the
    // modal is gone.
    await button(text('button.request')).click();
    (await request('/permission/request')).flush('');
    expect(await result()).toEqual({ email, hasPermission: false });
  });
});
