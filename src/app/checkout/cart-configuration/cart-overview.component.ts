/*
 * Shows the cart's lines, its price, the credits spent on it and what is left to pay. Everything
 * is computed from the two required inputs: the reservation gives the price and the ticket amount,
 * the ticket amount limits the credits, and the total is the price less those credits. A new
 * reservation or another choice of credits therefore updates all the sums together.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { Credit, PerformanceReservation } from '@app/core/records';
import { activateCredits, roundToCents } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SumRemainingCreditsPipe } from '@app/shared/pipes/sum-remaining-credits.pipe';
import { ticketAmountOf, totalOf } from '@app/store/performance-reservation/total-of';
import { CartLineComponent } from '../cart/cart-line.component';

/** What the reserved tickets cost, and what credits pay of it. */
@Component({
  selector: 'qz-cart-overview',
  imports: [
    CardModeDirective,
    CartLineComponent,
    CurrencyPipe,
    IonCard,
    IonSpinner,
    SafeHtmlPipe,
    SumRemainingCreditsPipe,
    TranslatePipe,
  ],
  templateUrl: './cart-overview.component.html',
  styleUrls: ['../cart/bill.css', '../cart/cart.component.css'],
})
export class CartOverviewComponent {
  readonly reservation = input.required<PerformanceReservation>();
  /** In the order in which they are spent. */
  readonly selectedCredits = input.required<Iterable<Credit>>();
  readonly hasPromotions = input(false);
  readonly isFetching = input(false);

  protected readonly price = computed(() => totalOf(this.reservation()));
  /**
   * Credits are measured against the ticket amount and not against the price, which may hold fees.
   * A reservation without a ticket amount counts as 0.
   */
  protected readonly activatedCredits = computed(() =>
    activateCredits(this.selectedCredits(), ticketAmountOf(this.reservation()) ?? 0),
  );
  /**
   * Starts from the price and takes off one credit after another. Rounding removes what binary
   * fractions leave behind, as in 0.3 - 0.1 = 0.19999999999999998.
   */
  protected readonly total = computed(() =>
    roundToCents(this.activatedCredits().reduce((rest, { amount }) => rest - amount, this.price())),
  );
  /** The fees that the prices contain are told at the payment. */
  protected readonly lines = computed(() =>
    (this.reservation().lineItems ?? []).map((line) => ({
      ...line,
      fees: line.fees?.filter(({ inclusive }) => !inclusive),
    })),
  );
}
