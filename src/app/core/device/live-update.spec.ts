/*
 * Runs `isIntact` over a two-file manifest, with a reader that answers from a plain object in
 * place of the native shell. Cases differ only in the files behind the reader, so a `false` comes
 * from the content and not from the manifest. A last test covers a read that rejects and a
 * manifest without entries.
 */
import { describe, expect, it } from 'vitest';
import type { BundleFile } from '@app/core/records';
import { isIntact } from './live-update';

const bundle: Record<string, string> = {
  'index.html': '<!doctype html>',
  'assets/i18n/de.json': '{"ja":"Jä"}',
};
/**
 * Sizes count bytes, not characters: the JSON has 11 characters, but its "ä" takes two bytes in
 * UTF-8, which makes 12. Whoever edits a text in `bundle` must update both its size and its digest
 * here.
 */
const manifest: BundleFile[] = [
  {
    href: 'index.html',
    size: 15,
    integrity: 'sha256-/ibFnpGsjeaUslMdw73Bt/r0cdPX5OAIcK9g9fIol8s=',
  },
  {
    href: 'assets/i18n/de.json',
    size: 12,
    integrity: 'sha256-eeJ4Ek0preiExRAYdK6ufTucO55wRtvVafDAoskDHKw=',
  },
];

/** The native shell answers a request for a missing file with an error status, or fails it. */
const reader = (files: Record<string, string | undefined>) => (href: string) =>
  Promise.resolve(href in files ? new Response(files[href]) : new Response('', { status: 404 }));

describe('isIntact', () => {
  // The altered file keeps its 15 bytes, so only the digest can tell it apart. The shortened one
  // has 8 bytes instead of 12 and fails by size, before a digest is computed.
  it.each([
    { what: 'the bundle as it was listed', files: bundle, intact: true },
    { what: 'a file altered in place', files: { ...bundle, 'index.html': '<!doctype htmL>' }, intact: false },
    { what: 'a file cut short', files: { ...bundle, 'assets/i18n/de.json': '{"ja":"J' }, intact: false },
    { what: 'a missing file', files: { 'index.html': bundle['index.html'] }, intact: false },
  ])('answers $intact for $what', async ({ files, intact }) => {
    expect(await isIntact(manifest, reader(files))).toBe(intact);
  });

  it('trusts neither a file that cannot be read nor an empty manifest', async () => {
    expect(await isIntact(manifest, () => Promise.reject(new TypeError('Failed to fetch')))).toBe(false);
    expect(await isIntact([], reader(bundle))).toBe(false);
  });
});
