import type { Page } from '@playwright/test';
import { expect } from './journey.ts';

/** Enters a card with these last digits into Stripe's field. */
export async function enterCard(page: Page, digits: string): Promise<void> {
  const form = page.locator('qz-stripe-add-cc-modal');
  await form.getByLabel('Kartennummer').fill(`4000 0000 0000 ${digits}`);
  await form.getByLabel('Gültig bis').fill('12/40');
  await form.getByLabel('CVC').fill('123');
}

/** Enters a new card during a purchase, and goes on with that. */
export async function addCard(page: Page, digits: string): Promise<void> {
  await page.getByRole('button', { name: 'Kreditkarte hinzufügen' }).tap();
  await enterCard(page, digits);
  await page.getByRole('button', { name: 'Weiter mit dem Kauf' }).tap();
  await expect(page.locator('qz-stripe-add-cc-modal')).toHaveCount(0);
}
