/*
 * Runs validateReservation over a table of reservations and compares what it reports for each
 * seat. The lookup of promotions and the translation are handed in as plain functions, so that
 * neither a store nor the app is needed. Before the comparison the errors are boiled down to short
 * texts under the keys they were reported with.
 */
import { List } from 'immutable';
import { expect, it } from 'vitest';
import type { AssignedUser, PerformanceReservation, Promotion, SeatReservation } from '@app/core/records';
import { validateReservation } from './validate-reservation';

/**
 * Both flags have to be like this for a contact to be asked for; two cases below turn one of them
 * around each.
 */
const perTicket = { perTicket: true, optional: false };
const companions = { id: 5, checksAssignedUser: true, subscriptionIds: [30, 31] } as Promotion;

/**
 * The ids count from 1, so A is 1 and B is 2. A seat with promotionId 1 thus meets the demand for
 * A, and one with 9 meets none.
 */
const promotions = (...labels: string[]) =>
  labels.map((promotionLabel, index) => ({ id: index + 1, promotionLabel }));
const person = (fields?: object) => ({ userEmail: 'ben@example.test', ...fields }) as AssignedUser;
/**
 * Has given consent, unlike a bare person. Without arguments the list of subscriptions is empty,
 * and such a person passes.
 */
const member = (...memberships: [id: number, label: string, subscriptionState: string][]) =>
  person({
    hasPermission: true,
    subscriptions: memberships.map(([id, label, subscriptionState]) => ({
      id,
      label,
      subscriptionMembership: { subscriptionState },
    })),
  });

// Each row holds what is asked for, the fields of the reservation, its seats and the expected
// texts. A seat gets one message, and a companion outweighs a contact, which outweighs a
// promotion. In the case of the membership, 30 is pending and 8 is active but not among 30 and 31,
// so neither counts.
it.each<[string, object, Partial<SeatReservation>[], Record<string, string>]>([
  ['nothing is asked for', {}, [{}], {}],
  ['a promotion', { requiredPromotions: promotions('A') }, [{}, { promotionId: 1 }], { 0: 'singular A' }],
  [
    'one of two',
    { requiredPromotions: promotions('A', 'B') },
    [{ promotionId: 9 }],
    { 0: 'plural A oder B' },
  ],
  ['one of three', { requiredPromotions: promotions('A', 'B', 'C') }, [{}], { 0: 'plural A, B oder C' }],
  [
    'a contact, which weighs more than the promotion',
    { requiredPromotions: promotions('A'), contactForm: perTicket },
    [{ contact: {} }, {}],
    { 0: 'singular A', 1: 'contact.missing', toast: '1' },
  ],
  ['a contact that may be refused', { contactForm: { ...perTicket, optional: true } }, [{}], {}],
  ['a contact for the whole order', { contactForm: { perTicket: false, optional: false } }, [{}], {}],
  [
    'a companion, which weighs more than the contact',
    { contactForm: perTicket },
    [{ promotionId: 5 }],
    { 0: 'assigneduser.missing', toast: '0' },
  ],
  [
    "the companion's consent",
    {},
    [{ promotionId: 5, assignedUser: person() }],
    { 0: 'permission.missing', toast: '0' },
  ],
  [
    'an active membership',
    {},
    [{ promotionId: 5, assignedUser: member([30, 'Club', 'PENDING'], [8, 'Friends', 'ACTIVE']) }],
    { 0: 'subscription.missing Club oder Friends', toast: '0' },
  ],
  ['one that is there', {}, [{ promotionId: 5, assignedUser: member([31, 'Club', 'ACTIVE']) }], {}],
  ['a person without memberships', {}, [{ promotionId: 5, assignedUser: member() }], {}],
  ['no gap seat', { contactForm: perTicket }, [{ gapSeat: true, promotionId: 5 }], {}],
])('asks for %s', (_what, rules, seats, expected) => {
  const reservation = {
    ...rules,
    seatReservations: List(seats.map((seat, index) => ({ externalId: String(index), ...seat }))),
  } as PerformanceReservation;

  // The translation keeps the end of the key and appends the parameters: a key ending in
  // .validation.required-promotion.missing.singular with the parameter A becomes "singular A".
  const errors = validateReservation(
    reservation,
    ({ promotionId }) => (promotionId === companions.id ? companions : undefined),
    (key, params = {}) =>
      key === 'generic.labels.or'
        ? 'oder'
        : [
            key.replace(/^.*\.validation\.(required-promotion\.missing\.)?/, ''),
            ...Object.values(params),
          ].join(' '),
  );

  // An error with a highlight is told by its message. The toast has none and is told by the seat
  // it points to, such as 1 when the second seat lacks its contact.
  const told = errors.map(({ errorMessage, seatId, highlight }) => (highlight ? errorMessage : seatId));
  expect(told.toObject()).toEqual(expected);
});
