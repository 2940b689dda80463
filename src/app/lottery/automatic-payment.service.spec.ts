/*
 * Checks how automatic payment is switched on for a lottery cart or an entry, and how its card is
 * changed. The picker, the form for a new card, the alert and the loading overlay are fakes, which
 * `follow` scripts from one row of a table. The service answers with a list of actions, and each
 * row states the whole list in its order. The fakes also check that the overlay is down whenever
 * the user is asked something.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { of, throwError } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { CreditCard, LotteryCart, PreOrder } from '@app/core/records';
import type { PickedCreditCard } from '@app/payment/credit-card.provider';
import { CreditCardProvider } from '@app/payment/credit-card.provider';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { provideTestApp } from '@testing/app';
import { AutomaticPaymentService } from './automatic-payment.service';
import { PreOrderService } from './pre-order.service';

const actions = PreOrdersActions;
/**
 * The card that can be picked as it is. The ones after it each differ in what decides whether they
 * are offered.
 */
const stored = { id: 5, truncatedcardpan: '4242', paymentInfoState: 'ACTIVE' } as CreditCard;
const expired = { id: 6, truncatedcardpan: '1881', paymentInfoState: 'INACTIVE' } as CreditCard;
/**
 * Active like the stored card, but with another type of processing, which alone keeps it out of
 * the picker.
 */
const ofPayone = { ...stored, id: 8, paymentProcessingType: 'CREDITCARD' } as CreditCard;
/**
 * What the form for a new card returns. It never comes from the list of stored cards.
 */
const added = { id: 7, truncatedcardpan: '4444' } as CreditCard;
const cart: LotteryCart = { eventId: 7, performanceId: '70', items: [] };
const entry = { ...cart, id: 1 } as PreOrder;
/**
 * An entry that can no longer be edited. The selector set up below tells it from `entry`.
 */
const drawn = { ...entry, id: 2 };
/**
 * The entry as it comes back once its card has been removed.
 */
const withoutCard = { ...entry, status: 'NEW' } as PreOrder;
/**
 * The payment details that an entry is expected to receive along with a card.
 */
const payWith = (creditCardInfo: CreditCard) => ({
  creditCardInfo,
  paymentProcessingType: 'STRIPE_CREDITCARD' as const,
});
const error = new Error('offline');

/**
 * Keeps only whether the overlay is up, which is all that the tests ask of it.
 */
const loading = { isUp: false, present: () => show(true), dismiss: () => show(false) };
/**
 * Sets the state at once and not when the promise resolves, so a dialogue that opens right after a
 * dismissal already finds the screen free. `void` makes the promise resolve with nothing.
 */
const show = (isUp: boolean) => Promise.resolve(void (loading.isUp = isUp));
const pickers = {
  presentCreditCardPicker: vi.fn<(cards: CreditCard[]) => Promise<unknown>>(),
  fetchCreditCardInfos$: vi.fn(),
};
const preOrders = {
  addNewCreditCard: vi.fn<() => Promise<CreditCard | undefined>>(),
  presentMissingCreditCardAlert: vi.fn<() => Promise<string>>(),
  removeAutoPayment$: vi.fn(),
  addAutoPayment$: vi.fn(),
};
let service: AutomaticPaymentService;

beforeEach(() => {
  // The fakes are shared by all tests, so the calls and scripts of the one before have to go
  // first.
  for (const fake of [...Object.values(pickers), ...Object.values(preOrders)]) fake.mockReset();
  // By default both removing and adding succeed. A test that needs a failure replaces one of them.
  preOrders.removeAutoPayment$.mockReturnValue(of(withoutCard));
  preOrders.addAutoPayment$.mockReturnValue(of(entry));
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        selectors: [entry, drawn].map((preOrder) => ({
          selector: PreOrdersSelectors.canLotteryBeEdited(preOrder.id),
          value: preOrder !== drawn,
        })),
      }),
      { provide: LoadingProvider, useValue: loading },
      { provide: CreditCardProvider, useValue: pickers },
      { provide: PreOrderService, useValue: preOrders },
    ],
  });
  // Has to come after the providers are configured, as the first injection fixes them.
  service = TestBed.inject(AutomaticPaymentService);
});

/**
 * Confirms the picker. Without a card the value is undefined, which stands for the wish to add a
 * new one and isn't the same as `cancel`.
 */
