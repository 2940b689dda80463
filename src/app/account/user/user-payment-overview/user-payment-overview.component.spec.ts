/*
 * Follows the payment section through one sequence: signed out, signed in, entered, and entered
 * again while a service fails. Overridden selectors stand in for the store's state and mocked
 * providers count the requests. The steps build on each other, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { MockStore } from '@ngrx/store/testing';
import { of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CreditCardProvider } from '@app/payment/credit-card.provider';
import { PaymentService } from '@app/payment/payment.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';
import { provideTestApp } from '@testing/app';
import { UserPaymentOverviewComponent } from './user-payment-overview.component';

it('loads the cards at the sign-in and on every return, and offers to add one where that is possible', async () => {
  const fetchCreditCardInfos = vi.fn();
  const storableTypes = vi.fn(() => of({ storablePaymentProcessingTypes: ['CREDITCARD'] }));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        selectors: [
          { selector: AuthSelectors.authenticated, value: false },
          { selector: PayoneSelectors.selectCreditCards, value: undefined },
        ],
      }),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: CreditCardProvider, useValue: { fetchCreditCardInfos } },
      { provide: PaymentService, useValue: { fetchStorablePaymentProcessingTypes$: storableTypes } },
    ],
  });
  const store = TestBed.inject(MockStore);
  const { componentInstance } = TestBed.createComponent(UserPaymentOverviewComponent);
  const addButton = page.getByRole('button', { name: 'user.payment.addcc.title' });
  const noCards = page.getByText('user.payment.nocards');
  // The component filters out the signed-out state, so its creation alone requests nothing.
  expect(fetchCreditCardInfos).not.toHaveBeenCalled();
  await expect.element(page.getByText('user.payment.title')).toBeVisible();
  await expect.element(addButton).not.toBeInTheDocument();

  // Subscribers learn of an override only through refreshState. The sign-in then reaches the
  // component's subscription, which makes the first request.
  store.overrideSelector(AuthSelectors.authenticated, true);
  store.refreshState();
  // The first entry must not load a second time, so the count stays at 1. The call also uses up
  // the first render, which lets the next entry load.
  componentInstance.onEnter();
  expect(fetchCreditCardInfos).toHaveBeenCalledTimes(1);
  await expect.element(addButton).toBeVisible();
  // Undefined cards mean that no list has arrived yet. The text about missing cards has to wait
  // for an empty array.
  await expect.element(noCards).not.toBeInTheDocument();
  store.overrideSelector(PayoneSelectors.selectCreditCards, []);
  store.refreshState();
  await expect.element(noCards).toBeVisible();

  // On this return the cards are requested again, which makes 2 calls, but the storable types
  // fail. The button has to stay, as the earlier answer is kept.
  storableTypes.mockReturnValue(throwError(() => new Error('Out of service')));
  componentInstance.onEnter();
  expect(fetchCreditCardInfos).toHaveBeenCalledTimes(2);
  await expect.element(addButton).toBeVisible();
});
