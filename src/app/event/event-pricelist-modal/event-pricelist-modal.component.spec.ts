/*
 * Opens the price list in a real modal in the browser and checks rows, fees, colours, promotions
 * and the way it closes. `open` fills the store, presents the modal and returns it with a promise
 * of its result. Further prices come through `answer`, and clicks go through `tap`. Unlike a bare
 * component test, this one also covers what depends on the modal: the data it is dismissed with,
 * and that it is gone before navigation starts.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { Map } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { AppConfig } from '@app/core/config/saleschannel-config';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, PriceGroup } from '@app/core/records';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { PricesActions } from '@app/store/prices/prices.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { EventPricelistModalComponent } from './event-pricelist-modal.component';

/**
 * 17:30 UTC is 7:30 in the evening in Berlin in May, which is the time the dates are expected to
 * show. The 14th is full, so that one of the dates can't be chosen.
 */
const performances = ['12', '13', '14', '15'].map((id) => ({
  id,
  date: `2099-05-${id}T17:30:00Z`,
  performanceState: 'OK',
  seatState: id === '14' ? 'FULL' : 'ENOUGH',
}));
/**
 * The promotion has a link for two editions, of which one alone may appear. Its dates leave out
 * the 13th, which gives the tests a performance without a preselected date. The object has just
 * the fields these tests need, hence the cast.
 */
const opera = {
  id: 1,
  basicEventInfo: { timeZoneId: 'Europe/Berlin' },
  relevantPerformances: performances,
  performancePromotion: {
    promotions: {
      5: {
        id: 5,
        promotionLabel: 'Companions',
        allQueryItemLinks: {
          lk: { queryItem: { id: 3, appRoute: 'events' }, queryItemRedirection: 'More for two' },
          other: { queryItem: { id: 4, appRoute: 'events' }, queryItemRedirection: 'Elsewhere' },
        },
      },
    },
    performancePromotionEvent: ['12', '14', '15'].map((a) => ({ a, b: 5, c: 1 })),
  },
} as unknown as EventItem;

/**
 * The price is 25 throughout, so a difference in a row can come from the fee alone.
 */
const ticket = (ticketPriceId: number, fee?: number, feeInclusive?: boolean) => {
  const colors = { color: 'rgb(1, 2, 3)', ticketCategory: `Category ${ticketPriceId}` };
  return { ticketPriceId, price: 25, fee, feeInclusive, currency: 'EUR', ...colors };
};
/**
 * Covers a fee on top, a fee included, a fee of zero and no fee at all. The promotion group is
 * missing from the full list, which therefore has four rows and not five, and shows only when it
 * is asked for by its id.
 */
const groups = [
  { id: 10, groupName: 'Reduced', ticketPrices: [ticket(1, 2, false), ticket(2, 2, true), ticket(3, 0)] },
  { id: 11, groupName: 'Regular', ticketPrices: [ticket(4)] },
  { id: 12, groupName: 'Companions', type: 'PROMOTION', ticketPrices: [ticket(5)] },
] as PriceGroup[];

