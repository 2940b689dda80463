/*
 * Covers the rules of `tidyAnswer` for nulls, time values and updates. The comparisons are strict,
 * so that a field left out and one kept as undefined count as different.
 */
import { expect, it } from 'vitest';
import { tidyAnswer } from './tidy-answer';

it('takes a field that is null for one that is left out, except where null says something', () => {
  const answer = {
    id: 1,
    label: null,
    seats: [{ row: null, place: '2' }, null],
    price: { promotion: null, amount: 0 },
    paymentProcessingTypes: [{ type: 'INVOICE', platform: null }],
    queryData: { hostId: null },
    query: { queryData: null },
  };
  // A null `queryData` is dropped, as the null check comes before the verbatim one. Nulls inside a
  // filled `queryData` stay.
  expect(tidyAnswer(answer)).toStrictEqual({
    id: 1,
    seats: [{ place: '2' }, null],
    price: { amount: 0 },
    paymentProcessingTypes: [{ type: 'INVOICE', platform: null }],
    queryData: { hostId: null },
    query: {},
  });
});

it('completes an offset without minutes, and takes an empty time zone for none', () => {
  const event = { timeZoneId: '', dates: ['2027-01-05T19:30:00+01', '2027-01-05T19:30Z', 'Row 2027-01-05'] };
  // Only the first date ends in a bare two-digit offset and gets ":00". The last one doesn't begin
  // with a date, so it stays.
  expect(tidyAnswer(event)).toStrictEqual({
    dates: ['2027-01-05T19:30:00+01:00', '2027-01-05T19:30Z', 'Row 2027-01-05'],
  });
});

it('keeps what an update takes away from a record', () => {
  const update = {
    phone: null,
    address: { city: null, street: 'Ring' },
    entries: [{ card: null, event: { host: null } }],
  };
  // `entries` is a list, so its records still count as updates and keep `card` as undefined.
  // `address` and `event` are single objects, where null just disappears.
  expect(tidyAnswer(update, true)).toStrictEqual({
    phone: undefined,
    address: { street: 'Ring' },
    entries: [{ card: undefined, event: {} }],
  });
});
