/*
 * Checks the rules of judgeQuotaChoice one by one, with no store and no rendering, as the function
 * only turns a choice into an action. Each row names its rule, the parts of the choice that matter
 * to it and the outcome. An outcome with a type is the expected action itself; one with just a
 * quotaId is shorthand for success, and the test completes it with the ids and quotas.
 */
import { expect, it } from 'vitest';
import type { Quota } from '@app/core/records';
import { QuotaActions } from '@app/store/quota/quota.actions';
import type { ChoiceToJudge } from './quota-eligibility';
import { judgeQuotaChoice } from './quota-eligibility';

const quota = (fields: object) => fields as Quota;
const open = quota({ id: 7, eligible: true });
/**
 * Eligible, and yet tied to a membership: a visitor is refused because the sign-in is checked
 * before eligibility.
 */
const granted = quota({ id: 8, eligible: true, subscription: { id: 3 } });
/**
 * Nothing is required before membership 3, so the user can be led straight to its sign-up.
 */
const refused = quota({ id: 9, eligible: false, subscription: { id: 3, requiredSubscriptions: [] } });
/**
 * Membership 4 needs membership 3 first, so the user gets an explanation in place of the sign-up.
 */
const locked = quota({
  id: 10,
  eligible: false,
  subscription: { id: 4, requiredSubscriptions: [{ id: 3 }] },
});
/**
 * Neither eligible nor tied to a membership, so there is nothing to sign up for, even for a
 * member.
 */
const closed = quota({ id: 11, eligible: false });

const ids = { eventId: 1, performanceId: '12' };
const failed = QuotaActions.checkEligibilityError({ performanceId: '12' });
const member = { authenticated: true };
const decliner = { hasDeclinedLogin: true };

// Quota 5 in the fifth row is not in the list, so the first entry, 7, takes its place. With an
// empty list there is no first entry, and quota 7 in the second row ends as -1.
it.each<[string, Partial<ChoiceToJudge>, object]>([
  ['regular seats are for everybody', { quotas: [refused], quotaId: -1 }, { quotaId: -1 }],
  ['a performance without quotas has regular seats', { quotas: [], quotaId: 7 }, { quotaId: -1 }],
  ['nothing chosen means regular seats', { quotas: [open] }, { quotaId: -1 }],
  ['an open quota asks for no sign-in', { quotas: [refused, open], quotaId: 7 }, { quotaId: 7 }],
  ['a quota that is gone gives way to the first', { quotas: [open, refused], quotaId: 5 }, { quotaId: 7 }],
  ['a member takes what they may', { quotas: [granted], quotaId: 8, ...member }, { quotaId: 8 }],
  ['a visitor gets no quota of a membership', { quotas: [granted], quotaId: 8 }, failed],
  ['nor does who would rather not sign in', { quotas: [refused], quotaId: 9, ...decliner }, failed],
  ['a quota that nobody can sign up for stays closed', { quotas: [closed], quotaId: 11, ...member }, failed],
  [
    'who chose it in the sheet may choose again',
    { quotas: [granted], quotaId: 8, ...decliner, forceQuotaSelection: true },
    QuotaActions.checkEligibilityErrorNotLoggedIn({ ...ids, quotas: [granted] }),
  ],
  [
    'a missing membership can be signed up for',
    { quotas: [refused], quotaId: 9, ...member },
    QuotaActions.checkEligibilityErrorMissingSubscription({
      ...ids,
      quotas: [refused],
      navigation: {
        commands: ['subscription-sign-up', 3],
        extras: { state: { ...ids, quotaId: 9, allRequiredSubscriptionsActive: true } },
      },
    }),
  ],
  [
    'one that needs others first is explained',
    { quotas: [locked], quotaId: 10, ...member },
    QuotaActions.checkEligibilityErrorMissingRequiredSubscription({
      ...ids,
      quotas: [locked],
      navigation: {
        commands: ['subscription-info', 4, 'quota', 10, 'event', 1, 'performance', '12'],
      },
    }),
  ],
])('%s', (_rule, choice, expected) => {
  const quotas = choice.quotas ?? [];
  // The defaults describe a visitor who has not been asked to sign in. The choice is spread after
  // them, so a row can override them.
  expect(
    judgeQuotaChoice({ ...ids, authenticated: false, hasDeclinedLogin: false, ...choice, quotas }),
  ).toEqual(
    'type' in expected
      ? expected
      : QuotaActions.checkEligibilitySuccess({ ...ids, quotas, ...(expected as { quotaId: number }) }),
  );
});
