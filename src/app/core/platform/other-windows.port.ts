import { Injectable } from '@angular/core';
import { fromEvent, map, NEVER } from 'rxjs';
import type { Customer, UserId } from '@app/core/records';

/** Held by each window in which an order is under way. It ends with the window, also when the browser throws that away. */
const ORDER_LOCK = 'order';

/** The app's other windows in the same browser. They share the device's storage, and with it the session. */
@Injectable({ providedIn: 'root' })
export class OtherWindowsPort {
  private readonly channel = 'BroadcastChannel' in globalThis ? new BroadcastChannel('session') : undefined;
  /** Missing where the app comes over plain HTTP. */
  private readonly locks = 'locks' in navigator ? navigator.locks : undefined;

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

  /** Lets the other windows know that the customer sees here what becomes of an order, until the returned function is called. */
  followOrder(): () => void {
    let letGo = (): void => undefined;
    const end = new Promise<void>((resolve) => (letGo = resolve));
    this.locks?.request(ORDER_LOCK, { mode: 'shared' }, () => end).catch(() => undefined);
    return letGo;
  }

  /** Whether some window follows an order, this one included. */
  async isOrderFollowed(): Promise<boolean> {
    const locks = await this.locks?.query().catch(() => undefined);
    return !!locks?.held?.some(({ name }) => name === ORDER_LOCK);
  }
}
