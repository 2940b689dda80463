/*
 * Formats both ends of a price range with Angular's CurrencyPipe, whole amounts without decimals
 * and others with two, and joins them.
 */
import { CurrencyPipe } from '@angular/common';
import type { PipeTransform } from '@angular/core';
import { DEFAULT_CURRENCY_CODE, inject, LOCALE_ID, Pipe } from '@angular/core';

/** "15 € - 89,50 €", or one amount where both are the same. */
@Pipe({ name: 'priceRange' })
export class PriceRangePipe implements PipeTransform {
  private readonly currencyPipe = new CurrencyPipe(inject(LOCALE_ID), inject(DEFAULT_CURRENCY_CODE));

  transform(from: number, to: number, currency: string | undefined): string {
    const amounts = [from, to].map((price) =>
      this.currencyPipe.transform(price, currency, 'symbol', Number.isInteger(price) ? '1.0-0' : '1.2-2'),
    );
    // The Set compares the formatted texts, so 15 and 15 leave a single amount.
    return [...new Set(amounts)].join(' - ');
  }
}
