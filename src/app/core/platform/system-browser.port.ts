import { Injectable } from '@angular/core';
import { Browser } from '@capacitor/browser';

/** Pages outside the app: a sheet over the app on a phone, a tab of its own in a browser. */
@Injectable({ providedIn: 'root' })
export class SystemBrowserPort {
  async open(url: string): Promise<void> {
    await Browser.open({ url, presentationStyle: 'popover' });
  }
}
