import type { Signal } from '@angular/core';
import { inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { BehaviorSubject, combineLatest, merge } from 'rxjs';
import { NetworkPort } from '@app/core/platform/network.port';
import type { HostId } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { injectSelect } from '@app/store/inject-select';

/** The host that the calling page shows. What the store lacks is fetched, also when the network is back. */
export function followHost(hostId: Signal<HostId>) {
  const store = inject<Store>(Store);
  const select = injectSelect();
  const state = signal<ContentState>('loading');
  const retry$ = new BehaviorSubject<void>(undefined);

  inject(Actions)
    .pipe(ofType(HostsActions.fetchSingleError), takeUntilDestroyed())
    .subscribe(() => state.set('failed'));
  combineLatest([toObservable(hostId), merge(retry$, inject(NetworkPort).backOnline$)])
    .pipe(takeUntilDestroyed())
    .subscribe(([id]) => {
      state.set('loading');
      store.dispatch(HostsActions.getOrFetchSingle({ hostId: id }));
    });

  return {
    host: select(() => HostItemsSelectors.select(hostId())),
    /** Why there is no host, as long as there is none. */
    state: state.asReadonly(),
    /** Does nothing if the network's return has already started another try. */
    retry(): void {
      if (state() === 'failed') retry$.next();
    },
  };
}
