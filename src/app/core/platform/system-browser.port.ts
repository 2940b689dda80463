import { inject, Injectable } from '@angular/core';
import { Browser } from '@capacitor/browser';
import { RUNTIME } from './runtime';

/** A host's name at the start, with a port or not. Many leave out the scheme. */
const HOST = /^[^\s/:?#@]+\.[^\s/:?#@]+(:\d+)?([/?#]|$)/;

/** Pages outside the app: a sheet over the app on a phone, a tab of its own in a browser. */
@Injectable({ providedIn: 'root' })
export class SystemBrowserPort {
  private readonly runtime = inject(RUNTIME);

  /** Many addresses come from organisers, so only those of web pages are opened. */
  async open(address: string): Promise<void> {
    const url = address.trim().replace(HOST, 'https://$&');
    if (!/^https?:\/\//i.test(url)) return;
    if (this.runtime.isNative) await Browser.open({ url, presentationStyle: 'popover' });
    // Capacitor's web version leaves the other page a `window.opener`, by which it could replace the app.
    else window.open(url, '_blank', 'noopener');
  }
}
