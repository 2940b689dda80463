import { inject, Injectable } from '@angular/core';
import { Browser } from '@capacitor/browser';
import { RUNTIME } from './runtime';

/** Pages outside the app: a sheet over the app on a phone, a tab of its own in a browser. */
@Injectable({ providedIn: 'root' })
export class SystemBrowserPort {
  private readonly runtime = inject(RUNTIME);

  /** Many addresses come from organisers, so only those of web pages are opened. */
  async open(url: string): Promise<void> {
    if (!/^https?:\/\//i.test(url)) return;
    if (this.runtime.isNative) await Browser.open({ url, presentationStyle: 'popover' });
    // Capacitor's web version leaves the other page a `window.opener`, by which it could replace the app.
    else window.open(url, '_blank', 'noopener');
  }
}
