/** Measures the seat plan of a hall with 5,000 seats on a slow phone, and fails when it has become too slow. */
import { setTimeout as sleep } from 'node:timers/promises';
import type { Route } from 'playwright';
import { chromium } from 'playwright';
import { BUILT_APP, startSandbox } from '../sandbox/server/server.ts';
import type { Seatplan } from '../src/app/core/records/index.ts';
import { findChromium } from './chromium.ts';

const DATE = '926/92601';
/** How much slower than this machine the phone is. */
const SLOWDOWN = 4;
/** The middle one of several tries counts: another program may disturb one of them. */
const TRIES = 5;
const VISITS = 20;

const sandbox = await startSandbox({ port: 0, appDirectory: BUILT_APP });
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage({
  baseURL: sandbox.address,
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
  locale: 'de-DE',
  timezoneId: 'Europe/Vienna',
});
const devTools = await page.context().newCDPSession(page);
const slowDown = (rate: number) => devTools.send('Emulation.setCPUThrottlingRate', { rate });

declare global {
  /** Ends as soon as the page is painted again, and tells when that was. */
  var nextPicture: () => Promise<number>;
  /** When the app began to read the last plan. */
  var answeredAt: number;
}
await page.addInitScript(() => {
  const { parse } = JSON;
  JSON.parse = (text: string, reviver) => {
    if (text.startsWith('{"backgroundSVG"')) globalThis.answeredAt = performance.now();
    return parse(text, reviver) as unknown;
  };
  globalThis.nextPicture = () =>
    new Promise((resolve) => {
      // It measures right after a frame, and always once at the beginning.
      const observer = new IntersectionObserver(([{ time }]) => {
        observer.disconnect();
        resolve(time);
      });
      observer.observe(document.body);
    });
});

let wholePlan: Promise<Seatplan> | undefined;
await page.route('**/seatplan/new/**', async (route) => {
  const json = await (wholePlan ??= fetchWholePlan(route));
  // By then the page has slid in, which would disturb the first figure.
  await sleep(1000);
  await route.fulfill({ json });
});
await page.goto('/');
await page.getByRole('button', { name: 'Überspringen' }).first().click();
await page.waitForURL('/app/home');
await page.goto(`/app/home/booking/${DATE}`);
await openPlan();
await closePlan();

await slowDown(SLOWDOWN);
const drawings: { app: number; text: number }[] = [];
for (let count = 0; count < TRIES; count++) {
  drawings.push({ app: await openPlan(), text: await paintAsText() });
  if (count < TRIES - 1) await closePlan();
}
const touched = await countChangesWhileMoving();
const taps: { delay: number; changes: number }[] = [];
for (let count = 0; count < TRIES; count++) taps.push(await tapSeat(count));

await slowDown(1);
await closePlan();
const heaps: number[] = [];
for (let count = 0; count < VISITS; count++) {
  await openPlan();
  await closePlan();
  heaps.push(await measureHeap());
}
await browser.close();
await sandbox.close();

const usual = median(drawings.map(({ app }) => app));
const FIGURES = [
  {
    name: `From the answer to the painted plan (${usual.toFixed()} ms), as a multiple of the same drawing as one text`,
    value: median(drawings.map(({ app, text }) => app / text)),
    limit: 2,
  },
  { name: 'From a tap to its marker, in ms', value: median(taps.map(({ delay }) => delay)), limit: 50 },
  {
    name: 'Other seats that a tap draws again',
    value: Math.max(...taps.map(({ changes }) => changes)),
    limit: 0,
  },
  { name: 'Seats that panning and zooming touch', value: touched, limit: 0 },
  // A plan that stayed in the memory would add several MB at each visit. Now and then 1.2 MB stay until a later one.
  {
    name: `Growth of the heap from the 5th to the ${VISITS}th visit, in kB`,
    value: (heaps[VISITS - 1] - heaps[4]) / 1000,
    limit: 2000,
  },
];
for (const { name, value, limit } of FIGURES) {
  const isFine = value <= limit;
  console.log(`${isFine ? '✔' : '✘'} ${name}: ${Number(value.toFixed(1))} (limit ${limit})`);
  if (!isFine) process.exitCode = 1;
}

