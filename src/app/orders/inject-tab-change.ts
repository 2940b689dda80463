import { effect, inject, signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { OrdersActions } from '@app/store/orders/orders.actions';

/**
 * Tells the store which list of orders the user has turned to, so that it is fetched. Without a session that has no
 * effect, so whoever was quicker than the session is told of again.
 */
export function injectTabChange(): (isArchived: boolean) => void {
  const store = inject(Store);
  const hasSession = store.selectSignal(AuthSelectors.selectInitialized);
  const change = signal<{ isArchived: boolean } | undefined>(undefined);

  effect(() => {
    const tab = change();
    hasSession();
    if (tab) untracked(() => store.dispatch(OrdersActions.tabChanged(tab)));
  });
  return (isArchived) => change.set({ isArchived });
}
