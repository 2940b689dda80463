/*
 * Renders the price item and compares the price text that stands beside its label. Each case
 * replaces only the inputs that it names, and the defaults describe a regular ticket.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { PriceGroup, Promotion, TicketPrice } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { BestSeatPriceItemComponent } from './best-seat-price-item.component';

/**
 * The fee comes on top: 89 + 1.5 gives €90.50. With feeInclusive set, the price stays at €89.
 */
const ticketPrice = {
  ticketCategoryId: 1,
  price: 89,
  fee: 1.5,
  feeInclusive: false,
  currency: 'EUR',
} as TicketPrice;
const promotion = { id: 5, promotionLabel: 'Under 27' } as Promotion;
const priceGroup = { id: 1, groupName: 'Regular', ticketPrices: [ticketPrice] } as PriceGroup;
/**
 * With a price of 20 for the category, the promotion costs 20 + 1.5 = 21.50. Without one, the
 * minimum of 10 counts, plus the fee of the regular ticket: 11.50.
 */
const under27 = { promotionIds: [5], minSalesPriceBrutto: 10 };

it.each([
  { what: 'a regular ticket', price: '€90.50' },
  {
    what: 'a price that contains its fee',
    inputs: { ticketPrice: { ...ticketPrice, feeInclusive: true } },
    price: '€89',
  },
  {
    what: 'a promotion',
    inputs: { promotion, priceGroups: [{ ...under27, ticketPrices: [{ ...ticketPrice, price: 20 }] }] },
    price: '€21.50',
  },
  {
    what: 'a promotion that only tells from what price on',
    inputs: { promotion, priceGroups: [{ ...under27, ticketPrices: [] }] },
    price: '€11.50',
  },
  { what: 'a promotion without a price', inputs: { promotion }, price: '' },
])('names what $what costs with its fee', async ({ inputs, price }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fixture = TestBed.createComponent(BestSeatPriceItemComponent);
  const all = { ticketPrice, priceGroup, priceGroups: [priceGroup], ...inputs };
  for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  // The label is an element of its own, so the last child of the paragraph is the text node with
  // the price.
  const { lastChild } = (fixture.nativeElement as HTMLElement).querySelector('p')!;
  expect(lastChild?.textContent?.trim()).toBe(price);
});
