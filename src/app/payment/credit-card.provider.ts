import { inject, Injectable, Injector } from '@angular/core';
import type { OverlayEventDetail } from '@ionic/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { defer, map, tap } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { CreditCard, CreditCardCheckResponse, PayoneRequestInfo } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { unlessDone } from '@app/core/streams';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { PayoneActions } from '@app/store/payone/payone.actions';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';

/** What was chosen in the picker. Without a value, the user wants to add a new card. */
export interface PickedCreditCard {
  creditCard: { value?: CreditCard };
}

/** The cards that customers keep in their account. */
@Injectable({ providedIn: 'root' })
export class CreditCardProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly errorProvider = inject(ErrorProvider);
  private readonly text = injectText();
  private readonly injector = inject(Injector);
  private readonly rememberPage = injectStillHere();
  private readonly whileLoading = injectWhileLoading();

  private latestRequest = 0;

  /** The store keeps the latest list. One that was asked for earlier may still hold a card that is deleted by now. */
  fetchCreditCardInfos$(): Observable<CreditCard[]> {
    return defer(() => {
      const request = ++this.latestRequest;
      const cards$ = this.api.get<CreditCard[]>('/creditcard', {
        withChannel: true,
        type: 'creditcardinfo-list',
        empty: [],
      });
      return cards$.pipe(
        tap((creditCards) => {
          if (request !== this.latestRequest) return;
          this.store.dispatch(PayoneActions.fetchCreditCardInfosSuccess({ creditCards }));
        }),
      );
    });
  }

  /** Brings the stored cards up to date. Without an answer they stay as they are. */
  fetchCreditCardInfos(): void {
    this.fetchCreditCardInfos$().subscribe({ error: () => undefined });
  }

  /** Keeps a card in the customer's account. */
  addCreditCard$(card: Partial<CreditCard>): Observable<CreditCard> {
    const isSame = ({ pseudocardpan }: CreditCard) => pseudocardpan === card.pseudocardpan;
    return this.api.post<CreditCard>('/creditcard', card, { withChannel: true, type: 'creditcardinfo' }).pipe(
      tap((kept) => this.replaceInList(kept.id, kept)),
      unlessDone(() => this.fetchCreditCardInfos$().pipe(map((cards) => cards.find(isSame)))),
    );
  }

  /** Whether it worked or not, the list then shows what the back end holds. */
  deleteCreditCard$(id: number): Observable<unknown> {
    const isGone$ = this.fetchCreditCardInfos$().pipe(map((cards) => !cards.some((card) => card.id === id)));
    return this.api.delete(`/creditcard/${id}`, { withChannel: true, unread: true }).pipe(
      tap(() => {
        this.replaceInList(id);
        this.fetchCreditCardInfos();
      }),
      unlessDone(() => isGone$),
    );
  }

  deleteCreditCard(id: number): void {
    this.whileLoading(this.deleteCreditCard$(id)).subscribe({
      complete: () => this.store.dispatch(showToast('user.payment.toast.deleted', { duration: 2000 })),
      error: (error: unknown) => void this.errorProvider.presentErrorAlert(error),
    });
  }

  /** What Payone's hosted card form needs outside a purchase. */
  getPayoneInfos$(): Observable<PayoneRequestInfo> {
    return this.api.get('/creditcardinfos/paymentInfo', { withChannel: true });
  }

  /** Asks the hosted card form to check what was entered; `checkedCreditCard` tells the outcome. */
  checkCreditCard(): void {
    this.store.dispatch(PayoneActions.check());
  }

  checkedCreditCard(creditCardCheckResponse: CreditCardCheckResponse): void {
    this.store.dispatch(PayoneActions.checkSuccess({ creditCardCheckResponse }));
  }

  clearCreditCardCheck(): void {
    this.store.dispatch(PayoneActions.clear());
  }

  /** One of the given cards, or a new one. The roles "cancel" and "backdrop" mean that nothing was chosen. */
  async presentCreditCardPicker(cards: CreditCard[]): Promise<OverlayEventDetail<PickedCreditCard>> {
    const isStillHere = this.rememberPage();
    const { ActionSheetController } = await import('@ionic/angular/action-sheet-controller');
    if (!isStillHere()) return { role: 'cancel' };
    const option = (label: string, value?: CreditCard) => ({
      text: label,
      role: 'confirm',
      data: { creditCard: { value } },
    });
    const picker = await this.injector.get(ActionSheetController).create({
      header: this.text('user.payment.title'),
      buttons: [
        ...cards.map((card) => option(card.truncatedcardpan, card)),
        option(this.text('lottery-select-tickets.auto-payment.credit-card-picker.new-card')),
        { text: this.text('button.cancel'), role: 'cancel' },
      ],
    });
    return answerOf(picker, 'onWillDismiss');
  }

  /** A change shows at once, even if the list can't be fetched again. */
  private replaceInList(cardId: CreditCard['id'], ...kept: CreditCard[]): void {
    const others = this.read(PayoneSelectors.selectCreditCards)?.filter(({ id }) => id !== cardId);
    if (!others) return;
    this.store.dispatch(PayoneActions.fetchCreditCardInfosSuccess({ creditCards: [...others, ...kept] }));
  }
}
