/*
 * Drives `PurchaseChoicesService` through a real store: actions lay out carts and make choices,
 * and the cases check what `repeat` would dispatch to restore them. Purchases are told apart by
 * the performance id of the cart. Further cases check which credits are given up when tickets get
 * cheaper, when the customer is told so, and what makes the service forget. Toasts are dispatched
 * later than the action that causes them, so those cases wait for the next task before they
 * compare.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { beforeEach, expect, it } from 'vitest';
import type {
  CartReservation,
  Credit,
  CreditCard,
  PaymentInfo,
  PerformanceReservation,
} from '@app/core/records';
import { nextTask } from '@app/core/streams/next-task';
import { provideTestApp, recordActions } from '@testing/app';
import { AuthActions } from '../auth/auth.actions';
import { CreditsActions } from '../credits/credits.actions';
import { showToast } from '../overlays/toast.actions';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { PaymentActions } from './payment.actions';
import { PurchaseChoicesService } from './purchase-choices.service';

const stored = { id: 1, pseudocardpan: 'a' } as CreditCard;
/**
 * The same card entered anew: it shares the `pseudocardpan` but has no id yet.
 */
const renewed = { pseudocardpan: 'a' } as CreditCard;
/**
 * The stored card is INACTIVE, so it must not stand in for the renewed one, which `repeat` has to
 * add again. Tickets cost 40 unless a case overrides the reservation.
 */
const cart = (performanceId: string, more: Partial<PaymentInfo> = {}) =>
  ({
    eventInfo: { selectedPerformance: { id: performanceId } },
    reservation: { executedTicketPriceAmount: 40 },
    existingCreditCardInfos: [{ ...stored, paymentInfoState: 'INACTIVE' }],
    ...more,
  }) as PaymentInfo;

let dispatch: (...actions: Action[]) => void;
let choices: PurchaseChoicesService;

// The service listens to the actions from its constructor on. It is therefore injected before
// anything is dispatched, or it would miss the first choices.
beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const store = TestBed.inject<Store>(Store);
  choices = TestBed.inject(PurchaseChoicesService);
  dispatch = (...actions) => {
    for (const action of actions) store.dispatch(action);
  };
});

const layOut = (paymentInfo: PaymentInfo) =>
  PaymentActions.isBookableSuccess({ paymentInfo, navigation: { redirectUrl: null } });

const signIn = (id: number) => AuthActions.persistLogin({ user: { id, authenticated: true } });

/**
 * In the order in which `repeat` returns them, since the lists are compared as a whole: new cards,
 * the selected card, the newsletter, the bank country, then credits.
 */
const CHOICES = [
  PaymentActions.addCreditCardInfo({ creditCardInfo: renewed }),
  PaymentActions.selectCreditCard({ creditCardInfo: renewed }),
  PaymentActions.toggleNewsletter({ sendNewsletter: true }),
  PaymentActions.updateSofortBankingCountry({ country: 'AT' }),
  CreditsActions.select({ id: 1 }),
];

it('repeats what was chosen for a cart, and nothing of it for another one', () => {
  const credits = [{ id: 1 }, { id: 2, minimumPayment: 30 }, { id: 3 }] as Credit[];
  dispatch(layOut(cart('5')), CreditsActions.fetchSuccess({ credits }), ...CHOICES);
  dispatch(
    CreditsActions.select({ id: 2 }),
    CreditsActions.select({ id: 3 }),
    CreditsActions.toggle({ id: 3 }),
  );
  // Choices dispatched between the two carts belong to no purchase and are dropped, so cart 6
  // starts with none.
  dispatch(PaymentActions.clearPaymentInfo(), ...CHOICES, layOut(cart('6')));

  // Tickets now cost 20, so credit 2 with its minimum of 30 is left out. Credit 3 was toggled off
  // again, which leaves credit 1, the one in `CHOICES`. The purchase is taken from the argument,
  // although cart 6 is the one laid out.
  expect(choices.repeat(cart('5', { reservation: { executedTicketPriceAmount: 20 } as never }))).toEqual(
    CHOICES,
  );
  expect(choices.of('5').credits.get(3), 'the back end may propose it again').toBe(false);
  expect(choices.repeat(cart('6'))).toEqual([]);
});

