/*
 * Pins down which nulls `dropNulls` takes out of a plain answer and of an update. The strict
 * comparison matters: `toEqual` would treat a key set to undefined like a missing one.
 */
import { expect, it } from 'vitest';
import { dropNulls } from './drop-nulls';

it('takes a field that is null for one that is left out, except where null says something', () => {
  const answer = {
    id: 1,
    label: null,
    seats: [{ row: null, place: '2' }, null],
    price: { promotion: null, amount: 0 },
    paymentProcessingTypes: [{ type: 'INVOICE', platform: null }],
    queryData: { hostId: null },
  };
  // Only fields are dropped, so the null element in `seats` keeps its place.
  expect(dropNulls(answer)).toStrictEqual({
    id: 1,
    seats: [{ place: '2' }, null],
    price: { amount: 0 },
    paymentProcessingTypes: [{ type: 'INVOICE', platform: null }],
    queryData: { hostId: null },
  });
});

it('keeps what an update takes away from a record', () => {
  const update = {
    phone: null,
    address: { city: null, street: 'Ring' },
    entries: [{ card: null, event: { host: null } }],
  };
  expect(dropNulls(update, true)).toStrictEqual({
    phone: undefined,
    address: { street: 'Ring' },
    entries: [{ card: undefined, event: {} }],
  });
});