const pick = (value?: CreditCard): { role: string; data?: PickedCreditCard } => ({
  role: 'confirm',
  data: { creditCard: { value } },
});
const cancel = { role: 'cancel' };

/** What the user does, one step after the other: in the picker, in the form for a new card, and in the alert. */
interface Dialogue {
  what: string;
  /**
   * Left out, the cards fail to load. An empty list means that they were loaded and there are
   * none.
   */
  cards?: CreditCard[];
  picks?: object;
  /**
   * Left out, the form for a new card ends without one.
   */
  adds?: CreditCard;
  answers?: string;
  /**
   * The actions that the service should return, complete and in order.
   */
  steps: Action[];
}

/**
 * Scripts the fakes for one dialogue. A row that doesn't mention the alert has it cancelled.
 */
function follow({ cards, picks, adds, answers = 'cancel' }: Dialogue): void {
  pickers.fetchCreditCardInfos$.mockReturnValue(cards ? of(cards) : throwError(() => error));
  pickers.presentCreditCardPicker.mockImplementation((offered) => {
    // Checked whenever the picker opens, so a row passes only if neither of these cards was
    // offered.
    for (const card of [expired, ofPayone]) expect(offered).not.toContain(card);
    return overFreeScreen(picks);
  });
  preOrders.addNewCreditCard.mockImplementation(() => overFreeScreen(adds));
  preOrders.presentMissingCreditCardAlert.mockImplementation(() => overFreeScreen(answers));
}

/**
 * Answers a dialogue, but first makes sure that the overlay doesn't cover it.
 */
function overFreeScreen<T>(answer: T): Promise<T> {
  expect(loading.isUp).toBe(false);
  return Promise.resolve(answer);
}

// A row without an entry is about the cart. Rows with `drawn` show that the choice is still made,
// but its outcome is dropped because the entry can't be edited any more.
it.each<Dialogue & { preOrder?: LotteryCart | PreOrder; addNewCreditCard?: boolean }>([
  {
    what: 'a stored card goes into the cart, and on to its last page',
    cards: [stored, expired, ofPayone],
    picks: pick(stored),
    steps: [
      actions.setProvidedCreditCard({ performanceId: '70', creditCardInfo: stored }),
      RouterActions.navigate(['lottery', 'payment', 7, '70']),
    ],
  },
  {
    what: 'a stored card is given to an entry',
    preOrder: entry,
    cards: [stored],
    picks: pick(stored),
    steps: [actions.addAutoPayment({ preOrderId: 1, autoPaymentInfo: payWith(stored) })],
  },
  {
    what: 'an entry that was drawn meanwhile stays as it is',
    preOrder: drawn,
    cards: [expired],
    adds: added,
    steps: [actions.handleAutomaticPaymentCancelled()],
  },
  {
    what: 'an entry that was drawn meanwhile needs no new card',
    preOrder: drawn,
    cards: [stored],
    picks: pick(),
    steps: [actions.handleAutomaticPaymentCancelled()],
  },
  {
    what: 'a closed picker ends it',
    cards: [stored],
    picks: cancel,
    steps: [actions.handleAutomaticPaymentCancelled()],
  },
  {
    what: 'a new card is a dialogue of its own',
    cards: [stored],
    picks: pick(),
    steps: [actions.handleAutomaticPayment({ preOrder: cart, addNewCreditCard: true })],
  },
  {
    what: 'who adds no card after all may still pick one',
    addNewCreditCard: true,
    cards: [stored],
    picks: cancel,
    steps: [actions.handleAutomaticPaymentCancelled()],
  },
  {
    what: 'without a good card a new one is added',
    preOrder: entry,
    cards: [expired],
    adds: added,
    steps: [actions.addAutoPayment({ preOrderId: 1, autoPaymentInfo: payWith(added) })],
  },
  {
    what: 'without any card there is no automatic payment',
    cards: [],
    steps: [actions.handleAutomaticPaymentCancelled()],
  },
  {
    what: 'who still wants one begins anew',
    cards: [],
    answers: 'add-card',
    steps: [actions.handleAutomaticPayment({ preOrder: cart })],
  },
])('when it is switched on, $what', async ({ preOrder = cart, addNewCreditCard, ...dialogue }) => {
  follow(dialogue);
  const request = actions.handleAutomaticPayment({ preOrder, addNewCreditCard });
  // Compares the whole list, so an additional action fails the test as well as a missing one.
  expect(await service.switchOn(request)).toEqual(dialogue.steps);
  // However the dialogue ended, the overlay must not stay behind.
  expect(loading.isUp).toBe(false);
});

