/*
 * Checks the decisions behind a booking: which quota is used, whether a presale has begun, where
 * the lottery leads and how long to wait for a presale. The functions are called directly with
 * small records cast to the full types, and the results are compared as values or actions. All
 * cases share one fixed clock, on which the constants for past and future are based.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActivePreOrder, EventItem, Performance, Quota } from '@app/core/records';
import { toMembershipMap } from '@app/memberships/find-active-subscription';
import type { Booking } from './booking-decision';
import {
  decideOnExclusivePresale,
  decideOnLottery,
  decideOnPresale,
  decideOnQuota,
  presaleDelay,
} from './booking-decision';

const NOW = '2030-05-03T12:00:00Z';
const PAST = '2030-05-03T11:59:00Z';
/**
 * 59 minutes after NOW, and so still within the hour that presaleDelay allows.
 */
const FUTURE = '2030-05-03T12:59:00Z';

beforeEach(() => {
  // Only `Date` is replaced; timers and promises run as usual.
  vi.useFakeTimers({ now: Date.parse(NOW), toFake: ['Date'] });
});

describe('the quota of a promotion', () => {
  // Not open to the customer unless the third argument says so.
  const quota = (id: number, priority: number, eligible = false) => ({ id, priority, eligible }) as Quota;

  // The promotion below names quotas 1, 2 and 3. Quota 9 has the highest priority and is open, but
  // must never be picked. A row without `quotaId` expects that no quota is found and only an
  // action comes back.
  it.each([
    {
      what: 'the best one that is open to the customer',
      quotas: [quota(1, 1, true), quota(2, 5), quota(3, 5), quota(9, 9, true)],
      quotaId: 1,
      action: { type: '[Quota] Check Eligiblity Success', quotaId: 1 },
    },
    {
      what: 'the first of two that are equally good',
      quotas: [quota(1, 1, true), quota(3, 5, true), quota(2, 5, true)],
      quotaId: 3,
      action: { type: '[Quota] Check Eligiblity Success', quotaId: 3 },
    },
    {
      what: 'one with seats, if there is any',
      quotas: [quota(1, 1, true), quota(2, 5, true)],
      soldOut: 2,
      quotaId: 1,
      action: { type: '[Quota] Check Eligiblity Success', quotaId: 1 },
    },
    {
      what: 'the only one, once the customer has its membership',
      quotas: [quota(2, 5), quota(9, 9, true)],
      action: { type: '[Quota] Check Eligiblity', quotaId: 2, fetchQuotas: false },
    },
    {
      what: 'one that the customer chooses among several',
      quotas: [quota(1, 1), quota(3, 5), quota(2, 5)],
      action: {
        type: '[Quota] Show Quota Selection',
        availableQuotas: [quota(3, 5), quota(2, 5), quota(1, 1)],
      },
    },
    {
      what: 'none of the date',
      quotas: [quota(9, 9, true)],
      action: { type: '[Quota] Show Quota Selection', availableQuotas: [] },
    },
  ])('is $what', ({ quotas, soldOut, quotaId, action }) => {
    // Where a row names no sold-out quota, this entry has no id and fits none of the candidates.
    // With quota 2 sold out, the choice falls to quota 1 in spite of its lower priority.
    const quotaSeatStates = [{ quotaId: soldOut, seatState: 'FULL' }];
    const booking: Booking = {
      eventId: 5,
      performance: { id: '7', seatState: 'LOW', quotaSeatStates } as Performance,
      promotion: { id: 1, quotaIds: [1, 2, 3] },
    };
    const decision = decideOnQuota(booking, quotas);
    expect(decision.quota?.id).toBe(quotaId);
    // Further fields of the action, such as `quotas`, are ignored, but a list has to match in
    // length and order. So the selection is also checked for its sorting: 3 and 2 share priority 5
    // and keep their order, then comes 1.
    expect(decision.action).toMatchObject({ eventId: 5, performanceId: '7', ...action });
  });
});

// A general start that is missing or past settles it, whatever the members' dates say. An empty
// record of special starts counts as no presale for members.
it.each([
  { performance: {}, presale: 'started' },
  { performance: { presalesStart: PAST, specialPresaleStarts: { 1: PAST } }, presale: 'started' },
  { performance: { presalesStart: FUTURE, specialPresaleStarts: {} }, presale: 'ahead' },
  { performance: { presalesStart: FUTURE, specialPresaleStarts: { 1: FUTURE } }, presale: 'for-members' },
])('the presale of $performance is "$presale"', ({ performance, presale }) => {
  expect(decideOnPresale(performance as Performance)).toBe(presale);
});

