/*
 * Checks where the booking button of a performance leads, first for a visitor and then for a
 * member. The cases are tables of ways: take opens the booking page and taps the button, and
 * expectToReach compares what follows with the expected address or overlay. All ways of a test run
 * one after the other on the same page, so the member's table relies on the login in the step
 * before it.
 */
import type { Page } from '@playwright/test';
import { expect, signIn, skipOnboarding, test, unfold } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

/** A date, the card that is opened on its page, and the button that is tapped there. */
interface Way {
  /**
   * The last part of the booking address, such as "901/90101"; the same pair returns in the
   * address of the seat plan.
   */
  to: string;
  date: string;
  /**
   * Text by which the card is found. Without it, the button is looked for among all the booking
   * options.
   */
  card?: string;
  /**
   * Part of the label is enough, as Playwright matches names by substring: "Exklusiver" finds a
   * longer label too.
   */
  button: string;
  /** An address, or what is shown over the page. */
  leads: RegExp;
}

async function take(page: Page, { date, card, button }: Way): Promise<void> {
  await page.goto(`/app/home/booking/${date}`);
  const options = page.locator('qz-booking-options');
  const opened = card ? options.locator('ion-accordion', { hasText: card }) : options;
  // The button lies inside the card, so the card has to be unfolded before the tap.
  if (card) await unfold(opened);
  // The second tap must lead nowhere else.
  await opened.getByRole('button', { name: button }).last().dblclick();
}

async function expectToReach(page: Page, { leads }: Way): Promise<void> {
  // The source of a pattern tells the two kinds apart: one that begins with an escaped slash is an
  // address, and "Buchungsoptionen" is text in an alert or modal. An address pattern that began
  // with "^" would be looked for in the overlays.
  if (leads.source.startsWith('\\/')) await expect(page).toHaveURL(leads);
  else await expect(page.locator('ion-alert, ion-modal').filter({ hasText: leads })).toHaveCount(1);
  // The double tap must not leave a loading overlay behind, whichever kind of target was reached.
  await expect(page.locator('ion-loading')).toHaveCount(0);
}

/**
 * Part of a pattern, kept as a string, hence the doubled backslashes. It starts with an escaped
 * slash so that expectToReach takes the result for an address.
 */
const SEATS = '\\/reservation\\/seatplan';
/**
 * Returns its arguments as they are; it makes the compiler check each literal against Way.
 */
const ways = (...all: Way[]) => all;

test('a visitor comes to the seats, or to what stands before them', async ({ page }) => {
  // The "$" belongs to the expectation: directly after 90101 it rules out a query, so a plan that
  // opened with a promotion or price group would fail the first way.
  for (const way of ways(
    { to: 'a seat plan', date: '901/90101', button: 'Tickets wählen', leads: RegExp(`${SEATS}/901/90101$`) },
    {
      to: 'the best seats, where people sit as they like',
      date: '912/91201',
      button: 'Tickets wählen',
      leads: /\/reservation\/bestseat\/912\/91201$/,
    },
    {
      to: 'the seats of a promotion',
      date: '910/91002',
      card: 'Unter 27',
      button: 'Tickets wählen',
      leads: RegExp(`${SEATS}/910/91002\\?promotionId=61$`),
    },
    {
      to: 'the seats of a price group',
      date: '901/90101',
      card: 'Ermäßigt',
      button: 'Tickets wählen',
      leads: RegExp(`${SEATS}/901/90101\\?priceGroupId=\\d+$`),
    },
    {
      to: 'the package of an evening that is sold in no other way',
      date: '910/91005',
      card: 'Drei Abende am See',
      button: 'Tickets sichern',
      leads: /\/package\/11$/,
    },
    {
      to: 'the start of the presale',
      date: '903/90301',
      button: 'Buchbar ab',
      leads: /Vorverkauf ab .* um 10:00/,
    },
    { to: 'the login', date: '905/90501', button: 'Anmelden', leads: /Anmelden oder registrieren/ },
  )) {
    await test.step(`comes to ${way.to}`, async () => {
      await take(page, way);
      await expectToReach(page, way);
    });
  }
});

test('a member comes to what the memberships open, and to those that are missing', async ({ page }) => {
  await test.step('signs in on the way to a seat for members', async () => {
    // The cast covers the lack of "to" and "leads", which take doesn't read. The login comes
    // between the tap and the seats, so the address is checked by hand below.
    const way = { date: '901/90101', card: 'Mitgliederpreis', button: 'Tickets wählen' } as Way;
    await take(page, way);
    await signIn(page);
    await expect(page).toHaveURL(/\/seatplan\/901\/90101\?promotionId=64&quotaId=72$/);
  });

  // Some dates return from the visitor's table with another result: 905/90501 led to the login
  // there and leads to the missing membership here.
  for (const way of ways(
    {
      to: 'an evening for members',
      date: '905/90503',
      button: 'Tickets wählen',
      leads: RegExp(`${SEATS}/905/90503$`),
    },
    {
      to: 'the one membership that is missing',
      date: '905/90501',
      button: 'U27 werden',
      leads: /\/subscription-sign-up\/11$/,
    },
    {
      to: 'the choice between two',
      date: '905/90502',
      button: 'Zugang erhalten',
      leads: /\/subscription-options$/,
    },
    {
      to: 'the steps to a membership',
      date: '905/90504',
      button: 'Zugang erhalten',
      leads: /\/subscription-info\/18$/,
    },
    { to: 'an early presale', date: '904/90401', button: 'Exklusiver', leads: RegExp(`${SEATS}/904/90401$`) },
    { to: 'the date of one to come', date: '904/90402', button: 'Exklusiver', leads: /um 10:00/ },
    {
      to: 'the membership behind the seats',
      date: '918/91801',
      card: 'U27',
      button: 'Tickets wählen',
      leads: /\/subscription-sign-up\/11$/,
    },
    {
      to: 'the choice between quotas',
      date: '920/92001',
      card: 'Freundeskreis',
      button: 'Tickets wählen',
      leads: /Buchungsoptionen/,
    },
    {
      to: 'the payment of a won lottery',
      date: '906/90601',
      card: 'Lotterie',
      button: 'Zur Lotterie',
      leads: /\/lottery\/cart\/601$/,
    },
    {
      to: 'an entry in the lottery',
      date: '906/90604',
      card: 'Lotterie',
      button: 'An Lotterie teilnehmen',
      leads: /\/lottery\/select-tickets\/906\/90604$/,
    },
  )) {
    await test.step(`comes to ${way.to}`, async () => {
      // Each way loads its booking page anew, which also clears an alert or modal that the way
      // before it left open.
      await take(page, way);
      await expectToReach(page, way);
    });
  }
});
