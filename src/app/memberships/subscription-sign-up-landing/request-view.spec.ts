/*
 * Checks `requestView` against a table of membership states, with and without polling. Each row
 * names only what matters to it, and the test body wraps its request in a subscription and takes
 * omitted flags as false. Views in progress or failed are built from two templates that the rows
 * adapt.
 */
import { expect, it } from 'vitest';
import type { SubscriptionMembership } from '@app/core/records';
import type { RequestView } from './request-view';
import { requestView } from './request-view';

/**
 * Matches partially: `state` and `failReason` are compared only in rows that pass them, whereas
 * both flags are checked each time.
 */
const failed = (view: Partial<Extract<RequestView, { form: 'failed' }>>) =>
  expect.objectContaining({
    form: 'failed',
    isCheckedByHand: false,
    canTryAgain: false,
    ...view,
  }) as RequestView;

const processing: RequestView = { form: 'processing', canCancel: true, hasStopped: false };

// The same `FAILED` request with `DOCNOTVALID` occurs twice. While polling it expects
// `processing`, without polling a failure with `canTryAgain`.
it.each<{
  is: string;
  request?: SubscriptionMembership;
  isPolling?: boolean;
  leadsOn?: boolean;
  view?: RequestView;
}>([
  { is: 'not sent yet' },
  { is: 'just sent', isPolling: true, view: processing },
  {
    is: 'being checked',
    request: { subscriptionState: 'PENDING' },
    isPolling: true,
    view: processing,
  },
  {
    is: 'a second one, of which nothing is known yet',
    request: { subscriptionState: 'FAILED', failReason: 'DOCNOTVALID' },
    isPolling: true,
    view: processing,
  },
  {
    is: 'cancelled',
    request: { subscriptionState: 'CANCELED', failReason: 'NONE' },
    view: failed({ state: 'CANCELED', failReason: undefined }),
  },
  {
    is: 'being checked, and nobody asks any more',
    request: { subscriptionState: 'PENDING' },
    view: { ...processing, hasStopped: true },
  },
  { is: 'approved', request: { subscriptionState: 'ACTIVE' }, view: { form: 'active' } },
  {
    is: 'approved, and a purchase follows',
    request: { subscriptionState: 'ACTIVE' },
    leadsOn: true,
    view: { ...processing, canCancel: false },
  },
  {
    is: 'in need of another photo',
    request: { subscriptionState: 'FAILED', failReason: 'DOCNOTVALID' },
    view: failed({ failReason: 'DOCNOTVALID', canTryAgain: true }),
  },
  {
    is: 'left to the staff',
    request: { subscriptionState: 'PENDING_MANUAL', failReason: 'NONAMEMATCH' },
    view: failed({ isCheckedByHand: true }),
  },
  {
    is: 'left to the staff without a reason',
    request: { subscriptionState: 'PENDING_MANUAL' },
    view: failed({ isCheckedByHand: true }),
  },
  {
    is: 'rejected',
    request: { subscriptionState: 'REJECTED', failReason: 'MEMREJECT' },
    view: failed({ state: 'REJECTED', failReason: 'MEMREJECT' }),
  },
])('tells that a request is $is', ({ request, isPolling = false, leadsOn = false, view }) => {
  // Without a request there is no subscription either. The view is then undefined, unless
  // `isPolling` alone makes it `processing`.
  const subscription = request && { id: 11, label: 'U27', subscriptionMembership: request };
  expect(requestView(subscription, { isPolling, leadsOn })).toEqual(view);
});
