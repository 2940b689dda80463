/*
 * Types codes into the rendered field and answers the requests by hand, with the alerts, the error
 * display and the device id replaced by stubs. The tests look at what the component emits, what
 * the user is told and whether the field keeps its text. An ordinary code goes to validation in
 * one request. A code with the prefix ref- takes two: a click on the invitation, then the creation
 * of the referral under the id from the first answer.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { firstValueFrom, Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { DevicePort } from '@app/core/platform/device.port';
import type { SpecialCodeValidation } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { SpecialCodeTrackingActions } from '@app/store/tracking/special-code-tracking.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { SpecialCodeInputComponent } from './special-code-input.component';

const REST = 'https://api.example.test/rest';
const refusal = { status: 400, statusText: 'refused' };
const showAlert = vi.fn();
const ask = vi.fn();
const presentErrorAlert = vi.fn();
const followed = vi.fn();
const validated = vi.fn<(validation: SpecialCodeValidation) => void>();
const field = page.getByRole('textbox', { name: 'specialcode.placeholder' });
const button = page.getByRole('button', { name: 'specialcode.button.validate' });
let backend: HttpTestingController;

beforeEach(() => {
  // The mocks are shared by all tests in here, so calls and return values of an earlier test have
  // to go first.
  vi.resetAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { DEEPLINK_URL: 'https://link.example.test' } }),
      { provide: AlertService, useValue: { show: showAlert, ask } },
      { provide: ErrorProvider, useValue: { presentErrorAlert } },
      { provide: DevicePort, useValue: { getId: () => Promise.resolve('phone') } },
    ],
  });
  backend = TestBed.inject(HttpTestingController);
  const fixture = TestBed.createComponent(SpecialCodeInputComponent);
  document.body.append(fixture.nativeElement as HTMLElement);
  // Outputs don't replay, so both are subscribed to before the first tap.
  fixture.componentInstance.qzValidationResponse.subscribe(validated);
  fixture.componentInstance.qzInvitationFollowed.subscribe(followed);
});

async function enter(code: string) {
  await field.fill(code);
  await button.click();
}

it('passes on what a code is good for, once', async () => {
  const closing = new Subject<void>();
  // Keeps the alert open until the subject emits, which leaves time for a second tap beneath it.
  ask.mockReturnValue(firstValueFrom(closing));
  await button.click();
  await button.click();
  // Two taps on the empty field, but a single alert, as the first was still open.
  expect(ask).toHaveBeenCalledExactlyOnceWith({
    subHeader: 'specialcode.popup.entercode',
    buttons: ['OK'],
  });
  closing.next();

  await enter('xref-1');
  await expect.element(page.getByLabelText('loading.labels.wait')).toBeVisible();
  // Submits the form without going through the button, so the component has to hold off the second
  // request by itself: expectOne below would fail on two.
  const tapAgain = () => document.querySelector('form')!.requestSubmit();
  tapAgain();
  const validation: SpecialCodeValidation = { type: 'CREDIT', specialCode: 'XREF-1' };
  // Only the date stands still; timers and promises go on as usual.
  vi.useFakeTimers({ toFake: ['Date'] });
  backend.expectOne(`${REST}/specialcode/validate?specialCode=xref-1&salesChannelKey=lk`).flush(validation);
  expect(validated).toHaveBeenCalledExactlyOnceWith(validation);
  // Comes right after the success, when the code has been dealt with. Such a late tap must not
  // bring up the request to enter one.
  tapAgain();
  expect(ask).toHaveBeenCalledOnce();
  // A second later a tap counts again, and the empty field leads to the second alert.
  vi.setSystemTime(Date.now() + 1000);
  await expect.element(field).toHaveValue('');
  await button.click();
  expect(ask).toHaveBeenCalledTimes(2);
});

it('keeps a refused code, and says why', async () => {
  const actions = recordActions();
  await enter('STUDENT');
  // The url of a request excludes its parameters, so this matches whatever the code is.
  const request = () => backend.expectOne(({ url }) => url === `${REST}/specialcode/validate`);
  request().flush({ promotionClientDescription: 'For <b>students</b>' }, refusal);
  // The description reaches the alert with its markup intact.
  expect(showAlert).toHaveBeenCalledWith(expect.objectContaining({ message: 'For <b>students</b>' }));
  expect(actions).toEqual([
    SpecialCodeTrackingActions.addError({ error: expect.anything(), specialCode: 'STUDENT' }),
  ]);

  // The field still holds the refused code, so a tap sends it again. This time there is a label
  // instead of a description, and the error display takes over with its own prefix for the texts.
  await button.click();
  request().flush({ errorStatusLabel: 'NOTFOUND' }, refusal);
  expect(presentErrorAlert).toHaveBeenCalledWith(expect.anything(), 'specialcode.error.');
  await button.click();
  // A successful status with an empty body counts as a failure too.
  request().flush(null);
  expect(presentErrorAlert).toHaveBeenCalledTimes(2);
  await expect.element(field).toHaveValue('STUDENT');
  expect(validated).not.toHaveBeenCalled();
});

it('leaves alone what is typed while the back end thinks', async () => {
  await enter('first');
  // Typed after the first code was sent, so the success of that one must not clear it.
  await field.fill('second');
  backend.expectOne(({ url }) => url === `${REST}/specialcode/validate`).flush({ type: 'CREDIT' });
  await expect.element(button).toBeEnabled();
  await expect.element(field).toHaveValue('second');
});

it('turns an invite code into a welcome credit', async () => {
  const store = TestBed.inject<Store>(Store);
  // The id of this user has to turn up as clickedById in the request.
  store.dispatch(AuthActions.persistLogin({ user: { id: 7, authenticated: true } }));
  const actions = recordActions();
  const click = async (code: string) => {
    await enter(code);
    return waitFor(() => backend.expectOne(`${REST}/deeplinking/click`));
  };
  // Answers the click with id 77, which the address of the second request must then contain. The
  // link in the body is DEEPLINK_URL with the code minus its prefix.
  const credit = async (code: string) => {
    const request = await click(code);
    expect(request.request.body).toMatchObject({ url: 'https://link.example.test/aBc123', clickedById: 7 });
    request.flush({ id: 77 });
    return backend.expectOne(`${REST}/deeplinking/referral/create/77`);
  };

  // Three ways to fail: a refused click, an answer to it without an id, and a refused referral.
  // Together they bring two error displays and one plain alert, and the code stays in the field.
  (await click('ref-aBc123')).flush(null, refusal);
  (await click('ref-aBc123')).flush({ url: 'https://link.example.test/aBc123' });
  (await credit('ref-aBc123')).flush(null, refusal);
  expect(presentErrorAlert).toHaveBeenCalledTimes(2);
  expect(showAlert).toHaveBeenCalledOnce();
  expect(presentErrorAlert).toHaveBeenCalledWith(expect.anything(), 'referral.error.');
  await expect.element(field).toHaveValue('ref-aBc123');

  expect(followed).not.toHaveBeenCalled();

  // Blanks around the code and a prefix in capitals are accepted, but aBc123 must keep its case,
  // as credit() compares the link built from it.
  (await credit(' REF-aBc123 ')).flush(null);
  expect(followed).toHaveBeenCalledOnce();
  // The list of open credits is fetched anew, so that the welcome credit can appear in it.
  expect(actions).toContainEqual(CreditsActions.fetch());
  await expect.element(field).toHaveValue('');
  await expect.element(button).toBeEnabled();
});
