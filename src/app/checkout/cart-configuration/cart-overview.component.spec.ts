/*
 * Renders the overview for one ticket of 15 with a fee of 1.5, once with the fee inside a price of
 * 16.5 and once on top of 15. Both rows must show the same amounts, because credits pay for the
 * ticket but not for its fee.
 */
import { TestBed } from '@angular/core/testing';
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { Credit, PerformanceReservation } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { CartOverviewComponent } from './cart-overview.component';

const ticket = { executedPriceBrutto: 15, fee: 1.5 };

it.each([
  {
    fees: 'that the price contains',
    tickets: [{ ...ticket, executedPriceBrutto: 16.5, feeInclusive: true }],
    executedPriceBrutto: 16.5,
  },
  { fees: 'on top of the price', tickets: [{ ...ticket, feeInclusive: false }], executedPriceBrutto: 15 },
])('leaves the fees $fees to the customer, as the payment does', async ({ tickets, executedPriceBrutto }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fixture = TestBed.createComponent(CartOverviewComponent);
  // The line item repeats the ticket's fee, since the sums and the rendered lines read it from
  // different places.
  const reservation = {
    executedPriceBrutto,
    currency: 'EUR',
    seatReservations: List(tickets),
    lineItems: tickets.map(({ fee: value, feeInclusive: inclusive }) => ({
      fees: [{ value, inclusive }],
      executedSalesPriceBruttoTotal: executedPriceBrutto,
      showExecuted: true,
      currency: 'EUR',
    })),
  } as unknown as PerformanceReservation;
  // Both required inputs are set before the first rendering, as reading one without a value
  // throws.
  fixture.componentRef.setInput('reservation', reservation);
  // The credit of 20 is more than the ticket costs, so 15 of it is spent and 16.50 - 15.00 leaves
  // 1.50 to pay.
  fixture.componentRef.setInput('selectedCredits', [
    { label: 'Gift', credits: 20, currency: 'EUR' } as Credit,
  ]);
  await fixture.whenStable();
  const textsOf = (selector: string) =>
    Array.from((fixture.nativeElement as HTMLElement).querySelectorAll(selector), ({ textContent }) =>
      textContent.trim(),
    );
  expect(textsOf('ion-card > .row > .amount')).toEqual(['€16.50', '- €15.00', '€1.50']);
  expect(textsOf('qz-cart-line .amount > div')).toEqual(['€16.50']);
});
