/*
 * Describes screens of the app as data and walks a browser through them. An area groups screens
 * that share one visitor or member, and visit opens them in order in a single page, yielding each
 * name while the screen stands. The helpers above the table either act at once or return an
 * opener, a function that takes the page from an address to the wanted state. Because the page and
 * the sandbox are shared, orders, carts and sold seats carry over from one screen to the next, and
 * some entries rely on their place in the list.
 */
import type { Page } from '@playwright/test';
import { demoLogin, NEWCOMER } from '../sandbox/account/members.ts';
import { loginLink } from '../sandbox/account/sessions.ts';
import { READY_INVITATION } from '../sandbox/community/short-links.ts';
import type { OrderProcessState } from '../src/app/core/records/index.ts';
import { PATIENCE_MS } from '../src/testing/patience.ts';
import { expect, signIn, skipOnboarding } from './journey.ts';

/**
 * A screen is ready when shows matches something visible. The selector should therefore not fit a
 * state on the way, such as the page before open has done its work.
 */
interface Screen {
  name: string;
  address: string;
  /** What it takes to get from the address to the screen. */
  open?: (page: Page) => Promise<unknown>;
  /** A selector for something that only the finished screen has. */
  shows: string;
}

/**
 * The sign-in applies to a whole area, so screens for visitors and for the member cannot be mixed
 * in one.
 */
export interface Area {
  name: string;
  /** Seen by the demo member, not by a visitor. */
  isSignedIn?: boolean;
  /**
   * Kept in the order of the visit: a later screen may need what an earlier one has bought or put
   * into the cart.
   */
  screens: Screen[];
}

/**
 * A name given as a string matches any button that contains it, and the first in the document
 * wins. Where that would hit the wrong one, callers pass an anchored expression, as with
 * /^Anmelden$/.
 */
const click = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();

/**
 * Returns an opener for the given scrolling element.
 */
const scroll = (content: string) => async (page: Page) => {
  // Waits for the fourth visible heading, so that there is enough content to scroll. Turning the
  // wheel on a list still empty would move nothing.
  await page.locator(`${content} h2:visible`).nth(3).waitFor();
  // The wheel acts on what lies under the mouse, so the mouse has to be over the content first.
  await page.locator(content).hover();
  await page.mouse.wheel(0, 600);
};

/**
 * Goes on from one slide to the next until the given one, counted from 1. For slide 1 the loop
 * does not run at all, and for slide 3 it clicks on the slides with the indexes 0 and 1.
 */
const slide = (number: number) => async (page: Page) => {
  for (let index = 0; index < number - 1; index++) {
    const shown = page.locator('.slide').nth(index);
    // Each slide must have come to rest before its button is clicked, and the ratio of 0.99 leaves
    // room for rounding. A click during the movement could go to the slide that is just leaving.
    await expect(shown).toBeInViewport({ ratio: 0.99, timeout: PATIENCE_MS });
    await shown.getByRole('button', { name: 'Weiter' }).click();
  }
};

/**
 * Stops right after the address has been sent. What follows depends on it: the address of the demo
 * login leads to the password, an unknown one to the registration.
 */
const enterAddress = (address: string) => async (page: Page) => {
  await click(page, 'Anmelden oder registrieren');
  await page.getByRole('textbox', { name: 'E-Mail *' }).fill(address);
  await click(page, 'Weiter');
};

/**
 * The search is sent with Enter, which goes to the field that fill has just focused.
 */
const search = (term: string) => async (page: Page) => {
  await page.getByRole('searchbox').fill(term);
  await page.keyboard.press('Enter');
};

/**
 * Looks for the text inside the toolbar only, since the same word may stand elsewhere on the
 * host's page.
 */
const hostTab = (name: string) => (page: Page) => page.locator('qz-tabs-toolbar').getByText(name).click();

/** Loads the page anew, with another answer to one of its calls. */
const answering = (call: RegExp, answer: { status?: number; json?: unknown }) => async (page: Page) => {
  // The screen's address has already been loaded once with the usual answers, so the route is set
  // first and the reload then asks again. The route stays in force until visit clears it after the
  // screen.
  await page.route(call, (route) => route.fulfill(answer));
  await page.reload();
};
/**
 * An empty list in the form that both the events and the messages are answered with.
 */
const NOTHING = { json: { items: [], resultsCount: 0, totalCount: 0 } };

/**
 * Serves as the sign that the plan is there, and as the start of the selectors for its seats.
 */
