/*
 * Checks what the ticket element offers, names as its price and emits when it is edited. A shared
 * helper fills the test store with fixed selector values, creates the component, sets its inputs
 * and hands back the host, two spies and a reader for the buttons. The popover is a stub that
 * answers at once that the user wants to edit, so one click on the head runs the whole path from
 * the menu to the emitted prices. Tests on price choices then compare what came out with what the
 * store offered.
 */
import { TestBed } from '@angular/core/testing';
import { List } from 'immutable';
import { expect, it, vi } from 'vitest';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type { PerformanceReservation, PriceGroup, Promotion, SeatReservation } from '@app/core/records';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { provideTestApp } from '@testing/app';
import type { TicketPrices } from './cart-config-element.component';
import { CartConfigElementComponent } from './cart-config-element.component';

const { selectPromotionsForPerformanceWithTicketCategoryId: promotionsOf } = PromotionSelectors;
const groups = [{ id: 1 }, { id: 2 }] as PriceGroup[];
/**
 * Only promotion 5 asks for a holder. A ticket with 6 therefore shows no holder button, even with
 * a user assigned.
 */
const promotions = [{ id: 5, checksAssignedUser: true }, { id: 6 }] as Promotion[];
/**
 * This address is also passed as the current user's, so a ticket held by ilva is the customer's
 * own and one held by mika is someone else's.
 */
const ilva = { userEmail: 'ilva@example.test', hasPermission: true };
const mika = { userEmail: 'mika@example.test', hasPermission: true };

/**
 * Unless a test passes `ofDate`, both promotion selectors return the same list.
 */
async function show(
  seat: Partial<SeatReservation>,
  inputs: object = {},
  {
    offered = promotions,
    ofDate = offered,
    requiredPromotions,
  }: Partial<PerformanceReservation> & { offered?: Promotion[]; ofDate?: Promotion[] } = {},
) {
  const reservation = { seatReservations: List(), requiredPromotions } as unknown as PerformanceReservation;
  // A spy, so that a test can swap the answer and count how often a menu was waited for.
  const closed = vi.fn(() => Promise.resolve({ data: { edit: true } }));
  const popover = { present: () => Promise.resolve(), onDidDismiss: closed };
  // The selector arguments have to match the inputs set below: performance '12', category 3, no
  // quota and seat 'a'.
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        selectors: [
          { selector: promotionsOf('12', 3, undefined, 'a'), value: offered },
          { selector: PromotionSelectors.selectPromotionsForPerformance('12', undefined), value: ofDate },
          { selector: PerformanceReservationSelectors.selectSelected('12'), value: reservation },
          { selector: AuthSelectors.selectUser, value: undefined },
        ],
      }),
      { provide: PopoverController, useValue: { create: () => Promise.resolve(popover) } },
    ],
  });
  const fixture = TestBed.createComponent(CartConfigElementComponent);
  const seatReservation = { externalId: 'a', ticketCategoryId: 3, currency: 'EUR', ...seat };
  const currentUserMail = ilva.userEmail;
  // Case inputs are spread last and so override the defaults. All are set before the first render,
  // because reading a required input without a value throws.
  for (const [name, value] of Object.entries({
    performanceId: '12',
    seatReservation,
    currentUserMail,
    ...inputs,
  })) {
    fixture.componentRef.setInput(name, value);
  }
  const edited = vi.fn<(prices: TicketPrices) => void>();
  fixture.componentInstance.qzEditSeat.subscribe(edited);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  // A function, so the buttons are read when the test asks; `head` below is looked up just once,
  // after the first render.
  const buttons = () => [...host.querySelectorAll('ion-button')].map(({ textContent }) => textContent.trim());
  return {
    fixture,
    host,
    closed,
    edited,
    buttons,
    head: host.querySelector<HTMLButtonElement>('button.head'),
  };
}

const user = (name: string) => `cart-configuration.user.${name}`;

