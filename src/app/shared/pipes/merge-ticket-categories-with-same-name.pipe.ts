/*
 * Collects the prices in a map keyed by category name, widening the row of a name that comes
 * again, and then sorts the rows by their lowest price.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { TicketPrice } from '@app/core/records';

/** One row for each name of a ticket category, with the range of its prices; the dearest comes first. */
@Pipe({ name: 'mergeTicketCategoriesWithSameName' })
export class MergeTicketCategoriesWithSameNamePipe implements PipeTransform {
  transform(ticketPrices: readonly TicketPrice[] | null | undefined): TicketPrice[] {
    const rows = new Map<string, TicketPrice>();
    for (const ticketPrice of ticketPrices ?? []) {
      const row = rows.get(ticketPrice.ticketCategory);
      rows.set(ticketPrice.ticketCategory, row ? withPriceInRange(row, ticketPrice.price) : ticketPrice);
    }
    return [...rows.values()].sort((a, b) => lowestPrice(b) - lowestPrice(a));
  }
}

/**
 * Returns a copy, since the row may still be the caller's own record. Prices of 30, 20 and 45 give
 * a range from 20 to 45, while `price` stays 30.
 */
function withPriceInRange(row: TicketPrice, price: number): TicketPrice {
  return {
    ...row,
    minPrice: Math.min(row.minPrice ?? row.price, price),
    maxPrice: Math.max(row.maxPrice ?? row.price, price),
  };
}

function lowestPrice({ minPrice, price }: TicketPrice): number {
  return minPrice ?? price;
}
