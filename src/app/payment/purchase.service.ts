import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { AlertService } from '@app/core/overlays/alert.service';
import type { Wallet } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';
import type { OrderRequest, PaymentInfo, PaymentProcessingOption } from '@app/core/records';
import { amountToPayWithCredits, PaymentProcessingType } from '@app/core/records';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { cardsOfMethod } from '@app/store/payment/card-to-pay-with';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { injectOpenCardForm } from './open-card-form';

/** The way from the tap on "Purchase" to the start of the order. */
@Injectable({ providedIn: 'root' })
export class PurchaseService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly alerts = inject(AlertService);
  private readonly wallets = inject(WalletPort);
  private readonly known = injectKnownKey();
  private readonly openCardForm = injectOpenCardForm();

  /** From the tap until the question whether to buy is answered. */
  private isAsking = false;

  /** Checks that everything is there to pay with, asks whether to buy, and starts the order. Gives PayPal's id of the payment. */
  async start(): Promise<string | undefined> {
    // `createRunAlone` would wait for PayPal's promise, which may never settle.
    if (this.isAsking) return undefined;
    this.isAsking = true;
    try {
      const option = await this.checkPaymentMethod();
      if (!option) return undefined;
      // While credits pay for everything, nobody has looked whether the phone has the wallet.
      const checked = this.read(PaymentSelectors.selectAmountToPay) === 0 ? undefined : option.type;
      if (this.isAskedByPayPal(option)) {
        return new Promise((resolve) => this.userConfirmBooking(option, resolve));
      }
      // A donation may reach the cart while the question is open: nobody pays a sum that they haven't seen.
      let seen: number | undefined;
      do {
        seen = this.read(PaymentSelectors.selectAmountToPay);
        // Without an amount, the payment has been left meanwhile.
        if (seen === undefined || !(await this.confirm())) return undefined;
      } while (seen !== this.read(PaymentSelectors.selectAmountToPay));
      // Until the question is there, another way to pay can still be tapped, or a credit that paid for everything.
      const chosen = await this.checkPaymentMethod(checked);
      if (chosen && !this.isAskedByPayPal(chosen)) this.userConfirmBooking(chosen);
      return undefined;
    } finally {
      this.isAsking = false;
    }
  }

  createOrderRequest(paymentInfo: PaymentInfo, paymentProcessingType: PaymentProcessingType): OrderRequest {
    const selectedCredits = this.read(CreditsSelectors.selectSelectedCredits).toList().toArray();
    const totalAmount = amountToPayWithCredits(paymentInfo.reservation, selectedCredits);
    return {
      totalAmount,
      currency: paymentInfo.currency,
      sendPartnerNewsletter: paymentInfo.newsletterSend,
      paymentProcessingType,
      selectedCredits,
      reservationKey: paymentInfo.reservationKey,
      ...(totalAmount !== 0 &&
        isCard(paymentProcessingType) && {
          creditCardInfo: this.read(PaymentSelectors.selectCardToPayWith),
        }),
      ...(totalAmount !== 0 &&
        isBankTransfer(paymentProcessingType) && {
          selectedSofortBankingCountry: paymentInfo.selectedSofortBankingCountry,
        }),
    };
  }

  /** Opens the form for a new card, which then is the selected one. False when the customer thinks better of it. */
  async askForCard(type: PaymentProcessingType): Promise<boolean> {
    const paymentInfo = this.read(PaymentSelectors.selectPaymentInfo);
    const data = await this.openCardForm<{ addedCard?: boolean }>(type, { remember: false, paymentInfo });
    return !!data && data.addedCard !== false;
  }

  /**
   * The chosen method, once it has what it needs. The phone is asked once for the same wallet: it may take seconds to answer,
   * and what is tapped meanwhile, after the question whether to buy, would be shown but not bought.
   */
  private async checkPaymentMethod(
    checked?: PaymentProcessingType,
  ): Promise<PaymentProcessingOption | undefined> {
    const { paymentInfo, paymentMethod } = this.read(PaymentSelectors.selectPaymentState);
    if (!paymentInfo) return undefined;
    const { paymentProcessingTypes } = paymentInfo;
    const isCovered = this.read(PaymentSelectors.selectAmountToPay) === 0;
    // A cart that is free may come without ways to pay.
    if (isCovered && !paymentProcessingTypes.length) return { type: PaymentProcessingType.None };
    const option = paymentProcessingTypes.find(({ type }) => type === paymentMethod);
    // The customer's usual wallet may be on another device. It is proposed here, but not on the list.
    const wallet = option && option.type !== checked && WALLETS[option.type];
    if (!option || (!isCovered && wallet && !(await this.wallets.isAvailable(wallet)))) {
      await this.alerts.show({ message: 'payment.missing-payment-method.message', buttons: ['OK'] });
      return undefined;
    }
    if (isCovered) return option;
    if (isCard(option.type) && (await this.creditCardMissing(option.type))) return undefined;
    if (isBankTransfer(option.type) && !paymentInfo.selectedSofortBankingCountry) {
      await this.explain('payment.options.sofort.confirm');
      return undefined;
    }
    return option;
  }

  /** Somebody without a card enters one here, and the purchase goes on with it. */
  private async creditCardMissing(type: PaymentProcessingType): Promise<boolean> {
    const state = this.read(PaymentSelectors.selectPaymentState);
    if (!cardsOfMethod(state).length) return !(await this.askForCard(type));
    if (this.read(PaymentSelectors.selectCardToPayWith)) return false;
    await this.explain('payment.options.creditcard.toast');
    return true;
  }

  /** PayPal's window asks by itself. It opens with PayPal's own button, and not when credits pay for everything. */
  private isAskedByPayPal({ type }: PaymentProcessingOption): boolean {
    return (
      type === PaymentProcessingType.PaypalImmediateCapture &&
      this.read(PaymentSelectors.selectAmountToPay) !== 0
    );
  }

  private explain(texts: string): Promise<unknown> {
    return this.alerts.show({ header: `${texts}.title`, subHeader: `${texts}.message`, buttons: ['OK'] });
  }

  private confirm(): Promise<boolean> {
    const bookingType = this.read(PaymentSelectors.selectPaymentInfo)?.reservation.bookingType;
    const texts = 'payment.confirm';
    return this.alerts.confirm({
      header: `${texts}.title`,
      // There is none for packages.
      message: this.known(`${texts}.message.${bookingType}`) || undefined,
      no: `${texts}.no`,
      yes: `${texts}.yes`,
    });
  }

  /** The cart is read anew: it may have changed, or be gone, since the question was asked. */
  private userConfirmBooking(
    paymentProcessingType: PaymentProcessingOption,
    resolve?: (externalTransactionId?: string) => void,
  ): void {
    const paymentInfo = this.read(PaymentSelectors.selectPaymentInfo);
    if (!paymentInfo) {
      resolve?.();
      return;
    }
    const orderRequest = this.createOrderRequest(paymentInfo, paymentProcessingType.type);
    this.store.dispatch(PaymentActions.startOrderRequest({ orderRequest, paymentProcessingType, resolve }));
  }
}

export const WALLETS: Partial<Record<PaymentProcessingType, Wallet>> = {
  [PaymentProcessingType.StripeApplePay]: 'ApplePay',
  [PaymentProcessingType.StripeGooglePay]: 'GooglePay',
};

const isCard = (type: PaymentProcessingType) =>
  type === PaymentProcessingType.StripeCC || type === PaymentProcessingType.CC;

const isBankTransfer = (type: PaymentProcessingType) =>
  type === PaymentProcessingType.StripeSofort || type === PaymentProcessingType.Sofort;
