import { Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { Network } from '@capacitor/network';
import { pluginEvents } from './plugin-events';

@Injectable({ providedIn: 'root' })
export class NetworkPort {
  readonly statusChanges$ = pluginEvents<ConnectionStatus>((listener) =>
    Network.addListener('networkStatusChange', listener),
  );

  getStatus(): Promise<ConnectionStatus> {
    return Network.getStatus();
  }
}
