/*
 * Renders a single ticket inside the document and checks its options, its prices, where the focus
 * goes and what it emits. The promotions get in through an event in the initial state of the
 * store, everything else through inputs. What the three outputs emit lands in one array, in the
 * order in which it happened. Nobody answers an emitted wish, so a test plays the box office
 * itself by setting another seatRes, isFetching or errors.
 */
import { TestBed } from '@angular/core/testing';
import { List, Map } from 'immutable';
import { expect, it } from 'vitest';
import type {
  EventItem,
  PerformanceReservation,
  PriceGroup,
  Promotion,
  SeatReservation,
} from '@app/core/records';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { provideTestApp } from '@testing/app';
import { TicketSmallComponent } from './ticket-small.component';

const [REGULAR, REDUCED] = [10, 11];
const performanceId = '7';
const promotion = { id: 27, promotionLabel: 'Under 27', promotionDescription: 'With <b>a card</b>' };
/**
 * The regular group comes last here, yet the tests expect it first among the options. Without its
 * first entry the list still holds two groups, but the one of type PROMOTION does not count as a
 * price to choose.
 */
const validPriceRuleGroups = [
  { id: REDUCED, groupName: 'Reduced' },
  { id: 12, groupName: 'For Under 27', type: 'PROMOTION' },
  { id: REGULAR, groupName: 'Regular', defaultPriceGroup: true },
] as PriceGroup[];

/**
 * The chosen group and the default one are the same, so that a ticket starts out at its regular
 * price.
 */
const ticket = (fields: Partial<SeatReservation> = {}): SeatReservation => ({
  externalId: 'A1',
  ticketCategoryId: 1,
  priceRuleGroupId: REGULAR,
  defaultPriceRuleGroupId: REGULAR,
  validPriceRuleGroups,
  executedPriceBrutto: 20,
  currency: 'EUR',
  ...fields,
});
const reservation = (fields: Partial<PerformanceReservation> = {}) =>
  ({ performanceId, seatReservations: List(), ...fields }) as PerformanceReservation;

async function render(inputs: Record<string, unknown> = {}, promotions: Promotion[] = []) {
  const event = {
    id: 5,
    relevantPerformances: [{ id: performanceId }],
    performancePromotion: {
      promotions: Object.fromEntries(promotions.map((offer) => [offer.id, offer])),
      performancePromotionTicketCategory: promotions.map(({ id }) => ({ a: performanceId, b: id, c: 1 })),
    },
  } as unknown as EventItem;
  // Has to come before the component is created, which injects the store with this state.
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ state: { eventItems: { ...initialEventItemsState, events: Map([[5, event]]) } } }),
    ],
  });
  const fixture = TestBed.createComponent(TicketSmallComponent);
  const host = fixture.nativeElement as HTMLElement;
  // Moving the focus and reading innerText as it is rendered both need the element in the
  // document.
  document.body.append(host);
  // All the changes are set before the view is awaited, so that the component sees them together.
  // With no changes it simply waits.
  const set = async (changes: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  // The inputs of a test come last and win, even with undefined: that is how the ticket of a
  // package loses its reservation.
  await set({
    seatRes: ticket(),
    performanceId,
    ticketIndex: 2,
    performanceReservation: reservation(),
    ...inputs,
  });

  const emitted: unknown[] = [];
  const { qzRemove, qzShowInformation, qzUpdate } = fixture.componentInstance;
  for (const output of [qzRemove, qzShowInformation, qzUpdate]) {
    output.subscribe((value: unknown) => emitted.push(value));
  }
  // Unlike textContent, innerText keeps the line breaks of the layout, by which the test of the
  // prices tells its parts apart.
  const textsOf = (selector: string) =>
    [...host.querySelectorAll<HTMLElement>(selector)].map(({ innerText }) => innerText.trim());
  return {
    host,
    set,
    emitted,
    textsOf,
    options: () => textsOf('.option'),
    // Joined into one text, so that no choice gives an empty text and two choices give a text that
    // matches neither.
    chosen: () => textsOf('.option:has(.discount-option-selected)').join(),
    tap: async (text: string) => {
      const buttons = [...host.querySelectorAll<HTMLElement>('button')];
      // The ticket itself comes before its options, and may bear the name of one.
      const button = buttons.findLast(({ ariaLabel, innerText }) =>
        ariaLabel ? ariaLabel.startsWith(text) : innerText.includes(text),
      )!;
      // A click from a script does not move the focus as a real tap may, so it is set by hand.
      button.focus();
      button.click();
      await fixture.whenStable();
    },
  };
}

