/** Draws every screen of the app side by side, a sheet for each width: docs/screens-<width>.jpg. */
import { chromium } from 'playwright';
import type { Area } from '../e2e/screens.ts';
import { AREAS, visit } from '../e2e/screens.ts';
import { BUILT_APP, startSandbox } from '../sandbox/server/server.ts';
import { findChromium } from './chromium.ts';

const SIZES = [
  { width: 320, height: 568, inRow: 11 },
  { width: 390, height: 844, inRow: 11 },
  { width: 1440, height: 900, inRow: 5 },
];
type Size = (typeof SIZES)[number];

const browser = await chromium.launch({ executablePath: findChromium() });
for (const size of SIZES) {
  const figures = await Promise.all(AREAS.map((area) => photograph(area, size)));
  const sheet = await browser.newPage({ viewport: { width: 2600, height: 100 } });
  await sheet.setContent(`
    <style>
      body { display: grid; grid-template-columns: repeat(${size.inRow}, 1fr); gap: 12px; margin: 12px; background: #ddd }
      figure { margin: 0; font: 14px/1.6 sans-serif }
      img { display: block; width: 100% }
    </style>
    ${figures.flat().join('')}`);
  const path = `docs/screens-${size.width}.jpg`;
  await sheet.screenshot({ path, fullPage: true, quality: 60 });
  console.log(path);
}
await browser.close();

/** The screens of an area as HTML figures. */
async function photograph(area: Area, { width, height }: Size): Promise<string[]> {
  const sandbox = await startSandbox({ port: 0, appDirectory: BUILT_APP });
  const page = await browser.newPage({
    baseURL: sandbox.address,
    viewport: { width, height },
    isMobile: width < height,
    locale: 'de-DE',
    timezoneId: 'Europe/Vienna',
  });
  const figures = [];
  for await (const name of visit(page, area)) {
    // Pictures arrive, and modals slide in.
    await page.waitForTimeout(1500);
    const picture = (await page.screenshot()).toString('base64');
    figures.push(`<figure>${name}<img src="data:image/png;base64,${picture}"></figure>`);
  }
  await page.close();
  await sandbox.close();
  return figures;
}
