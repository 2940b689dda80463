import type { Page } from '@playwright/test';
import { expect, expectAccessible, test } from './journey';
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
        await page.setViewportSize({ width: 320, height: 568 });
      });
    }
    // The sandbox never answers 503: a screen has asked for that failure.
    troubles.splice(0, Infinity, ...troubles.filter((trouble) => !trouble.includes('503')));
  });
}

function overflow(page: Page): Promise<number> {
  return page
    .locator('ion-content .inner-scroll:visible')
    .evaluateAll((all) =>
      Math.max(0, ...all.map(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)),
    );
}

/** The picture above a membership is the only one that reaches from edge to edge. */
function widestPart(page: Page): Promise<number> {
  return page
    .locator('h1, h2, p, img:not(qz-membership-header img), button, input')
    .evaluateAll((all) => Math.max(...all.map(({ clientWidth }) => clientWidth)));
}
