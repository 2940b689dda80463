/*
 * Checks which parts of the overlay appear for given prices, a gap rule and a package, and what a
 * tap on them does. A shared helper fills the store, renders the overlay and returns its host
 * element with a function for tapping. It also configures the testing module, so a test that
 * renders twice has to reset the module in between.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { PerformanceReservation, PriceGroup } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PricesActions } from '@app/store/prices/prices.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { SeatplanPromotionOverlayComponent } from './seatplan-promotion-overlay.component';

const ticketPrices = [{ ticketPriceId: 1, ticketCategory: 'Stalls', price: 40, currency: 'EUR' }];
const regular = { id: 1, groupName: 'Regular', defaultPriceGroup: true, ticketPrices } as PriceGroup;
const reduced = { id: 2, groupName: 'Reduced', defaultPriceGroup: false } as PriceGroup;

async function render(groups: PriceGroup[], selected: Partial<PerformanceReservation>, packageId?: number) {
  TestBed.configureTestingModule({ providers: [provideTestApp(), provideIonicAngular({ animated: false })] });
  const store = TestBed.inject(Store);
  // The empty list stands for no reserved seats, unless the test passes its own in selected.
  const performanceReservation = {
    selected: { seatReservations: List(), ...selected } as PerformanceReservation,
    alternatives: List<PerformanceReservation>(),
  };
  store.dispatch(PricesActions.fetchSuccess({ performanceId: '7', ticketpriceGroups: groups }));
  store.dispatch(
    PerformanceReservationActions.fetchSuccess({
      performanceId: '7',
      performanceReservation,
      checkForAlternatives: false,
    }),
  );
  // Dispatched before any test starts recording, so it doesn't show among the recorded actions.
  store.dispatch(CartActions.updateNumberOfTickets({ performanceId: '7', set: 2 }));
  const fixture = TestBed.createComponent(SeatplanPromotionOverlayComponent);
  fixture.componentRef.setInput('currentPerformanceId', '7');
  fixture.componentRef.setInput('packageId', packageId);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  return {
    host,
    // The index counts both kinds of button together in document order. They are looked up on each
    // tap, as a tap may replace them.
    tap: async (index: number) => {
      host.querySelectorAll<HTMLElement>('button, ion-button')[index].click();
      await fixture.whenStable();
    },
  };
}

const gapRule = { userDecidesTicketAmount: true, seatSelectionValidation: 'EAST' } as const;
/**
 * The rendered text is compared with these translation keys themselves.
 */
const [PRICES, PROMOTIONS] = ['seatplan.promotionoverlay.prices', 'seatplan.promotionoverlay.promotions'];

it.each([
  { case: 'one price group', groups: [regular], shown: [PRICES] },
  { case: 'several price groups', groups: [reduced, regular], shown: [PRICES, PROMOTIONS] },
  { case: 'no prices', groups: [], shown: [] },
])('offers $shown with $case', async ({ groups, shown }) => {
  const { host } = await render(groups, {});
  // Counts plain buttons only, without any ion-button. The second entry needs a group besides the
  // default one, here the reduced.
  expect([...host.querySelectorAll('button')].map(({ textContent }) => textContent.trim())).toEqual(shown);
});

it('shows the prices in place of the menu, and leads back', async () => {
  const { host, tap } = await render([regular], {});
  await tap(0);
  expect(host.textContent).toContain('Stalls');
  // Index 0 is another button by now: the menu entry has gone, and the way back comes first.
  await tap(0);
  // Polls because the price list may stay in the DOM for a moment after the tap.
  await expect.poll(() => host.textContent).not.toContain('Stalls');
});

it('asks for the number of tickets under a gap rule, but not in a package', async () => {
  const { tap } = await render([], { seatGapConfiguration: gapRule });
  const actions = recordActions();
  // Without prices there are no menu entries to count, so index 1 is the button that adds a
  // ticket.
  await tap(1);
  expect(actions).toEqual([CartActions.updateNumberOfTickets({ performanceId: '7', increment: true })]);

  TestBed.resetTestingModule();
  // Only the packageId differs from the first rendering, so the empty text is due to the package
  // and not to the missing prices.
  const { host } = await render([], { seatGapConfiguration: gapRule }, 5);
  expect(host.textContent.trim()).toBe('');
});
