/*
 * Gives the template one cart item and the ordered keys of its texts; sums and formatting are left
 * to the imported pipes.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CartLineItem } from '@app/core/records';
import { PriceConsideringFeesPipe } from '@app/shared/pipes/price-considering-fees.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SumFeesPipe } from '@app/shared/pipes/sum-fees.pipe';
import { LINE_TEXTS } from './line-texts';

/** One line of a bill: what it is, and what it costs. */
@Component({
  selector: 'qz-cart-line',
  imports: [CurrencyPipe, PriceConsideringFeesPipe, SafeHtmlPipe, SumFeesPipe, TranslatePipe],
  templateUrl: './cart-line.component.html',
  styleUrl: './bill.css',
})
export class CartLineComponent {
  readonly line = input.required<CartLineItem>();

  /**
   * A template sees the members of its class but not the imports of the file, so the constant is
   * passed on here.
   */
  protected readonly TEXTS = LINE_TEXTS;
}
