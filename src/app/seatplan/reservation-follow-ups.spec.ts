/*
 * Checks which step the app takes by itself after an answer of the back end, and which actions go
 * with it. Small builders make reservations with just the fields that the decision reads. One
 * table covers single decisions; a second feeds each follow-up back in as the next answer, until
 * nothing is left to send, and compares the whole sequence. The last tests cover the flag for
 * alternatives, the number of tickets under a gap rule, and the clean-up of promotions.
 */
import { List } from 'immutable';
import { describe, expect, it } from 'vitest';
import type { PerformanceReservation, PerformanceReservationState, Promotion } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PromotionActions } from '@app/store/prices/promotion.actions';
import type { FollowUp } from './reservation-follow-ups';
import { followUpOf, restoreNumber, updatePromotions } from './reservation-follow-ups';

const reservation = (fields: object = {}, ...seats: object[]) =>
  // The back end names the performance by a number.
  ({
    eventId: 1,
    performanceId: 12,
    ...fields,
    seatReservations: List(seats),
  }) as unknown as PerformanceReservation;
/**
 * `others` comes last, so that a case can add a previous reservation or replace the empty list of
 * alternatives.
 */
const state = (selected: PerformanceReservation, others: Partial<PerformanceReservationState> = {}) => ({
  selected,
  alternatives: List<PerformanceReservation>(),
  ...others,
});

const previous = reservation();
const alternatives = List([reservation({ promotionId: 5 }), reservation({ promotionId: 6 })]);
const regular = { priceRuleGroupId: 1, defaultPriceRuleGroupId: 1 };
/**
 * Group 2 differs from the default group 1, so the seat counts as a discount that the user has
 * picked, and no alternative may replace it.
 */
const reduced = { priceRuleGroupId: 2, defaultPriceRuleGroupId: 1 };
/**
 * Regular price group, but with promotion 80. The offer in `cheaper` has 69 for seat A1, so taking
 * it would lose the 80, and the answer is accepted as it is.
 */
const named = { ...regular, externalId: 'A1', promotionId: 80 };
/**
 * Has the same promotion 69 for A1 as the offer in `cheaper`, so it doesn't count as a discount
 * that would be lost, and the offer can be taken for A1 and A2 together.
 */
const forThree = { ...regular, externalId: 'A1', promotionId: 69 };
const cheaper = List([reservation({}, forThree, { ...forThree, externalId: 'A2' })]);
/**
 * Serves as fields of a reservation and as a seat. As a seat it has no promotion to give up, so
 * another price changes nothing, and the previous reservation is what remains.
 */
const refused = { applicabilityFailReasons: ['INSUFFICIENT_REQUIRED_SEATS'] };
const withoutCode = { applicabilityFailReasons: ['EMPTY_PROMOTION_CODE'] };

// The fourth entry is the reservation that should be sent or accepted; without it, the selected
// one of the answer is expected. Several rows carry both a previous reservation and alternatives
// to fix the precedence: an emptied code comes first, then a refusal, and cheaper offers last.
it.each<[string, PerformanceReservationState, FollowUp['kind'] | undefined, PerformanceReservation?]>([
  ['accepted seats', state(reservation({}, regular)), 'accept'],
  ['an emptied code', state(reservation(withoutCode), { previous, alternatives }), 'repeat'],
  ['a refused reservation', state(reservation(refused), { previous }), 'return to previous', previous],
  [
    'a refused seat',
    state(reservation({}, regular, refused), { previous, alternatives }),
    'return to previous',
    previous,
  ],
  ['a refusal from the start', state(reservation({}, refused)), undefined],
  [
    'a cheaper version',
    state(reservation({}, regular), { previous, alternatives }),
    'take alternative',
    alternatives.first(),
  ],
  [
    'a discount that the user has picked',
    state(reservation({}, regular, reduced), { alternatives }),
    'accept',
  ],
  ['a promotion at the regular price', state(reservation({}, named), { alternatives: cheaper }), 'accept'],
  [
    'another seat beside those of an earlier offer',
    state(reservation({}, forThree, { ...regular, externalId: 'A2' }), { alternatives: cheaper }),
    'take alternative',
    cheaper.first(),
  ],
  ['a promotion', state(reservation({ promotionId: 9 }, regular), { alternatives }), 'accept'],
])('after %s', (_what, answer, kind, next = answer.selected) => {
  expect(followUpOf(answer, { checkForAlternatives: true })).toEqual(kind && { kind, reservation: next });
});

