/*
 * Renders the side menu with chosen inputs and checks which sections it shows and what a tap leads
 * to. The render helper sets the inputs, replaces the menu controller by one that notes which
 * menus were closed, and returns ways to read the page. Choices meant for the parent are watched
 * through the outputs, those for the store through recordActions. Several tests poll, because the
 * menu closes asynchronously before a choice goes out.
 */
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import type {
  Performance,
  PerformanceReservationState,
  PriceGroup,
  Promotion,
  Quota,
} from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { ReservationContextMenuComponent } from './reservation-context-menu.component';

const ticketPrices = [{ ticketPriceId: 1, ticketCategory: 'Stalls', price: 40, currency: 'EUR' }];
/**
 * Both groups share the same prices and differ in being the default or not, which is what tells
 * the regular price from a reduction.
 */
const regular = { id: 1, groupName: 'Regular', defaultPriceGroup: true, ticketPrices } as PriceGroup;
const reduced = { id: 2, groupName: 'Reduced', defaultPriceGroup: false, ticketPrices } as PriceGroup;
/**
 * The two labels differ on purpose, so that the test of the promotions can tell which one is
 * shown.
 */
const young = { id: 61, promotionLabel: 'Under 27', tagLabel: 'U27' } as Promotion;
/**
 * The type SIMPLE is what allows the menu to show the seats of a promotion; the last test swaps it
 * to see the choice vanish.
 */
const simple = { id: '7', seatplanType: 'SIMPLE', seatPlanActive: true } as Performance;
const reservation = (selected: object = {}) => ({ selected }) as PerformanceReservationState;

async function render(inputs: Record<string, unknown>) {
  const closed: string[] = [];
  // Notes the closed menu and resolves to true, as push returns the new length, which is at least
  // 1.
  const close = (menuId: string) => Promise.resolve(closed.push(menuId) > 0);
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { APP_CONFIG: { pages: { seatplan: { hideSeatTypes: true } } } } }),
      provideIonicAngular({ animated: false }),
      { provide: MenuController, useValue: { close } },
    ],
  });
  const fixture = TestBed.createComponent(ReservationContextMenuComponent);
  // The given inputs are spread last and so replace the defaults, for example the performance. The
  // required menuId has to be set before the first rendering.
  const all = { menuId: 'menu', eventItem: { id: 1 }, performance: simple, ...inputs };
  for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const texts = (selector: string) =>
    [...host.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  return { menu: fixture.componentInstance, host, closed, texts };
}

// The last two cases differ only in the required promotion. It is not among the offered ones, and
// the heading for promotions disappears although the reduced price group is still there.
it.each([
  { case: 'nothing', inputs: {}, sections: [] },
  {
    case: 'a number of tickets that the user decides',
    inputs: {
      numberOfTickets: 2,
      reservationState: reservation({ seatGapConfiguration: { userDecidesTicketAmount: true } }),
    },
    sections: ['seatplan.persons.title'],
  },
  {
    case: 'price groups',
    inputs: { priceGroups: [reduced, regular], reservationState: reservation() },
    sections: ['seatplan.promotionoverlay.promotions', 'seatplan.promotionoverlay.prices'],
  },
  {
    case: 'a promotion that is a must, but not on offer',
    inputs: {
      priceGroups: [reduced, regular],
      reservationState: reservation({ requiredPromotions: [{ id: 61 }] }),
    },
    sections: ['seatplan.promotionoverlay.prices'],
  },
])('with $case shows $sections', async ({ inputs, sections }) => {
  expect((await render(inputs)).texts('h2')).toEqual(sections);
});

// Regular seats and quota 71 are both full, while quota 72 has no state of its own and remains on
// offer.
it('closes before a quota is checked, and offers none that is sold out', async () => {
  const { menu, host, closed, texts } = await render({
    quotas: [
      { id: 71, label: 'Friends' },
      { id: 72, label: 'Members' },
    ] as Quota[],
    performance: {
      ...simple,
      nonQuotaSeatState: 'FULL',
      quotaSeatStates: [{ quotaId: 71, seatState: 'FULL' }],
    },
  });
  const chosen: unknown[] = [];
  // The list of closed menus is copied at the moment of the event. Had the choice gone out before
  // the menu closed, the entry would be [72] without the menu's id.
  menu.qzSelectQuota.subscribe(({ quotaId }) => chosen.push([quotaId, ...closed]));

  expect(texts('ion-label')).toEqual(['Members']);
  host.querySelector<HTMLElement>('ion-item[button], ion-item:not([slot])')!.click();
  await expect.poll(() => chosen).toEqual([[72, 'menu']]);
});

it('offers more tickets up to the maximum, and says where that is', async () => {
  // No parent takes up the changes here, so the number stays at 4 throughout and each tap starts
  // from there.
  const { menu, host } = await render({
    numberOfTickets: 4,
    reservationState: reservation({ seatGapConfiguration: { userDecidesTicketAmount: true } }),
  });
  const actions = recordActions();
  const changes: boolean[] = [];
  menu.qzChangeNumberOfPersons.subscribe(({ increment }) => changes.push(increment));
  const tap = (button: string) => host.querySelector<HTMLElement>(`ion-button:${button}-of-type`)!.click();

  tap('last');
  // Lowers the maximum to the number already held. The first tap on more was still allowed; the
  // next one meets 4 of 4 and must be refused.
  TestBed.inject(Store).dispatch(CartActions.setMaxTicketInCart({ performanceId: '7', maxTicketsInCart: 4 }));
  tap('last');
  tap('first');

  // The refused tap is missing between the two changes. It shows up below as a toast instead,
  // while the other taps dispatch nothing.
  expect(changes).toEqual([true, false]);
  expect(actions.map(({ type }) => type)).toEqual([CartActions.setMaxTicketInCart.type, '[Toast] Show']);
});

it('lets the plan show the seats of a promotion, where it is drawn whole', async () => {
  // The quota id -1 must reach the filter unchanged, so it is not to be mistaken for a missing
  // one.
  const inputs = { hasPlan: true, promotions: [young], reservationState: reservation(), selectedQuotaId: -1 };
  const { host, texts } = await render(inputs);
  const actions = recordActions();
  expect(texts('h3')).toEqual(['U27']);

  host.querySelector('ion-radio')!.click();
  const filter = { promotionId: 61, performanceId: '7', quotaId: -1 };
  // The action follows once the menu has closed, hence the polling.
  await expect.poll(() => actions).toEqual([SeatplanActions.filterSeats(filter)]);

  // Each round breaks one of the two conditions for showing seats: the type of the plan, then its
  // presence. The testing module is reset because render configures it anew.
  for (const other of [{ performance: { ...simple, seatplanType: 'LAYERED' } }, { hasPlan: false }]) {
    TestBed.resetTestingModule();
    expect((await render({ ...inputs, ...other })).host.querySelector('ion-radio')).toBeNull();
  }
});
