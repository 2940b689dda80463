/**
 * Draws every screen of the app side by side, a sheet for each width: docs/screens-<width>.jpg. The way from the feed
 * to a ticket gets a picture of its own, docs/road.jpg.
 */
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

const ROAD = ['feed', 'event', 'seat plan, chosen', 'payment', 'thanks', 'ticket, just bought'];

const browser = await chromium.launch({ executablePath: findChromium() });
for (const size of SIZES) {
  // The areas of one size run side by side, yet `Promise.all` keeps the order of AREAS, so the
  // sheet's order doesn't depend on which one ends first.
  const figures = (await Promise.all(AREAS.map((area) => photograph(area, size)))).flat();
  await draw(`docs/screens-${size.width}.jpg`, figures, size.inRow);
  if (size.width === 390) {
    // The "<" behind the name makes it match as a whole: "event" doesn't find a longer name that
    // begins the same. ROAD has to spell the names as `visit` yields them.
    const road = ROAD.map((name) => figures.find((figure) => figure.startsWith(`<figure>${name}<`))!);
    await draw('docs/road.jpg', road, ROAD.length, 1600);
  }
}
await browser.close();

async function draw(path: string, figures: string[], inRow: number, width = 2600): Promise<void> {
  // The height hardly matters, as `fullPage` takes in all rows. With 11 in a row, a picture gets
  // (2600 - 2 * 12 - 10 * 12) / 11, about 223 pixels.
  const sheet = await browser.newPage({ viewport: { width, height: 100 } });
  await sheet.setContent(`
    <style>
      body { display: grid; grid-template-columns: repeat(${inRow}, 1fr); gap: 12px; margin: 12px; background: #ddd }
      figure { margin: 0; font: 14px/1.6 sans-serif }
      img { display: block; width: 100% }
    </style>
    ${figures.join('')}`);
  // The ending of `path` decides the format, and `quality` is only allowed for JPEG.
  await sheet.screenshot({ path, fullPage: true, quality: 60 });
  console.log(path);
}

/** The screens of an area as HTML figures. */
async function photograph(area: Area, { width, height }: Size): Promise<string[]> {
  // Areas run at the same time, so each has its own sandbox, on whichever port is free.
  const sandbox = await startSandbox({ port: 0, appDirectory: BUILT_APP });
  const page = await browser.newPage({
    baseURL: sandbox.address,
    viewport: { width, height },
    isMobile: width < height,
    locale: 'de-DE',
    timezoneId: 'Europe/Vienna',
  });
  const figures = [];
  // The next name is asked for only after this body ends, so the screen is photographed before the
  // visit goes on.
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
