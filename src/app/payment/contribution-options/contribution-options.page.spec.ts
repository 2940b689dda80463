/*
 * Runs the contribution page in a real browser against a faked HTTP back end. Each test opens the
 * page, answers the request for the option and then acts through visible buttons and fields.
 * Results are read from the requests sent, the actions recorded and the text on the page. The
 * helpers wait for the page to settle, so a test can look at the outcome right away.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { AlertService } from '@app/core/overlays/alert.service';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { ContributionOptionsPage } from './contribution-options.page';

/**
 * Has no `form`, so tests that need fields or a broken definition add their own.
 */
const option = {
  id: 7,
  partnerId: 3,
  title: 'Friends of the opera',
  inputType: 'BUTTON',
  amounts: [{ amount: 10 }, { amount: 20 }],
  currency: 'EUR',
};
const REFUSED = { status: 400, statusText: 'Bad Request' };
const CONTINUE = 'contribution-option.button';

describe('ContributionOptionsPage', () => {
  // One mock serves all tests, hence the `mockClear` before each. Otherwise calls from an earlier
  // test would add to the count of two expected below.
  const show = vi.fn(() => Promise.resolve());
  let element: HTMLElement;
  let settle: () => Promise<unknown>;

  beforeEach(() => {
    show.mockClear();
    // Route parameters are strings. This one has to match the 7 in the request path that
    // `answerOption` expects.
    const paramMap = convertToParamMap({ contributionOptionId: '7' });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ state: { auth: { user: { id: 1, authenticated: true }, userInitialized: true } } }),
        provideIonicAngular({ useSetInputAPI: true }),
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap } } },
        { provide: AlertService, useValue: { show } },
      ],
    });
  });

  async function open(): Promise<void> {
    const fixture = TestBed.createComponent(ContributionOptionsPage);
    element = fixture.nativeElement as HTMLElement;
    // The locators of `page` search the document, so the element has to be attached to it.
    document.body.append(element);
    settle = () => fixture.whenStable();
    await settle();
  }

  // `expectOne` throws unless exactly one open request matches, so each use also proves that
  // nothing was sent twice.
  const request = (method: string, path: string) =>
    TestBed.inject(HttpTestingController).expectOne(
      (call) => call.method === method && call.url.endsWith(path),
    );
  const answerOption = async (answer: object) => {
    request('GET', '/contributions/options/7').flush(answer);
    await settle();
  };
  /** Without the app's styles the page has no height, so a pointer would miss it. */
  const tap = async (name: string) => {
    // The match is exact so that a name can't also hit a longer one containing it. Waiting for the
    // enabled state matters because a click on a disabled button does nothing.
    const button = page.getByRole('button', { name, exact: true });
    await expect.element(button).toBeEnabled();
    (button.element() as HTMLElement).click();
    await settle();
  };
  const hint = () => element.querySelector('.missing')!.textContent.trim();

  it('puts the chosen amount with the answers into the cart, and goes on to the payment', async () => {
    await open();
    await answerOption({
      ...option,
      form: '[{ "key": "name", "type": "input", "props": { "label": "Name", "required": true } }]',
    });

    // No amount has been chosen yet, so the page has to show the hint instead of sending anything.
    await tap(CONTINUE);
    expect(hint()).toBe('contribution-option.missing');

    await tap('€20');
    expect(hint()).toBe('');
    // The amount is there now, but the required name is still empty, so its field has to complain.
    await tap(CONTINUE);
    await expect.element(page.getByText('dynamic-form.required')).toBeVisible();

    await page.getByRole('textbox', { name: 'Name' }).fill('Ada');
    await tap(CONTINUE);
    // Had either of the two earlier taps sent a request, there would be more than one here and
    // this would throw.
    const call = request('PUT', '/cart/contributions');
    expect(call.request.body).toMatchObject({
      contributionOptionId: 7,
      amount: 20,
      customData: '{"name":"Ada"}',
    });
    // The request is still unanswered, so the field has to be locked by the loading state.
    await expect.element(page.getByRole('textbox', { name: 'Name' })).toBeDisabled();

    // Recording starts just before the answer, so the exact comparison covers only what the answer
    // sets off.
    const actions = recordActions();
    call.flush({});
    const navigation = { redirectUrl: ['payment', 'checkout'] };
    expect(actions).toEqual([PaymentActions.isBookable({ navigation, partnerId: 3 })]);
  });

  it('explains why an amount was refused, and takes another', async () => {
    await open();
    await answerOption(option);
    // The second round proves that a refusal doesn't end the stream behind the button: €20 must be
    // sent after €10 has failed.
    for (const amount of ['€10', '€20']) {
      await tap(amount);
      await tap(CONTINUE);
      request('PUT', '/cart/contributions').flush({ errorStatusLabel: 'VALIDATIONERROR' }, REFUSED);
      await settle();
    }
    expect(show).toHaveBeenCalledTimes(2);
  });

  it.each([
    { fields: "fields that can't be read", form: '<html>', alerts: ['contribution-option.form.jsonerror'] },
    { fields: 'an empty form', form: '', alerts: [] },
  ])('does without $fields', async ({ form, alerts }) => {
    await open();
    const actions = recordActions();
    await answerOption({ ...option, form });
    // Arrays must agree in length here, so the empty form with its empty list also proves that no
    // action was dispatched.
    expect(actions).toMatchObject(
      alerts.map((subHeader) => ({ type: AlertActions.create.type, options: { subHeader } })),
    );
    await expect.element(page.getByRole('button', { name: CONTINUE })).toBeVisible();
  });

  it('tries again to load what can be donated', async () => {
    await open();
    request('GET', '/contributions/options/7').flush(null, REFUSED);
    await settle();
    // The failed request has been answered already, so the next `answerOption` finds a match only
    // if this tap has sent a new one.
    await tap('button.retry');
    await answerOption(option);
    expect(element.querySelector('h2')!.textContent).toBe(option.title);
  });
});