describe('when discounts are refused', () => {
  // `null` is for a promotion that the answer has taken away, and undefined for a seat that had
  // none. Without a reason the key is left out altogether, so the seat isn't refused.
  const seat = (externalId: string, promotionId?: number | null, reason?: string) => ({
    ...regular,
    externalId,
    promotionId,
    ...(reason && { applicabilityFailReasons: [reason] }),
  });
  /** What the app sends, one answer after the other, while the back end refuses all discounts that are left. */
  function retreat(before: object[] | undefined, now: ReturnType<typeof seat>[], simulate = true): string[] {
    // An empty `before` still gives a previous reservation, one without seats. Undefined gives
    // none, and then no seats can be left out and there is nothing to return to.
    const previous = before && reservation({}, ...before);
    const sent: FollowUp[] = [];
    let selected = reservation({}, ...now);
    // Comes to an end because `followUpOf` skips the kinds that were sent already, so each round
    // uses up one of them.
    for (;;) {
      const kinds = sent.map(({ kind }) => kind);
      const next = followUpOf(state(selected, { previous }), { checkForAlternatives: true, simulate }, kinds);
      if (!next || next.kind === 'accept') break;
      sent.push(next);
      // What was sent serves as the next answer, and a seat whose price didn't change keeps its
      // refusal. With A5 and B5 refused and a former A5, the first round sends `A5 B`, as A has
      // its former price already. The second finds only A refused and sends `A B`. The third finds
      // no refusal, and "accept" ends the loop.
      selected = next.reservation;
    }
    // Writes each reservation as one string: A with promotion 4 beside B without one gives `A4 B`.
    return sent.map(({ reservation: { seatReservations } }) =>
      seatReservations.map(({ externalId, promotionId }) => externalId + (promotionId ?? '')).join(' '),
    );
  }

  // Rows without `simulate` run with the default `true`, as while seats are being chosen. Only
  // then can a seat wait for more tickets or a new seat be left out.
  it.each([
    {
      what: 'keeps a seat that is new',
      before: [seat('A')],
      now: [seat('A', 5, 'NO_TICKETS'), seat('B')],
      sent: ['A B'],
    },
    {
      what: 'leaves out a seat that was given back',
      before: [seat('A'), seat('B')],
      now: [seat('A', 5, 'NO_TICKETS')],
      sent: ['A'],
    },
    {
      what: 'keeps the seats of a cart that was opened anew',
      before: undefined,
      now: [seat('A', 5, 'NO_TICKETS'), seat('B')],
      sent: ['A B'],
    },
    {
      what: 'returns to the former discount',
      before: [seat('A', 4)],
      now: [seat('A', 5, 'NO_TICKETS'), seat('B', 5, 'NO_TICKETS')],
      sent: ['A4 B'],
    },
    {
      what: 'gives up the newest discount first, and the seats last',
      before: [seat('A', 5)],
      now: [seat('A', 5, 'TOO_MANY'), seat('B', 5, 'TOO_MANY')],
      sent: ['A5 B', 'A B'],
    },
    {
      what: 'takes back a seat that is refused at any price',
      before: [seat('A')],
      now: [seat('A'), seat('B', null, 'INSUFFICIENT_REQUIRED_SEATS'), seat('C')],
      sent: ['A C'],
    },
    {
      what: 'keeps all seats when the answer has taken the discount away, after one was given back',
      before: [seat('A'), seat('B')],
      now: [seat('A', null, 'NO_TICKETS')],
      sent: ['A'],
    },
    {
      what: 'keeps all seats when the answer has taken the discounts away, one of them from a new seat',
      before: [seat('A')],
      now: [seat('A', null, 'NO_TICKETS'), seat('B', null, 'NO_TICKETS')],
      sent: ['A B'],
    },
    {
      what: 'keeps the first seat when the answer has taken its discount away',
      before: [],
      now: [seat('A', null, 'TOO_FEW_TICKETS')],
      sent: ['A'],
    },
    { what: 'waits for company', before: [], now: [seat('A', 5, 'TOO_FEW_TICKETS')], sent: [] },
    {
      what: 'expects none once the seats are reserved',
      before: [],
      now: [seat('A', 5, 'TOO_FEW_TICKETS')],
      simulate: false,
      sent: ['A'],
    },
    {
      what: 'nor after company has left',
      before: [seat('A', 5), seat('B', 5)],
      now: [seat('A', 5, 'TOO_FEW_TICKETS')],
      sent: ['A'],
    },
  ])('$what', ({ before, now, simulate, sent }) => {
    expect(retreat(before, now, simulate)).toEqual(sent);
  });

  it('takes back the person whom a ticket may not be for, and keeps its discount', () => {
    // Both have promotion 5, so the assigned user is the only difference that lets the former seat
    // replace this one.
    const [alone, named] = [seat('A', 5), { ...seat('A', 5, 'NO'), assignedUser: { userEmail: 'a@b.test' } }];
    const answer = state(reservation({}, named), { previous: reservation({}, alone) });
    expect(
      followUpOf(answer, { checkForAlternatives: false })?.reservation.seatReservations.toArray(),
    ).toEqual([alone]);
  });
});

