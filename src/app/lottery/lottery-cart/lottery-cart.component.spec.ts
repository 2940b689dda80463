/*
 * Renders the cart with different fees and compares the euro amounts in its text, in their order
 * on the page, with the expected ones.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { LotteryCartItem } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { LotteryCartComponent } from './lottery-cart.component';

const ticket = (selectedPriceBrutto: number, fees?: Partial<LotteryCartItem>): LotteryCartItem => ({
  label: 'Ticket',
  price: 99,
  selectedPriceBrutto,
  currency: 'EUR',
  ...fees,
});

// An inclusive fee is shown but not added: 30 + 40 stays 70. Otherwise it counts, so 50 + 2 is
// shown as 52, and with 30 the total is 82.
it.each([
  {
    items: [ticket(30), ticket(40, { fee: 3, feeInclusive: true })],
    amounts: ['€30.00', '€40.00', '€3.00', '€70.00'],
  },
  {
    items: [ticket(50, { fee: 2 }), ticket(30)],
    amounts: ['€52.00', '€2.00', '€30.00', '€82.00'],
  },
  { items: undefined, amounts: [] },
])('shows $amounts', ({ items, amounts }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fixture = TestBed.createComponent(LotteryCartComponent);
  fixture.componentRef.setInput('preOrder', { items });
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).textContent.match(/€[\d.]+/g) ?? []).toEqual(amounts);
});
