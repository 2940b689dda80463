import { Injectable } from '@angular/core';
import { fromEvent, map, NEVER } from 'rxjs';
import type { Customer, UserId } from '@app/core/records';

/** The app's other windows in the same browser. They share the device's storage, and with it the session. */
@Injectable({ providedIn: 'root' })
export class OtherWindowsPort {
  private readonly channel = 'BroadcastChannel' in globalThis ? new BroadcastChannel('session') : undefined;

  /** Whom another window has just signed in, or undefined after it has signed out. */
  readonly customer$ = this.channel
    ? fromEvent<MessageEvent<Customer | UserId | undefined>>(this.channel, 'message').pipe(
        // A window that an earlier version has opened tells the id alone.
        map(({ data }) => (typeof data === 'number' ? { id: data } : data)),
      )
    : NEVER;

  tellCustomer(customer?: Customer): void {
    this.channel?.postMessage(customer);
  }
}
