import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { AutoPaymentInfo, CreditCard, LotteryCart, PreOrder, PreOrderId } from '@app/core/records';
import { PAYMENTINFOSTATE, PaymentProcessingType } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { CreditCardProvider } from '@app/payment/credit-card.provider';
import { injectRead } from '@app/store/inject-read';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { PreOrderService } from './pre-order.service';

/** What somebody did in the card picker. */
type Choice = 'nothing' | 'new card' | CreditCard;

const { addAutoPaymentSuccess, addAutoPaymentError, removeAutoPaymentError, removeAutoPaymentSuccess } =
  PreOrdersActions;

/** Finds the card that pays for what is won. Each dialogue ends with the actions that follow from it. */
@Injectable({ providedIn: 'root' })
export class AutomaticPaymentService {
  private readonly store = inject(Store);
  private readonly whileLoading = injectWhileLoading();
  private readonly creditCardProvider = inject(CreditCardProvider);
  private readonly preOrderService = inject(PreOrderService);
  private readonly rememberPage = injectStillHere();
  private readonly read = injectRead();

  /**
   * Finds a card for a cart, or for an entry that takes part already. The action that it gives may begin the dialogue
   * anew.
   */
  async switchOn(request: ReturnType<typeof PreOrdersActions.handleAutomaticPayment>): Promise<Action[]> {
    const { preOrder, addNewCreditCard } = request;
    const isStillHere = this.rememberPage();
    const cards = await this.fetchActiveCards();
    if (!cards) return [PreOrdersActions.handleAutomaticPaymentCancelled()];
    let card = addNewCreditCard || !cards.length ? await this.preOrderService.addNewCreditCard() : undefined;
    // The browser's back button closes the form for a card, and leads to another page.
    if (!isStillHere()) return [PreOrdersActions.handleAutomaticPaymentCancelled()];
    if (!card && cards.length) {
      const choice = await this.pickCard(cards, 'id' in preOrder ? preOrder.id : undefined);
      if (choice === 'nothing') return [PreOrdersActions.handleAutomaticPaymentCancelled()];
      if (choice === 'new card') {
        return [PreOrdersActions.handleAutomaticPayment({ preOrder, addNewCreditCard: true })];
      }
      card = choice;
    }
    if (card?.id) return this.useCard(preOrder, card);

    const role = await this.preOrderService.presentMissingCreditCardAlert();
    return [
      role === 'add-card'
        ? PreOrdersActions.handleAutomaticPayment({ preOrder })
        : PreOrdersActions.handleAutomaticPaymentCancelled(),
    ];
  }

  /** Without an entry's id, the card is for the cart. */
  async changeCard({
    performanceId,
    preOrderId,
  }: ReturnType<typeof PreOrdersActions.changeCreditCard>): Promise<Action[]> {
    const cards = await this.fetchActiveCards();
    const choice = cards ? await this.pickCard(cards, preOrderId) : 'nothing';
    if (choice === 'nothing') return [];
    const card = choice === 'new card' ? await this.preOrderService.addNewCreditCard() : choice;
    if (!card?.id) return [];
    if (!preOrderId) return [PreOrdersActions.setProvidedCreditCard({ performanceId, creditCardInfo: card })];
    return this.isOpen(preOrderId) ? this.whileLoading(this.replaceCard(preOrderId, card)) : [];
  }

  private useCard(preOrder: LotteryCart | PreOrder, card: CreditCard): Action[] {
    if ('id' in preOrder) {
      if (!this.isOpen(preOrder.id)) return [PreOrdersActions.handleAutomaticPaymentCancelled()];
      const autoPaymentInfo = payWith(card);
      return [PreOrdersActions.addAutoPayment({ preOrderId: preOrder.id, autoPaymentInfo })];
    }
    const { eventId, performanceId } = preOrder;
    return [
      PreOrdersActions.setProvidedCreditCard({ performanceId, creditCardInfo: card }),
      RouterActions.navigate(['lottery', 'payment', eventId, performanceId]),
    ];
  }

  /** The draw may come while somebody is still choosing a card. */
  private isOpen(id: PreOrderId): boolean {
    return this.read(PreOrdersSelectors.canLotteryBeEdited(id));
  }

  /**
   * The back end has no call that exchanges a card. Between the two calls the entry has none, and the app says so if it
   * stays that way.
   */
  private async replaceCard(preOrderId: PreOrderId, card: CreditCard): Promise<Action[]> {
    let withoutCard: PreOrder | undefined;
    try {
      withoutCard = await firstValueFrom(this.preOrderService.removeAutoPayment$(preOrderId));
      const preOrder = await firstValueFrom(this.preOrderService.addAutoPayment$(preOrderId, payWith(card)));
      return [addAutoPaymentSuccess({ preOrder })];
    } catch (error) {
      return withoutCard
        ? [removeAutoPaymentSuccess({ preOrder: withoutCard }), addAutoPaymentError({ preOrderId, error })]
        : [removeAutoPaymentError({ preOrderId, error })];
    }
  }

  /**
   * The customer's cards that are still valid and can pay by themselves, as those at Payone can't. Undefined when there is
   * nothing to choose from: they can't be fetched, or the user has left the page meanwhile.
   */
  private async fetchActiveCards(): Promise<CreditCard[] | undefined> {
    const isStillHere = this.rememberPage();
    const cards = await this.whileLoading(
      firstValueFrom(this.creditCardProvider.fetchCreditCardInfos$()).catch(() => undefined),
    );
    if (!isStillHere()) return undefined;
    if (!cards) this.store.dispatch(showToast('loading.failed'));
    return cards?.filter(
      ({ paymentInfoState, paymentProcessingType }) =>
        paymentInfoState === PAYMENTINFOSTATE.ACTIVE && paymentProcessingType !== PaymentProcessingType.CC,
    );
  }

  /** Lets the customer pick a card. After the draw the choice counts for nothing, as no card can pay by itself any more. */
  private async pickCard(cards: CreditCard[], preOrderId?: PreOrderId): Promise<Choice> {
    const { role, data } = await this.creditCardProvider.presentCreditCardPicker(cards);
    if (!data || role === 'cancel' || role === 'backdrop') return 'nothing';
    if (preOrderId && !this.isOpen(preOrderId)) return 'nothing';
    return data.creditCard.value ?? 'new card';
  }
}

const payWith = (creditCardInfo: CreditCard): AutoPaymentInfo => ({
  creditCardInfo,
  paymentProcessingType: PaymentProcessingType.StripeCC,
});
