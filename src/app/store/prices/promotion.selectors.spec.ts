/*
 * Checks which promotions PromotionSelectors hands out, by running the selectors over a plain
 * state object, without a store. One event fixture links four promotions to performances, events,
 * ticket categories and quotas, and stateWith puts it into five slices of state. The cases vary
 * the chosen quota, the seat, the reservation or the event itself and compare the resulting ids.
 * Their order counts too: the promotions have integer keys, which Object.values walks in ascending
 * order.
 */
import { List, Map } from 'immutable';
import { describe, expect, it } from 'vitest';
import type { EventItem, PerformanceReservation, PriceGroup, Promotion, Seat } from '@app/core/records';
import { initialEventItemsState } from '../event-items/event-items.reducer';
import { initialPerformanceReservationState } from '../performance-reservation/performance-reservation.reducer';
import { initialQuotaState } from '../quota/quota.reducer';
import { initialSeatplanState } from '../seatplan/seatplan.reducer';
import { initialPricesState } from './prices.reducer';
import { PromotionSelectors } from './promotion.selectors';

/**
 * OPEN has no limits, MEMBERS lists quota 7, OTHER_DATE is linked to performance 13 alone, and
 * BOXES names seat allocations and covers one of the two ticket categories.
 */
const OPEN = 1;
const MEMBERS = 2;
const OTHER_DATE = 3;
const BOXES = 4;

/**
 * In the triplets a holds the performance and b the promotion, while c holds an event, a ticket
 * category or a quota, depending on the list. BOXES is linked to performance 12 under event 51, so
 * lookups by performance find it and the one by event 50 does not.
 */
const event = {
  id: 50,
  relevantPerformances: [{ id: '12' }, { id: '13' }],
  performancePromotion: {
    promotions: {
      [OPEN]: { id: OPEN, quotaIds: [], allocationIds: [] },
      [MEMBERS]: { id: MEMBERS, quotaIds: [7] },
      [OTHER_DATE]: { id: OTHER_DATE },
      [BOXES]: { id: BOXES, allocationIds: [70, 71] },
    },
    performancePromotionEvent: [
      { a: '12', b: OPEN, c: 50 },
      { a: '13', b: OPEN, c: 50 },
      { a: '12', b: MEMBERS, c: 50 },
      { a: '13', b: OTHER_DATE, c: 50 },
      { a: '12', b: BOXES, c: 51 },
    ],
    performancePromotionTicketCategory: [
      { a: '12', b: OPEN, c: 100 },
      { a: '12', b: OPEN, c: 101 },
      { a: '12', b: MEMBERS, c: 100 },
      { a: '12', b: MEMBERS, c: 101 },
      { a: '12', b: BOXES, c: 100 },
    ],
    performancePromotionQuota: [
      { a: '12', b: MEMBERS, c: 7 },
      { a: '13', b: MEMBERS, c: 8 },
    ],
  },
} as unknown as EventItem;

/**
 * Without arguments neither a quota nor a reservation is chosen. The default price group has two
 * ticket prices, the number that selectPromotionsWithQuotas compares a promotion's categories
 * with.
 */
function stateWith({
  item = event,
  selectedQuotaId,
  reservation,
}: {
  item?: EventItem;
  selectedQuotaId?: number;
  reservation?: Partial<PerformanceReservation>;
} = {}) {
  return {
    eventItems: { ...initialEventItemsState, events: Map([[item.id, item]]) },
    quota: {
      ...initialQuotaState,
      quotasPerPerformance: Map({ '12': { availableQuotaIds: [7], fetching: false, selectedQuotaId } }),
    },
    performanceReservation: {
      ...initialPerformanceReservationState,
      reservations: Map({ '12': { selected: reservation as PerformanceReservation, alternatives: List() } }),
    },
    prices: {
      ...initialPricesState,
      pricesPerPerformance: Map({
        '12': {
          ticketpriceGroups: [{ id: 1, defaultPriceGroup: true, ticketPrices: [{}, {}] } as PriceGroup],
          loaded: true,
          fetching: false,
        },
      }),
    },
    seatplan: {
      ...initialSeatplanState,
      seats: Map({ box: { id: 'box', seatAllocationIds: [71] } as Seat, stalls: { id: 'stalls' } as Seat }),
    },
  };
}