const PLAN = '#seatplanSvgContainer.shown';

const MIKA = '/app/community/friend/9005';
/**
 * The same date as in the screen with the incomplete cart, which takes two seats for it. The
 * screens that open this address come after that one.
 */
const CART = '/cart/934/93401';
const LOTTERY = '/lottery/select-tickets/935/93501';

/** Takes a seat, each time another one, and goes on to its payment. */
const pay =
  (seat: string, then: (page: Page) => Promise<unknown> = () => Promise.resolve()) =>
  async (page: Page) => {
    // All callers use the plan of 901/90101 in one visit, and some of them go as far as an order.
    // A seat used twice might no longer be free.
    await page.locator(`#seat_${seat}`).click();
    await page.locator('qz-checkout-footer').getByRole('button').click();
    // The ways to pay must be there before then acts on them. Without a second argument nothing
    // more is done, and the payment itself is the screen.
    await page.locator('qz-payment-selection').waitFor();
    await then(page);
  };

/** Takes the price for people who tell their names. */
async function nameHolder(page: Page): Promise<void> {
  // The end anchor fits a button whose name has something before the word. It opens a popover with
  // an entry of the same word, so that one is sought inside the popover.
  await click(page, /Bearbeiten$/);
  await page.locator('ion-popover').getByText('Bearbeiten').click();
  await page.getByRole('radio', { name: 'Ticket mit Namen' }).click();
  await click(page, 'OK');
  // Ends with the list of people open, which is the screen to be shown.
  await click(page, 'Person hinzufügen');
}

/** Shows that somebody is young enough for a membership. */
async function prove(page: Page, proof: string): Promise<void> {
  // The choice decides what comes next: a form, a frame of another service, or a message to be
  // confirmed. Callers wait for that themselves.
  await page.getByRole('radio', { name: proof }).click();
  await click(page, 'U27 werden');
}

/** Adds a person to a package, and goes on to its events. */
async function addPerson(page: Page): Promise<void> {
  await click(page, 'Hinzufügen');
  await click(page, 'Weiter zu den Events');
}

/**
 * Confirms the question too, and returns without waiting for the outcome.
 */
async function buy(page: Page): Promise<void> {
  await click(page, 'Jetzt kaufen');
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).click();
}

async function failToPay(page: Page): Promise<void> {
  // Typed as the app's own record, so that a change to that type shows up here when compiling. The
  // step and its status say where the order stopped, and retryOrderPossible says that it may be
  // tried again.
  const currentProcessState: OrderProcessState = {
    currentProcessStep: 'FINALIZEPAYMENT',
    currentProcessStepStatus: 'FAILED',
    failReason: 'PAYMENTNOSUFFICIENTFUNDS',
    retryOrderPossible: true,
  };
  // Set before buying, so that the first matching call about the order already gets the failure.
  // Every later one gets the same answer, which keeps the screen from changing while it is being
  // looked at.
  await page.route(/booking\/reservation/, (route) => route.fulfill({ json: { currentProcessState } }));
  await buy(page);
}

/**
 * Does no more than press the button. What follows differs: the member gets an alert, and somebody
 * without a password is asked for a new one.
 */
const signOut = (page: Page) => page.locator('qz-user-account-overview').getByRole('button').click();

async function choosePicture(page: Page): Promise<void> {
  await page.locator('.avatar').click();
  // The wait begins before the click that opens the chooser, because the event would otherwise be
  // missed. It is awaited in the line after the click.
  const chooser = page.waitForEvent('filechooser');
  await page.locator('ion-popover').getByText('Bearbeiten').click();
  // The path is relative to the working directory, so this has to run from the root of the
  // project.
  await (await chooser).setFiles('src/assets/images/onboarding-slide1/person.png');
}

