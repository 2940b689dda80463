import { Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { Network } from '@capacitor/network';
import { debounceTime, filter } from 'rxjs';
import { pluginEvents } from './plugin-events';

const SETTLING_MS = 1000;

@Injectable({ providedIn: 'root' })
export class NetworkPort {
  readonly statusChanges$ = pluginEvents<ConnectionStatus>((listener) =>
    Network.addListener('networkStatusChange', listener),
  );

  /** A device says that it is online a moment before anything gets through, and what is tried again then would fail. */
  readonly backOnline$ = this.statusChanges$.pipe(
    debounceTime(SETTLING_MS),
    filter(({ connected }) => connected),
  );

  getStatus(): Promise<ConnectionStatus> {
    return Network.getStatus();
  }
}
