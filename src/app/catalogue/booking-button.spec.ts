/*
 * Builds small event fixtures and compares the complete label objects that come back for them. The
 * helper labels() starts from an event and a date that can be booked, so a case names only what
 * departs from that. One table covers the order of the rules, another the early presale, and
 * single tests cover the hidden seat alert and a customer with two memberships. Clock and locale
 * are fixed before each test, because the expected texts contain formatted dates and the rules
 * compare with the current time.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type {
  AdditionalEventInfo,
  BasicEventInfo,
  BookingButtonLabels,
  EventItem,
  Performance,
  SubscriptionMembershipState,
  UserSubscription,
} from '@app/core/records';
import type { BookingButtonRequest } from './booking-button';
import { getBookingButtonLabels, getUserSpecificSpecialPresaleDate } from './booking-button';

/**
 * These instants are named from the faked present, 2030-05-02T10:00:00Z: one day before it, then
 * one, two and seven days after. Moving that clock means moving them too.
 */
const YESTERDAY = '2030-05-01T10:00:00Z';
const TOMORROW = '2030-05-03T10:00:00Z';
const IN_TWO_DAYS = '2030-05-04T10:00:00Z';
const NEXT_WEEK = '2030-05-09T10:00:00Z';

/**
 * Junior has no ctaLabel and Circle has one, which is what separates the general "get access" text
 * from a membership's own invitation.
 */
const JUNIOR = { id: 1, label: 'Junior' };
const CIRCLE = { id: 2, label: 'Circle', ctaLabel: 'Join the circle' };

interface Case {
  /**
   * Whatever a case leaves out keeps its default. Without `date` no performance is chosen, while
   * `date: {}` means a chosen one with default values. Without `customer` the visitor is signed
   * out, while 'none' means signed in without a membership.
   */
  info?: Partial<BasicEventInfo>;
  more?: AdditionalEventInfo;
  date?: Partial<Performance>;
  /** A signed-in customer, with the state of their membership "Junior". */
  customer?: SubscriptionMembershipState | 'none';
  bookingButtonLabel?: string | null;
}

function labels({ info, more, date, customer, bookingButtonLabel }: Case, hideSeatAlert?: boolean) {
  // The cast lets the fixture carry just the fields that the rules read.
  const eventItem = {
    id: 1,
    basicEventInfo: { eventState: 'ACTIVE', seatState: 'ENOUGH', ...info },
    additionalEventInfo: more,
  } as EventItem;
  // Both 'none' and a missing customer leave subscriptionMembership out. The map below still lists
  // Junior under id 1, so a subscription that is merely listed must not count as held.
  const membership =
    customer && customer !== 'none' ? { subscriptionMembership: { subscriptionState: customer } } : {};
  // `date && …` passes undefined on, which keeps "no date chosen" apart from a date with default
  // values: next week, few seats left, state OK.
  const request: BookingButtonRequest = {
    eventItem,
    performance: date && { id: '7', date: NEXT_WEEK, seatState: 'LOW', performanceState: 'OK', ...date },
    authenticated: !!customer,
    userSubscriptions: new Map<number, UserSubscription>([[1, { ...JUNIOR, ...membership }]]),
    overrideLabels: { bookingButtonLabel },
  };
  return getBookingButtonLabels(request, { hideSeatAlert });
}

/**
 * The params key is added only when params are given. An empty object still counts as given, and
 * toEqual tells `{}` from a missing key, so the cases must say which of the two they expect.
 */
const button = (primaryLabel: string, params?: Record<string, string>): BookingButtonLabels => ({
  primaryLabel,
  ...(params && { primaryLabelTranslateParams: params }),
  disabled: false,
});
const dead = (primaryLabel: string): BookingButtonLabels => ({ primaryLabel, disabled: true });

