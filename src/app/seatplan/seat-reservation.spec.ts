/*
 * Checks how a seat of the plan becomes a reservation, and how prices and promotions are then laid
 * over it. The cases share one seat in category 100 and price groups that sell a single category
 * each, so a group made for category 200 has no price for that seat. Expected values start from
 * the untouched seat and add what should change.
 */
import { expect, it } from 'vitest';
import type { PriceGroup, Promotion, Seat, SeatReservation } from '@app/core/records';
import { extractDataFromSeat, withPrice, withPromotion } from './seat-reservation';

it('keeps of a seat what a ticket says, and leaves out what is empty', () => {
  const seat = { id: 'A1', sectorId: 3, seatNumber: '7', ticketCategoryId: 100, priceGroupId: 1 } as Seat;
  const reserved = { externalId: 'A1', sectorId: 3, number: '7', ticketCategoryId: 100, priceRuleGroupId: 1 };

  // `toEqual` passes over keys whose value is undefined, so the absent `rowTicketLabelType` needs
  // no mention. A row of "-" counts as no row, like the empty comment and sector name.
  expect(extractDataFromSeat({ ...seat, row: '-', comment: '', sectorName: '' })).toEqual(reserved);
  const named = { row: '4', comment: 'behind a pillar', sectorName: 'Stalls' };
  expect(extractDataFromSeat({ ...seat, ...named })).toEqual({ ...reserved, ...named });
});

const seat: SeatReservation = { externalId: 'A1', ticketCategoryId: 100, priceRuleGroupId: 1 };
const fee = { fee: 1.5, feeInclusive: false };
const group = (id: number, price: number, defaultPriceGroup = false, ticketCategoryId = 100) =>
  ({
    id,
    defaultPriceGroup,
    ticketPrices: [
      {
        ticketCategoryId,
        ticketCategory: 'Stalls',
        price,
        ...fee,
        currency: 'EUR',
        color: `#${id}`,
        priceGroupLabel: `group ${id}`,
      },
    ],
  }) as PriceGroup;
const regular = group(1, 80, true);
const reduced = group(2, 40);

// The reduced price still expects colour "#1": the colour comes from the regular price of the
// category, so a seat keeps it whichever group is chosen. Only a `color` passed in goes before
// that.
it.each([
  {
    what: 'the regular price',
    priceGroup: regular,
    sold: { executedPriceBrutto: 80, priceRuleGroupId: 1, color: '#1' },
  },
  {
    what: 'a reduced price',
    priceGroup: reduced,
    sold: { executedPriceBrutto: 40, priceRuleGroupId: 2, priceRuleGroupLabel: 'group 2', color: '#1' },
  },
  {
    what: 'an edition with one colour for all',
    priceGroup: regular,
    color: 'gold',
    sold: { executedPriceBrutto: 80, color: 'gold' },
  },
])('sells a seat at $what', ({ priceGroup, color, sold }) => {
  const validPriceGroups = [regular, reduced];
  // The label belongs to the discount that the seat had before.
  const before = { ...seat, specialSeatType: 'ARMREST' as const, priceRuleGroupLabel: 'Pupils' };
  // The label "Pupils" has to go in each case. At the regular price it becomes undefined, which
  // `toEqual` treats as absent; at the reduced one "group 2" takes its place.
  expect(withPrice(before, { priceGroup, defaultPriceGroup: regular, validPriceGroups, color })).toEqual({
    ...seat,
    specialSeatType: 'ARMREST',
    ticketCategoryName: 'Stalls',
    ...fee,
    currency: 'EUR',
    defaultPriceRuleGroupId: 1,
    validPriceRuleGroups: validPriceGroups,
    ...sold,
  });
});

it('sells a seat whose category has no regular price at the one that it has', () => {
  const prices = { priceGroup: reduced, defaultPriceGroup: group(3, 10, true, 200), validPriceGroups: [] };
  // The default group sells category 200 only, and the seat has no `defaultPriceRuleGroupId` yet.
  // So both the default id and the colour fall back to the reduced group: 2 and "#2".
  expect(withPrice(seat, prices)).toMatchObject({
    executedPriceBrutto: 40,
    defaultPriceRuleGroupId: 2,
    color: '#2',
  });
});

it('leaves a seat alone whose category the group does not sell', () => {
  const prices = { priceGroup: group(3, 10, false, 200), defaultPriceGroup: regular, validPriceGroups: [] };
  // `toBe` asks for the very same object, not an equal copy.
  expect(withPrice(seat, prices)).toBe(seat);
});

// Only the first group has a price for category 100, so 80 becomes 10 and its fee comes along.
// With a group for category 200, or with none, the 80 stays, but the promotion is still entered.
it.each([
  [group(2, 10), { executedPriceBrutto: 10, ...fee }],
  [group(2, 10, false, 200), { executedPriceBrutto: 80 }],
  [undefined, { executedPriceBrutto: 80 }],
])('takes the price of a promotion, where it has one', (priceGroup, amount) => {
  const promotion = { id: 5, promotionLabel: 'U27' } as Promotion;
  expect(withPromotion({ ...seat, executedPriceBrutto: 80 }, promotion, priceGroup)).toEqual({
    ...seat,
    promotionId: 5,
    promotionLabel: 'U27',
    ...amount,
  });
});
