/*
 * Checks the two things a calendar day shows for its entries: the colours of its dots and the
 * promotion names below it. A small helper builds entries that hold little more than the fields
 * those functions read, and each test compares the plain result with a list in exact order.
 */
import { expect, it } from 'vitest';
import type { EventItem, Performance, Promotion } from '@app/core/records';
import type { DayEntry } from './day-marks';
import { getUniquePromotionsForDay, setIndicator } from './day-marks';

const entry = (tagColors: string[], ...promotions: Partial<Promotion>[]): DayEntry => ({
  performance: { promotions } as Performance,
  eventItem: { additionalEventInfo: { tags: tagColors.map((color) => ({ color })) } } as EventItem,
});
const red = { highlightOnCalendar: true, highlightColor: 'red' };
const hidden = { highlightOnCalendar: false, highlightColor: 'blue' };

// One highlighted promotion is enough to displace the categories: in the first row green is
// dropped and the red of two entries becomes one dot. Grey is missing in the second row because an
// entry gives just its first tag's colour.
it.each<[string, boolean, DayEntry[], string[]]>([
  ['promotions', true, [entry(['green'], red, hidden), entry([], red)], ['red']],
  ['categories, where promotions have no dots', false, [entry(['green', 'grey'], red)], ['green']],
  [
    'categories, where no promotion counts',
    true,
    [entry(['green'], hidden), entry(['teal'])],
    ['green', 'teal'],
  ],
  ['nothing else', true, [{ performance: {} as Performance }], ['var(--qz-indicator-color)']],
  ['no performances', true, [], []],
])('marks a day with %s', (_, showsPromotions, entries, expected) => {
  expect(setIndicator(entries, showsPromotions)).toEqual(expected);
});

it('names the three most important promotions of a day, each name once', () => {
  const promotion = (tagLabel: string, priority?: number) => ({
    tagLabel,
    priority,
    highlightOnCalendar: true,
  });
  // By priority these run First 1, Second 2, Second 3, Third 3, Fourth 4, None. The repeated
  // Second has to go before the cut to three, or Third would be lost.
  const entries = [
    entry([], promotion('None'), promotion('Fourth', 4), promotion('Second', 2)),
    entry([], promotion('First', 1), promotion('Second', 3), promotion('Third', 3), { tagLabel: 'Hidden' }),
  ];

  expect(getUniquePromotionsForDay(entries).map(({ tagLabel }) => tagLabel)).toEqual([
    'First',
    'Second',
    'Third',
  ]);
});
