/*
 * Renders the whole cart in a browser and compares the text of its rows with the expected lines
 * and sums. Builders supply a complete line, cart and credit, of which a case changes only what it
 * is about; show() mounts the component with them and returns its rows. With one item in the cart,
 * the first row is that item and the rest are sums. The last two tests follow the button for
 * another promotion and the live region.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { CartLineItem, CartReservation, Credit } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { CartComponent } from './cart.component';

const line: CartLineItem = {
  text1: '2 × <b>Category 1</b>',
  originalSalesPriceBruttoTotal: 25,
  executedSalesPriceBruttoTotal: 20,
  currency: 'EUR',
  showOriginal: false,
  showExecuted: true,
};
/**
 * The amounts differ so that a mix-up shows: 30 before the reduction, 23 to pay, and 20 of those
 * 23 for the tickets, which is the part that credits can cover.
 */
const cart = (fields: Partial<CartReservation> = {}): CartReservation => ({
  bookingType: 'MULTI_ITEM',
  lineItems: [line],
  shoppingCartAmount: 30,
  executedShoppingCartAmount: 23,
  executedTicketPriceAmount: 20,
  currency: 'EUR',
  showPriceDifference: false,
  ...fields,
});
/**
 * One unit is already spent, so credit(2, 16) has 15 left to give.
 */
const credit = (id: number, credits: number): Credit => ({
  id,
  label: `Credit <i>${id}</i>`,
  credits,
  spentCredits: 1,
  currency: 'EUR',
});

/**
 * Inputs are set before the first rendering, because required inputs throw when they are read
 * unset. The host has to be in the document: innerText then follows the layout, and its line
 * breaks separate the parts of a row.
 */
async function show(inputs: Record<string, unknown>, paymentPage = {}) {
  TestBed.configureTestingModule({
    providers: [provideTestApp({ config: { APP_CONFIG: { pages: { paymentPage } } } })],
  });
  const fixture = TestBed.createComponent(CartComponent);
  const host = fixture.nativeElement as HTMLElement;
  document.body.append(host);
  // Later keys win, so a case can replace the empty defaults.
  const all = { selectedCredits: [], promotions: [], prices: [], quotas: [], ...inputs };
  for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const rows = [...host.querySelectorAll<HTMLElement>('li, p')];
  return { fixture, rows: rows.map(({ innerText }) => innerText.trim().split(/\s*\n\s*/)) };
}

/**
 * Only the exclusive fee is added to a price, 20 + 1.5 = 21.50, while the note names the sum of
 * both, 1.5 + 0.5 = 2.00.
 */
const fees = [
  { value: 1.5, inclusive: false },
  { value: 0.5, inclusive: true },
];
const feeNote = 'payment.cart.fees.inclusive.1 €2.00 payment.cart.fees.inclusive.2';

it.each<{ fields: Partial<CartLineItem>; shown: string[] }>([
  { fields: {}, shown: ['€20.00'] },
  { fields: { fees }, shown: ['€21.50', feeNote] },
  { fields: { fees, showOriginal: true }, shown: ['€26.50', '€21.50', feeNote] },
  { fields: { showOriginal: true, showExecuted: false }, shown: ['€25.00'] },
  { fields: { fees, showExecuted: false }, shown: [feeNote] },
])('shows $shown for a line with $fields', async ({ fields, shown }) => {
  const { rows } = await show({ reservation: cart({ lineItems: [{ ...line, ...fields }] }) });
  expect(rows[0]).toEqual(['2 × Category 1', ...shown]);
});

const saving = { showPriceDifference: true, promotionLabel: 'Family', priceDifference: 7 };
/**
 * The first credit gives 16 - 1 = 15, the second 5 of its 8 to reach the ticket price of 20, and 3
 * are left over.
 */
const overflow = 'payment.cart.voucheroverflow.1 €3.00 payment.cart.voucheroverflow.2';

// The total is the 23 of the cart less the credits: 23 - 15 - 5 = 3, and 23 - 10 = 13 for the
// package with a credit.
it.each<{ case: string; reservation: CartReservation; selectedCredits: Credit[]; sums: string[][] }>([
  {
    case: 'a saving',
    reservation: cart(saving),
    selectedCredits: [],
    sums: [
      ['Family', '€7.00'],
      ['payment.cart.total.MULTI_ITEM', '€23.00'],
    ],
  },
  {
    case: 'credits above the price of the tickets',
    reservation: cart(saving),
    selectedCredits: [credit(2, 16), credit(1, 9)],
    sums: [
      ['Family', '€7.00'],
      ['payment.cart.subtotal', '€23.00'],
      ['Credit 2', '- €15.00'],
      ['Credit 1', '- €5.00'],
      [overflow],
      ['payment.cart.total.MULTI_ITEM', '€3.00'],
    ],
  },
  {
    case: 'a package',
    reservation: cart({ ...saving, bookingType: 'PACKAGE' }),
    selectedCredits: [],
    sums: [['payment.cart.total.PACKAGE', 'payment.cart.instead €30.00', '€23.00']],
  },
  {
    case: 'a package and a credit',
    reservation: cart({ ...saving, bookingType: 'PACKAGE' }),
    selectedCredits: [credit(1, 11)],
    sums: [
      ['payment.cart.total.PACKAGE', 'payment.cart.instead €30.00', '€23.00'],
      ['Credit 1', '- €10.00'],
      ['payment.cart.total.MULTI_ITEM', '€13.00'],
    ],
  },
])('adds up $case', async ({ reservation, selectedCredits, sums }) => {
  const { rows } = await show({ reservation, selectedCredits });
  expect(rows.slice(1)).toEqual(sums);
});

it.each<{ case: string; offered: boolean; inputs?: Record<string, unknown>; config?: object }>([
  { case: 'with a promotion', offered: true },
  { case: 'with several prices', offered: true, inputs: { promotions: [], prices: [{}, {}] } },
  { case: 'with one price', offered: false, inputs: { promotions: [], prices: [{}] } },
  { case: 'with quotas', offered: false, inputs: { quotas: [{}] } },
  { case: 'for a package', offered: false, inputs: { reservation: cart({ bookingType: 'PACKAGE' }) } },
  { case: 'in an edition without', offered: false, config: { hideCartConfiguration: true } },
])('offers another promotion $case: $offered', async ({ offered, inputs, config }) => {
  // Inputs of a case are spread last and so override the one promotion given here.
  const { fixture } = await show({ reservation: cart(), promotions: [{}], ...inputs }, config);
  const open = vi.fn();
  fixture.componentInstance.qzOpenCartConfiguration.subscribe(open);
  const button = page.getByRole('button', { name: 'payment.cart.change' });
  expect(button.elements()).toHaveLength(offered ? 1 : 0);
  if (offered) await button.click();
  expect(open).toHaveBeenCalledTimes(offered ? 1 : 0);
});

it('tells a screen reader of a new total', async () => {
  const { fixture } = await show({ reservation: cart() });
  // Taken before the change and expected to be in the document after it: a screen reader announces
  // changes inside a live region that it already knows. The new total is 23 - 15 = 8.
  const news = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[aria-live]')!;
  fixture.componentRef.setInput('selectedCredits', [credit(2, 16)]);
  await fixture.whenStable();
  expect(news.innerText).toMatch(/total.MULTI_ITEM\s+€8.00$/);
  expect(news.isConnected).toBe(true);
});
