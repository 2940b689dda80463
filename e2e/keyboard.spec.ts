/*
 * Checks where the keyboard focus lands and that it can be seen. A page that opens puts it on its
 * title or search field, and going back returns it to the control that led away. The first two
 * journeys reach their targets with tabTo, while the last presses Tab many times and asks the
 * browser after each press what is drawn at the focused element's place.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

/**
 * Doesn't press at all if the target has the focus already. It has no limit of its own, so a
 * target that Tab can't reach ends in the test's timeout.
 */
async function tabTo(page: Page, target: Locator): Promise<void> {
  while (!(await target.evaluate((element) => element.matches(':focus')))) await page.keyboard.press('Tab');
}

test('by keyboard from the feed to the seats, and back to the same places', async ({ page }) => {
  const press = async (target: Locator) => {
    await tabTo(page, target);
    await page.keyboard.press('Enter');
  };
  // Used inside a page's own element below, because more than one page carries this heading.
  const title = page.getByRole('heading', { name: 'Tosca', exact: true });
  const card = page.getByRole('button', { name: /Tosca/ }).first();
  const dates = page.locator('qz-event-page').getByRole('button', { name: /verfügbare Termine/ });
  const tickets = page.getByRole('button', { name: 'Tickets wählen' });

  await tabTo(page, card);
  // Taken after tabbing, which may have scrolled the feed. The last line compares it with the
  // card's place after the return, so a lost scroll position fails the test.
  const place = await card.boundingBox();
  await page.keyboard.press('Enter');
  await expect(page.locator('qz-event-page').locator(title)).toBeFocused();
  await press(dates);
  await expect(page.locator('qz-booking-options').locator(title)).toBeFocused();
  await press(tickets);
  // This page covers the tabs.
  await expect(page.locator('qz-seatplan ion-title:visible')).toBeFocused();

  await page.goBack();
  await expect(tickets).toBeFocused();
  // In reverse order of opening: leaving the booking options gives the focus back to the dates,
  // leaving the event page gives it back to the card.
  for (const left of [dates, card]) {
    await page.getByRole('button', { name: 'Zurück' }).press('Enter');
    await expect(left).toBeFocused();
  }
  expect(await card.boundingBox()).toEqual(place);
});

test('the focus stays where a page or a tab has put it', async ({ page }) => {
  await tabTo(page, page.getByRole('button', { name: 'Suche' }));
  await page.keyboard.press('Enter');
  const field = page.getByRole('searchbox');
  await expect(field).toBeFocused();
  await page.keyboard.type('Tosca');

  const calendar = page.getByRole('tab', { name: 'Kalender' });
  await tabTo(page, calendar);
  await page.keyboard.press('Enter');
  // Waits for the page first, since its opening is the moment at which the tab could lose the
  // focus.
  await expect(page.getByRole('heading', { name: 'Kalender' })).toBeVisible();
  await expect(calendar).toBeFocused();
});

test('no bar covers what has the focus', async ({ page }) => {
  // Returns the name of the bar drawn over the focused element, or undefined. It probes 8 pixels
  // from the left edge at half height: for an element at x 16 and y 100 that is 40 high, the point
  // (24, 120). A bar that contains the focused element doesn't count as covering it.
  const findBar = () =>
    page.evaluate(() => {
      const focused = document.activeElement!;
      const { x, y, height } = focused.getBoundingClientRect();
      const bar = document
        .elementFromPoint(x + 8, y + height / 2)
        ?.closest('ion-header, header, qz-footer, ion-tab-bar');
      return bar?.contains(focused) ? undefined : bar?.localName;
    });
  const walk = async () => {
    for (const key of ['Tab', 'Shift+Tab']) {
      // Walking forward brings elements in at the lower edge, walking back at the upper one, so
      // the bars at both ends are put to the test.
      for (let stop = 0; stop < 30; stop++) {
        await page.keyboard.press(key);
        expect(await findBar(), `${key} ${stop}`).toBeUndefined();
      }
    }
  };

  await page.goto('/app/home/performances/901');
  await page.locator('qz-event-page').getByRole('button', { name: 'Pressestimmen' }).waitFor();
  await walk();

  await page.goto('/app/calendar');
  await page.getByRole('button', { name: 'Filter' }).click();
  // Counting starts at 0, so this waits for the twenty-first real label. The walk then meets a
  // filled list and not its placeholders.
  await page.locator('qz-filter label:not(.placeholder)').nth(20).waitFor();
  await walk();
});