it.each([
  { held: [], access: 'no-member' },
  { held: [3], access: 'no-member' },
  { held: [1], access: 'ahead' },
  { held: [2], access: 'started' },
  { held: [1, 2], access: 'started' },
])('the presale for the members of $held is "$access"', ({ held, access }) => {
  // Membership 3 has a start in the past, but is not among the subscriptions that give access, so
  // holding it means 'no-member'. With 1 and 2 held, the start of 2 has passed, and one such
  // membership is enough.
  const performance = {
    specialPresaleStarts: { 1: FUTURE, 2: PAST, 3: PAST },
    specialPresaleStartSubscriptions: [1, 2].map((id) => ({ id, label: '' })),
  } as unknown as Performance;
  const memberships = toMembershipMap(
    held.map((id) => ({ id, label: '', subscriptionMembership: { subscriptionState: 'ACTIVE' } })),
  );
  expect(decideOnExclusivePresale(performance, memberships)).toBe(access);
});

describe('the lottery', () => {
  const decide = (performance: Partial<Performance>) => {
    // The spread comes after the id, so a case can replace it and make the lookup of date 7 fail.
    const event = { id: 5, relevantPerformances: [{ id: '7', ...performance }] } as EventItem;
    // Stands in for the translations: every key has a text except those that end in UNHEARD_OF.
    return decideOnLottery(event, '7', 'search', (key, other) => (key.endsWith('UNHEARD_OF') ? other : key));
  };

  it.each<[string, ActivePreOrder | undefined, string]>([
    ['no entry', undefined, 'lottery/select-tickets/5/7'],
    ['a drawn entry', { id: 3, status: 'WAITING_FOR_USER' }, 'lottery/cart/3'],
    ['a new entry', { id: 3, status: 'NEW' }, 'lottery/confirmation/3'],
    ['an entry in progress', { id: 3, status: 'IN_PROGRESS' }, 'lottery/confirmation/3'],
    [
      'tickets',
      { id: 3, status: 'COMPLETED', order: { orderItems: [{ id: 8 }, { id: 9 }] } },
      'app/search/ticket-details/8',
    ],
    ['tickets of another order', { id: 3, status: 'COMPLETED' }, 'app/order-overview'],
    ['a lost entry, but may enter again', { id: 3, status: 'NOT_EXECUTABLE' }, 'lottery/select-tickets/5/7'],
  ])('leads a customer with %s on', (_, activePreOrder, page) => {
    // Entering is still possible in every row, which is why the lost entry leads to a new choice
    // of tickets. The same status with entering closed is covered by the next test.
    const action = decide({
      activePreOrder,
      preOrderAvailableForCustomer: true,
      preOrderProcessingDate: FUTURE,
    });
    // Only the path is compared, not the query parameters that go with the confirmation page.
    expect((action as unknown as { commands: string[] }).commands.join('/')).toBe(page);
  });

  it('says why the customer cannot take part', () => {
    const told = (action: unknown) => (action as { options: { message: string } }).options.message;
    const texts = 'booking-options.alert.lottery.message';
    const activePreOrder = { id: 3, status: 'NOT_EXECUTABLE' } as const;
    const closed = { preOrderAvailableForCustomer: true, preOrderProcessingDate: PAST };
    // A lost entry is reported as ended both when the customer can't enter and when the processing
    // date has passed, even though `preOrderAvailableForCustomer` is still set.
    for (const performance of [{}, closed]) {
      expect(told(decide({ activePreOrder, ...performance }))).toBe('lottery-ticket-list.lottery-ended');
    }
    expect(told(decide({ preOrderNotAvailableError: 'UNAUTHORIZED' }))).toBe(`${texts}.UNAUTHORIZED`);
    expect(told(decide({ preOrderNotAvailableError: 'UNHEARD_OF' }))).toBe(`${texts}.undefined`);
    expect(told(decide({}))).toBe(`${texts}.undefined`);
    // Date 7 isn't in the event here, so being allowed to enter doesn't help, and the general text
    // is shown.
    expect(told(decide({ id: '8', preOrderAvailableForCustomer: true }))).toBe(`${texts}.undefined`);
  });
});

// Both ends are exclusive: a start exactly an hour away gives no delay. 12:59 is 3,540,000 ms
// away, and 100 ms are added. A missing start parses to NaN, which fails both comparisons.
it.each([
  [undefined, undefined],
  [PAST, undefined],
  ['2030-05-03T12:59:00Z', 59 * 60_000 + 100],
  ['2030-05-03T13:00:00Z', undefined],
])('waits for a presale from %s for %s ms', (presalesStart, delay) => {
  expect(presaleDelay({ presalesStart } as Performance)).toBe(delay);
});