it('repeats neither a card that is gone nor a credit that the cart was too small for meanwhile', () => {
  const credits = [{ id: 1 }, { id: 2, minimumPayment: 30 }] as Credit[];
  dispatch(layOut(cart('5')), CreditsActions.fetchSuccess({ credits }));
  const creditCardInfo = { id: 2, pseudocardpan: 'b' } as CreditCard;
  // This card is neither in the cart's list nor was it entered for this purchase, so `repeat`
  // finds no match and doesn't select it.
  dispatch(PaymentActions.selectCreditCard({ creditCardInfo }));
  dispatch(...credits.map(({ id }) => CreditsActions.select({ id })));
  const reservation = { executedTicketPriceAmount: 20 } as CartReservation;
  // At 20 the cart falls below the minimum of credit 2, and its choice is deleted. The cart of 40
  // below would allow it again, but it stays given up.
  dispatch(PaymentActions.updateReservation({ reservation }));

  expect(choices.repeat(cart('5'))).toEqual([CreditsActions.select({ id: 1 })]);
  expect(choices.selectedCredits('5', 0), 'a voucher').toEqual([]);
});

it('says which credit is lost with cheaper tickets, after the news of the code', async () => {
  const label = 'Gift <i>1</i>';
  // Only the first is both selected and held back by a minimum. The second has none, and the third
  // was never selected, so neither is mentioned.
  const credits = [
    { id: 1, label, minimumPayment: 30 },
    { id: 2 },
    { id: 3, minimumPayment: 30 },
  ] as Credit[];
  const selected = { seatReservations: List(), executedPriceBrutto: 20 } as unknown as PerformanceReservation;
  const performanceReservation = { selected, alternatives: List<PerformanceReservation>() };
  const answer = { performanceId: '5', performanceReservation, checkForAlternatives: false };
  dispatch(layOut(cart('5')), CreditsActions.fetchSuccess({ credits }));
  dispatch(CreditsActions.select({ id: 1 }), CreditsActions.select({ id: 2 }));

  // Recording begins after the setup, so that the list holds only what follows.
  const actions = recordActions();
  const news = [PerformanceReservationActions.fetchSuccess(answer), showToast('specialcode.popup.success')];
  dispatch(...news);
  // The toast is scheduled with `asapScheduler`, which lets both actions above go out first.
  // Without this wait it would not be in the list yet.
  await nextTask();
  const toast = showToast(`${label}: specialcode.credits.minimum`, { duration: 4000 });
  expect(actions).toEqual([...news, toast]);
});

it('says once which credit is lost with tickets that were made cheaper away from the payment', async () => {
  const credits = [{ id: 1, label: 'Gift', minimumPayment: 30 }] as Credit[];
  const reservation = { executedTicketPriceAmount: 20 } as CartReservation;
  dispatch(layOut(cart('5')), CreditsActions.fetchSuccess({ credits }), CreditsActions.select({ id: 1 }));
  dispatch(PaymentActions.clearPaymentInfo(), layOut(cart('5', { reservation })));

  const actions = recordActions();
  // `repeat` gives the credit up itself, as 20 is below 30, and schedules the toast. The update
  // that follows finds the choice already deleted and has nothing more to tell.
  expect(choices.repeat(cart('5', { reservation }))).toEqual([]);
  dispatch(PaymentActions.updateReservation({ reservation }));
  await nextTask();
  const toast = showToast('Gift: specialcode.credits.minimum', { duration: 4000 });
  expect(actions).toEqual([PaymentActions.updateReservation({ reservation }), toast]);
});

it.each<{ when: string; action: Action }>([
  { when: 'the purchase is made', action: PaymentActions.finished({ orderId: 1, paymentInfo: cart('5') }) },
  { when: 'another customer signs in', action: signIn(8) },
])('forgets it all when $when', ({ action }) => {
  // The first customer to sign in clears nothing; only a change to a different one does. Customer
  // 7 therefore has to come before 8.
  dispatch(signIn(7), layOut(cart('5')), ...CHOICES);
  // Proves that there was something to forget, without which the last check would pass for
  // nothing.
  expect(choices.repeat(cart('5'))).not.toEqual([]);
  dispatch(action);
  expect(choices.repeat(cart('5'))).toEqual([]);
});
