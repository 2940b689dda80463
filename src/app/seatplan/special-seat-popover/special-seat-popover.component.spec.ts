/*
 * Renders the popover for one seat with prices from a prepared store, and checks the price it
 * names, when its button can be pressed and what it closes with. `render` sets up everything, and
 * the shared `dismiss` mock receives the answer.
 */
import { TestBed } from '@angular/core/testing';
import { Map } from 'immutable';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type { PriceGroup, PriceGroupId, Seat, SpecialSeatType } from '@app/core/records';
import { initialCartState } from '@app/store/cart/cart.reducer';
import { initialPricesState } from '@app/store/prices/prices.reducer';
import { initialSeatplanState } from '@app/store/seatplan/seatplan.reducer';
import { provideTestApp } from '@testing/app';
import { SpecialSeatPopoverComponent } from './special-seat-popover.component';

/**
 * Never cleared between the tests, which is why they look at the last call only.
 */
const dismiss = vi.fn();
const seat = { id: 'a', priceGroupId: 1, ticketCategoryId: 2, ticketCategoryName: 'Stalls' } as Seat;
const ticket = { ticketCategoryId: 2, price: 25, fee: 2, feeInclusive: false, currency: 'EUR' };
/**
 * The fee of 2 comes on top: 25 + 2 gives €27.00 in the default group, 15 + 2 gives €17.00 in
 * group 3.
 */
const ticketpriceGroups = [
  { id: 1, defaultPriceGroup: true, ticketPrices: [ticket] },
  { id: 3, ticketPrices: [{ ...ticket, price: 15 }] },
] as PriceGroup[];

/**
 * Passing undefined for the seats keeps the default map, so a price group can be given alone.
 */
const render = (
  specialSeatType: SpecialSeatType,
  seats = Map([['a', seat]]),
  highlightSeatsWithPriceGroupId?: PriceGroupId,
) => {
  const prices = { ticketpriceGroups, loaded: true, fetching: false };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        state: {
          cart: { ...initialCartState, cartPreferences: Map([['7', { highlightSeatsWithPriceGroupId }]]) },
          seatplan: { ...initialSeatplanState, seats },
          prices: { ...initialPricesState, pricesPerPerformance: Map([['7', prices]]) },
        },
      }),
      { provide: PopoverController, useValue: { dismiss } },
    ],
  });
  // All three inputs are required, and `ngOnInit` reads two of them for the offer, so they are set
  // before the first `detectChanges`.
  const fixture = TestBed.createComponent(SpecialSeatPopoverComponent);
  fixture.componentRef.setInput('seatId', 'a');
  fixture.componentRef.setInput('performanceId', '7');
  fixture.componentRef.setInput('specialSeatType', specialSeatType);
  fixture.detectChanges();
  return fixture.nativeElement as HTMLElement;
};
/**
 * A locator searches anew whenever it is used, so one serves all tests.
 */
const button = page.getByRole('button');

it('waits until the user has agreed to what is special about the seat, and says what it costs', async () => {
  const host = render('PARTIAL');
  await expect.element(button).toBeDisabled();
  expect(host.textContent).toContain('€27.00');
  expect(host.textContent).toContain('(performance.fees)');
  // Matches the translation key, which stands in the text untranslated.
  await page.getByText(/acknowledgement/).click();
  await button.click();
  expect(dismiss).toHaveBeenLastCalledWith({ acceptSpecialSeatType: true });
});

it('names the price that was chosen before, as the tap adds the seat at that one', () => {
  expect(render('PARTIAL', undefined, 3).textContent).toContain('€17.00');
});

// An unknown type has no checkbox to wait for, so the button works at once.
it('has nothing to agree to for a kind of seat that the app has no words for', async () => {
  const host = render('SWING' as SpecialSeatType);
  expect(host.textContent).not.toContain('SWING');
  await button.click();
  expect(dismiss).toHaveBeenLastCalledWith({ acceptSpecialSeatType: true });
});

it('lets the user choose between a space for the wheelchair and a seat, also where no price is known', async () => {
  // An empty map has no seat 'a' and so no price. The first answer is the preset WHEELCHAIR, and
  // the second radio changes it.
  const host = render('WHEELCHAIRORCOMP', Map());
  expect(host.textContent).not.toContain('€');
  await button.click();
  expect(dismiss).toHaveBeenLastCalledWith({ selectSpecialSeatType: 'WHEELCHAIR' });
  await page.getByRole('radio').nth(1).click();
  await button.click();
  expect(dismiss).toHaveBeenLastCalledWith({ selectSpecialSeatType: 'WHEELCHAIRCOMP' });
});
