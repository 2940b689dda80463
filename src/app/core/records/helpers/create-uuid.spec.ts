/*
 * Checks the layout of the UUIDs, including version digit 4 and variant digit 8 to b, and their
 * uniqueness.
 */
import { expect, it } from 'vitest';
import { createUuid } from './create-uuid';

it('creates version 4 UUIDs that differ', () => {
  const uuids = Array.from({ length: 100 }, createUuid);

  expect(
    uuids.filter((uuid) => /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/.test(uuid)),
  ).toEqual(uuids);
  expect(new Set(uuids).size).toBe(100);
});
