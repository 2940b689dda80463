/*
 * Tests the rules that turn a membership into status lines, a sign-up button and the decision for
 * whom the sign-up is. Entries come from two helpers: one builds a mere offer, the other a
 * membership that the user holds, with the derived fields of the view model. A large table checks
 * lines and button together, and smaller tests cover the date format and the sign-up for somebody
 * else.
 */
import { describe, expect, it } from 'vitest';
import type { Subscription, SubscriptionMembership } from '@app/core/records';
import { subscriptionViewModel } from '@app/core/records';
import type { MembershipEntry } from './membership-entry';
import { addExternalUser, signUpLabel, statusLines } from './membership-entry';

/**
 * Passed to statusLines as the current moment, so its comparison with validUntil doesn't depend on
 * the clock.
 */
const NOW = Date.parse('2025-06-15T12:00:00Z');
/**
 * isRenewable is given only the membership and no moment. With one date before NOW and the other
 * almost 75 years after it, the expected results hold under the real clock as well.
 */
const PAST = '2025-05-31T12:00:00Z';
const FUTURE = '2100-05-31T12:00:00Z';

const VALID = 'finished-order.subscription.validity';
const UNTIL = 'subscription.signup.renewable-to.not-valid';
const POSSIBLE = 'subscription.signup.renewable-to.generic';
const RENEW = 'subscription.signup.renew.cta';
const FRIEND = 'subscription.signup.register.other';
const SELF = 'subscription.signup.register.self';
/**
 * statusLines appends the raw subscriptionState to the same prefix, so state('ACTIVE') stands for
 * user.discounts.state.ACTIVE.
 */
const state = (name: string) => `user.discounts.state.${name}`;

/**
 * Holds no subscriptionMembership, which makes statusLines return an empty list. The given fields
 * are spread last and so replace the defaults.
 */
const offer = (fields: Partial<Subscription> = {}): MembershipEntry => ({
  id: 1,
  label: 'Under 27',
  activationPossible: true,
  ...fields,
});
/**
 * The view model adds what an offer lacks, such as membershipIsActive and canTryAgain. Lines and
 * button depend on these, so a plain object with a membership wouldn't do.
 */
const held = (subscriptionMembership: SubscriptionMembership, fields?: Partial<Subscription>) =>
  subscriptionViewModel({ ...offer(fields), subscriptionMembership });

