import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { Credit, PerformanceReservation } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { CartOverviewComponent } from './cart-overview.component';

it('leaves the fees that the price contains to the customer, as the payment does', async () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fixture = TestBed.createComponent(CartOverviewComponent);
  const lineItems = [{ fees: [{ value: 1.5, inclusive: true }] }];
  const reservation = { executedPriceBrutto: 16.5, currency: 'EUR', lineItems } as PerformanceReservation;
  fixture.componentRef.setInput('reservation', reservation);
  fixture.componentRef.setInput('selectedCredits', [
    { label: 'Gift', credits: 20, currency: 'EUR' } as Credit,
  ]);
  await fixture.whenStable();
  const amounts = (fixture.nativeElement as HTMLElement).querySelectorAll('ion-card > .row > .amount');
  expect(Array.from(amounts, ({ textContent }) => textContent)).toEqual(['€16.50', '- €15.00', '€1.50']);
});
