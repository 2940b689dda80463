import type { SubscriptionMembershipState, UserSubscription } from '@app/core/records';
import { SubscriptionFailReason, SubscriptionMembershipState as State } from '@app/core/records';

/** How a request for a membership stands, as it is told to the user. */
export type RequestView =
  | { form: 'active' }
  /** A check that has failed has to be started again. */
  | { form: 'processing'; canCancel: boolean; hasStopped: boolean }
  | {
      form: 'failed';
      state: SubscriptionMembershipState;
      failReason?: SubscriptionFailReason;
      /** Somebody will look at it. */
      isCheckedByHand: boolean;
      canTryAgain: boolean;
    };

const { DATAUSEDTWICE, DOCNOTIDENTIFIED, DOCNOTVALID, DOCUSEDTWICE, NONAMEMATCH, NONE, NOTSUPPORTEDDOCTYPE } =
  SubscriptionFailReason;

const CHECKED_BY_HAND: readonly SubscriptionFailReason[] = [
  DOCNOTIDENTIFIED,
  NOTSUPPORTEDDOCTYPE,
  DOCUSEDTWICE,
  NONAMEMATCH,
  DATAUSEDTWICE,
];
/** Another photo, or another document, may do. */
const WORTH_ANOTHER_TRY: readonly SubscriptionFailReason[] = [
  DOCNOTIDENTIFIED,
  DOCNOTVALID,
  NOTSUPPORTEDDOCTYPE,
  SubscriptionFailReason.UNKNOWN,
];

/** Undefined as long as there is no request. With `leadsOn`, an active membership is only a step to something else. */
export function requestView(
  subscription: UserSubscription | undefined,
  { isPolling, leadsOn }: { isPolling: boolean; leadsOn: boolean },
): RequestView | undefined {
  const { subscriptionState: state, failReason } = subscription?.subscriptionMembership ?? {};
  if (state === State.ACTIVE) {
    return leadsOn ? { form: 'processing', canCancel: false, hasStopped: false } : { form: 'active' };
  }
  // While the back end is asked, the state may still be that of an earlier request.
  if (state === State.PENDING || isPolling) {
    return { form: 'processing', canCancel: true, hasStopped: !isPolling };
  }
  if (!state) return undefined;

  const reason = failReason === NONE ? undefined : failReason;
  return {
    form: 'failed',
    state,
    failReason: reason,
    isCheckedByHand: state === State.PENDING_MANUAL && (!reason || CHECKED_BY_HAND.includes(reason)),
    canTryAgain: !!reason && WORTH_ANOTHER_TRY.includes(reason),
  };
}