it('asks nothing more of somebody who has gone back in the browser, which closes the form for a card', async () => {
  follow({ what: '', cards: [], steps: [] });
  // Replaces what `follow` has set: the address changes while the form is open, and the form then
  // ends without a card.
  preOrders.addNewCreditCard.mockImplementation(() => {
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home');
    return Promise.resolve(undefined);
  });
  const steps = await service.switchOn(actions.handleAutomaticPayment({ preOrder: cart }));
  expect(steps).toEqual([actions.handleAutomaticPaymentCancelled()]);
  // Without cards and without the change of address, the same answer of the form would lead to
  // this alert.
  expect(preOrders.presentMissingCreditCardAlert).not.toHaveBeenCalled();
});

it('says that the cards can’t be loaded, and asks for no new one', async () => {
  // No cards are given, so loading them fails for both calls below.
  follow({ what: '', steps: [] });
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  expect(await service.switchOn(actions.handleAutomaticPayment({ preOrder: cart }))).toEqual([
    actions.handleAutomaticPaymentCancelled(),
  ]);
  // A change that fails to begin returns nothing, whereas switching on has to report that it was
  // cancelled.
  expect(await service.changeCard(actions.changeCreditCard({ performanceId: '70' }))).toEqual([]);
  // One message for each of the two calls. It is dispatched directly and isn't among the returned
  // actions.
  expect(dispatch.mock.calls).toEqual([[showToast('loading.failed')], [showToast('loading.failed')]]);
  expect(preOrders.addNewCreditCard).not.toHaveBeenCalled();
  expect(pickers.presentCreditCardPicker).not.toHaveBeenCalled();
});

// Without an id the card of the cart is changed. For an entry the old card is removed before the
// new one is added, so a failure leaves different states: before the removal the entry keeps its
// card, after it there is none.
it.each<Dialogue & { preOrderId?: number; fails?: 'remove' | 'add' }>([
  {
    what: 'the cart takes another card',
    cards: [stored],
    picks: pick(stored),
    steps: [actions.setProvidedCreditCard({ performanceId: '70', creditCardInfo: stored })],
  },
  { what: 'nothing happens without a choice', cards: [stored], picks: cancel, steps: [] },
  { what: 'nothing happens without the new card', cards: [stored], picks: pick(), steps: [] },
  {
    what: 'an entry takes a new card',
    preOrderId: 1,
    cards: [stored],
    picks: pick(),
    adds: added,
    steps: [actions.addAutoPaymentSuccess({ preOrder: entry })],
  },
  {
    what: 'an entry that was drawn meanwhile keeps its card',
    preOrderId: drawn.id,
    cards: [stored],
    picks: pick(stored),
    steps: [],
  },
  {
    what: 'an entry keeps its card when that can’t be removed',
    preOrderId: 1,
    fails: 'remove',
    cards: [stored],
    picks: pick(stored),
    steps: [actions.removeAutoPaymentError({ preOrderId: 1, error })],
  },
  {
    what: 'an entry has no card when the other one can’t be added',
    preOrderId: 1,
    fails: 'add',
    cards: [stored],
    picks: pick(stored),
    steps: [
      actions.removeAutoPaymentSuccess({ preOrder: withoutCard }),
      actions.addAutoPaymentError({ preOrderId: 1, error }),
    ],
  },
])('when it is changed, $what', async ({ preOrderId, fails, ...dialogue }) => {
  follow(dialogue);
  // Picks the method by name: 'remove' makes `removeAutoPayment$` fail and leaves adding as it
  // was.
  if (fails) preOrders[`${fails}AutoPayment$`].mockReturnValue(throwError(() => error));
  const request = actions.changeCreditCard({ performanceId: '70', preOrderId });
  expect(await service.changeCard(request)).toEqual(dialogue.steps);
  // Only the editable entry gets a card added, and only if the old one could be removed. For the
  // cart, for the drawn entry and after a failed removal the count is 0.
  expect(preOrders.addAutoPayment$).toHaveBeenCalledTimes(preOrderId === 1 && fails !== 'remove' ? 1 : 0);
  expect(loading.isUp).toBe(false);
});
