/*
 * Runs a table of links through `parseDeepLink` and compares each whole result.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { provideTestApp } from '@testing/app';
import type { ParsedLink } from './deep-link.provider';
import { DeepLinkProvider } from './deep-link.provider';

it('takes links apart', () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const provider = TestBed.inject(DeepLinkProvider);
  // In the last link the second '://' cuts off 'u', leaving `back` as 't'.
  const cases: [link: string | undefined, parsed: ParsedLink][] = [
    [undefined, {}],
    ['', {}],
    ['a/b', { path: 'a/b' }],
    ['a?b?c', { path: 'a' }],
    ['x?k', { path: 'x', queryParams: { k: undefined } }],
    ['://a', { path: '://a' }],
    ['s://p?q=a%20b', { scheme: 's', path: 'p', queryParams: { q: 'a%20b' } }],
    ['s://p?q=1&q=2=3&r=4', { scheme: 's', path: 'p', queryParams: { q: '2', r: '4' } }],
    ['s://p?back=t://u', { scheme: 's', path: 'p', queryParams: { back: 't' } }],
  ];
  // `toEqual` takes an undefined key for a missing one, so 'a/b' matches although its result has
  // an undefined `scheme`.
  for (const [link, parsed] of cases) expect(provider.parseDeepLink(link), link).toEqual(parsed);
});
