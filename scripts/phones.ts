/** Draws the two phones of the onboarding, which show the app itself: its feed and a ticket, in each language. */
import type { Page } from 'playwright';
import { chromium } from 'playwright';
import { demoLogin } from '../sandbox/account/members.ts';
import { BUILT_APP, startSandbox } from '../sandbox/server/server.ts';
import { findChromium } from './chromium.ts';

const IMAGES = 'src/assets/images';
/**
 * `shows` is the selector that has to appear before the picture is taken. The language goes behind
 * `file`, as in onboarding-slide2/phone1_de.png. `signIn` relies on the order, since it takes the
 * second address.
 */
const SCREENS = [
  { address: '/app/home', shows: 'qz-home qz-category-group', file: 'onboarding-slide2/phone1' },
  { address: '/app/user/ticket-details/6918', shows: 'qz-ticket-single', file: 'onboarding-slide4/phone2' },
];
const LANGUAGES = { de: 'de-DE', en: 'en-GB' };

/** In pixels of the picture. The phone runs out of it at the bottom. */
const WIDTH = 600;
const HEIGHT = 1120;
const FRAME = 18;
const STATUS_BAR = 68;
/** How much larger than in the app everything is drawn. */
const SCALE = 1.5;

const browser = await chromium.launch({ executablePath: findChromium() });
const sandbox = await startSandbox({ port: 0, appDirectory: BUILT_APP });
for (const [language, locale] of Object.entries(LANGUAGES)) {
  // Each page made this way has a browser context of its own, so onboarding and sign-in come anew
  // for each language. The viewport is (600 - 2 * 18) / 1.5 = 376 wide, which makes a screenshot
  // of 564 pixels, just what fits between the frame's sides. Its 790 * 1.5 = 1185 pixels in height
  // reach beyond the bottom of the picture.
  const page = await browser.newPage({
    baseURL: sandbox.address,
    viewport: { width: Math.round((WIDTH - 2 * FRAME) / SCALE), height: 790 },
    deviceScaleFactor: SCALE,
    isMobile: true,
    reducedMotion: 'reduce',
    locale,
    timezoneId: 'Europe/Vienna',
  });
  await page.goto('/');
  await page.locator('.slide ion-button').first().click();
  await page.waitForURL('/app/home');
  await signIn(page);
  for (const { address, shows, file } of SCREENS) {
    await page.goto(address);
    await page.locator(shows).first().waitFor();
    // Pictures arrive.
    await page.waitForTimeout(3000);
    await drawPhone(await page.screenshot(), `${IMAGES}/${file}_${language}.png`);
  }
  await page.close();
}
await sandbox.close();
await browser.close();

async function signIn(page: Page): Promise<void> {
  // The ticket's address brings up the login when nobody is signed in.
  await page.goto(SCREENS[1].address);
  await page.locator('qz-login input[type=email]').fill(demoLogin.email);
  await page.keyboard.press('Enter');
  await page.locator('qz-login input[type=password]').fill(demoLogin.password);
  await page.keyboard.press('Enter');
  // Going to the next address before the login has gone could break off the sign-in.
  await page.locator('qz-login').waitFor({ state: 'detached' });
}

async function drawPhone(screen: Buffer, path: string): Promise<void> {
  // Without a scale factor here, one CSS pixel is one pixel of the file. The div is twice as high
  // as this viewport, so its lower border and corners stay outside.
  const page = await browser.newPage({ viewport: { width: WIDTH, height: HEIGHT } });
  await page.setContent(`
    <style>
      body { margin: 0 }
      div {
        box-sizing: border-box; height: ${2 * HEIGHT}px; padding-top: ${STATUS_BAR}px; overflow: hidden;
        background: #fff; border: ${FRAME}px solid #1f1a1d; border-radius: 92px;
      }
      div::before {
        position: absolute; top: 36px; left: calc(50% - 76px); width: 152px; height: 34px;
        content: ''; background: #1f1a1d; border-radius: 17px;
      }
      img { display: block; width: 100% }
    </style>
    <div><img src="data:image/png;base64,${screen.toString('base64')}"></div>`);
  // Keeps the corners outside the rounded frame transparent.
  await page.screenshot({ path, omitBackground: true });
  await page.close();
  console.log(path);
}
