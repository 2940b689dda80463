import { Injectable } from '@angular/core';
import { Browser } from '@capacitor/browser';

/** Pages outside the app: a sheet over the app on a phone, a tab of its own in a browser. */
@Injectable({ providedIn: 'root' })
export class SystemBrowserPort {
  /** Many addresses come from organisers, so only those of web pages are opened. */
  async open(url: string): Promise<void> {
    if (!/^https?:\/\//i.test(url)) return;
    await Browser.open({ url, presentationStyle: 'popover' });
  }
}
