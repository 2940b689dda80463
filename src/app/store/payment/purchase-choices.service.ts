import { CurrencyPipe } from '@angular/common';
import { DEFAULT_CURRENCY_CODE, inject, Injectable, LOCALE_ID } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { createReducer, on, Store } from '@ngrx/store';
import { asapScheduler, distinctUntilChanged, map, skip } from 'rxjs';
import { injectText } from '@app/core/overlays/inject-text';
import type { Credit, CreditCard, CreditId, PaymentInfo } from '@app/core/records';
import { isSameCustomer, isSpendable, PaymentProcessingType, purposeOf } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { AuthSelectors } from '../auth/auth.selectors';
import { CreditsActions } from '../credits/credits.actions';
import { CreditsSelectors } from '../credits/credits.selectors';
import { injectRead } from '../inject-read';
import { showToast } from '../overlays/toast.actions';
import { PerformanceReservationActions } from '../performance-reservation/performance-reservation.actions';
import { isSameCard, isUsable } from './card-to-pay-with';
import { PaymentActions } from './payment.actions';

/** What a customer has chosen at the payment of one purchase. What they have left as it was is absent. */
interface Choices {
  paymentMethod?: PaymentProcessingType;
  creditCard?: CreditCard;
  /** The cards that were entered for this purchase. The back end learns of them only with the order. */
  newCards: CreditCard[];
  sendNewsletter?: boolean;
  bankCountry?: string;
  /** False for one that was deselected, which the back end may go on proposing. */
  credits: ReadonlyMap<CreditId, boolean>;
  declinesDonation?: boolean;
}

const NOTHING: Choices = { newCards: [], credits: new Map() };

const choose = createReducer(
  NOTHING,
  // A free cart needs none, which is no choice of the customer's.
  on(PaymentActions.updatePaymentMethod, (choices, { paymentMethod }) =>
    paymentMethod && paymentMethod !== PaymentProcessingType.None ? { ...choices, paymentMethod } : choices,
  ),
  on(PaymentActions.toggleNewsletter, (choices, { sendNewsletter }) => ({ ...choices, sendNewsletter })),
  on(PaymentActions.updateSofortBankingCountry, (choices, { country }) => ({
    ...choices,
    bankCountry: country,
  })),
  on(PaymentActions.selectCreditCard, (choices, { creditCardInfo }) => ({
    ...choices,
    creditCard: creditCardInfo,
  })),
  on(PaymentActions.addCreditCardInfo, (choices, { creditCardInfo }) => ({
    ...choices,
    creditCard: creditCardInfo,
    newCards: [...choices.newCards.filter((card) => !isSameCard(card, creditCardInfo)), creditCardInfo],
  })),
  on(PaymentActions.updateCreditCardInfo, (choices, { creditCardInfo }) => ({
    ...choices,
    newCards: choices.newCards.map((card) => (isSameCard(card, creditCardInfo) ? creditCardInfo : card)),
  })),
  on(PaymentActions.removeCreditCardInfo, (choices, refused) => ({
    ...choices,
    newCards: choices.newCards.filter((card) => !isSameCard(card, refused)),
  })),
);

/**
 * Remembers what the customer has chosen for each purchase, until they have made it. The payment page may end meanwhile, and
 * each answer of the back end lays out the cart anew.
 */