// `canAddCurrentUser` matters only while the ticket has no holder: with mika assigned, the one
// button is the change.
it.each<{ seat: Partial<SeatReservation>; inputs?: object; buttons: string[] }>([
  { seat: { promotionId: 6, assignedUser: mika }, buttons: [] },
  { seat: { promotionId: 5 }, buttons: [user('add')] },
  {
    seat: { promotionId: 5 },
    inputs: { canAddCurrentUser: true },
    buttons: [user('addmyself'), user('add')],
  },
  { seat: { promotionId: 5, assignedUser: ilva }, buttons: [user('foranother')] },
  {
    seat: { promotionId: 5, assignedUser: mika },
    inputs: { canAddCurrentUser: true },
    buttons: [user('change')],
  },
  { seat: {}, inputs: { needsContactInfoPerTicket: true }, buttons: [user('add-contact-info')] },
  {
    seat: { contact: { id: 1 } },
    inputs: { needsContactInfoPerTicket: true },
    buttons: [user('change-contact-info')],
  },
])('offers $buttons for $seat with $inputs', async ({ seat, inputs, buttons }) => {
  expect((await show(seat, inputs)).buttons()).toEqual(buttons);
});

// The fee is added to both prices: 20 + 1.50 gives 21.50 and 21 + 1.50 gives 22.50. The default
// price appears only if it differs from the executed one.
it.each([
  { prices: { executedPriceBrutto: 20 }, amount: '€21.50' },
  { prices: { executedPriceBrutto: 20, defaultPriceBrutto: 20 }, amount: '€21.50' },
  { prices: { executedPriceBrutto: 20, defaultPriceBrutto: 21 }, amount: '€21.50 €22.50' },
])('names what a ticket costs with its fee, for $prices', async ({ prices, amount }) => {
  const { host } = await show({ ...prices, fee: 1.5, feeInclusive: false });
  expect(host.querySelector('.amount')!.textContent.replace(/\s+/g, ' ').trim()).toBe(amount);
});

it('asks for a holder also where the plan is missing that tells which seats have the promotion', async () => {
  expect((await show({ promotionId: 5 }, {}, { offered: [], ofDate: promotions })).buttons()).toEqual([
    user('add'),
  ]);
});

// Two groups are a choice even without promotions. Requiring promotion 6 empties the groups and
// leaves that promotion alone. One group without promotions leaves no head to click.
it.each([
  { offered: promotions, validPriceRuleGroups: groups, required: undefined, prices: [groups, promotions] },
  { offered: [], validPriceRuleGroups: groups, required: undefined, prices: [groups, []] },
  { offered: promotions, validPriceRuleGroups: groups, required: [6], prices: [[], [promotions[1]]] },
  { offered: [], validPriceRuleGroups: [groups[0]], required: undefined, prices: undefined },
])('lets choose $prices from the payment on', async ({ offered, validPriceRuleGroups, required, prices }) => {
  const requiredPromotions = required?.map((id) => ({ id, promotionLabel: '' }));
  const { head, edited } = await show(
    { validPriceRuleGroups },
    { fromPayment: true },
    { offered, requiredPromotions },
  );
  expect(!!head).toBe(!!prices);
  head?.click();
  // Polled, as the output fires some promises after the click.
  await expect
    .poll(() => edited.mock.calls.map(([choice]) => [choice.validPriceRuleGroups, choice.promotions]))
    .toEqual(prices ? [prices] : []);
});

it('changes nothing while another change is on its way', async () => {
  const { fixture, head, closed, edited } = await show({});
  // Fetching starts after the menu has opened but before its answer is handled, so only the second
  // check, just before emitting, can stop the edit.
  closed.mockImplementation(() => {
    fixture.componentRef.setInput('isFetching', true);
    return Promise.resolve({ data: { edit: true } });
  });
  head!.click();
  await fixture.whenStable();
  expect(edited).not.toHaveBeenCalled();
  // This click is stopped before a popover is created, hence one wait in total.
  head!.click();
  expect(closed).toHaveBeenCalledOnce();
});
