/*
 * Checks which addresses the pipe accepts for embedding, by unwrapping its result as Angular does
 * for a resource URL.
 */
import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { expect, it } from 'vitest';
import { SafeResourcePipe } from './safe-resource.pipe';

// True expects the address unchanged, false expects null, and a string is the address after its
// change. A backslash after the first slash is refused, since browsers read it like a second
// slash.
it.each<[address: string | undefined, embedded: boolean | string]>([
  ['https://player.example.test/embed/1', true],
  ['data:image/png;base64,iVBORw0KGgo=', true],
  ['http://player.example.test/embed/1', false],
  ['data:text/html,<script>alert(1)</script>', false],
  ['javascript:alert("https://")', false],
  ['/booklets/1', true],
  ['//player.example.test', 'https://player.example.test'],
  ['/\\player.example.test', false],
  [undefined, false],
])('embeds %s: %s', (address, embedded) => {
  const pipe = TestBed.runInInjectionContext(() => new SafeResourcePipe());
  const source = TestBed.inject(DomSanitizer).sanitize(SecurityContext.RESOURCE_URL, pipe.transform(address));

  expect(source).toBe(embedded === true ? address : embedded || null);
});
