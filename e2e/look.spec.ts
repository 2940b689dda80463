/*
 * Makes one test for each area and judges its screens at two window sizes: accessibility and
 * sideways overflow at 320 pixels, the width of the contents at 1440. Screens come from visit one
 * at a time, and the checks on one are done before the next is asked for. A further test looks at
 * a dialog in a low, wide window.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';
import { AREAS, visit } from './screens';

const WIDEST_COLUMN = 1200;

for (const area of AREAS) {
  test(`${area.name}: everybody can use it, on a small phone and in a wide window`, async ({
    page,
    troubles,
  }) => {
    test.slow();
    await page.setViewportSize({ width: 320, height: 568 });
    for await (const name of visit(page, area)) {
      await test.step(name, async () => {
        await expectAccessible(page);
        await expect.poll(() => overflow(page), { message: 'pixels beyond the right edge' }).toBe(0);

        await page.setViewportSize({ width: 1440, height: 900 });
        await expect.poll(() => widestPart(page)).toBeLessThanOrEqual(WIDEST_COLUMN);
        // The next screen is opened and judged at the small size, so each step has to restore it.
        await page.setViewportSize({ width: 320, height: 568 });
      });
    }
    // The sandbox never answers 503: a screen has asked for that failure.
    troubles.splice(0, Infinity, ...troubles.filter((trouble) => !trouble.includes('503')));
  });
}

test('an Android phone on its side has room for a list and the buttons below it', async ({ page }) => {
  await skipOnboarding(page);
  await page.goto('/app/user');
  await page.getByRole('button', { name: 'Anmelden oder registrieren' }).click();
  await signIn(page);
  // Loading the next page too early could cut off a sign-in that is still under way.
  await page.locator('qz-login').waitFor({ state: 'detached' });
  await page.setViewportSize({ width: 740, height: 360 });
  await page.goto('/app/home/performances/902');
  await page.getByRole('button', { name: 'erinnere mich' }).first().click();

  const dialog = page.getByRole('alertdialog');
  // A ratio of 1 asks for the whole element; by default any visible part is enough.
  await expect(dialog.getByRole('checkbox').first()).toBeInViewport({ ratio: 1 });
  await expect(dialog.getByRole('button', { name: 'OK' })).toBeInViewport({ ratio: 1 });
});

/**
 * The widest excess of all visible scroll areas: contents of 350 pixels in an area of 320 give 30.
 * The leading 0 covers a screen without such an area, where the maximum of nothing would be
 * -Infinity.
 */
function overflow(page: Page): Promise<number> {
  return page
    .locator('ion-content .inner-scroll:visible')
    .evaluateAll((all) =>
      Math.max(0, ...all.map(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)),
    );
}

/** Leaves out the picture above a membership, the only one that reaches from edge to edge. */
function widestPart(page: Page): Promise<number> {
  // Hidden elements have a clientWidth of 0 and so don't affect the maximum.
  return page
    .locator('h1, h2, p, img:not(qz-membership-header img), button, input')
    .evaluateAll((all) => Math.max(...all.map(({ clientWidth }) => clientWidth)));
}
