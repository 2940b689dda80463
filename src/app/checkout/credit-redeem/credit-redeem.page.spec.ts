/*
 * Runs the page together with the credits effects, so that its dispatches become HTTP requests
 * which the tests answer one after another. The answers have to follow the steps of the page: load
 * the credits, validate a code, redeem it, load again.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import type { Credit } from '@app/core/records';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { CreditsEffects } from '../credits.effects';
import { CreditRedeemPage } from './credit-redeem.page';

const credit = { id: 7, label: 'A present', credits: 50, spentCredits: 0, currency: 'EUR' } as Credit;
const show = vi.fn();
let element: HTMLElement;

beforeEach(() => {
  show.mockReset();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ effects: [CreditsEffects] }),
      provideIonicAngular(),
      { provide: AlertService, useValue: { show } },
    ],
  });
  element = TestBed.createComponent(CreditRedeemPage).nativeElement as HTMLElement;
  document.body.append(element);
});

/**
 * Waits until a matching request is open and takes it off the list, so the next call for the same
 * path waits for a new one.
 */
const request = (path: string) =>
  waitUntil(() => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(path))[0]);
const answerCredits = async (...items: Credit[]) => (await request('/credit/open')).flush({ items });
const shows = (text: string) => waitFor(() => expect(element.textContent).toContain(text));

async function enterCode(type: string): Promise<void> {
  const input = await waitUntil(() => element.querySelector('input'));
  // Setting the value by script fires no event, so the input event is sent by hand.
  // requestSubmit() runs the submit handlers of the form, which submit() would skip.
  input.value = 'gift';
  input.dispatchEvent(new Event('input'));
  element.querySelector('form')!.requestSubmit();
  (await request('/specialcode/validate')).flush({ type, specialCode: 'GIFT' });
}

it('redeems a voucher at the second try, and shows the new credit', async () => {
  await answerCredits();
  await shows('specialcode.nocredits');
  await enterCode('CREDIT');
  (await request('/specialcode/redeem/credit')).flush(null, { status: 500, statusText: 'failed' });
  // It has brought nothing, and need not be typed again.
  await answerCredits();
  // The field holds the validated GIFT, not the typed gift: the page has put the code back.
  await expect.poll(() => element.querySelector('input')!.value).toBe('GIFT');
  await answerCredits();

  await enterCode('CREDIT');
  (await request('/specialcode/redeem/credit')).flush({ credit, voucherCode: 'GIFT' });
  await answerCredits(credit);
  await shows('€50.00');
});

it('says where a promotion code is redeemed, and leaves it alone', async () => {
  await enterCode('PROMOTION');
  // A type other than CREDIT leads to this hint and to no request for redemption.
  expect(show).toHaveBeenCalledExactlyOnceWith({
    subHeader: 'specialcode.popup.ispromocode',
    buttons: ['Ok'],
  });
  TestBed.inject(HttpTestingController).expectNone(({ url }) => url.includes('/redeem/'));
});

it('still has the credits after a payment that lay above it', async () => {
  await answerCredits(credit);
  await shows('€50.00');
  TestBed.inject<Store>(Store).dispatch(PaymentActions.clearPaymentInfo());
  // Can only be answered if the page has asked again on its own after the action.
  await answerCredits(credit);
  await shows('€50.00');
});

it('tries again to load the credits', async () => {
  (await request('/credit/open')).flush(null, { status: 500, statusText: 'failed' });
  // The button has yet to appear when the failure is flushed, hence the wait.
  (await waitUntil(() => element.querySelector<HTMLElement>('qz-content-state ion-button'))).click();
  await answerCredits(credit);
  await shows('€50.00');
});