describe('the price list', () => {
  const navController = { navigateForward: vi.fn() };
  let actions: Action[];

  const open = async ({
    performanceId = '12',
    onlyShowSinglePriceGroupId,
    pages = {},
  }: {
    performanceId?: string;
    onlyShowSinglePriceGroupId?: number;
    pages?: AppConfig['pages'];
  } = {}) => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: { APP_CONFIG: { pages } },
          state: { eventItems: { ...initialEventItemsState, events: Map([[1, opera]]) } },
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        { provide: NavController, useValue: navController },
      ],
    });
    // Prices for the 12th are in the store before the recording starts. A test that opens that
    // date therefore begins with an empty list of actions, and any fetch in it would come from the
    // modal.
    answer('12');
    actions = recordActions();
    const modal = await TestBed.inject(ModalController).create({
      component: EventPricelistModalComponent,
      componentProps: { eventId: 1, performanceId, onlyShowSinglePriceGroupId },
    });
    // Registered before the modal is presented, so that no dismissal can be missed.
    const result = modal.onDidDismiss<unknown>().then(({ data }) => data);
    await modal.present();
    // The promise is wrapped in an object on purpose. Returned by itself it would be awaited by
    // the caller of `open`, which would then hang until the modal closes.
    return { modal, result };
  };
  const answer = (performanceId: string) =>
    TestBed.inject(Store).dispatch(PricesActions.fetchSuccess({ performanceId, ticketpriceGroups: groups }));
  // The name may be a part of the button's label, so the end of a translation key is enough.
  const tap = (name: string) => page.getByRole('button', { name, exact: false }).click();
  // `innerText` follows the layout and can hold line breaks, so each run of white space becomes
  // one space before the comparison.
  const rows = (modal: HTMLElement) =>
    [...modal.querySelectorAll('li')].map((row) => row.innerText.replace(/\s+/g, ' '));

  beforeEach(() => vi.clearAllMocks());

  it('adds a fee to the price unless it is in there, and names it either way', async () => {
    const { modal } = await open();
    // 25 and a fee of 2 on top give 27. With the fee included the price stays at 25, but the fee
    // is still named. A fee of zero isn't mentioned.
    expect(rows(modal)).toEqual([
      'Category 1 €27.00 (performance.fees)',
      'Category 2 €25.00 (performance.fees)',
      'Category 3 €25.00',
      'Category 4 €25.00',
    ]);
    // The colour of a category is drawn by a pseudo-element, which can't be queried but whose
    // computed style can be read.
    expect(getComputedStyle(modal.querySelector('li')!, '::before').backgroundColor).toBe('rgb(1, 2, 3)');
    expect(actions).toEqual([]);
  });

  // One ordinary group and one promotion, since the latter is hidden without an explicit id.
  it.each([
    { id: 11, row: 'Category 4 €25.00' },
    { id: 12, row: 'Category 5 €25.00' },
  ])('shows price group $id alone, in the colour of the edition', async ({ id, row }) => {
    const overrideSeatColor = 'rgb(9, 9, 9)';
    const { modal } = await open({
      onlyShowSinglePriceGroupId: id,
      pages: { seatplan: { overrideSeatColor } },
    });
    expect(rows(modal)).toEqual([row]);
    expect(modal.textContent).not.toContain('More for two');
    // The configured colour wins over the ticket's own 'rgb(1, 2, 3)'.
    expect(getComputedStyle(modal.querySelector('li')!, '::before').backgroundColor).toBe(overrideSeatColor);
  });

  it('fetches prices that are not there yet, and once more when the user asks for it', async () => {
    const { modal } = await open({ performanceId: '13' });
    const fetch = PricesActions.fetch({ performanceId: '13' });
    // `splice` empties the record while it reads it, so the check after the retry can't be met by
    // this first fetch.
    expect(actions.splice(0)).toEqual([fetch]);
    TestBed.inject(Store).dispatch(PricesActions.fetchError({ performanceId: '13' }));
    await tap('button.retry');
    // The error is recorded as well, so the new fetch is looked for at the end of the list.
    expect(actions.at(-1)).toEqual(fetch);
    answer('13');
    await expect.poll(() => rows(modal)).toHaveLength(4);
  });

  it('leads from a promotion to one of its dates', async () => {
    const { result } = await open();
    const dates = page.getByRole('radio');
    await tap('availabledates');
    // The list was opened for the 12th, which is among the promotion's dates and so starts out
    // checked.
    await expect.element(dates.first()).toBeChecked();
    expect(dates.elements().map((date) => date.textContent)).toEqual([
      expect.stringContaining('May 12, 2099, 7:30'),
      expect.stringContaining('May 14, 2099, 7:30'),
      expect.stringContaining('May 15, 2099, 7:30'),
    ]);
    await expect.element(dates.nth(1)).toBeDisabled();
    await page.getByRole('alertdialog').getByRole('button', { name: 'button.close' }).click();
    // Closing the choice of dates leaves the price list open, or the next tap would find no
    // button.
    await expect.element(dates.first()).not.toBeInTheDocument();

    await tap('availabledates');
    await dates.last().click();
    await tap('choosedate');
    // The chosen date becomes the result of the price list itself, so both overlays close with one
    // tap.
    expect(await result).toEqual({ eventId: 1, performanceId: '15' });
  });

  // The 13th isn't a date of the promotion, so nothing is checked at first. Confirming then closes
  // just the choice of dates, and that it can be opened again proves that the price list is still
  // there.
  it('stays open when no date was chosen', async () => {
    await open({ performanceId: '13' });
    await tap('availabledates');
    await tap('choosedate');
    await expect.element(page.getByRole('radio').first()).not.toBeInTheDocument();
    await tap('availabledates');
    await expect.element(page.getByRole('radio').first()).toBeVisible();
  });

  it("closes before it opens the page of this edition's link", async () => {
    const { modal, result } = await open();
    // The check runs inside the mock because only that moment shows the order: the modal has to be
    // out of the document when navigation starts.
    navController.navigateForward.mockImplementation(() => expect(modal.isConnected).toBe(false));
    const link = page.getByRole('button', { name: 'More for two' }).element() as HTMLElement;
    // Two clicks in a row on the element itself, before the modal has time to close. They may lead
    // to one navigation only, as the exact list of calls below demands.
    link.click();
    link.click();
    // Following a link dismisses the list without data, so the opener can't take it for a chosen
    // date.
    expect(await result).toBeUndefined();
    await expect
      .poll(() => navController.navigateForward.mock.calls)
      .toEqual([
        [
          ['/app/home/events', 3],
          { state: expect.objectContaining({ queryItem: { id: 3, appRoute: 'events' } }) as unknown },
        ],
      ]);
  });
});