/** The screens that the sandbox can show. The look is checked on them, and `npm run sheet` draws them side by side. */
export const AREAS: Area[] = [
  {
    name: 'the onboarding',
    screens: [
      ...[1, 2, 3, 4].map((number) => ({
        name: `onboarding ${number}`,
        address: '/intro',
        open: slide(number),
        shows: `swiper-slide:nth-of-type(${number}).swiper-slide-active`,
      })),
    ],
  },
  {
    name: 'the feed',
    screens: [
      { name: 'feed', address: '/app/home', shows: '.event-name' },
      {
        name: 'feed, scrolled',
        address: '/app/home',
        open: scroll('qz-home ion-content'),
        shows: 'ion-header.shadow',
      },
      {
        name: 'feed, failed',
        address: '/app/home',
        open: answering(/groupId=2/, { status: 503 }),
        shows: 'qz-content-state [role=alert]',
      },
      {
        name: 'region',
        address: '/app/home',
        // Opens the choice of regions and leaves it open, as nothing is picked here.
        open: (page) => click(page, 'Region ändern'),
        shows: 'ion-radio',
      },
      { name: 'my events, signed out', address: '/app/my-events', shows: 'qz-page-favourites-list img' },
      { name: 'community', address: '/app/community', shows: '.event-name' },
      {
        name: 'artist search',
        address: '/app/community',
        open: (page) => page.locator('qz-favourite-artists button').click(),
        shows: 'ion-searchbar',
      },
    ],
  },
  {
    name: 'the calendar',
    screens: [
      { name: 'calendar', address: '/app/calendar', shows: 'qz-calendar-event-item h3' },
      {
        name: 'filter',
        address: '/app/calendar',
        open: (page) => click(page, 'Filter'),
        shows: 'qz-filter label:not(.placeholder)',
      },
      { name: 'list of dates', address: '/app/calendar-list-tab', shows: '.row h3' },
      { name: 'list of dates, as a page', address: '/app/home/calendar-list', shows: '.row h3' },
      {
        name: 'jump to a date',
        address: '/app/calendar-list-tab',
        // The child combinator keeps to the buttons directly inside the filter, and the first of
        // them opens the date picker.
        open: (page) => page.locator('qz-calendar-list-filter > ion-button').first().click(),
        shows: 'qz-date-picker',
      },
      { name: 'wish list, empty', address: '/app/favourites', shows: 'qz-page-favourites-list img' },
    ],
  },
  {
    name: 'the hosts',
    screens: [
      { name: 'hosts', address: '/app/hosts', shows: 'qz-host-item-text-inside strong' },
      { name: 'hosts of a tile', address: '/app/home/hosts/155', shows: 'qz-host-item-large' },
      { name: 'map', address: '/app/hosts-map', shows: 'qz-host-markers button' },
      {
        name: 'map with legend',
        address: '/app/hosts-map',
        open: (page) => click(page, 'Legende'),
        shows: 'qz-map-legend li',
      },
      { name: "host's events", address: '/app/home/host/11', shows: 'event-item-full-size' },
      {
        name: "host's calendar",
        address: '/app/home/host/11',
        open: hostTab('Kalender'),
        shows: 'qz-calendar-event-item h3',
      },
      {
        name: "host's information",
        address: '/app/home/host/11',
        open: hostTab('Information'),
        shows: 'qz-map-display',
      },
    ],
  },
  {
    name: 'the ways to book a date',
    screens: [
      {
        name: 'booking options',
        address: '/app/home/booking/910/91003',
        // Opens the second accordion, counted from 0. The selector below looks inside an accordion
        // for the price chips.
        open: (page) => page.locator('ion-accordion').nth(1).click(),
        shows: 'ion-accordion qz-price-chip button',
      },
      {
        name: 'booking options, sold out',
        address: '/app/home/booking/906/90604',
        shows: 'qz-booking-options .sold-out',
      },
      {
        name: 'booking options, several times',
        address: '/app/home/booking/911',
        // This address names the event without a date, so the calendar of the slider is opened to
        // reach the times.
        open: (page) => page.locator('qz-date-slider .calendar').click(),
        shows: '.times button',
      },
      {
        name: 'date info',
        address: '/app/home/booking/901/90104',
        open: (page) => click(page, 'Zum Termin'),
        shows: 'qz-event-cast-modal ion-item',
      },
    ],
  },
  {
    name: 'the seat plan',
    screens: [
      { name: 'seat plan', address: '/reservation/seatplan/901/90101', shows: PLAN },
      { name: 'seat plan by sector', address: '/reservation/seatplan/926/92601', shows: PLAN },
      {
        name: 'seat plan, chosen',
        address: '/reservation/seatplan/901/90101',
        open: async (page) => {
          // Free seats have an id that starts with seat_, while sold ones start with
          // occupied_seat_ and do not match. The restriction to circles leaves out the special
          // seats, which are drawn as images.
          const seats = page.locator(`${PLAN} circle[id^=seat_]`);
          // Two seats that follow each other in the document are taken, by position and not by
          // number, and the list of tickets is opened after that.
          await seats.nth(20).click();
          await seats.nth(21).click();
          await click(page, /Alle Tickets anzeigen/);
        },
        shows: 'qz-ticket-small',
      },
      {
        name: 'special seat',
        address: '/reservation/seatplan/901/90101',
        // Special seats are images in the plan, and clicking one opens a popover about it.
        open: (page) => page.locator(`${PLAN} image[id^=seat_]`).first().click(),
        shows: 'qz-special-seat-popover ion-button',
      },
      {
        name: 'ticket options',
        address: '/reservation/seatplan/901/90101',
        open: (page) => click(page, 'Ticketoptionen'),
        shows: 'qz-reservation-context-menu ion-item',
      },
    ],
  },
  {
    name: 'the best seats',
    screens: [
      {
        name: 'best seats',
        address: '/reservation/bestseat/910/91003',
        // Opens the second category, so that the prices in its content can be seen.
        open: (page) => page.locator('qz-best-seat-category-item ion-item').nth(1).click(),
        shows: 'qz-best-seat-category-item [slot=content] qz-best-seat-price-item',
      },
      {
        name: 'best seats, chosen',
        address: '/reservation/bestseat/910/91003',
        open: async (page) => {
          // Takes one ticket from each of two categories. The start anchor ties the expression to
          // the button for adding, and the name of the category tells its buttons apart.
          for (const category of ['Kategorie 1', 'Kategorie 2']) {
            await click(page, RegExp(`^Hinzufügen, ${category}`));
          }
          await click(page, /Alle Tickets anzeigen/);
          // Can be clicked only after the list of tickets has been opened in the line before.
          await click(page, /Für Ermäßigungen tippen/);
        },
        shows: 'qz-ticket-small .discount-option-selected',
      },
    ],
  },
  {
    name: 'lists and search',
    screens: [
      { name: 'events', address: '/app/home/events/151', shows: 'event-item-full-size' },
      {
        name: 'events, empty',
        address: '/app/home/events/151',
        open: answering(/\/events\?/, NOTHING),
        shows: 'qz-empty-list-note',
      },
      { name: 'categories', address: '/app/home/categories/160', shows: 'qz-content-item button' },
      { name: 'info page', address: '/app/home/info-page/143', shows: 'article' },
      { name: 'landing page', address: '/landing-page/60', shows: 'h1' },
      { name: 'search', address: '/app/home/search', shows: 'qz-search-results' },
      {
        name: 'search results',
        address: '/app/home/search',
        open: search('Oper'),
        shows: 'qz-search-result-item',
      },
      {
        name: 'search, no results',
        address: '/app/home/search',
        open: search('Xylophonium'),
        shows: 'qz-search-results qz-content-state h2',
      },
    ],
  },
  {
    name: 'an event',
    screens: [
      { name: 'event', address: '/app/home/performances/901', shows: 'qz-event-overview h1' },
      {
        name: 'event, scrolled',
        address: '/app/home/performances/901',
        open: async (page) => {
          // Puts the mouse over the event, because the wheel scrolls what lies beneath it. The
          // rating awaited below is further down the page.
          await page.locator('qz-event-overview').hover();
          await page.mouse.wheel(0, 1000);
        },
        shows: 'qz-event-rating',
      },
      {
        name: 'event, failed',
        address: '/app/home/performances/901',
        open: answering(/\/events\/901/, { status: 503 }),
        shows: 'qz-content-state [role=alert]',
      },
    ],
  },
  {
    name: 'help and sign-in',
    screens: [
      { name: 'user tab', address: '/app/user', shows: 'qz-login-button' },
      {
        name: 'support form',
        address: '/app/user',
        open: (page) => page.getByText('Hilfe?').click(),
        shows: 'qz-file-input',
      },
      { name: 'FAQ', address: '/app/user/faq', shows: 'h2 button' },
      { name: 'terms', address: '/app/user/gtc', shows: 'qz-legal section' },
      {
        name: 'invited',
        address: `/l/${READY_INVITATION}`,
        shows: 'qz-page-referral-landing p',
      },
      { name: 'QR scanner', address: '/qr-scanner', shows: '.frame' },
      {
        name: 'login',
        address: '/app/user',
        // Stops at the first step, while enterAddress goes one further from the same button.
        open: (page) => click(page, 'Anmelden oder registrieren'),
        shows: 'qz-login h1',
      },
      {
        name: 'login, password',
        address: '/app/user',
        open: enterAddress(demoLogin.email),
        shows: '.second:not([inert]) form',
      },
      {
        name: 'registration',
        address: '/app/user',
        open: enterAddress('nora.winter@genau.example'),
        shows: '.second:not([inert]) form',
      },
      {
        name: 'signing out without a password',
        address: loginLink(NEWCOMER),
        open: async (page) => {
          // Anchored at both ends, because Anmelden alone would also fit the longer label Anmelden
          // oder registrieren.
          await click(page, /^Anmelden$/);
          // The invitation above was not for somebody who is known.
          await click(page, /^OK$/);
          // The link has signed the newcomer in by now, and the button for signing out is on the
          // profile tab.
          await page.getByRole('tab', { name: 'Profil' }).click();
          await signOut(page);
        },
        shows: 'qz-new-password',
      },
    ],
  },
  {
    name: 'the account',
    isSignedIn: true,
    screens: [
      { name: 'user tab', address: '/app/user', shows: 'qz-credit-card-item' },
      {
        name: 'user tab, scrolled',
        address: '/app/user',
        open: scroll('qz-page-user ion-content'),
        shows: 'ion-header.shadow',
      },
      { name: 'profile', address: '/app/user/profile', shows: 'qz-form-input' },
      { name: 'profile picture', address: '/app/user', open: choosePicture, shows: '.ngx-ic-cropper' },
      { name: 'credit cards', address: '/payment/info', shows: 'qz-credit-card-item' },
      {
        name: 'new credit card',
        address: '/payment/info',
        // Only opens the form, without entering a card, so the list of cards stays as it was for
        // later screens.
        open: (page) => click(page, 'Hinzufügen'),
        shows: '#payment-element input',
      },
      { name: 'display settings', address: '/app/user/display-settings', shows: 'ion-toggle' },
      { name: 'notification settings', address: '/app/user/notification-settings', shows: 'ion-toggle' },
      { name: 'privacy settings', address: '/app/user/privacy-settings', shows: 'ion-toggle' },
      { name: 'signing out', address: '/app/user', open: signOut, shows: 'ion-alert' },
    ],
  },
  {
    name: 'the inbox',
    isSignedIn: true,
    screens: [
      { name: 'messages', address: '/app/home/messages', shows: 'qz-messages ion-item' },
      {
        name: 'messages, none',
        address: '/app/home/messages',
        open: answering(/api\/messages/, NOTHING),
        shows: 'qz-messages [role=status]',
      },
      {
        name: 'message',
        address: '/app/home/messages',
        // Messages and recommendations are two lists in one page with the same kind of items. The
        // id keeps the search within the right one.
        open: (page) => page.locator('#messages ion-item').first().click(),
        shows: 'qz-message-details h1',
      },
      {
        name: 'recommendation',
        address: '/app/home/messages',
        open: async (page) => {
          // The tab is changed first, since the items of the second list cannot be clicked while
          // it is hidden.
          await page.getByRole('tab', { name: 'Empfehlungen' }).click();
          await page.locator('#recommendations ion-item').first().click();
        },
        shows: 'qz-message-events-list h3',
      },
    ],
  },
  {
    name: "a member's lists",
    isSignedIn: true,
    screens: [
      { name: 'wish list', address: '/app/favourites', shows: 'qz-calendar-event-item h3' },
      { name: 'community', address: '/app/community', shows: 'qz-friends-list qz-img' },
      { name: 'friend', address: MIKA, shows: 'qz-friend-profile ion-item' },
      {
        name: "friend's wish list",
        address: MIKA,
        open: (page) => click(page, 'Geteilte Wunschliste'),
        shows: 'qz-friend-wishlist h3',
      },
      { name: 'invitation', address: '/app/user/referral', shows: '.code:not([disabled])' },
      {
        name: 'invitation, rules',
        address: '/app/user/referral',
        open: (page) => click(page, 'So funktionieren Einladungen'),
        shows: 'qz-referral-info h1',
      },
      { name: 'ratings', address: '/app/home/performances/901/rating', shows: 'qz-rating-item' },
      {
        name: 'rating form',
        address: '/app/home/performances/901/rating',
        // The member is already signed in, so the form opens at once. Nothing is sent, and the
        // list of ratings stays unchanged.
        open: (page) => click(page, 'Jetzt bewerten'),
        shows: 'qz-page-rating-form qz-rating',
      },
    ],
  },
  {
    name: 'the cart',
    isSignedIn: true,
    screens: [
      {
        name: 'cart, incomplete',
        address: '/reservation/seatplan/934/93401',
        open: async (page) => {
          // Takes two seats and goes on without entering anybody for them, which is what makes the
          // cart mark the missing details. The screens after this one open the cart of the same
          // date directly.
          await page.locator('#seat_11201').click();
          await page.locator('#seat_11202').click();
          await page.locator('qz-checkout-footer').getByRole('button').click();
          await click(page, 'Weiter zur Zahlung');
        },
        shows: 'qz-cart-config-element.error',
      },
      {
        name: 'cart, overview',
        address: CART,
        // The overview is the last of the segments, so this works however many come before it.
        open: (page) => page.locator('ion-segment-button').last().click(),
        shows: 'qz-cart-overview .total',
      },
      {
        name: 'cart, friends',
        address: CART,
        open: nameHolder,
        shows: 'ion-alert [role=radio]',
      },
      {
        name: 'cart, somebody new',
        address: CART,
        open: async (page) => {
          // Leads through the same list as nameHolder, but without changing the price first, and
          // picks the entry for a new person.
          await click(page, 'Person hinzufügen');
          await click(page, 'Neue Person');
        },
        shows: 'qz-obtain-other-user input',
      },
      {
        name: 'contact',
        address: CART,
        open: async (page) => {
          // The contact is taken from an existing person, and the form with that choice is the
          // screen.
          await click(page, 'Kontaktdaten hinzufügen');
          await page.getByRole('radio', { name: 'Jorinde' }).click();
          await click(page, 'Auswählen');
        },
        shows: 'formly-form input',
      },
    ],
  },
  {
    name: 'the payment',
    isSignedIn: true,
    screens: [
      {
        name: 'payment',
        address: '/reservation/seatplan/901/90101',
        open: pay('10109'),
        shows: 'qz-cart .total',
      },
      {
        name: 'payment, ways to pay',
        address: '/reservation/seatplan/901/90101',
        open: pay('10110', async (page) => {
          // The name is only the beginning of the label Sofortüberweisung, which is enough as
          // names match by part. Choosing it brings up the country of the bank.
          await page.getByRole('radio', { name: 'Sofort' }).click();
          // Something counts as visible even when it lies below the edge of the window. Scrolling
          // brings the ways to pay into the picture.
          await page.locator('qz-payment-selection').evaluate((element) => element.scrollIntoView());
        }),
        shows: 'qz-bank-country',
      },
      {
        name: 'new credit card, in frames',
        address: '/reservation/seatplan/901/90101',
        open: pay('10111', async (page) => {
          // Two methods are called Kreditkarte. The second leads to the form in frames, and its
          // button for buying opens that form instead of the question.
          await page.getByRole('radio', { name: 'Kreditkarte' }).nth(1).click();
          await click(page, 'Jetzt kaufen');
        }),
        shows: '#inputCcPan input',
      },
      {
        name: 'order, failed',
        address: '/reservation/seatplan/901/90101',
        open: pay('10112', failToPay),
        shows: 'qz-order-progress ion-button',
      },
      {
        name: 'thanks',
        address: '/reservation/seatplan/901/90101',
        open: pay('10113', buy),
        shows: 'qz-finished-order h1',
      },
      {
        name: 'ticket, just bought',
        address: '/app/my-events',
        // The purchase of the screen before has put a ticket for this event among the orders. This
        // screen therefore has to stay behind the one with the thanks.
        open: (page) => page.locator('qz-order-item', { hasText: 'Tosca' }).first().click(),
        shows: '.barcode',
      },
      {
        name: 'donation',
        address: '/contribution-option/81',
        open: (page) => click(page, 'Anderer Betrag'),
        shows: 'qz-currency-number-input',
      },
      {
        name: 'donation, without an amount',
        address: '/contribution-option/82',
        // Going on without an amount must not leave the page, so what is awaited is the slider
        // that is still there.
        open: (page) => click(page, 'Weiter zur Zahlung'),
        shows: 'ion-range',
      },
      {
        name: 'voucher',
        address: '/app/user/voucherpurchase',
        open: async (page) => {
          // The occasion and the amount are both chosen, so that the footer can offer to go on.
          // Nothing is bought here.
          await page.getByRole('radio', { name: 'Geburtstag' }).click();
          await click(page, '50 €');
        },
        shows: 'qz-page-credit-purchase qz-footer ion-button',
      },
      { name: 'credits', address: '/app/user/voucherredeem', shows: 'qz-credit' },
    ],
  },
  {
    name: 'the ways to a membership',
    isSignedIn: true,
    screens: [
      {
        name: 'membership for sale',
        address: '/app/home/subscription-info/event/940',
        shows: 'qz-subscription-info section',
      },
      { name: 'membership in steps', address: '/subscription-info/12', shows: 'qz-subscription-info li' },
      {
        name: 'memberships to choose from',
        address: '/app/home/booking/905/90502',
        // The member lacks access to this date, and the button leads to the memberships that would
        // give it.
        open: (page) => click(page, 'Zugang erhalten'),
        shows: 'qz-subscription-options h2',
      },
      { name: 'proof of a right', address: '/subscription-sign-up/11', shows: 'ion-radio' },
      {
        name: 'proof by a form',
        address: '/subscription-sign-up/11',
        // The three proofs start at the same address and differ in the radio alone. Each is
        // visited on a fresh load, so the choice before does not linger.
        open: (page) => prove(page, 'Ausbildung'),
        shows: 'qz-subscription-sign-up-form input',
      },
      {
        name: 'proof by a student',
        address: '/subscription-sign-up/11',
        // The proof for students is given in a frame of another service. It is enough that the
        // frame exists, since its content is not looked at.
        open: (page) => prove(page, 'Studium'),
        shows: 'qz-sheerid-signup iframe',
      },
      {
        name: 'new member',
        address: '/subscription-sign-up/11',
        open: async (page) => {
          // Unlike the two screens before, which stop at the step for their proof, this one
          // completes the sign-up and lands on the welcome. It is the last of its area.
          await prove(page, 'Jugendkarte');
          await click(page, 'Ok');
        },
        shows: 'qz-subscription-sign-up-landing .subtitle',
      },
    ],
  },
  {
    name: 'the lottery',
    isSignedIn: true,
    screens: [
      { name: 'lotteries', address: '/app/lottery', shows: 'qz-lottery-entry .loaded' },
      {
        name: 'lotteries, over',
        address: '/app/lottery',
        // The selector below names the second tab. Entries in the first one could be loaded
        // already, and would end the wait before the change.
        open: (page) => page.getByRole('tab', { name: 'Abgelaufen' }).click(),
        shows: 'qz-super-tab:nth-of-type(2) qz-lottery-entry .loaded',
      },
      {
        name: 'lottery tickets',
        address: LOTTERY,
        // Adding a ticket marks its count as chosen, and the next two screens need the same step
        // before they can go on.
        open: (page) => click(page, 'Hinzufügen'),
        shows: '.count.chosen',
      },
      {
        name: 'accessibility',
        address: LOTTERY,
        open: async (page) => {
          // A ticket is added first, and the request is then made for it.
          await click(page, 'Hinzufügen');
          await click(page, 'Barrierefreiheit anfragen');
        },
        shows: 'qz-accessibility-request textarea',
      },
      {
        name: 'lottery, checkout',
        address: LOTTERY,
        open: async (page) => {
          // The address is loaded anew for each screen, so the choice is made again here instead
          // of relying on the one from before.
          await click(page, 'Hinzufügen');
          await click(page, 'Weiter');
        },
        shows: 'qz-lottery-payment-page qz-lottery-cart',
      },
      { name: 'lottery, entered', address: '/lottery/confirmation/602', shows: 'qz-draw-countdown strong' },
      { name: 'lottery, won', address: '/lottery/cart/601', shows: 'qz-lottery-cart-page .seat' },
    ],
  },
  {
    name: 'the packages',
    isSignedIn: true,
    screens: [
      { name: 'packages', address: '/app/home/packages/174', shows: 'qz-package-large .loaded' },
      { name: 'package', address: '/app/home/package/12', shows: 'qz-package-pricelist strong' },
      {
        name: 'event in a package',
        address: '/app/home/performancespackage/13/901/90101',
        shows: 'qz-event-overview h1',
      },
      { name: 'package, how many', address: '/package-reservation/13', shows: '.counter strong' },
      {
        name: 'package, who',
        address: '/package-reservation/12',
        // Adds the member, whereas addPerson uses the general button for somebody to come along.
        open: (page) => click(page, 'Mich hinzufügen'),
        shows: 'qz-assigned-user .state',
      },
      {
        name: 'package, event',
        address: '/package-reservation/12',
        // Package 12 is taken to its events without adding a person here, while the screens of 13
        // and 15 call addPerson first.
        open: (page) => click(page, 'Weiter zu den Events'),
        shows: 'ion-modal qz-calendar-event-item h3',
      },
      {
        name: 'package, date',
        address: '/package-reservation/13',
        open: async (page) => {
          await addPerson(page);
          // The events are offered in a modal, and the click is confined to it because the same
          // title could stand on the page below.
          await page.locator('ion-modal').getByRole('button', { name: 'Tosca' }).click();
        },
        shows: 'qz-package-select-date h3',
      },
      {
        name: 'package, evenings',
        address: '/package-reservation/15',
        open: async (page) => {
          // The same way as for the date, but this package holds events of several evenings, which
          // are listed after the choice.
          await addPerson(page);
          await page.locator('ion-modal').getByRole('button', { name: 'Titan' }).click();
        },
        shows: 'qz-package-select-events-item li',
      },
      {
        name: 'package, filters',
        address: '/package-reservation/12',
        open: async (page) => {
          await click(page, 'Weiter zu den Events');
          // The events open in a modal, which is closed again to get at the page behind it. There
          // the second place of the package is opened, and with it the filters.
          await page.locator('ion-modal').getByRole('button', { name: 'Zurück' }).click();
          await click(page, 'Wähle dein 2. Event');
        },
        shows: 'qz-package-filter-item .loaded',
      },
    ],
  },
  {
    name: 'the tickets',
    isSignedIn: true,
    screens: [
      // Its first evening is about to begin.
      { name: 'my events', address: '/app/my-events', shows: 'qz-order-item h3' },
      {
        name: 'archive',
        address: '/app/user/order-overview',
        // The archive is the second tab. Naming it in the selector keeps the orders of the first
        // one from ending the wait.
        open: (page) => page.getByRole('tab', { name: 'Archiv' }).click(),
        shows: 'qz-super-tab:nth-of-type(2) qz-order-item h3',
      },
      { name: 'ticket', address: '/app/user/ticket-details/6913', shows: '.barcode' },
      { name: 'ticket with every remark', address: '/app/user/ticket-details/6915', shows: '.barcode' },
      { name: 'ticket, cancelled', address: '/app/user/ticket-details/6922', shows: '.cancelled' },
      {
        name: 'ticket menu',
        address: '/app/user/ticket-details/6913',
        // Opens the menu without choosing from it, so the ticket is the same for the next screen.
        open: (page) => click(page, 'Weitere Optionen'),
        shows: 'qz-ticket-menu ion-item',
      },
      {
        name: 'barcode, enlarged',
        address: '/app/user/ticket-details/6913',
        // Shows the code in a modal above the ticket, and the awaited image is the one inside that
        // modal.
        open: (page) => click(page, 'QR-Code'),
        shows: 'qz-image-modal img',
      },
    ],
  },
];