/** The seat plan with all its seats at once, which the sandbox sends sector by sector. */
async function fetchWholePlan(route: Route): Promise<Seatplan> {
  const fetch = async (query = '') => {
    const answer = await route.fetch({ url: route.request().url() + query });
    return (await answer.json()) as Seatplan;
  };
  const outline = await fetch();
  const ids = new Set([...outline.backgroundSVG.matchAll(/data-sectionid="(\d+)"/g)].map(([, id]) => id));
  const sectors = await Promise.all([...ids].map((id) => fetch(`&section=${id}`)));
  return { ...outline, seatPlanType: 'SIMPLE', seats: sectors.flatMap(({ seats = [] }) => seats) };
}

/** Goes on to the plan, and tells how many milliseconds after its answer the seats are on the screen. */
async function openPlan(): Promise<number> {
  const painted = page.evaluate(async () => {
    while (!document.querySelector('#seatplanSvgContainer.shown [id^=seat_]')) {
      await new Promise(requestAnimationFrame);
    }
    return (await nextPicture()) - answeredAt;
  });
  await page.getByRole('button', { name: 'Tickets wählen' }).last().tap();
  return painted;
}

async function closePlan(): Promise<void> {
  await page.goBack();
  await page.locator('qz-seatplan').waitFor({ state: 'detached' });
}

/** How long the browser takes to draw the same plan when it gets it as one finished text. */
function paintAsText(): Promise<number> {
  return page.evaluate(async () => {
    const plan = document.querySelector('#seatplanSvgContainer')!;
    const copy = plan.cloneNode() as HTMLElement;
    const { left, top, width, height } = plan.getBoundingClientRect();
    copy.style.cssText = `position: fixed; left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px`;
    document.body.append(copy);
    const { innerHTML } = plan;
    await new Promise((resolve) => setTimeout(resolve, 500));
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    copy.innerHTML = innerHTML;
    const duration = (await nextPicture()) - start;
    copy.remove();
    return duration;
  });
}

function touch(type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: [x: number, y: number][]) {
  const touchPoints = fingers.map(([x, y], id) => ({ x, y, id }));
  return devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
}

/** Pinches the plan, so far that its seats can be tapped, and pans it. Only the group with everything in it may change. */
async function countChangesWhileMoving(): Promise<number> {
  const changes = await watchSeats();
  await touch('touchStart', [170, 500], [230, 500]);
  for (let step = 0; step < 70; step++) await touch('touchMove', [170 - step, 500], [230 + step, 500]);
  await touch('touchEnd');
  await touch('touchStart', [100, 400]);
  for (let step = 0; step < 50; step++) await touch('touchMove', [100 + 3 * step, 400 + step]);
  await touch('touchEnd');
  return changes.evaluate(({ count }) => count());
}

/** Counts the changes of seats that are drawn already. */
function watchSeats() {
  return page.evaluateHandle(() => {
    const observer = new MutationObserver(() => undefined);
    for (const group of document.querySelectorAll('#seatplanSvgContainer [id^=seatGroup]')) {
      observer.observe(group, { subtree: true, childList: true, attributes: true });
    }
    return { count: () => observer.takeRecords().length };
  });
}

async function tapSeat(index: number): Promise<{ delay: number; changes: number }> {
  const changes = await watchSeats();
  const marked = page.evaluate(async () => {
    let tappedAt = 0;
    addEventListener('pointerup', () => (tappedAt = performance.now()), { once: true, capture: true });
    await new Promise((resolve) => {
      const markers = new MutationObserver(resolve);
      markers.observe(document.querySelector('#seatplanSvgContainer')!, { childList: true, subtree: true });
    });
    return (await nextPicture()) - tappedAt;
  });
  const [x, y] = await page.evaluate((offset) => {
    const centres = Array.from(document.querySelectorAll('#seatplanSvgContainer circle'), (seat) => {
      const { left, top, width } = seat.getBoundingClientRect();
      return [left + width / 2, top + width / 2];
    });
    return centres.filter(([x, y]) => x > 50 && x < 300 && y > 300 && y < 600)[offset];
  }, 10 * index);
  await touch('touchStart', [x, y]);
  await sleep(80);
  await touch('touchEnd');
  return { delay: await marked, changes: await changes.evaluate(({ count }) => count()) };
}

async function measureHeap(): Promise<number> {
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  return usedSize;
}

function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}
