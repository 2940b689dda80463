import { Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ConnectionStatus } from '@capacitor/network';
import { Network } from '@capacitor/network';
import {
  catchError,
  debounceTime,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  map,
  merge,
  share,
  skip,
} from 'rxjs';
import { pluginEvents } from './plugin-events';

const SETTLING_MS = 1000;

@Injectable({ providedIn: 'root' })
export class NetworkPort {
  readonly statusChanges$ = pluginEvents<ConnectionStatus>((listener) =>
    Network.addListener('networkStatusChange', listener),
  );

  /**
   * Emits when the device is online again, or over another network. Android reports a change whenever the signal gets
   * stronger or weaker, too.
   *
   * A device says that it is online a moment before anything gets through, and what is tried again then would fail.
   */
  readonly backOnline$ = merge(
    defer(() => this.getStatus()).pipe(catchError(() => EMPTY)),
    this.statusChanges$,
  ).pipe(
    map(({ connected, connectionType }) => connected && connectionType),
    distinctUntilChanged(),
    skip(1),
    debounceTime(SETTLING_MS),
    filter(Boolean),
    takeUntilDestroyed(),
    share(),
  );

  getStatus(): Promise<ConnectionStatus> {
    return Network.getStatus();
  }
}
