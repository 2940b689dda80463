import type { Page } from '@playwright/test';
import { expect, signIn, skipOnboarding, test } from './journey.ts';

/**
 * `name` comes with events, `optOut` with `setOptOut`.
 */
type Told = [service: string, call: string, options?: { name?: string; optOut?: boolean }];

/** The analytics services exist only on phones. Here each call to them is written down. */
async function listenToServices(page: Page): Promise<Told[]> {
  // Returned while it is still being filled: whoever wants to start afresh has to empty this very
  // array.
  const told: Told[] = [];
  // Runs outside the browser and outlasts page loads, so the calls from several `goto`s end up in
  // one list.
  await page.exposeFunction('tell', (...call: Told) => told.push(call));
  // Runs in each new document before the app's own scripts. It is sent to the browser as text and
  // can't reach variables out here, which is why the services are listed inside and `tell` is
  // found on `window`.
  await page.addInitScript(() => {
    const services = {
      AttributionLinks: ['initSession', 'setIdentity', 'disableTracking', 'sendEvent'],
      Engagement: ['recordEvent', 'profileSet', 'setOptOut'],
      SocialAnalytics: ['logEvent', 'setAdvertiserTrackingEnabled'],
    };
    // The headers tell Capacitor which native methods there are. "Engagement", for example,
    // becomes a plugin with the methods `recordEvent`, `profileSet` and `setOptOut`, each
    // answering with a promise.
    Object.assign(window, {
      Capacitor: {
        PluginHeaders: Object.entries(services).map(([name, methods]) => ({
          name,
          methods: methods.map((method) => ({ name: method, rtype: 'promise' })),
        })),
        // Every call is answered with an empty object, but only after it has been written down.
        async nativePromise(...call: Told) {
          await (window as unknown as { tell: (...call: Told) => Promise<void> }).tell(...call);
          return {};
        },
      },
    });
  });
  return told;
}

/**
 * A call like ['Engagement', 'recordEvent', { name: 'Charged' }] yields "Charged". Calls to other
 * services, or without a name, yield an empty list, which `flatMap` drops.
 */
const eventsOf = (told: Told[], service: string) =>
  told.flatMap(([name, , event]) => (name === service && event?.name) || []);

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap();

/**
 * Expects a customer who is signed in already, as there is no sign-in between seats and payment.
 */
async function buyTicket(page: Page): Promise<void> {
  await page.goto('/app/home/performances/901');
  await tap(page, 'Termin wählen');
  await tap(page, 'Tickets wählen');
  await page.locator('#seatplanSvgContainer.shown circle[id^=seat_1]').first().tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await tap(page, /Jetzt kaufen/);
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await expect(page.locator('qz-finished-order')).toContainText('demo@lakmora.example');
}

test('the analytics services hear of a purchase only from those who agree', async ({ page }) => {
  test.slow();
  // Has to come before the first `goto`: an init script has no effect on a document that is
  // already loaded.
  const told = await listenToServices(page);
  await skipOnboarding(page);
  await page.goto('/app/user');
  await tap(page, 'Anmelden');
  await signIn(page);
  await page.goto('/app/user/privacy-settings');
  const consent = page.getByRole('switch', { name: /Empfehlungen/ });
  // The latest `setOptOut` counts, and it says the opposite: `switchedTo(false)` waits for
  // `optOut: true`. Before the first such call the value is undefined, which fits neither, so the
  // poll goes on.
  const switchedTo = (allowed: boolean) =>
    expect.poll(() => told.findLast(([, call]) => call === 'setOptOut')?.[2]?.optOut).toBe(!allowed);

  await test.step('a purchase in private', async () => {
    await consent.tap();
    await page.locator('ion-alert').getByRole('button', { name: 'Deaktivieren' }).tap();
    await switchedTo(false);
    // Drops what was told before and during the opt-out. It is not repeated after the purchase, so
    // that anything told in private spoils the lists below.
    told.length = 0;
    await buyTicket(page);
  });
  await test.step('a purchase that is followed', async () => {
    await page.goto('/app/user/privacy-settings');
    await consent.tap();
    // The purchase must not start before the service knows of the consent, or its first events
    // could be missing.
    await switchedTo(true);
    await buyTicket(page);
  });

  // Polled, as calls may still be on their way. `toEqual` checks the order as well and allows no
  // extra event.
  await expect
    .poll(() => eventsOf(told, 'Engagement'))
    .toEqual([
      'Show Event',
      'Show Booking Options',
      'Get Tickets',
      'Show Seatplan',
      'Loaded Seatplan',
      'Add to Cart',
      'Show Paymentpage',
      'Charged',
    ]);
  // Only purchases are counted here; other events for this service don't matter.
  expect(eventsOf(told, 'AttributionLinks').filter((name) => name === 'PURCHASE')).toHaveLength(1);
  await expect
    .poll(() => eventsOf(told, 'SocialAnalytics'))
    .toEqual([
      'fb_mobile_content_view',
      'Show Seatplan',
      'fb_mobile_add_to_cart',
      'fb_mobile_initiated_checkout',
      'fb_mobile_purchase',
    ]);
});
