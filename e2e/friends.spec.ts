/*
 * Plays a whole friendship between two customers in two separate browser sessions, as one test in
 * four steps. The steps depend on their order: the invitation must exist before it is accepted,
 * the wish must be stored before it is looked up, and the removal ends what the first step began.
 * answer replies to the app's alerts, and person finds somebody in the friends list.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey.ts';

const EMIL = 'unbestaetigt@lakmora.example';

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap();
/**
 * The name may be a part of the button's text. The test uses this at the end, where a first name
 * alone has to match nothing in any form.
 */
const person = (page: Page, name: string) => page.locator('qz-friends-list').getByRole('button', { name });
async function answer(page: Page, name: string): Promise<void> {
  const alert = page.locator('ion-alert');
  await alert.getByRole('button', { name, exact: true }).tap();
  // The steps open one alert after another; waiting for this one to go keeps the next answer from
  // reaching the wrong alert.
  await expect(alert).toHaveCount(0);
}

test('a friend is invited, accepts in another browser, shows a wish list and is removed again', async ({
  page,
  browser,
  baseURL,
}) => {
  test.slow();
  await skipOnboarding(page);
  await page.getByRole('tab', { name: 'Community' }).tap();
  await test.step('sign in on the way to an invitation', async () => {
    await tap(page, 'Hinzufügen');
    await signIn(page);
    const dialog = page.locator('qz-obtain-other-user');
    await dialog.getByRole('textbox', { name: 'E-Mail *' }).fill(EMIL);
    await dialog.getByRole('button', { name: 'Weiter' }).tap();
    await dialog.getByRole('button', { name: 'Einladung senden' }).tap();
    await expect(page.locator('ion-alert')).toContainText('Einladung gesendet!');
    await answer(page, 'Ok');
    await expect(person(page, 'Emil Nebelsang')).toBeVisible();
    await expectAccessible(page);
  });

  // browser.newPage creates a context of its own, with separate cookies and storage, so the second
  // login doesn't touch the first customer's session.
  const emil = await browser.newPage({ baseURL, hasTouch: true, locale: 'de' });
  await test.step('accept, and wish for an event', async () => {
    await skipOnboarding(emil);
    await emil.getByRole('tab', { name: 'Community' }).tap();
    await tap(emil, 'Hinzufügen');
    await signIn(emil, EMIL);
    await emil.locator('qz-obtain-other-user').getByRole('button', { name: 'Zurück' }).tap();
    await person(emil, 'Ilva Amselgrund').tap();
    await answer(emil, 'Annehmen');
    await expect(person(emil, 'Ilva A.')).toBeVisible();
    await emil.goto('/app/home/performances/901');
    // The wait is registered before the tap and awaited before the page is closed. Closing it
    // sooner could cut off the request, and the wish list would lack its event.
    const kept = emil.waitForResponse(/favourites\/add\/901/);
    await emil.locator('ion-header').getByRole('button', { name: 'Nicht gemerkt' }).tap();
    await kept;
    await emil.close();
  });

  await test.step('look at the wish list, and at its event', async () => {
    // This page was loaded before the invitation was accepted; the reload fetches the list in
    // which the friend appears as confirmed.
    await page.reload();
    await person(page, 'Emil N.').tap();
    await expectAccessible(page);
    await tap(page, 'Geteilte Wunschliste');
    const wishlist = page.locator('qz-friend-wishlist');
    await expect(wishlist.getByRole('heading', { name: 'Wunschliste von Emil' })).toBeVisible();
    await expectAccessible(page);
    await wishlist.getByRole('button', { name: 'Tosca' }).tap();
    await expect(page).toHaveURL('/app/community/performances/901?preloaded=true');
    await expect(page.getByRole('heading', { name: 'Tosca' }).first()).toBeVisible();
    // The button is looked for within the event's page, since the wish list behind it may have one
    // of the same name.
    await page.locator('qz-event-page').getByRole('button', { name: 'Zurück' }).tap();
    await tap(page, 'Profil von Emil');
  });

  await test.step('remove the friend', async () => {
    await tap(page, 'Aus Community entfernen');
    // Declining must change nothing: the next tap on the same button works only if the friend is
    // still there.
    await answer(page, 'Nein');
    await tap(page, 'Aus Community entfernen');
    await answer(page, 'Ja');
    await expect(page).toHaveURL('/app/community');
    // Another friend is awaited first, so the list is known to be filled before the absence of the
    // removed one is checked.
    await expect(person(page, 'Mika W.')).toBeVisible();
    await expect(person(page, 'Emil')).toHaveCount(0);
  });
});
