import { expect, test } from './journey';

test('a visitor chooses a region, and it is still chosen at the next start', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL('/app/home');
  const region = page.getByRole('button', { name: 'Region ändern' });
  const before = await region.innerText();

  await region.click();
  const other = page.getByRole('radio', { checked: false });
  const name = await other.innerText();
  await other.click();
  const told = page.waitForRequest((request) => request.url().includes('/user/region?regionId='));
  await page.getByRole('button', { name: 'Speichern' }).click();
  await told;

  await expect(region).toContainText(name);
  await page.reload();
  await expect(region).toContainText(name);
  expect(before).not.toContain(name);
});

test.describe('on an English device', () => {
  test.use({ locale: 'en-US' });

  test('the app speaks English', async ({ page }) => {
    await page.goto('/');
    await expect(page.getByRole('button', { name: 'Change region' })).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('lang', 'en-GB');
  });
});

for (const { version, warns } of [
  { version: '50.0.2661', warns: true },
  { version: '51.0.1', warns: false },
  { version: 'unknown', warns: false },
]) {
  test(`a system web view ${version} ${warns ? 'is too old' : 'is fine'}`, async ({ page }) => {
    await page.addInitScript((versionName) => {
      const getWebViewPackageInfo = () => Promise.resolve({ packageName: 'system.webview', versionName });
      Object.assign(window, { nativeShell: { webViewChecker: { getWebViewPackageInfo } } });
    }, version);
    await page.goto('/');
    await page.evaluate(() => document.dispatchEvent(new Event('deviceready')));
    await page.waitForFunction(() => (window as { packageName?: string }).packageName === 'system.webview');

    await expect(page.getByRole('alert')).toBeVisible({ visible: warns });
    await expect(page.getByText('Hey')).toBeVisible();
  });
}
