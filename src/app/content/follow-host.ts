import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { combineLatest, startWith } from 'rxjs';
import { NetworkPort } from '@app/core/platform/network.port';
import type { Host, HostId } from '@app/core/records';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { HostsActions } from '@app/store/host-items/hosts.actions';

/** The host that the calling page shows. What the store lacks is fetched, also when the network is back. */
export function followHost(hostId: Signal<HostId>): Signal<Host | undefined> {
  const store = inject<Store>(Store);
  combineLatest([toObservable(hostId), inject(NetworkPort).backOnline$.pipe(startWith(undefined))])
    .pipe(takeUntilDestroyed())
    .subscribe(([id]) => store.dispatch(HostsActions.getOrFetchSingle({ hostId: id })));
  return store.selectSignal((state) => HostItemsSelectors.select(hostId())(state));
}