@Injectable({ providedIn: 'root' })
export class PurchaseChoicesService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly currencyPipe = new CurrencyPipe(inject(LOCALE_ID), inject(DEFAULT_CURRENCY_CODE));
  private readonly purchases = new Map<string, Choices>();
  /** The latest list. The store forgets it with each payment page that ends. */
  openCredits: Credit[] = [];

  constructor() {
    const actions$ = inject(Actions);
    actions$.subscribe((action: Action) => this.change((choices) => choose(choices, action)));
    actions$.pipe(ofType(CreditsActions.toggle, CreditsActions.select)).subscribe(({ id }) => {
      const isSelected = this.read(CreditsSelectors.isCreditSelected(id));
      this.change((choices) => ({ ...choices, credits: new Map(choices.credits).set(id, isSelected) }));
    });
    // What the cart has become too small for is not spent unasked when it grows again.
    actions$
      .pipe(
        ofType(
          PaymentActions.updateReservation,
          PerformanceReservationActions.reserveSuccess,
          PerformanceReservationActions.fetchSuccess,
        ),
      )
      .subscribe(() => {
        const purpose = this.read(CreditsSelectors.selectPurpose);
        const isLost = ({ id }: Credit) => !this.read(CreditsSelectors.isCreditSelected(id));
        if (purpose) this.giveUpCredits(purpose, isLost);
      });
    actions$
      .pipe(ofType(CreditsActions.fetchSuccess))
      .subscribe(({ credits }) => (this.openCredits = credits));
    actions$
      .pipe(ofType(PaymentActions.finished))
      .subscribe(({ paymentInfo }) => this.purchases.delete(purposeOf(paymentInfo)));
    this.store
      .select(AuthSelectors.selectUser)
      .pipe(
        map((user) => (user?.authenticated ? user : undefined)),
        filterNotNull(),
        distinctUntilChanged(isSameCustomer),
        skip(1),
      )
      .subscribe(() => {
        this.purchases.clear();
        this.openCredits = [];
      });
  }

  of(purpose: string): Choices {
    return this.purchases.get(purpose) ?? NOTHING;
  }

  /** The selected credits that the tickets cost enough for. Pages for vouchers and donations may not list any. */
  selectedCredits(purpose: string, ticketAmount: number): Credit[] {
    if (!ticketAmount) return [];
    const { credits } = this.of(purpose);
    return this.openCredits.filter((credit) => credits.get(credit.id) && isSpendable(credit, ticketAmount));
  }

  declineDonation(declinesDonation: boolean): void {
    this.change((choices) => ({ ...choices, declinesDonation }));
  }

  /** What turns a cart that was laid out anew into the one that the customer has left, as far as it still can. */
  repeat(paymentInfo: PaymentInfo): Action[] {
    const purpose = purposeOf(paymentInfo);
    const { executedTicketPriceAmount: ticketAmount } = paymentInfo.reservation;
    if (ticketAmount) this.giveUpCredits(purpose, (credit) => !isSpendable(credit, ticketAmount));
    const { creditCard, newCards, sendNewsletter, bankCountry } = this.of(purpose);
    const known = paymentInfo.existingCreditCardInfos?.filter(isUsable) ?? [];
    const missing = newCards.filter((card) => !known.some((each) => isSameCard(each, card)));
    // One that was refused or deleted since leaves its place to the default.
    const chosenCard = [...known, ...missing].some((card) => isSameCard(card, creditCard)) && creditCard;
    return [
      ...missing.map((creditCardInfo) => PaymentActions.addCreditCardInfo({ creditCardInfo })),
      ...(chosenCard ? [PaymentActions.selectCreditCard({ creditCardInfo: chosenCard })] : []),
      ...(sendNewsletter === undefined ? [] : [PaymentActions.toggleNewsletter({ sendNewsletter })]),
      ...(bankCountry ? [PaymentActions.updateSofortBankingCountry({ country: bankCountry })] : []),
      ...this.selectedCredits(purpose, ticketAmount).map(({ id }) => CreditsActions.select({ id })),
    ];
  }

  private giveUpCredits(purpose: string, isLost: (credit: Credit) => boolean): void {
    const choices = this.of(purpose);
    const credits = new Map(choices.credits);
    const lost = this.openCredits.filter((credit) => credits.get(credit.id) && isLost(credit));
    for (const { id } of lost) credits.delete(id);
    this.purchases.set(purpose, { ...choices, credits });
    this.explainLost(lost.filter(({ minimumPayment }) => minimumPayment));
  }

  /** Tells which credits are given up: the order may now cost more. Other news of the same answer comes first. */
  private explainLost(credits: Credit[]): void {
    if (!credits.length) return;
    const reasons = credits.map(({ label, minimumPayment, currency }) => {
      const amount = this.currencyPipe.transform(minimumPayment, currency, 'symbol');
      return `${label}: ${this.text('specialcode.credits.minimum', { amount })}`;
    });
    const toast = showToast(reasons.join('<br>'), { duration: 4000 });
    asapScheduler.schedule(() => this.store.dispatch(toast));
  }

  /** Changes nothing when an answer comes after its payment page has ended. */
  private change(change: (choices: Choices) => Choices): void {
    const purpose = this.read(CreditsSelectors.selectPurpose);
    if (purpose) this.purchases.set(purpose, change(this.of(purpose)));
  }
}
