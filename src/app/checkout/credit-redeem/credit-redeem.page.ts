/*
 * Loads the open credits through the store and redeems codes that have already been validated. The
 * page dispatches fetch actions and reads the result from a selector, so the list follows the
 * store without a copy here. A code that brings no credit goes back into its field, and one of
 * another type is answered with a hint.
 */
import { Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { defaultIfEmpty } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import type { SpecialCodeValidation } from '@app/core/records';
import { SpecialCodeType } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { injectFetchState } from '@app/shared/components/content-state/fetch-state';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { CreditComponent } from '../credit/credit.component';
import { SpecialCodeInputComponent } from '../special-code-input/special-code-input.component';
import { SpecialCodeProvider } from '../special-code.provider';

/**
 * The same three creators tell injectFetchState() which actions belong to this list. In this
 * module, fetch hides the browser's function of that name.
 */
const { fetch, fetchSuccess, fetchError } = CreditsActions;

/** The customer's credits, and the field for a voucher's code that brings another one. */
@Component({
  selector: 'qz-page-credit-redeem',
  imports: [
    ContentStateComponent,
    CreditComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonList,
    SpecialCodeInputComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './credit-redeem.page.html',
})
export class CreditRedeemPage {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertService);
  private readonly specialCodeProvider = inject(SpecialCodeProvider);

  /**
   * Throws if it is read before the view exists, so it is read only when a redemption has ended.
   */
  private readonly codeInput = viewChild.required(SpecialCodeInputComponent);
  protected readonly credits = this.store.selectSignal(CreditsSelectors.selectOpenCredits);
  /** Why there are no credits to show. */
  protected readonly lack = injectFetchState(fetch, fetchSuccess, fetchError);

  /**
   * Field initialisers run first, so lack is set up before the first fetch is dispatched. Actions
   * reports an action after the reducers have run, so the repeated fetch starts once the store has
   * been emptied.
   */
  constructor() {
    this.fetchCredits();
    // A payment takes the credits out of the store, and this page may lie below it.
    inject(Actions)
      .pipe(ofType(PaymentActions.clearPaymentInfo), takeUntilDestroyed())
      .subscribe(() => this.fetchCredits());
  }

  protected fetchCredits(): void {
    this.store.dispatch(fetch());
  }

  protected redeemCode({ type, specialCode }: SpecialCodeValidation): void {
    if (type === SpecialCodeType.CREDIT) {
      // defaultIfEmpty() turns a stream that ends without a credit into a single undefined, so the
      // callback runs in that case too and can give the code back. With a credit there is nothing
      // left to do here, as the list comes from the store.
      this.specialCodeProvider
        .redeemCreditCode$(specialCode)
        .pipe(defaultIfEmpty(undefined))
        .subscribe((credit) => {
          if (!credit) this.codeInput().giveBack(specialCode);
        });
    } else {
      void this.alerts.show({ subHeader: 'specialcode.popup.ispromocode', buttons: ['Ok'] });
    }
  }
}
