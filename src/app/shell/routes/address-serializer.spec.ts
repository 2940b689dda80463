/*
 * Navigates a real router over the app's own route table and compares the address it ends at, so
 * that the serializer and the redirects are tested together.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, UrlSerializer } from '@angular/router';
import { expect, it } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { AddressSerializer } from './address-serializer';
import { buildRoutes } from './build-routes';

// In the second case the slash goes although a query follows it.
it.each([
  ['/app/home/faq/', '/app/home/faq'],
  ['gtc/?from=mail#top', '/app/home/gtc?from=mail#top'],
  ['/', '/app/home'],
])('%s leads to %s', async (address, page) => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter(buildRoutes()),
      { provide: UrlSerializer, useClass: AddressSerializer },
      provideTestConfig(),
    ],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl(address);
  expect(router.url).toBe(page);
});
