/*
 * Lets the card of one edition be imported only when its function is called, so the other cards'
 * code stays undownloaded; a key without an entry yields undefined, which the caller has to
 * handle.
 */
import type { Type } from '@angular/core';

type LoadCard = () => Promise<Type<unknown>>;

/** The membership card by edition key. Other editions have none. */
export const MEMBERSHIP_CARDS: Record<string, LoadCard | undefined> = {
  lk: async () =>
    (await import('./subscription-visualisation-lk/subscription-visualisation-lk.component'))
      .SubscriptionVisualisationLkComponent,
  ylm: async () =>
    (await import('./subscription-visualisation-ylm/subscription-visualisation-ylm.component'))
      .SubscriptionVisualisationYlmComponent,
  kwr: async () =>
    (await import('./subscription-visualisation-kwr/subscription-visualisation-kwr.component'))
      .SubscriptionVisualisationKwrComponent,
};
