/*
 * Shows a card form, has the entered card checked and acts on the verdict. `save` starts the check
 * without waiting for a result; the verdict comes back through the store, where an effect hands it
 * to `follow`. A refusal is explained and leaves the modal open, while a valid card goes to the
 * account or the payment state before the modal closes. Two flags keep a check and the closing
 * from being started twice.
 */
import type { OnInit } from '@angular/core';
import { Component, DestroyRef, effect, ElementRef, inject, input, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { CreditCardCheckResponse, PaymentInfo, PayoneRequestInfo } from '@app/core/records';
import { PayoneCheckStatus } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PayoneSelectors } from '@app/store/payone/payone.selectors';
import { CreditCardProvider } from '../credit-card.provider';
import { IosCreditCardFormComponent } from '../ios-credit-card-form/ios-credit-card-form.component';
import { injectKeepCard } from '../keep-card';
import { checkedCard } from './checked-card';

/**
 * Takes a new card through Payone's form. During a purchase it becomes the selected card, else the back end keeps it in
 * the account. Closes with whether there is a new card.
 */
@Component({
  selector: 'qz-add-cc-modal',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    IonContent,
    IonHeader,
    IosCreditCardFormComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './add-credit-card-modal.component.html',
  styleUrl: './add-credit-card-modal.component.css',
})
export class AddCreditCardModalComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly known = injectKnownKey();
  private readonly alerts = inject(AlertService);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly modalController = inject(ModalController);
  private readonly creditCardProvider = inject(CreditCardProvider);
  private readonly keepCard = injectKeepCard();
  private readonly destroyRef = inject(DestroyRef);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly paymentInfo = input<PaymentInfo>();
  /** Keeps the card in the account, outside a purchase. */
  readonly remember = input(false);
  /** Has no effect here. The same callers open Stripe's modal, which needs it. */
  readonly saveWithoutPayment = input(false);
  readonly isModal = input(true);

  /** What the form needs when there is no payment info. */
  protected readonly payoneRequestInfo = signal<PayoneRequestInfo | undefined>(undefined);
  /**
   * Set when fetching the request infos fails, and reset at the start of each new attempt.
   */
  protected readonly hasFailed = signal(false);
  /**
   * Holds from the tap on save until the loading overlay is gone again. It also tells `endSaving`
   * whether there is an overlay of this modal to take down.
   */
  private isSaving = false;
  private isClosing = false;

  constructor() {
    const response = this.store.selectSignal(PayoneSelectors.selectCreditCardObserver);
    // Only the verdict may trigger this effect. `follow` reads `remember` before its first await,
    // so without `untracked` a change of that input would run the same verdict again.
    effect(() => {
      const verdict = response();
      if (verdict) untracked(() => void this.follow(verdict));
    });
    // A verdict left in the store would be picked up by the effect of the next modal. The overlay
    // has to go too if the modal disappears in the middle of a check.
    this.destroyRef.onDestroy(() => {
      this.creditCardProvider.clearCreditCardCheck();
      void this.endSaving();
    });
  }

  ngOnInit(): void {
    // Inputs have no values yet in the constructor, so the choice is made here.
    if (!this.paymentInfo()) this.fetchPayoneInfos();
  }

  protected fetchPayoneInfos(): void {
    this.hasFailed.set(false);
    // The destroy reference is passed on because this method runs outside an injection context,
    // where `takeUntilDestroyed` can't find one itself.
    this.creditCardProvider
      .getPayoneInfos$()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (infos) => this.payoneRequestInfo.set(infos),
        error: () => this.hasFailed.set(true),
      });
  }

  protected save(): void {
    if (this.isSaving || this.isClosing) return;
    this.isSaving = true;
    void this.loadingProvider.present();
    this.creditCardProvider.checkCreditCard();
  }

  /** A second call, or one after the user went back, would close the modal below. */
  protected close(result?: { addedCard: boolean }): void {
    if (this.isClosing || this.destroyRef.destroyed) return;
    this.isClosing = true;
    void this.modalController.dismiss(result);
  }

  private async follow(response: CreditCardCheckResponse): Promise<void> {
    if (response.status !== PayoneCheckStatus.VALID) {
      // The overlay goes first, so that it doesn't cover the alert, and saving is possible again
      // once the customer has read it.
      await this.endSaving();
      const message = this.explain(response);
      await this.alerts.show({ header: `${TEXTS}.title`, message, buttons: ['OK'] });
      return;
    }
    const creditCardInfo = checkedCard(response);
    this.creditCardProvider.clearCreditCardCheck();
    // During a purchase this stays true. For the account it becomes false if `keepCard` yields
    // nothing, and the modal closes with that.
    let addedCard = true;
    if (this.remember()) addedCard = !!(await this.keepCard(creditCardInfo));
    else this.store.dispatch(PaymentActions.addCreditCardInfo({ creditCardInfo }));
    await this.endSaving();
    this.close({ addedCard });
  }

  /** Payone knows hundreds of error codes. There are texts for those that customers can mend. */
  private explain({ errorcode, customerrormessage }: CreditCardCheckResponse): string {
    // An error code 42 gives the key `payment.options.creditcard.toast.payone.error.42`. The
    // second argument is Payone's own message or, if that is missing or empty, the general text.
    return this.known(`${TEXTS}.payone.error.${errorcode}`, customerrormessage || `${TEXTS}.message`);
  }

  private async endSaving(): Promise<void> {
    if (!this.isSaving) return;
    // The flag falls only after the overlay has gone, so `save` can't present a new one while the
    // old one is still being dismissed.
    await this.loadingProvider.dismiss();
    this.isSaving = false;
  }
}

const TEXTS = 'payment.options.creditcard.toast';
