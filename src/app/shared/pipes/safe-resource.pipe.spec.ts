import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { expect, it } from 'vitest';
import { SafeResourcePipe } from './safe-resource.pipe';

it.each([
  ['https://player.example.test/embed/1', true],
  ['data:image/png;base64,iVBORw0KGgo=', true],
  ['http://player.example.test/embed/1', false],
  ['data:text/html,<script>alert(1)</script>', false],
  ['javascript:alert("https://")', false],
  ['/booklets/1', true],
  ['//player.example.test', false],
  ['/\\player.example.test', false],
  [undefined, false],
])('embeds %s: %s', (address, isEmbedded) => {
  const pipe = TestBed.runInInjectionContext(() => new SafeResourcePipe());
  const source = TestBed.inject(DomSanitizer).sanitize(SecurityContext.RESOURCE_URL, pipe.transform(address));

  expect(source).toBe(isEmbedded ? address : null);
});
