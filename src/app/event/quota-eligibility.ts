import type {
  EventId,
  PerformanceId,
  Quota,
  QuotaId,
  SeatState,
  SubscriptionSignUpState,
} from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { QuotaActions } from '@app/store/quota/quota.actions';

/** A choice of seats, and what is known about the user who made it. */
export interface ChoiceToJudge {
  eventId: EventId;
  performanceId: PerformanceId;
  quotaId?: QuotaId;
  /** All quotas of the performance, as this user may book them. */
  quotas: Quota[];
  /** The choice was made in the quota sheet, which then opens again. */
  forceQuotaSelection?: boolean;
  authenticated: boolean;
  /** The user was asked to sign in, and would rather not. */
  hasDeclinedLogin: boolean;
}

/** Says what follows from a choice: the seats are the user's to book, or a sign-in or a membership is missing. */
export function judgeQuotaChoice({
  eventId,
  performanceId,
  quotaId,
  quotas,
  forceQuotaSelection,
  authenticated,
  hasDeclinedLogin,
}: ChoiceToJudge) {
  const outcome = { eventId, performanceId, quotas };
  const quota = getUpdatedSelectedQuota(quotaId, quotas);
  const subscription = quota?.subscription;

  if (subscription && !authenticated) {
    return forceQuotaSelection
      ? QuotaActions.checkEligibilityErrorNotLoggedIn(outcome)
      : QuotaActions.checkEligibilityError({ performanceId });
  }
  if (!quota || quota.eligible) {
    return QuotaActions.checkEligibilitySuccess({ ...outcome, quotaId: quota?.id ?? NO_QUOTA });
  }
  // Without a membership there is nothing that the user could sign up for.
  if (hasDeclinedLogin || !subscription) return QuotaActions.checkEligibilityError({ performanceId });

  if (subscription.requiredSubscriptions?.length) {
    const commands = [
      ...['subscription-info', subscription.id],
      ...['quota', quota.id, 'event', eventId, 'performance', performanceId],
    ];
    return QuotaActions.checkEligibilityErrorMissingRequiredSubscription({
      ...outcome,
      navigation: { commands },
    });
  }
  const state = {
    quotaId: quota.id,
    eventId,
    performanceId,
    allRequiredSubscriptionsActive: true,
  } satisfies SubscriptionSignUpState;
  return QuotaActions.checkEligibilityErrorMissingSubscription({
    ...outcome,
    navigation: { commands: ['subscription-sign-up', subscription.id], extras: { state } },
  });
}

/** The quota as the latest list has it. One that is no longer on offer gives way to the first that is. */
export function getUpdatedSelectedQuota(
  quotaId: QuotaId | undefined,
  quotas: Quota[] | undefined,
): Quota | undefined {
  if (!quotaId || quotaId === NO_QUOTA) return undefined;
  return quotas?.find(({ id }) => id === quotaId) ?? quotas?.[0];
}

/** What a closed quota sheet stands for: the regular seats, or null once those are sold out as well. */
export function quotaWithoutChoice(nonQuotaSeatState: SeatState | undefined): QuotaId | null {
  return nonQuotaSeatState === 'FULL' ? null : NO_QUOTA;
}
