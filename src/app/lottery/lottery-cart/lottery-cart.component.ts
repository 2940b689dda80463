import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslatePipe } from '@ngx-translate/core';
import type { LotteryCart, LotteryCartItem, PreOrder } from '@app/core/records';
import { roundToCents } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ticketPrice } from '../ticket-price';

/** The tickets that somebody enters a lottery for, with what they will cost. */
@Component({
  selector: 'qz-lottery-cart',
  imports: [CardModeDirective, CurrencyPipe, IonCard, TranslatePipe],
  templateUrl: './lottery-cart.component.html',
  styleUrls: ['../../checkout/cart/bill.css', '../../checkout/cart/cart.component.css'],
})
export class LotteryCartComponent {
  readonly preOrder = input<LotteryCart | PreOrder>();

  protected readonly priceOf = (item: LotteryCartItem) =>
    ticketPrice({ ...item, price: item.selectedPriceBrutto });
  /** The house adds its fees to the bill, not to this sum. */
  protected readonly total = computed(() =>
    roundToCents(
      (this.preOrder()?.items ?? []).reduce((sum, { selectedPriceBrutto }) => sum + selectedPriceBrutto, 0),
    ),
  );
}