describe('the booking button', () => {
  // Only Date is faked, so real timers keep running. The stubbed locale is the one in which
  // shortDate() writes the expected texts.
  beforeEach(() => {
    vi.stubGlobal('__localeId__', 'en-GB');
    vi.useFakeTimers({ now: Date.parse('2030-05-02T10:00:00Z'), toFake: ['Date'] });
  });
  // Globals and clock are shared state, so they are put back even after a failed test.
  afterEach(() => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  // The link is considered only for an event that is not purchasable, hence both fields together.
  const external = { purchasable: false, externalLink: 'https://example.org' };
  const junior = { requiredSubscriptionOptionRests: [{ subscription: JUNIOR }] };
  const circle = { requiredSubscriptionOptionRests: [{ subscription: CIRCLE }] };
  // Junior comes second here, so the member's case also shows that the search goes beyond the
  // first entry.
  const either = { requiredSubscriptionOptionRests: [{ subscription: CIRCLE }, { subscription: JUNIOR }] };
  const noCtaLabel = { requiredSubscriptionOptionRests: [{ subscription: { ...CIRCLE, ctaLabel: '' } }] };

  // Rows that combine two states pin the order of the rules. An event both past and full must read
  // as past, and a full date whose presale has ended must read as sold out. The Kathmandu row
  // crosses midnight: 19:30 UTC plus 5:45 hours is 01:15 on the next day, 4 May.
  it.each<[string, Case, BookingButtonLabels]>([
    ['a date on sale', { date: {} }, button('button.book')],
    ['no date chosen', {}, button('button.book')],
    ['a page with its own words', { bookingButtonLabel: 'button.select-date' }, button('button.select-date')],
    ['sold elsewhere', { more: external }, button('performance.not-bookable.external')],
    [
      'sold elsewhere, with a label, and past',
      { more: { ...external, externalLinkLabel: 'To the festival' }, info: { eventState: 'PAST' } },
      button('To the festival'),
    ],
    ['not sold by itself', { more: { purchasable: false } }, button('button.book')],
    [
      'past and sold out',
      { info: { eventState: 'PAST', seatState: 'FULL' }, date: {} },
      dead('performance.not-bookable.event-past'),
    ],
    [
      'sold out, though the chosen date has seats',
      { more: { purchasable: true }, info: { seatState: 'FULL' }, date: {} },
      button('performance.not-bookable.event-sold-out-alert'),
    ],
    [
      'a sold-out date',
      { date: { seatState: 'FULL', presalesEnd: YESTERDAY } },
      dead('performance.not-bookable.performance-sold-out'),
    ],
    [
      'a presale that has ended',
      { date: { presalesEnd: YESTERDAY, presalesStart: TOMORROW } },
      dead('performance.not-bookable.long'),
    ],
    ['a cancelled date', { date: { performanceState: 'CANCELED' } }, dead('performance.not-bookable.long')],
    [
      'a presale ahead, also for those who need a membership',
      { date: { ...junior, presalesStart: TOMORROW } },
      button('performance.not-bookable.presale-in-future', { date: shortDate(TOMORROW) }),
    ],
    [
      'a presale ahead, in another time zone',
      { info: { timeZoneId: 'Asia/Kathmandu' }, date: { presalesStart: '2099-05-03T19:30:00Z' } },
      button('performance.not-bookable.presale-in-future', { date: '04 May, 01:15 GMT+5:45' }),
    ],
    [
      'a date whose other parts are null',
      {
        date: {
          presalesStart: TOMORROW,
          ...({
            presalesEnd: null,
            specialPresaleStarts: null,
            requiredSubscriptionOptionRests: null,
          } as object),
        },
      },
      button('performance.not-bookable.presale-in-future', { date: shortDate(TOMORROW) }),
    ],
    ['members only, signed out', { date: junior }, button('button.login')],
    ['members only, to a member', { date: either, customer: 'ACTIVE' }, button('button.book')],
    [
      'members only, to a former member',
      { date: junior, customer: 'INACTIVE' },
      button('button.get-access', { subscription: 'Junior' }),
    ],
    ['members only, with an invitation', { date: circle, customer: 'none' }, button('Join the circle', {})],
    [
      'members only, with an empty invitation',
      { date: noCtaLabel, customer: 'none' },
      button('button.get-access', { subscription: 'Circle' }),
    ],
    ['for members of this or that', { date: either, customer: 'PENDING' }, button('button.get-access', {})],
  ])('%s', (_, request, expected) => {
    expect(labels(request)).toEqual(expected);
  });

  it('offers no alert where the edition has none', () => {
    // The same full event gives a button that can be tapped when hideSeatAlert is left out, so
    // this pins the effect of the flag alone.
    expect(labels({ info: { seatState: 'FULL' } }, true)).toEqual(
      dead('performance.not-bookable.event-sold-out'),
    );
  });

  // Junior (1) starts in two days, Circle (2) tomorrow. An active Junior member is told the later
  // date, because it is their own; visitors and former members hold nothing and get the earliest
  // of all, tomorrow.
  it.each<[string, Case['customer'], Performance['specialPresaleStarts'], string, string]>([
    ['a visitor', undefined, { 1: IN_TWO_DAYS, 2: TOMORROW }, 'specialpresale', TOMORROW],
    ['a member', 'ACTIVE', { 1: IN_TWO_DAYS, 2: TOMORROW }, 'specialpresale', IN_TWO_DAYS],
    ['a former member', 'INACTIVE', { 1: IN_TWO_DAYS, 2: TOMORROW }, 'specialpresale', TOMORROW],
    ['anybody, once it has begun', undefined, { 2: YESTERDAY }, 'specialpresale-started', YESTERDAY],
  ])('tells %s of the early presale', (_, customer, specialPresaleStarts, text, start) => {
    // The general presale has to lie ahead, since the labels for the early presale are reached
    // only in that case.
    const date = {
      presalesStart: NEXT_WEEK,
      specialPresaleStarts,
      specialPresaleStartSubscriptions: [CIRCLE, JUNIOR],
    };
    // The two dates differ in format: the early start has a month in digits, the general one a
    // short month name.
    expect(labels({ date, customer })).toEqual({
      primaryLabel: `performance.bookable.${text}`,
      primaryLabelTranslateParams: { date: shortDate(start, '2-digit') },
      secondaryLabel: 'performance.bookable.generalpresale',
      secondaryLabelTranslateParams: { date: shortDate(NEXT_WEEK) },
      disabled: false,
    });
  });

  it('tells whoever holds two memberships of the earlier start', () => {
    const active = { subscriptionMembership: { subscriptionState: 'ACTIVE' } } as Partial<UserSubscription>;
    // Patrons began yesterday, the earliest start of all, but is not held. Of the two that are
    // held, tomorrow comes before the day after, so a result of yesterday would mean that the
    // filter by membership was lost.
    const start = getUserSpecificSpecialPresaleDate(
      {
        specialPresaleStarts: { 1: IN_TWO_DAYS, 2: TOMORROW, 3: YESTERDAY },
        specialPresaleStartSubscriptions: [JUNIOR, CIRCLE, { id: 3, label: 'Patrons' }],
      } as unknown as Performance,
      true,
      new Map([JUNIOR, CIRCLE].map((held) => [held.id, { ...held, ...active }])),
    );
    expect(start).toBe(TOMORROW);
  });
});

/**
 * Formats in the time zone of the machine that runs the tests, so it suits only events without a
 * timeZoneId. The case with a zone spells its text out instead.
 */
function shortDate(date: string, month: 'short' | '2-digit' = 'short'): string {
  return new Date(date).toLocaleString('en-GB', {
    month,
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
  });
}
