/*
 * Drives the page with taps and key strokes, and watches the requests it sends, the actions it
 * dispatches and the sum in its footer. A test calls open() to mount the page and offer() to
 * answer the request for kinds of vouchers that the page makes on creation; before that there is
 * no amount to tap. Loading, sign-in, navigation and errors are fakes shared by the tests and
 * reset before each one.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom, Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LoginService } from '@app/account/login.service';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { RouterService } from '@app/core/routing/router.service';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage, pressBack } from '@testing/page-life';
import { waitFor, waitUntil } from '@testing/wait';
import { CreditPurchasePage } from './credit-purchase.page';

/**
 * Two currencies, so that the sign before the sum tells which kind is chosen.
 */
const present = { id: 1, label: 'A present', currency: 'EUR' };
const birthday = { id: 2, label: 'Happy birthday', currency: 'USD' };
const REFUSED = { status: 400, statusText: 'Bad Request' };
const TO_PAYMENT = PaymentActions.isBookable({ navigation: { redirectUrl: ['payment', 'checkout'] } });

describe('CreditPurchasePage', () => {
  // Raises and drops its flag at once, so a test can read from isUp whether the page has put the
  // overlay up or taken it down.
  const loading = {
    isUp: false,
    present: () => (loading.isUp = true),
    dismiss: () => (loading.isUp = false),
  };
  const loginWithModal = vi.fn<() => Promise<boolean>>();
  const goBack = vi.fn();
  const presentErrorAlert = vi.fn();
  let element: HTMLElement;
  let settle: () => Promise<unknown>;

  beforeEach(() => {
    loading.isUp = false;
    loginWithModal.mockReset();
    goBack.mockReset();
    presentErrorAlert.mockReset();
  });

  function open({ authenticated = true } = {}): void {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ state: { auth: { user: { id: 1, authenticated }, userInitialized: true } } }),
        provideIonicAngular(),
        { provide: LoadingProvider, useValue: loading },
        { provide: LoginService, useValue: { loginWithModal } },
        { provide: RouterService, useValue: { goBack } },
        { provide: ErrorProvider, useValue: { presentErrorAlert } },
      ],
    });
    const fixture = TestBed.createComponent(CreditPurchasePage);
    element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    settle = () => fixture.whenStable();
    enterPage(fixture);
  }

  // match() also takes what it finds off the list of open requests, so a second call returns only
  // those sent since the first. An empty result therefore proves that nothing new was sent.
  const requests = (path: string) =>
    TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(path));
  async function offer(...items: object[]): Promise<void> {
    requests('/voucher/vouchertypes')[0].flush({ items });
    await settle();
  }
  // Takes the first match in document order. Despite the non-null mark it is undefined when
  // nothing matches, which some tests rely on.
  const find = (selector: string, text = '') =>
    [...element.querySelectorAll<HTMLElement>(selector)].find((each) => each.textContent.includes(text))!;
  async function tap(selector: string, text?: string): Promise<void> {
    find(selector, text).click();
    await settle();
  }
  // click() does not move the focus, so a typed amount is still in a focused field when the
  // purchase starts, as after a quick tap.
  const purchase = () => tap('qz-footer ion-button');
  async function type(digits: string): Promise<void> {
    find('input').focus();
    await userEvent.keyboard(digits);
    await settle();
  }
  // Empty while the footer is hidden, which is how the page shows that nothing can be bought yet.
  const sum = () =>
    find('qz-footer').checkVisibility({ visibilityProperty: true }) ? find('strong').textContent : '';

  // An amount may reach the page some time after it is typed, hence the cases with and without a
  // wait for the footer. Typing 3, waiting for €3 and adding 5 has to send 35, even if the page
  // has last heard of 3.
  it.each([
    { last: 'an own amount', choose: [() => tap('button', '50'), () => type('30')], sent: 30 },
    { last: 'an offered amount', choose: [() => type('30'), () => tap('button', '100')], sent: 100 },
    {
      last: 'an offered amount after one that shows',
      choose: [() => type('30'), () => waitUntil(() => sum() === '€30'), () => tap('button', '100')],
      sent: 100,
    },
    {
      last: 'a digit more',
      choose: [() => type('3'), () => waitUntil(() => sum() === '€3'), () => type('5')],
      sent: 35,
    },
  ])('sends $last at a quick tap, and what was there before no more', async ({ choose, sent }) => {
    open();
    await offer(present);
    for (const step of choose) await step();
    await purchase();
    // Type 1 is not tapped in these cases: a sole kind is chosen by the page itself.
    const [{ request }] = requests('/voucherreservation');
    expect(request.body).toEqual({ salesChannelKey: 'lk', voucherAmount: sent, voucherTypeId: 1 });
    expect(sum()).toBe(`€${sent}`);
  });

  it('has nothing to sell without a kind of voucher and an amount', async () => {
    open();
    await offer(present, birthday);
    expect(sum()).toBe('');
    expect(find('button')).toBeUndefined();
    element
      .querySelector('ion-radio-group')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 2 } }));
    await settle();
    expect(sum()).toBe('');
    // A typed 0 is a custom amount, yet it leaves nothing to sell; the blur lets it be told.
    await type('0');
    find('input').blur();
    await settle();
    expect(sum()).toBe('');
    await tap('button', '25');
    expect(sum()).toBe('$25');
  });

  it('sends a voucher once, and leads back to where vouchers are offered', async () => {
    open();
    await offer(present);
    await tap('button', '50');
    const actions = recordActions();
    await purchase();
    // This tap comes while the first request is open, the next one after the answer, when the
    // overlay is still up. Neither may send again.
    await purchase();
    const [request, ...others] = requests('/voucherreservation');
    expect(others).toEqual([]);
    request.flush('');
    await waitFor(() => expect(actions).toEqual([TO_PAYMENT]));
    await purchase();
    expect(requests('/voucherreservation')).toEqual([]);
    pressBack();
    expect(goBack).toHaveBeenCalledExactlyOnceWith(null, 'app/user');
  });

  it('says that the voucher is refused, and keeps what was chosen', async () => {
    open();
    await offer(present);
    await tap('button', '50');
    // The second round shows that the first failure has released the page for another try.
    for (let attempt = 0; attempt < 2; attempt++) {
      await purchase();
      requests('/voucherreservation')[0].flush('', REFUSED);
      await waitFor(() => expect(loading.isUp).toBe(false));
      await settle();
      expect(sum()).toBe('€50');
      expect(presentErrorAlert).toHaveBeenCalledTimes(attempt + 1);
    }
  });

  it('says nothing to somebody who has left before the answer', async () => {
    open();
    await offer(present);
    await tap('button', '50');
    await purchase();
    TestBed.resetTestingModule();
    // The page decides about the alert in the same turn in which it drops the overlay, so once the
    // overlay is down an alert would have been counted.
    await waitFor(() => expect(loading.isUp).toBe(false));
    expect(presentErrorAlert).not.toHaveBeenCalled();
  });

  it.each([
    { hasSignedIn: true, next: [TO_PAYMENT] },
    { hasSignedIn: false, next: [] },
  ])('asks visitors to sign in, and goes on if they do: $hasSignedIn', async ({ hasSignedIn, next }) => {
    const answer$ = new Subject<boolean>();
    loginWithModal.mockReturnValue(firstValueFrom(answer$));
    open({ authenticated: false });
    await offer(present);
    await tap('button', '50');
    await purchase();
    requests('/voucherreservation')[0].flush('');
    await waitFor(() => expect(loginWithModal).toHaveBeenCalledOnce());
    expect(loading.isUp).toBe(false);
    // The modal takes a while to cover the page.
    await purchase();
    // The overlay is down during the sign-in, so isPurchasing alone keeps the second tap from
    // sending.
    expect(requests('/voucherreservation')).toEqual([]);

    const actions = recordActions();
    answer$.next(hasSignedIn);
    await settle();
    expect(actions).toEqual(next);
    expect(sum()).toBe('€50');
  });

  it('tries again to load the kinds of vouchers', async () => {
    open();
    await settle();
    expect(find('qz-content-state ion-spinner')).toBeDefined();
    requests('/voucher/vouchertypes')[0].flush(null, REFUSED);
    await settle();
    await tap('qz-content-state ion-button');
    // Finds a request to answer only if the tap on the button has sent a new one.
    await offer(present);
    expect(find('button', '25')).toBeDefined();
  });
});