// Neighbouring rows show where the rules part. ACTIVE with validUntil in the past still gives the
// validity line if the membership isn't renewable, as the date is compared with now only for
// renewable ones. With renewable set, the same date gives the state line and the renewal text
// instead.
describe('a membership in the profile', () => {
  it.each<{ is: string; entry: MembershipEntry; lines: string[]; button?: string }>([
    { is: 'on offer', entry: offer(), lines: [], button: SELF },
    { is: 'not on offer', entry: offer({ activationPossible: false }), lines: [] },
    {
      is: 'valid',
      entry: held({ subscriptionState: 'ACTIVE', validUntil: FUTURE }),
      lines: [VALID],
    },
    {
      is: 'active beyond its date',
      entry: held({ subscriptionState: 'ACTIVE', validUntil: PAST }, { signUpOthers: true }),
      lines: [VALID],
      button: FRIEND,
    },
    {
      is: 'active, and sold through an event',
      entry: held(
        { subscriptionState: 'ACTIVE' },
        {
          signUpOthers: true,
          signUpType: 'PURCHASEABLE_THROUGH_EVENT',
          purchaseableThroughEventId: 3,
        },
      ),
      lines: [state('ACTIVE')],
    },
    { is: 'active without a date', entry: held({ subscriptionState: 'ACTIVE' }), lines: [state('ACTIVE')] },
    {
      is: 'valid and renewable',
      entry: held({ subscriptionState: 'ACTIVE', renewable: true, validUntil: FUTURE }),
      lines: [VALID],
      button: RENEW,
    },
    {
      is: 'renewable beyond its date',
      entry: held({ subscriptionState: 'ACTIVE', renewable: true, validUntil: PAST }),
      lines: [state('ACTIVE'), POSSIBLE],
      button: RENEW,
    },
    {
      is: 'renewable for some time',
      entry: held({ subscriptionState: 'INACTIVE', renewable: true, renewableTo: FUTURE }),
      lines: [state('INACTIVE'), UNTIL],
      button: RENEW,
    },
    {
      is: 'renewable later',
      entry: held({
        subscriptionState: 'ACTIVE',
        renewable: true,
        promoteRenewableFrom: FUTURE,
        validUntil: FUTURE,
      }),
      lines: [VALID],
    },
    {
      is: 'renewable no more',
      entry: held({ subscriptionState: 'INACTIVE', renewable: true, renewableTo: PAST }),
      lines: [state('INACTIVE')],
      button: SELF,
    },
    {
      is: 'over, and renewable no more',
      entry: held({ subscriptionState: 'ACTIVE', renewable: true, renewableTo: PAST, validUntil: PAST }),
      lines: [state('ACTIVE')],
    },
    { is: 'being checked', entry: held({ subscriptionState: 'PENDING' }), lines: [state('PENDING')] },
    {
      is: 'open for another try',
      entry: held({ subscriptionState: 'FAILED' }, { signUpOthers: true }),
      lines: [state('FAILED')],
      button: SELF,
    },
    {
      is: 'out of tries',
      entry: held({ subscriptionState: 'FAILED' }, { signUpOthers: true, requestAmountExhausted: true }),
      lines: [state('FAILED')],
      button: FRIEND,
    },
  ])('$is: $lines, $button', ({ entry, lines, button }) => {
    // Only the keys are compared here; parameters and the way a state is shown have their own test
    // below.
    expect(statusLines(entry, NOW).map(({ text }) => text)).toEqual(lines);
    // A row without a button expects undefined. FAILED gives the label for oneself as long as
    // another try is open; with requestAmountExhausted the member counts as settled, and
    // signUpOthers then gives the label for a friend.
    expect(signUpLabel(entry)).toBe(button);
  });

  it('tells dates with the name of their month, and marks what is active', () => {
    const [validity] = statusLines(held({ subscriptionState: 'ACTIVE', validUntil: FUTURE }), NOW);
    // FUTURE lies in May, and the pattern accepts both the English and the German spelling, so the
    // test holds for either language.
    expect(validity.params?.['days']).toMatch(/Ma[iy]/);
    // Without validUntil there is no validity line, so the first line is the one that carries a
    // state.
    expect(statusLines(held({ subscriptionState: 'ACTIVE' }), NOW)).toMatchObject([{ state: 'active' }]);
  });

  // Active, open for others and without another try: the only entry in the table below that can
  // give true.
  const active = held({ subscriptionState: 'ACTIVE' }, { signUpOthers: true });
  // The first two rows share one entry and differ only in isRenewable, which shows that a renewal
  // goes before signing up a friend. The remaining rows each break one other condition: no
  // membership is held, another try is open, or signUpOthers isn't set.
  it.each([
    { is: 'a member', entry: active, isRenewable: false, others: true },
    { is: 'a member who can renew now', entry: active, isRenewable: true, others: false },
    { is: 'nobody', entry: offer({ signUpOthers: true }), isRenewable: false, others: false },
    {
      is: 'someone who may try again',
      entry: held({ subscriptionState: 'FAILED' }, { signUpOthers: true }),
      isRenewable: false,
      others: false,
    },
    {
      is: 'a member who may not',
      entry: held({ subscriptionState: 'ACTIVE' }),
      isRenewable: false,
      others: false,
    },
  ])('signs up somebody else for $is: $others', ({ entry, isRenewable, others }) => {
    expect(addExternalUser(entry, isRenewable)).toBe(others);
  });
});
