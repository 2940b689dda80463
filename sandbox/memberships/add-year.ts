import { DateTime } from 'luxon';
import { SubscriptionMembershipState } from '../../src/app/core/records/enums.ts';
import type { SubscriptionId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';

const { ACTIVE } = SubscriptionMembershipState;

/** The year begins today, or when the one that was paid before is over. Around its end the next can be paid. */
export function addYear(account: Account, id: SubscriptionId): void {
  const { subscriptionState, validUntil = '' } = account.memberships?.[id] ?? {};
  const start = subscriptionState === ACTIVE ? DateTime.fromISO(validUntil) : DateTime.now();
  const end = start.plus({ years: 1 }).endOf('day');
  account.memberships = {
    ...account.memberships,
    [id]: {
      subscriptionState: ACTIVE,
      validUntil: end.toISO() ?? '',
      renewable: true,
      promoteRenewableFrom: end.minus({ months: 2 }).toISO() ?? '',
      renewableTo: end.plus({ months: 2 }).toISO() ?? '',
    },
  };
}
