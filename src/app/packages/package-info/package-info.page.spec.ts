/*
 * Drives the package page through its rendered template, with requests answered by hand and a mock
 * in place of the alert service. `open` builds the page for package 12 and, if it is given fields,
 * answers the first request with the festival changed by them. Without fields that request stays
 * open, so that a test can look at the loading state or let it fail. Results are read from the
 * rendered texts, the recorded store actions and the navigation mock.
 */
import { TestBed } from '@angular/core/testing';
import type { AlertOptions } from '@ionic/angular';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import type { EventItem, Package } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { event, setUpContent, show, startContent } from '@testing/content';
import { PackageInfoPage } from './package-info.page';

const NOW = '2030-01-10T10:00:00Z';
const MINUTE = 60_000;
/**
 * Group 3 differs in its currency, so a price in CHF shows that it was taken from that group.
 */
const group = (id: number, isPriceRuleGroupAvailable = true) => ({
  id,
  groupName: `Group ${id}`,
  isPriceRuleGroupAvailable,
  minSalesPriceBrutto: 20,
  currency: id === 3 ? 'CHF' : 'EUR',
});
/**
 * The 500 letters are more than the excerpt holds: the first test expects 180 of them and then
 * dots.
 */
const festival = {
  id: 12,
  title: 'Festival',
  description: `<p>${'x'.repeat(500)}</p>`,
  type: 'EVENTSELECTABLE',
  status: 'AVAILABLE',
  priceRuleGroups: [],
  packageItems: [],
} satisfies Package;

