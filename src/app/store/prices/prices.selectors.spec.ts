/*
 * Checks the price selectors against one regular list for performance 12 that mixes groups of no
 * quota, of quota 7 and of quota 8. Answers for a quota or a package are put into that state
 * through the real reducer, so the keys for writing and reading are checked together. A seat plan
 * is there too, since a seat knows its group and category but not its price.
 */
import { Map } from 'immutable';
import { describe, expect, it } from 'vitest';
import type { PriceGroup, Seat } from '@app/core/records';
import { initialSeatplanState } from '../seatplan/seatplan.reducer';
import { PricesActions } from './prices.actions';
import { initialPricesState, pricesReducer } from './prices.reducer';
import { PricesSelectors } from './prices.selectors';

const stalls = { ticketCategoryId: 1, price: 80 };
const gallery = { ticketCategoryId: 2, price: 20 };

/**
 * Groups 10 and 11 belong to no quota. Group 20 has no type and still counts as a list, and 11 and
 * 21 both take promotion 5.
 */
const groups = [
  { id: 10, type: 'PRICE_LIST', ticketPrices: [gallery] },
  { id: 11, type: 'PROMOTION', promotionIds: [5], ticketPrices: [gallery] },
  { id: 20, quotaId: 7, defaultPriceGroup: true, ticketPrices: [gallery, stalls] },
  { id: 21, quotaId: 8, type: 'PROMOTION', promotionIds: [5, 6], ticketPrices: [stalls] },
] as PriceGroup[];

const seat = { id: 'A1', priceGroupId: 20, ticketCategoryId: 1 } as Seat;
/**
 * No list has a group 99, so this place has no price.
 */
const standingPlace = { id: 'A2', priceGroupId: 99, ticketCategoryId: 1 } as Seat;

const state = {
  prices: {
    ...initialPricesState,
    pricesPerPerformance: Map({ '12': { ticketpriceGroups: groups, loaded: true, fetching: false } }),
  },
  seatplan: { ...initialSeatplanState, seats: Map({ A1: seat, A2: standingPlace }) },
};

const answer = (query: { quotaId?: number; packageId?: number }, group: PriceGroup) =>
  PricesActions.fetchSuccess({ performanceId: '12', ...query, ticketpriceGroups: [group] });
const idsOf = (found: PriceGroup[]) => found.map(({ id }) => id);

describe('price groups', () => {
  // Undefined asks for groups of whatever quota, -1 for those without one. Promotion 5 is in 11
  // and 21; the first one found, 11, wins unless quota 8 rules it out. Quota 8 has a promotion but
  // no list here, so it gets no default.
  it.each([
    { quotaId: undefined, all: [10, 11, 20, 21], list: [10, 20], promotion: 11, standard: 20 },
    { quotaId: -1, all: [10, 11], list: [10], promotion: 11, standard: undefined },
    { quotaId: 7, all: [20], list: [20], promotion: undefined, standard: 20 },
    { quotaId: 8, all: [21], list: [], promotion: 21, standard: undefined },
    { quotaId: 9, all: [], list: [], promotion: undefined, standard: undefined },
  ])('of quota $quotaId', ({ quotaId, all, list, promotion, standard }) => {
    expect(idsOf(PricesSelectors.selectAllPriceGroupsForPerformance('12', quotaId)(state))).toEqual(all);
    expect(
      idsOf(PricesSelectors.selectListPriceGroupsForPerformance('12', undefined, quotaId)(state)),
    ).toEqual(list);
    expect(PricesSelectors.selectPromotionPriceGroup('12', 5, quotaId)(state)?.id).toBe(promotion);
    expect(PricesSelectors.selectDefaultPriceGroup('12', quotaId)(state)?.id).toBe(standard);
  });

  it('of a quota come from its own answer as soon as there is one, and leave the regular ones alone', () => {
    const own = { ...groups[2], groupName: 'Latest' };
    const withAnswer = { ...state, prices: pricesReducer(state.prices, answer({ quotaId: 7 }, own)) };
    expect(PricesSelectors.selectAllPriceGroupsForPerformance('12', 7)(withAnswer)).toEqual([own]);
    // Both lists hold a group 20; the one from the quota's own answer comes first and survives.
    // toBe holds because a group that has its prices and its mark is passed on uncopied.
    expect(PricesSelectors.selectPriceGroupById('12', 20, 7)(withAnswer)).toBe(own);
    expect(PricesSelectors.selectAllPriceGroupsForPerformance('12')(withAnswer)).toEqual(groups);
    // The regular list already names group 20, yet that doesn't count as an answer for quota 7.
    expect([PricesSelectors.isLoaded('12', 7)(state), PricesSelectors.isLoaded('12', 7)(withAnswer)]).toEqual(
      [false, true],
    );
  });

  it("of a quota begin with its regular one, where only the date's own is marked", () => {
    // Neither is marked. Promotion 21 stands first but is no list, so 20 gets the mark.
    const lists = [groups[3], { ...groups[2], quotaId: 8, defaultPriceGroup: false }];
    const fetched = PricesActions.fetchSuccess({ performanceId: '12', quotaId: 8, ticketpriceGroups: lists });
    const withAnswer = { ...state, prices: pricesReducer(state.prices, fetched) };
    expect(PricesSelectors.selectDefaultPriceGroup('12', 8)(withAnswer)?.id).toBe(20);
    expect(PricesSelectors.selectPriceGroupById('12', 20, 8)(withAnswer)?.defaultPriceGroup).toBe(true);
  });

  it('of a package are no others', () => {
    const own = { ...groups[0], groupName: 'In the package' };
    // Performance 12 has regular prices, but a package without an answer must not borrow them.
    expect(PricesSelectors.selectAllPriceGroupsForPerformance('12', -1, 3)(state)).toEqual([]);
    const withAnswer = { ...state, prices: pricesReducer(state.prices, answer({ packageId: 3 }, own)) };
    expect(PricesSelectors.selectAllPriceGroupsForPerformance('12', -1, 3)(withAnswer)).toEqual([own]);
    expect(PricesSelectors.selectPriceGroupById('12', 10)(withAnswer)).toBe(groups[0]);
  });

  it('are none for a performance without prices', () => {
    expect(PricesSelectors.selectAllPriceGroupsForPerformance('13')(state)).toEqual([]);
    expect(PricesSelectors.isLoaded('13')(state)).toBe(false);
  });
});

it("finds a seat's price through its price group and category", () => {
  // Group 20 offers both categories; category 1 of the seat picks the price of 80.
  expect(PricesSelectors.selectTicketPriceBySeatId('12', 'A1')(state)).toBe(stalls);
  expect(PricesSelectors.selectTicketPriceBySeatId('12', 'A2')(state)).toBeUndefined();
  expect(PricesSelectors.selectTicketPriceBySeatId('12', 'B1')(state)).toBeUndefined();
});
