/*
 * Derives what a bill shows from its inputs: how far the credits are used, what remains to be
 * paid, and whether another promotion may be picked. These results are computed signals, so they
 * follow a new reservation or a new choice of credits without any call. Nothing is changed here;
 * the wish for another promotion leaves through the output.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { CartReservation, Credit, PriceGroup, Promotion, Quota } from '@app/core/records';
import { activateCredits, amountToPayWithCredits, CartType } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SumRemainingCreditsPipe } from '@app/shared/pipes/sum-remaining-credits.pipe';
import { CartLineComponent } from './cart-line.component';

/** What is being paid: the lines of the cart, the credits that are spent on it, and what is left to pay. */
@Component({
  selector: 'qz-cart',
  imports: [
    CardModeDirective,
    CartLineComponent,
    CurrencyPipe,
    IonButton,
    IonCard,
    NgTemplateOutlet,
    SafeHtmlPipe,
    SumRemainingCreditsPipe,
    TranslatePipe,
  ],
  templateUrl: './cart.component.html',
  styleUrls: ['./bill.css', './cart.component.css'],
})
export class CartComponent {
  /**
   * Read once at creation, so a later change of the configuration does not reach this instance. It
   * stands first because showTitle uses it.
   */
  private readonly config = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.paymentPage;

  readonly reservation = input<CartReservation>();
  /** In the order in which they are spent. */
  readonly selectedCredits = input.required<Iterable<Credit>>();
  readonly promotions = input.required<Promotion[]>();
  readonly prices = input.required<PriceGroup[]>();
  readonly quotas = input.required<Quota[]>();
  readonly qzOpenCartConfiguration = output();

  protected readonly showTitle = this.config?.showCartTitle;
  protected readonly isPackage = computed(() => this.reservation()?.bookingType === CartType.PACKAGE);
  /** Tickets of a quota keep their price. */
  protected readonly canChangePromotion = computed(
    () =>
      !this.config?.hideCartConfiguration &&
      this.reservation()?.bookingType === CartType.MULTI_ITEM &&
      (this.promotions().length > 0 || this.prices().length > 1) &&
      !this.quotas().length,
  );
  /**
   * The limit is the price of the tickets, not of the whole cart: with 20 of 23 for tickets,
   * credits of 15 and 8 are used up to 15 and 5. Without a reservation the limit is 0.
   */
  protected readonly activatedCredits = computed(() =>
    activateCredits(this.selectedCredits(), this.reservation()?.executedTicketPriceAmount ?? 0),
  );
  /**
   * Undefined until there is a reservation, so that a missing cart is not taken for one that costs
   * 0.
   */
  protected readonly total = computed(() => {
    const reservation = this.reservation();
    return reservation && amountToPayWithCredits(reservation, this.selectedCredits());
  });
}
