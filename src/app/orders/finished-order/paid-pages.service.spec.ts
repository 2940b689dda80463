/*
 * Sends the Angular router through whole purchases, ends them with `pay`, and steps back through
 * the history to see where the user lands. Pages of a purchase that is over must be passed over in
 * one go, while those of a purchase begun later stay within reach.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { beforeEach, expect, it } from 'vitest';
import { PaidPagesService } from './paid-pages.service';

@Component({ template: '' })
class PageComponent {}

const [SEATS, PAYMENT, THANKS] = ['/reservation/seatplan/5/7', '/payment/checkout/5/7', '/finishedorder'];
let router: Router;

beforeEach(() => {
  const routes = [
    { path: 'seatplan/:eventId/:performanceId', redirectTo: SEATS },
    { path: '**', component: PageComponent },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  router = TestBed.inject(Router);
  router.initialNavigation();
});

async function visit(...urls: string[]): Promise<void> {
  for (const url of urls) await router.navigateByUrl(url);
}

/** Ends the purchase on the payment page. */
async function pay(): Promise<void> {
  await router.navigateByUrl(THANKS, { replaceUrl: true });
  // The service is first created here, after the purchase pages were visited, so its limit is
  // still Infinity and every one of them counts as over.
  TestBed.inject(PaidPagesService).close();
}

async function goBackTo(url: string): Promise<void> {
  TestBed.inject(Location).back();
  // Passing over a page takes further navigations, so this waits until the router and the location
  // agree.
  await expect.poll(() => [router.url, TestBed.inject(Location).path()]).toEqual([url, url]);
}

const LOTTERY = ['/lottery/select-tickets/5/7', '/lottery/payment/5/7', '/lottery/cart/9'];

it.each([{ steps: [SEATS] }, { steps: [SEATS, '/cart/5/7'] }, { steps: LOTTERY }])(
  'leads back past what has been paid after $steps',
  async ({ steps }) => {
    await visit('/event', ...steps, PAYMENT);
    await pay();
    await router.navigateByUrl('/app/home', { replaceUrl: true });
    await goBackTo('/event');
  },
);

it('leads back from the thanks, too', async () => {
  await visit('/event', SEATS, PAYMENT);
  await pay();
  await goBackTo('/event');
});

it('leads back within the next purchase, but not into the last one', async () => {
  await visit('/event', SEATS, PAYMENT);
  await pay();
  // If this seat plan is navigation 7, that becomes the limit: a restored 7 is let through, while
  // the 3 of the first seat plan is turned away.
  await visit('/app/home', '/seatplan/5/7', PAYMENT);
  await goBackTo(SEATS);
  await goBackTo('/app/home');
  await goBackTo(THANKS);
  await goBackTo('/event');
});
