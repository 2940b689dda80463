import { inject, Injectable } from '@angular/core';
import { Browser } from '@capacitor/browser';
import { RUNTIME } from './runtime';

/** A host's name at the start, with a port or not. Many leave out the scheme. */
const HOST = /^[^\s/:?#@]+\.[^\s/:?#@]+(:\d+)?([/?#]|$)/;

/** Pages outside the app: a sheet over the app on a phone, a tab of its own in a browser. */
@Injectable({ providedIn: 'root' })
export class SystemBrowserPort {
  private readonly runtime = inject(RUNTIME);
  private lastAddress?: string;

  /** Many addresses come from organisers, so only those of web pages are opened. */
  async open(address: string): Promise<void> {
    const url = address.trim().replace(HOST, 'https://$&');
    if (!/^https?:\/\//i.test(url)) return;
    this.lastAddress = address;
    if (this.runtime.isNative) await Browser.open({ url, presentationStyle: 'popover' });
    // Capacitor's web version leaves the other page a `window.opener`, by which it could replace the app.
    else window.open(url, '_blank', 'noopener');
  }

  /** Takes the sheet with this page away, but none that the user has opened since. A browser's tabs stay. */
  async close(address?: string): Promise<void> {
    if (!this.runtime.isNative || !address || address !== this.lastAddress) return;
    this.lastAddress = undefined;
    // An iPhone fails when the user has closed the sheet.
    await Browser.close().catch(() => undefined);
  }
}
