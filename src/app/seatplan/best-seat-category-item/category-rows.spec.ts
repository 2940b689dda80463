/*
 * Checks which row categoryRows puts first and in what order the others follow. Each case
 * overrides parts of a category that has nothing but the regular price, and the rows are compared
 * by name alone.
 */
import { expect, it } from 'vitest';
import type { PriceGroup, Promotion, TicketPrice } from '@app/core/records';
import { categoryRows } from './category-rows';

const STALLS = 1;
const price = (ticketCategoryId: number) => ({ ticketCategoryId }) as TicketPrice;
/**
 * The id is the length of the name, such as 7 for 'regular' and 8 for 'students', so names of
 * equal length would clash.
 */
const group = (groupName: string, fields: Partial<PriceGroup> = {}) =>
  ({ id: groupName.length, groupName, ticketPrices: [price(2), price(STALLS)], ...fields }) as PriceGroup;

const regular = group('regular', { defaultPriceGroup: true });
const students = group('students');
/**
 * It has no price for the stalls, so it must not appear in any result, even when it is the wanted
 * group.
 */
const gallery = group('gallery only', { ticketPrices: [price(2)] });
/**
 * Its type keeps it from becoming a row of its own. The promotion is listed under its label
 * instead.
 */
const under27 = group('for the promotion', { type: 'PROMOTION', promotionIds: [27] });
const promotions = [
  { id: 27, promotionLabel: 'Under 27' },
  { id: 65, promotionLabel: 'Over 65' },
] as Promotion[];
/**
 * The regular group comes last here, so its place in front can't stem from the order of the input.
 */
const everything = { priceGroups: [students, gallery, under27, regular], promotions };

it.each([
  { case: 'nothing but the regular price', first: 'regular', others: [] },
  { case: 'everything', ...everything, first: 'regular', others: ['students', 'Under 27', 'Over 65'] },
  {
    case: 'a promotion that the user has come for',
    ...everything,
    promotionId: 27,
    first: 'Under 27',
    others: ['students', 'Over 65', 'regular'],
  },
  {
    case: 'a price group that the user has come for',
    ...everything,
    priceGroupId: students.id,
    first: 'students',
    others: ['Under 27', 'Over 65', 'regular'],
  },
  {
    case: 'a wanted price group without this category',
    ...everything,
    priceGroupId: gallery.id,
    first: 'regular',
    others: ['students', 'Under 27', 'Over 65'],
  },
])('with $case, $first stands before $others', ({ first, others, ...category }) => {
  const rows = categoryRows({
    ticketPrice: price(STALLS),
    priceGroups: [regular],
    promotions: [],
    ...category,
  });
  // A promotion's row carries the regular price group too, so the promotion's label has to be
  // asked for first.
  const names = [rows.first!, ...rows.others].map(
    ({ promotion, priceGroup }) => promotion?.promotionLabel ?? priceGroup.groupName,
  );
  expect(names).toEqual([first, ...others]);
});
