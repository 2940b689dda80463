import type { Subscription } from '@app/core/records';
import { toPlainText } from '@app/core/records';

/** What the button of a step says: an editor's own text, or a translation key. */
export function stepLabel({ ctaLabel, label }: Subscription, isDone: boolean) {
  if (ctaLabel) return { text: ctaLabel };
  return isDone
    ? { text: 'subscription.signup.already-registered.yourself' }
    : { text: 'subscription.signup.yourself', params: { subname: toPlainText(label) } };
}