/** Opens the screens of an area one after the other, and yields the name of each once it is there. */
export async function* visit(page: Page, { isSignedIn, screens }: Area): AsyncGenerator<string> {
  // Done before the first address is opened. Being a generator, this function stands still at each
  // yield, so the caller can check or draw the screen before the next one is loaded.
  await skipOnboarding(page);
  if (isSignedIn) {
    await page.goto('/app/user');
    // One sign-in serves the whole area, since the addresses opened later find the member still
    // signed in.
    await click(page, 'Anmelden oder registrieren');
    await signIn(page);
    // Waits until the login has left the document, because opening the next address too soon could
    // cut the sign-in short.
    await page.locator('qz-login').waitFor({ state: 'detached' });
  }
  // One after the other and never side by side, as all screens share the page and what earlier
  // ones have left behind.
  for (const { name, address, open, shows } of screens) {
    await page.goto(address);
    // Without an opener the address alone leads to the screen.
    await open?.(page);
    // Pages opened earlier may stay in the document while hidden, so only visible matches count.
    // The first of them is taken because waitFor refuses a locator that fits several elements.
    await page.locator(shows).filter({ visible: true }).first().waitFor();
    yield name;
    // Runs when the caller asks for the next screen, so a changed answer holds as long as its
    // screen is in use. It removes all routes of the page, including those the caller has set on
    // it, and such routes would be gone after the first screen.
    await page.unrouteAll();
  }
}
