/*
 * Checks that known values are copied for the form's fields and that the customer's own record
 * stays as it was.
 */
import { expect, it } from 'vitest';
import type { User } from '@app/core/records';
import { knownCustomerValues } from './customer-values';

it('fills a form with copies of what the customer has told before', () => {
  const user: User = { id: 1, phone: '0123', lastname: 'Adler', address: { city: 'Wien', stateCode: 'XX' } };
  // Every object inherits `toString`, so only a check for own properties keeps it out. The last
  // field has no key and is skipped.
  const fields = [{ key: 'phone' }, { key: 'address' }, { key: 'birthday' }, { key: 'toString' }, {}];

  const values = knownCustomerValues(fields, user);

  expect(values).toEqual({ phone: '0123', address: { city: 'Wien', stateCode: '' } });
  expect(user.address?.stateCode).toBe('XX');
});
