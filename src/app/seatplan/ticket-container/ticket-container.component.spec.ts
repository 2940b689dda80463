/*
 * Renders the ticket list inside the document, against the store of the test app, and checks it
 * from the outside: its summary line, the numbered tickets, the promotion texts and what a double
 * tap on a remove button leads to. Seats get in by way of render, which dispatches them as a
 * fetched reservation, waits for the view and hands back functions that query the page anew at
 * each call. The last test then dispatches a shorter reservation itself, because the component
 * merely asks the store to remove a ticket.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import type { PerformanceReservation, SeatReservation } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { TicketContainerComponent } from './ticket-container.component';

const performanceId = '7';
/**
 * Each seat costs 20 unless a case says otherwise, so that the three seats below come to 60.
 */
const seat = (externalId: string, fields: Partial<SeatReservation> = {}) =>
  ({ externalId, ticketCategoryId: 1, executedPriceBrutto: 20, ...fields }) as SeatReservation;
const three = [seat('a'), seat('b'), seat('c')];

async function render(seats: SeatReservation[], reservation: Partial<PerformanceReservation> = {}) {
  const show = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: AlertService, useValue: { show } }],
  });
  const store = TestBed.inject<Store>(Store);
  const fixture = TestBed.createComponent(TicketContainerComponent);
  const host = fixture.nativeElement as HTMLElement;
  // Focus can only move to elements that are in the document, and the list has a place on the
  // screen only there.
  document.body.append(host);
  fixture.componentRef.setInput('eventId', 5);
  fixture.componentRef.setInput('performanceId', performanceId);

  // The total counts all the seats passed in, with a gap seat among them: two tickets and a gap
  // would come to 60. The fields of the case are spread last, so that such a case can set the
  // total to 40.
  const reserve = async (seatReservations: SeatReservation[]) => {
    const selected = {
      seatReservations: List(seatReservations),
      executedPriceBrutto: 20 * seatReservations.length,
      ...reservation,
    } as PerformanceReservation;
    const performanceReservation = { selected, alternatives: List<PerformanceReservation>() };
    store.dispatch(
      PerformanceReservationActions.fetchSuccess({
        performanceId,
        performanceReservation,
        checkForAlternatives: false,
      }),
    );
    await fixture.whenStable();
  };
  await reserve(seats);
  const all = (selector: string) => [...host.querySelectorAll<HTMLElement>(selector)];
  return {
    host,
    actions: recordActions(),
    reserve,
    // The template may break the line anywhere, so runs of white space count as one space.
    summary: () => all('.summary strong').map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim()),
    numbers: () => all('.number').map(({ textContent }) => textContent),
    removeButtons: () => all('[aria-label^="button.remove"]'),
    open: async () => {
      all('.summary')[0].click();
      await fixture.whenStable();
    },
    all,
  };
}

/**
 * Belongs to the seats of the reservation, but not to the tickets.
 */
const gap = seat('gap', { gapSeat: true });
const TOTAL = 'seatplan.ticketsummary.total';

it.each<{
  case: string;
  seats: SeatReservation[];
  reservation?: Partial<PerformanceReservation>;
  summary: string[];
  tickets: number;
  canRemove?: boolean;
}>([
  { case: 'nothing', seats: [], summary: [], tickets: 0 },
  {
    case: 'tickets',
    seats: three,
    reservation: { currency: 'EUR' },
    summary: [`${TOTAL} €60.00`],
    tickets: 3,
  },
  { case: 'a total without a currency', seats: three, summary: [`${TOTAL} 60`], tickets: 3 },
  {
    case: 'a seat that stays free between tickets',
    seats: [three[0], gap, three[1]],
    reservation: {
      executedPriceBrutto: 40,
      seatGapConfiguration: { userDecidesTicketAmount: false, seatSelectionValidation: 'EAST' },
    },
    summary: [`${TOTAL} 40`],
    tickets: 2,
    canRemove: false,
  },
  {
    case: 'only a seat that stays free',
    seats: [gap],
    reservation: { executedPriceBrutto: 0 },
    summary: [`${TOTAL} 0`],
    tickets: 0,
  },
])('sums up $case', async ({ seats, reservation, summary, tickets, canRemove = true }) => {
  // The summary depends on the seats and not on the tickets: a lone gap seat still shows a total
  // of 0, while an empty reservation shows no line.
  const list = await render(seats, reservation);
  expect(list.summary()).toEqual(summary);
  // With two tickets this expects 1 and 2, even where a gap seat lies between them: the numbers
  // count tickets and not seats.
  expect(list.numbers()).toEqual(['1', '2', '3'].slice(0, tickets));
  expect(list.removeButtons()).toHaveLength(canRemove ? tickets : 0);
});

it('tells what promotions have to say about the whole cart, once', async () => {
  const promotionSelectionInfoLabel = 'Show your student card';
  const inCart = { promotionSelectionInfoPosition: 'SHOPPING_CART', promotionSelectionInfoLabel } as const;
  const onTicket = { promotionSelectionInfoPosition: 'TICKET', promotionSelectionInfoLabel: 'Hi' } as const;
  // Two seats carry the same text for the cart, which has to appear once; the text for the single
  // ticket must not appear here.
  const { all } = await render([seat('a', inCart), seat('b', onTicket), seat('c', inCart)]);
  expect(all('.promotion').map(({ textContent }) => textContent)).toEqual([promotionSelectionInfoLabel]);
});

it.each([
  { seats: three, left: [three[0], three[2]], focused: 'the next ticket' },
  { seats: [three[1]], left: [], focused: 'the place of the list' },
])('removes one ticket with a double tap, and leads the focus to $focused', async ({ seats, left }) => {
  const { host, open, actions, removeButtons, reserve } = await render(seats);
  await open();
  // Emptied in place, because the recorder goes on filling this same array. What opening the list
  // has dispatched is dropped.
  actions.length = 0;

  // The ticket to remove is b, at index 1 among three and at index 0 when it is alone.
  const index = seats.indexOf(three[1]);
  // Measured before the removal, while the first button is still where the finger would aim.
  const { x: clientX, y: clientY } = removeButtons()[0].getBoundingClientRect();
  removeButtons()[index].focus();
  removeButtons()[index].click();
  // The second tap hits the last button, which belongs to c among three tickets and to b again
  // when it is alone. Either way one removal, that of b, may reach the store.
  removeButtons().at(-1)!.click();
  // Lies outside the list, so that the position of the tap is all that can tie it to the area the
  // list has covered.
  const [seatBelow, takeSeat] = [document.body.appendChild(document.createElement('button')), vi.fn()];
  seatBelow.addEventListener('click', takeSeat);
  // The uppermost ticket has moved down, and a tap on its cross would meet a seat.
  seatBelow.dispatchEvent(new MouseEvent('click', { clientX, clientY }));
  expect(takeSeat).not.toHaveBeenCalled();
  expect(actions).toEqual([
    CartActions.remove({ performanceId, seatId: 'b', reserve: false, isBookable: false }),
  ]);

  // The rows change only with this new reservation, and the focus is led on after they have been
  // rendered.
  await reserve(left);
  // Among three tickets, the button at index 1 now belongs to c. When no button is left, the list
  // itself has the focus.
  expect(document.activeElement).toBe(removeButtons()[index] ?? host);
});