const idsOf = (promotions: Promotion[]) => promotions.map(({ id }) => id);

describe('the promotions of a performance', () => {
  it.each([
    { quotaId: undefined, offered: [OPEN, MEMBERS, BOXES], why: 'any quota will do before one is chosen' },
    { quotaId: -1, offered: [OPEN, BOXES], why: 'regular seats take only promotions without a quota' },
    { quotaId: 7, offered: [MEMBERS], why: 'a quota takes only its own promotions' },
    { quotaId: 8, offered: [], why: 'the quota of another date does not count' },
  ])('under quota $quotaId are $offered: $why', ({ quotaId, offered }) => {
    // Under quota 7 even OPEN drops out, because no quota triplet links it to 7. Quota 8 has a
    // triplet for MEMBERS, but for performance 13, so performance 12 gets nothing.
    expect(idsOf(PromotionSelectors.selectPromotionsForPerformance('12', quotaId)(stateWith()))).toEqual(
      offered,
    );
  });

  it('are the same under every quota when the event ties none to a quota', () => {
    const item = {
      ...event,
      performancePromotion: { ...event.performancePromotion, performancePromotionQuota: [] },
    } as EventItem;

    // Without any quota triplets the chosen quota is not looked at, so quota 8 no longer empties
    // the list.
    expect(idsOf(PromotionSelectors.selectPromotionsForPerformance('12', 8)(stateWith({ item })))).toEqual([
      OPEN,
      MEMBERS,
      BOXES,
    ]);
  });

  it('that bind the user are those with a quota or for some categories only', () => {
    // OPEN covers categories 100 and 101, both of the two, and is left out. BOXES covers 100
    // alone; MEMBERS covers both but has a quota.
    expect(idsOf(PromotionSelectors.selectPromotionsWithQuotas('12', -1)(stateWith()))).toEqual([
      MEMBERS,
      BOXES,
    ]);
  });
});

it('lists the promotions that name the event, and their performances', () => {
  expect(idsOf(PromotionSelectors.selectPromotionsForEvent(50)(stateWith()))).toEqual([
    OPEN,
    MEMBERS,
    OTHER_DATE,
  ]);
  expect(PromotionSelectors.selectPerformanceIds(OPEN, 50)(stateWith())).toEqual(['12', '13']);
});

it.each([
  { quotaId: undefined, seatId: undefined, offered: [OPEN] },
  { quotaId: 7, seatId: undefined, offered: [OPEN, MEMBERS] },
  { quotaId: -1, seatId: 'box', offered: [OPEN, BOXES] },
  { quotaId: 7, seatId: 'stalls', offered: [OPEN, MEMBERS] },
])('offers $offered for a ticket of quota $quotaId and seat $seatId', ({ quotaId, seatId, offered }) => {
  // Seat box has allocation 71, one of the two that BOXES accepts; stalls has none. Here OPEN
  // stays on offer under quota 7, unlike in the selection by performance.
  const select = PromotionSelectors.selectPromotionsForPerformanceWithTicketCategoryId(
    '12',
    100,
    quotaId,
    seatId,
  );

  expect(idsOf(select(stateWith()))).toEqual(offered);
});

it.each([
  { reservation: undefined, selectedQuotaId: 7, offered: [] },
  { reservation: {}, selectedQuotaId: 7, offered: [MEMBERS] },
  { reservation: {}, selectedQuotaId: -1, offered: [OPEN, BOXES] },
  {
    reservation: { requiredPromotions: [{ id: BOXES, promotionLabel: 'Boxes' }] },
    selectedQuotaId: -1,
    offered: [BOXES],
  },
])('offers $offered on the seat plan', ({ offered, ...given }) => {
  // In the last case OPEN would be on offer as well, but the reservation requires BOXES.
  expect(idsOf(PromotionSelectors.selectPromotionsForSeatplan('12')(stateWith(given)))).toEqual(offered);
});
