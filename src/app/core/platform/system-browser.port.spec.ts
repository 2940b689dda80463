/*
 * Sends addresses through the port and compares the URLs that reach `window.open`, where only web
 * pages may arrive, trimmed and with a missing scheme filled in.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SystemBrowserPort } from './system-browser.port';

it.each([
  ['https://www.example.test/a b?c=d:e', 'https://www.example.test/a b?c=d:e'],
  [' HTTP://example.test\n', 'HTTP://example.test'],
  [' www.example.test/tickets?from=https://a.test ', 'https://www.example.test/tickets?from=https://a.test'],
  ['example.test:8443', 'https://example.test:8443'],
  ...['', 'tickets', '/app/home', 'javascript:alert(1.5)', 'tel:0123', 'mailto:office@example.test'].map(
    (address) => [address, undefined],
  ),
])('opens %j as %j', async (address, opened) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await TestBed.inject(SystemBrowserPort).open(address!);
  expect(open.mock.calls.map(([url]) => url)).toEqual(opened ? [opened] : []);
});
