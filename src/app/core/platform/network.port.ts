import { Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { Network } from '@capacitor/network';
import { filter } from 'rxjs';
import { pluginEvents } from './plugin-events';

@Injectable({ providedIn: 'root' })
export class NetworkPort {
  readonly statusChanges$ = pluginEvents<ConnectionStatus>((listener) =>
    Network.addListener('networkStatusChange', listener),
  );

  readonly backOnline$ = this.statusChanges$.pipe(filter(({ connected }) => connected));

  getStatus(): Promise<ConnectionStatus> {
    return Network.getStatus();
  }
}