describe('PackageInfoPage', () => {
  const ask = vi.fn<(options: AlertOptions) => Promise<unknown>>();

  // `void` matters here: the chain returns the mock, and Vitest would call a function returned
  // from `beforeEach` as a cleanup. The reset also drops an implementation set by the test before.
  beforeEach(() => void ask.mockReset().mockResolvedValue(undefined));

  function open(fields?: Partial<Package>) {
    const { navigateForward } = setUpContent({ params: { id: '12' } });
    navigateForward.mockResolvedValue(true);
    // Has to come before anything is injected, since TestBed refuses overrides once it has been
    // instantiated.
    TestBed.overrideProvider(AlertService, { useValue: { ask } });
    const content = startContent();
    const page = show(PackageInfoPage);
    const answer = (pkg: Package | null) => content.answer('/package/12?includeEvents=true', pkg);
    if (fields) answer({ ...festival, ...fields });
    return {
      ...content,
      ...page,
      answer,
      navigateForward,
      book: () => page.all('qz-footer ion-button')[0].click(),
    };
  }

  it('offers another try in place of a package that could not be had', () => {
    const { answer, all, texts } = open();
    expect(all('ion-spinner')).toHaveLength(1);
    // A null answer is a failed fetch. The button that then appears sends the second request,
    // which the festival answers.
    answer(null);
    expect(all('qz-footer')).toEqual([]);
    all('qz-content-state ion-button')[0].click();
    answer(festival);
    expect(texts('h1')).toEqual(['Festival']);
    expect(texts('.excerpt')).toEqual([`${'x'.repeat(180)} ...`]);
  });

  it('lists each event once, leads to it inside the package, and asks how its organisers are', () => {
    const at = (id: number, date: number) =>
      ({ ...event(id, date), basicEventInfo: { name: `Event ${id}`, partnerId: 100 + id } }) as EventItem;
    // Event 2 is on offer twice and counts at its earlier date, so the order is 2 (at 2), 1 (at 3)
    // and then 3, which has no date.
    const events = [at(2, 4), at(1, 3), at(2, 2), { ...at(3, 1), selectedPerformance: undefined }];
    const { actions, all, texts, navigateForward } = open({ showEventPreview: true, events });
    expect(texts('qz-calendar-event-item h3')).toEqual(['Event 2', 'Event 1', 'Event 3']);

    // Three events are listed but only two navigations expected, as event 3 has no performance to
    // open.
    for (const card of all('qz-calendar-event-item button')) card.click();
    expect(navigateForward.mock.calls.map(([commands]) => commands as unknown)).toEqual([
      ['../../', 'performancespackage', 12, 2, '202'],
      ['../../', 'performancespackage', 12, 1, '103'],
    ]);
    expect(navigateForward.mock.lastCall?.[1]).toMatchObject({
      state: { fromPackageInfo: true },
      queryParams: { preloaded: true },
    });
    // The partners come from the events as delivered, not from the merged and sorted list on
    // screen, hence 102 twice.
    expect(actions).toContainEqual({
      type: '[Monitoring] Check Partner Status',
      partnerIds: [102, 101, 102, 103],
    });
  });

  // No groups and a price of 0 both leave the list without a card, while two groups at 20 share a
  // single one, shown in the currency of group 3.
  it.each([
    { what: 'nothing at all', groups: [], price: [] },
    {
      what: 'the same in two categories',
      groups: [group(1), group(3)],
      price: ['package.info.label.available.from\u00A0CHF20'],
    },
    { what: 'nothing in one category', groups: [{ ...group(1), minSalesPriceBrutto: 0 }], price: [] },
  ])('names the price of a package that costs $what', ({ groups, price }) => {
    expect(open({ priceRuleGroups: groups }).texts('qz-package-pricelist ion-card')).toEqual(price);
  });

  describe('books', () => {
    // With no category or just one there is nothing to choose, so the booking opens without a
    // question.
    it.each([[[]], [[group(1)]]])('once, however often the button is tapped', async (priceRuleGroups) => {
      const { book, navigateForward } = open({ priceRuleGroups });
      book();
      // The second tap comes while the first is still being handled and must not navigate again.
      book();
      await expect.poll(() => navigateForward.mock.calls).toEqual([[['/package-reservation', 12]]]);
      expect(ask).not.toHaveBeenCalled();
    });

    it('in the price category that the user has chosen', async () => {
      const { book, navigateForward } = open({ priceRuleGroups: [group(1), group(2, false), group(3)] });
      book();
      await expect.poll(() => ask.mock.calls).toHaveLength(1);
      // The mock has resolved without running a button's handler, so no category was chosen and
      // the page stays.
      expect(navigateForward).not.toHaveBeenCalled();

      // Plays a user who selects the last input and confirms with the second button. That input is
      // expected to carry group 3.
      ask.mockImplementation(({ inputs, buttons }) => {
        const [, choose] = buttons as { handler: (id: unknown) => unknown }[];
        choose.handler(inputs?.at(-1)?.value);
        return Promise.resolve();
      });
      // Each poll taps again, as a tap may be dropped while the attempt before it is still ending.
      // That can lead to several calls, so only the first is compared.
      await expect.poll(() => (book(), navigateForward.mock.calls)).not.toEqual([]);
      expect(navigateForward.mock.calls[0]).toEqual([
        ['/package-reservation', 12],
        { state: { priceRuleGroupId: 3 } },
      ]);
    });

    it('nothing that is sold out', () => {
      const { all, texts } = open({ status: 'UNAVAILABLE' });
      expect(texts('qz-footer')).toEqual(['package.info.button.footer.sold-out']);
      expect(all('qz-footer ion-button')).toMatchObject([{ disabled: true }]);
    });
  });

  // The page sets a timer only for a presale less than an hour away. At 30 minutes the label
  // changes and a toast appears; at 120 there is no timer, so the old label stays and no toast
  // comes, even though the time has passed.
  it.each([
    { minutes: 30, type: 'FIX', label: 'package.info.button.footer.fix', toasts: 1 },
    { minutes: 30, type: 'EVENTSELECTABLE', label: 'package.info.button.footer.choose', toasts: 1 },
    { minutes: 120, type: 'FIX', label: 'performance.not-bookable.presale-in-future', toasts: 0 },
  ] as const)(
    '$minutes minutes before its presale, a package tells when that is',
    ({ minutes, type, label, toasts }) => {
      // The clock must be set before the page is built, because the page compares the start of the
      // presale with `Date.now()`.
      vi.useFakeTimers({ now: new Date(NOW) });
      const presalesStart = new Date(Date.now() + minutes * MINUTE).toISOString();
      const { actions, book, texts, navigateForward } = open({ type, presalesStart });
      expect(texts('qz-footer')).toEqual(['performance.not-bookable.presale-in-future']);
      // Before the presale a tap brings up a notice with its start instead of the booking.
      book();
      expect(ask.mock.calls).toMatchObject([
        [{ subHeader: expect.stringContaining('presaleInFuture.text') as string }],
      ]);

      // The page waits 100 ms beyond the start. For 30 minutes its timer is due after 1,800,100
      // ms, so advancing by the bare 1,800,000 would miss it.
      vi.advanceTimersByTime(minutes * MINUTE + 100);
      TestBed.tick();
      expect(texts('qz-footer')).toEqual([label]);
      expect(actions.filter(({ type }) => type === '[Toast] Show')).toHaveLength(toasts);
      expect(navigateForward).not.toHaveBeenCalled();
    },
  );

  it('is fetched once more for a visitor who signs in, whatever is on its way by then', () => {
    const { answer, store, texts, waiting } = open();
    // Kept so that the test can see the visitor's request being cancelled. The festival then
    // answers the request that took its place.
    const [forVisitor] = waiting('/package/12');
    store.dispatch(AuthActions.resetAfterAuth());
    expect(forVisitor.cancelled).toBe(true);
    answer(festival);
    expect(texts('h1')).toEqual(['Festival']);

    store.dispatch(AuthActions.resetAfterAuth());
    // The package already on screen stays there while the member's own is on its way.
    expect(texts('h1')).toEqual(['Festival']);
    answer({ ...festival, title: "The member's festival" });
    expect(texts('h1')).toEqual(["The member's festival"]);
  });

  it('counts as one view, however often the package arrives', () => {
    const { actions, store, texts } = open({});
    const again = { ...festival, title: 'Festival 2' };
    // A second arrival changes the title, yet the page reports only the first package it gets as
    // opened.
    store.dispatch({ type: '[Package] Fetch Success', packages: [again] });
    TestBed.tick();
    expect(texts('h1')).toEqual(['Festival 2']);
    expect(actions.filter(({ type }) => type === '[Tracking] Openend Package Info')).toHaveLength(1);
  });
});
