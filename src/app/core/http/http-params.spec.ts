/*
 * Checks the query text that `buildHttpParams` yields for unset values, lists and special
 * characters.
 */
import { describe, expect, it } from 'vitest';
import { buildHttpParams } from './http-params';

describe('buildHttpParams', () => {
  it.each([
    [
      'skips what is not set',
      { a: 0, b: false, c: '', d: null, e: ['x', 'y'], f: [], g: NaN },
      'a=0&b=false&e=x&e=y',
    ],
    ['keeps a plus sign', { email: 'mia+opera@example.org' }, 'email=mia%2Bopera@example.org'],
    ['keeps what would end a parameter', { name: 'Tristan & Isolde' }, 'name=Tristan%20%26%20Isolde'],
  ])('%s', (_, filters, query) => {
    // `HttpParams` encodes only in `toString`. An empty list such as `f` has no element to append,
    // so its key is missing.
    expect(buildHttpParams(filters).toString()).toBe(query);
  });
});
