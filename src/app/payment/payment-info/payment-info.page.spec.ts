/*
 * Runs the page of stored cards in a browser, with `HttpTestingController` as its backend. `open`
 * renders the page and answers which ways to pay can be stored, but leaves the request for the
 * cards open, so that a test can let it fail or answer it.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PaymentInfoPage } from './payment-info.page';

const API = 'https://api.example.test/rest';

async function open(storablePaymentProcessingTypes: string[]) {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      provideIonicAngular(),
      provideRouter([]),
      { provide: NavController, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(PaymentInfoPage);
  // Stretches the page over the window, as there is no app around it to give it a height.
  (fixture.nativeElement as HTMLElement).style =
    'position: fixed; inset: 0; display: flex; flex-direction: column';
  const backend = TestBed.inject(HttpTestingController);
  backend.expectOne(`${API}/payment/storables?salesChannelKey=lk`).flush({ storablePaymentProcessingTypes });
  await fixture.whenStable();
  // Returned as a function, because a retry sends a new request, and each call takes the one that
  // is open then.
  return { cards: () => backend.expectOne(`${API}/creditcard?salesChannelKey=lk`) };
}
const addFirst = page.getByRole('button', { name: 'user.payment.addcc.title' });

it('tries again to get the cards, and adds one', async () => {
  const { cards } = await open(['STRIPE_CREDITCARD']);
  const actions = recordActions();
  cards().error(new ProgressEvent('error'));
  await page.getByRole('button', { name: 'button.retry' }).click();
  cards().flush([]);
  await expect.element(page.getByText('user.payment.nocards')).toBeVisible();

  await addFirst.click();
  await page.getByRole('button', { name: 'button.add' }).click();
  const opening = PaymentActions.openCreditCardModal();
  // One action for each of the two buttons, the one by title and the one named 'button.add'.
  expect(actions.filter(({ type }) => type === opening.type)).toHaveLength(2);
});

it('offers no new card where none can be stored', async () => {
  const { cards } = await open([]);
  cards().flush([]);
  // Waits for the answer to be drawn first; otherwise the button could be missing just because the
  // page is still loading.
  await expect.element(page.getByText('user.payment.nocards')).toBeVisible();
  await expect.element(addFirst).not.toBeInTheDocument();
});
