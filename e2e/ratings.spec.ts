/*
 * Takes one rating through its whole life, then reports somebody else's. The steps build on each
 * other in one page: writing asks for the sign-in, changing needs the written rating, and the
 * report comes last because it alters the list.
 */
import { expect, signIn, skipOnboarding, test } from './journey';

test('a member rates an event, thinks better of it, and reports somebody else', async ({ page }) => {
  const ratings = page.getByRole('listitem');
  // A rating counts as one's own if it can be removed.
  const own = ratings.filter({ has: page.getByRole('button', { name: 'Entfernen' }) });
  const form = page.locator('qz-page-rating-form');
  // The exact name keeps longer labels out, and the first match is taken if several ratings offer
  // the same button.
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  await skipOnboarding(page);
  await page.goto('/app/home/performances/901/rating');

  await test.step('signs in and writes', async () => {
    await tap('Jetzt bewerten');
    await signIn(page);
    await form.getByRole('radio', { name: '4' }).click();
    await form.getByRole('textbox').fill('Zum Niederknien');
    await tap('Senden');
    await expect(own).toContainText('Zum Niederknien');
    await expect(own.getByRole('img', { name: '4 von 5 Sternen' })).toBeVisible();
  });

  await test.step('changes the stars, then removes it all', async () => {
    await tap('Bearbeiten');
    await form.getByRole('radio', { name: '5' }).click();
    await tap('Senden');
    await expect(own.getByRole('img', { name: '5 von 5 Sternen' })).toBeVisible();
    await tap('Entfernen');
    await expect(own).toHaveCount(0);
  });

  await test.step('reports a rating and no longer sees its author', async () => {
    // Remembered beforehand, since the first place must go to another author afterwards.
    const name = await ratings.first().getByRole('heading').innerText();
    await tap('Melden');
    await page.getByRole('textbox').fill('Das war ich nicht.');
    await tap('Absenden');
    await expect(ratings.first().getByRole('heading')).not.toHaveText(name);
  });
});