it.each<{ ticket: string; inputs?: Record<string, unknown>; promotions?: Promotion[]; options: string[] }>([
  { ticket: 'with several prices', options: ['Regular', 'Reduced'] },
  {
    ticket: 'with one price',
    inputs: { seatRes: ticket({ validPriceRuleGroups: validPriceRuleGroups.slice(1) }) },
    options: [],
  },
  {
    ticket: 'with one price that nothing calls the regular one',
    inputs: {
      seatRes: ticket({ validPriceRuleGroups: [{ id: REGULAR, groupName: 'Regular' } as PriceGroup] }),
    },
    options: [],
  },
  {
    ticket: 'with one price and a promotion',
    inputs: { seatRes: ticket({ validPriceRuleGroups: validPriceRuleGroups.slice(1) }) },
    promotions: [promotion],
    options: ['Regular', 'Under 27'],
  },
  {
    ticket: 'that requires one of its promotions',
    inputs: { performanceReservation: reservation({ requiredPromotions: [{ id: 27, promotionLabel: '' }] }) },
    promotions: [promotion, { id: 65, promotionLabel: 'Over 65' }],
    options: ['Regular', 'Under 27'],
  },
  {
    ticket: 'of a package',
    inputs: { showPromotions: false, performanceReservation: undefined },
    options: [],
  },
])('offers $options for a ticket $ticket', async ({ inputs, promotions, options }) => {
  // A required promotion is matched by its id: of 27 and 65 only 27 stays, and the regular price
  // is offered beside it.
  const row = await render(inputs, promotions);
  // A ticket without options has nothing to unfold, so this may be null, and the last line checks
  // that the two go together.
  const toggle = row.host.querySelector<HTMLElement>('[aria-expanded]');
  toggle?.click();
  await row.set({});
  expect(row.options()).toEqual(options);
  expect(!!toggle).toBe(options.length > 0);
});

it('changes the price group at once, and takes it back with a second tap', async () => {
  const row = await render();
  await row.tap('clickfordiscount');
  expect(row.chosen()).toBe('Regular');

  await row.tap('Reduced');
  // A price group carries no promotion, so the options close with the tap, before any new seat has
  // come in.
  expect(row.options()).toEqual([]);
  // The button that was tapped goes with the options, and the focus is handed to the toggle before
  // that.
  expect(document.activeElement).toBe(row.host.querySelector('[aria-expanded]'));

  await row.set({ seatRes: ticket({ priceRuleGroupId: REDUCED, priceRuleGroupLabel: 'Reduced' }) });
  expect(row.textsOf('strong')).toEqual(['Reduced']);
  // The first tap opens the options, as the toggle now bears the name of the discount. The second
  // meets the option itself, which is already chosen, and so asks for the regular price again.
  await row.tap('Reduced');
  await row.tap('Reduced');
  expect(row.emitted).toEqual([
    { seatId: 'A1', discounts: { priceRuleGroupId: REDUCED, promotionId: null } },
    { seatId: 'A1', discounts: { priceRuleGroupId: REGULAR, promotionId: null } },
  ]);
});

it('keeps the options open until a promotion is accepted', async () => {
  const row = await render({}, [promotion]);
  await row.tap('clickfordiscount');
  await row.tap('Under 27');
  expect(row.emitted).toEqual([{ seatId: 'A1', discounts: { priceRuleGroupId: REGULAR, promotionId: 27 } }]);
  // The ticket still has its old seatRes; the mark follows the tap and not the answer.
  expect(row.chosen()).toBe('Under 27');

  // Makes a new object each time. An input that is given the same object again does not count as
  // changed, and the component would not decide anew whether to close the options.
  const reduced = () => ticket({ promotionId: 27, promotionLabel: 'Under 27' });
  // The seat already carries the promotion, but isFetching holds the options open. The next step
  // holds them open by an error, and the third has neither, so they close.
  await row.set({ seatRes: reduced(), isFetching: true });
  expect(row.options(), 'the box office has not answered').not.toEqual([]);
  await row.set({ seatRes: reduced(), isFetching: false, errors: ['TOO_MANY_TICKETS'] });
  expect(row.options(), 'the box office has refused').not.toEqual([]);
  await row.set({ seatRes: reduced(), errors: [] });
  expect(row.options()).toEqual([]);

  // Opening the options again forgets the earlier choice. The seat that follows is a new object
  // with the same discount, which is no reason to close them.
  await row.tap('Under 27');
  await row.set({ seatRes: reduced() });
  expect(row.options(), 'another ticket was priced').not.toEqual([]);
});

it('tells what a ticket costs, with its fee and without its discount', async () => {
  // The fee is not included, so it is added to both prices: 25 + 1.5 gives 26.50 before the
  // discount, and 20 + 1.5 gives 21.50 to pay.
  const fee = { fee: 1.5, feeInclusive: false };
  const { textsOf } = await render({ seatRes: ticket({ defaultPriceBrutto: 25, ...fee }) });
  expect(textsOf('.price')[0].split('\n')).toEqual(['€26.50', '€21.50', 'performance.fees']);
});

it('passes on a wish to remove the ticket, or to read more', async () => {
  const row = await render({}, [promotion]);
  await row.tap('button.remove');
  await row.tap('clickfordiscount');
  await row.tap('button.moreinformation');
  // Unfolding the options emits nothing, which leaves two entries. The description is passed on
  // with its markup as it is.
  expect(row.emitted).toEqual(['A1', { title: 'Under 27', subTitle: 'With <b>a card</b>' }]);
});
