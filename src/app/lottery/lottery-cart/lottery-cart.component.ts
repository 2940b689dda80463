/*
 * Shows the items of a cart or an entry through its template and derives their total from the same
 * input, so that the sum follows each change of it.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslatePipe } from '@ngx-translate/core';
import type { LotteryCart, PreOrder } from '@app/core/records';
import { roundToCents, withFee } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';

/** The tickets that somebody enters a lottery for, with what they will cost. */
@Component({
  selector: 'qz-lottery-cart',
  imports: [CardModeDirective, CurrencyPipe, IonCard, TranslatePipe, WithFeePipe],
  templateUrl: './lottery-cart.component.html',
  styleUrls: ['../../checkout/cart/bill.css', '../../checkout/cart/cart.component.css'],
})
export class LotteryCartComponent {
  readonly preOrder = input<LotteryCart | PreOrder>();

  /**
   * Each price goes through withFee first, and only the sum is rounded, so that floating-point
   * remainders don't show. Without items the total is 0.
   */
  protected readonly total = computed(() =>
    roundToCents(
      (this.preOrder()?.items ?? []).reduce((sum, item) => sum + withFee(item.selectedPriceBrutto, item), 0),
    ),
  );
}