it('takes nothing cheaper unless it may', () => {
  // Nothing is refused and the seat has its regular price, so the flag alone keeps the first
  // alternative from being taken.
  expect(
    followUpOf(state(reservation({}, regular), { alternatives }), { checkForAlternatives: false })?.kind,
  ).toBe('accept');
});

it('counts the tickets of the seats that come back under a gap rule', () => {
  // The third seat is a gap seat and isn't counted, hence the 2 in the expected action.
  const seats = [regular, regular, { ...regular, gapSeat: true }];
  const number = CartActions.updateNumberOfTickets({ performanceId: '12', set: 2 });
  // An empty configuration is enough, as only its presence is looked at.
  const before = reservation({ seatGapConfiguration: {} }, ...seats);
  expect(restoreNumber({ kind: 'return to previous', reservation: before }, '12')).toEqual([number]);
  expect(restoreNumber({ kind: 'accept', reservation: before }, '12')).toEqual([]);
  expect(restoreNumber({ kind: 'return to previous', reservation: previous }, '12')).toEqual([]);
});

it('forgets promotions that are over, and asks for new and hidden ones', () => {
  // The first argument is the reservation itself, the others are its seats. Seats are looked at
  // before the reservation, so the removal of 2 precedes that of 1. Promotion 2 is over and isn't
  // fetched although an alternative has it, 3 is known but hidden and is fetched, and 4 occurs
  // twice but is asked for once. The seat with `null` is skipped despite its reason.
  const answer = state(
    reservation(
      { promotionId: 1, applicabilityFailReasons: ['TOO_MANY_PERFORMANCE_EXECUTIONS'] },
      { promotionId: 2, applicabilityFailReasons: ['PROMOTION_NOT_ACTIVE'] },
      { promotionId: 3, promotionPosition: 'PosHide' },
      { promotionId: null, applicabilityFailReasons: ['PROMOTION_NOT_ACTIVE'] },
    ),
    { alternatives: List([reservation({ promotionId: 4 }, { promotionId: 2 }, { promotionId: 4 })]) },
  );
  const known = [{ id: 1 }, { id: 3 }] as Promotion[];
  const ids = { eventId: 1, performanceId: '12' };
  expect(updatePromotions(answer, known, [])).toEqual([
    EventsActions.removePromotionAndTriplets({ promotionId: 2, eventId: 1 }),
    EventsActions.removePerformancePromotionEventTriplet({ promotionId: 1, ...ids }),
    PromotionActions.fetch({ ...ids, promotionIds: [3, 4] }),
  ]);
});
